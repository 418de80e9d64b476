"""Caves: rooms and passages with rough walls. They are open at the top, so that the camera can look in."""
import math
import random

from mathutils import Vector

import build
import building
from ground import colour, mix, ripple, smooth
from shape import Shape, ball, boulder, face_normal, tube

STONE = (1.0, 0.95, 0.84)   # reduces the blue in the light on stone
OUT, DEEP = 14, 4.2         # how far the rock extends around the map, and the depth at which its top is flat and dark


def glow(x, z, lights):
    """The strongest light at a place: its strength, and its colour at full brightness."""
    if not lights:
        return 0, STONE
    near, tone = max((max(0, 1 - math.hypot(x - lx, z - lz) / reach), tone) for lx, lz, reach, tone in lights)
    return near, tuple(c / max(tone) for c in tone)


class Cavern:
    """`rooms` are (x, z, radius), `halls` the passages between them. `high` is the height of the walls above the floor, which lies near
    10.2."""

    def __init__(self, size, rooms, halls, high=4.2, wide=2.3, rough=0.9, day="#aaa4c0"):
        self.size, self.rooms, self.halls, self.high, self.wide, self.rough = size, rooms, halls, high, wide, rough
        # (x, z, radius, colour): torches and crystals light their surroundings, and daylight falls into the rooms
        self.lights = [(x, z, r * 0.95, colour(day)) for x, z, r in rooms]

    def rock(self, x, z):
        """Distance to the nearest wall; above zero inside the cave."""
        room = min(math.hypot(x - cx, z - cz) - r for cx, cz, r in self.rooms)
        hall = min(way.far(x, z) for way in self.halls) - self.wide
        return min(room, hall) + self.rough * (ripple(x, z, 4.5, 1) + 0.44 * ripple(x, z, 1.9, 2))

    def lit(self, floor, x, z):
        """The colour of the floor with the light that falls on it."""
        for lx, lz, reach, tone in self.lights:
            near = max(0, 1 - math.hypot(x - lx, z - lz) / reach)
            floor = mix(floor, tone, near ** 1.4 * 0.9)
        return floor

    def wall_near(self, x, z, way):
        """Goes from a place in one direction until it reaches rock."""
        while self.rock(x, z) < -0.75:
            x, z = x + 0.2 * math.sin(way), z + 0.2 * math.cos(way)
        return x, z

    def tall(self, x, z):
        """Height of the rock. It is low where it would hide the floor behind it from the camera, which stands in the south-west."""
        low = min((k + 6 * smooth(-0.5, 0.3, self.rock(x + k, z + k)) for k in (0.5, 1.2, 2.0, 2.9, 3.8, 4.8, 6.0)))
        return self.high * (0.10 + 0.90 * smooth(3.0, 7.0, low))

    def is_open(self, i, j):
        return 1 <= i < self.size - 1 and 1 <= j < self.size - 1 and self.rock(i + 0.5, j + 0.5) < 0

    def walls(self, dice, height, heights=(), grown=None, is_dry=lambda x, z: True):
        """Each cell of one metre is open or rock. Along every border is a rough wall, and behind it the top of the rock, which sinks
        into the dark.

        `heights` are lights on the top, where `grown(number, light)` makes the glowing object."""
        rock, tall = self.rock, self.tall

        def corner(i, j, level):
            """A vertex of the wall. It is moved towards the exact edge of the rock. Higher ones are rougher and further back."""
            x, z = float(i), float(j)
            for _ in range(3):
                far = rock(x, z)
                dx, dz = rock(x + 0.3, z) - rock(x - 0.3, z), rock(x, z + 0.3) - rock(x, z - 0.3)
                long = math.hypot(dx, dz) + 1e-6
                push = max(-0.45, min(0.45, -far)) * 0.6
                x, z = x + dx / long * push, z + dz / long * push
            back = (0.0, 0.22, 0.30, 0.60)[level] + (0.22 * ripple(i * 3.1, j * 2.7, 2.1, level) if level else 0)
            x, z = x + dx / long * back, z + dz / long * back
            y = height(x, z) - 0.15 if level == 0 else 10.2 + tall(i, j) * (0, 0.36, 0.74, 1.0)[level] + 0.5 * ripple(i, j, 2.3, level + 5) * (level > 0) * (0.3 + 0.7 * tall(i, j) / self.high)
            return Vector((-x, -z, y))

        def top(i, j):
            """A vertex of the top with its brightness: uneven near the edge, level further in."""
            deep = rock(i, j)
            if any(self.is_open(i + u, j + v) for u in (-1, 0) for v in (-1, 0)):
                return corner(i, j, 3), 0.16
            rough = 1 - smooth(2.2, DEEP - 0.4, deep)
            return Vector((-i, -j, 10.2 + tall(i, j) + 0.25 + rough * (0.25 + 0.75 * tall(i, j) / self.high) * (0.1 + 0.7 * ripple(i, j, 2.6, 8) + 0.5 * ripple(i, j, 1.3, 9)))), 0.10 - 0.42 * smooth(1.2, DEEP, deep)

        parts = self.size // 16
        for qj in range(parts):
            for qi in range(parts):
                face, paints = Shape(), []
                for j in range(qj * 16 - OUT * (qj == 0), qj * 16 + 16 + OUT * (qj == parts - 1)):
                    run = None   # where the flat part of this row starts
                    last = qi * 16 + 16 + OUT * (qi == parts - 1)
                    for i in range(qi * 16 - OUT * (qi == 0), last + 1):
                        flat = i < last and min(rock(i + u, j + v) for u in (0, 1) for v in (0, 1)) > DEEP
                        if flat:
                            run = i if run is None else run
                            continue
                        if run is not None:
                            _face(face, paints, [top(a, b) for a, b in ((run, j), (i, j), (i, j + 1), (run, j + 1))], heights, 0.5)
                            run = None
                        if i == last:
                            break
                        if not self.is_open(i, j):
                            shade = dice.uniform(-0.05, 0.05)
                            p = [(place, light + shade) for place, light in (top(i, j), top(i + 1, j), top(i + 1, j + 1), top(i, j + 1))]
                            tint = dice.random()
                            for corners in ((0, 1, 2), (0, 2, 3)) if (i + j) % 2 else ((0, 1, 3), (1, 2, 3)):
                                _face(face, paints, [p[k] for k in corners], heights, tint)
                            continue
                        for (di, dj), (a, b) in (((1, 0), ((i + 1, j), (i + 1, j + 1))), ((-1, 0), ((i, j + 1), (i, j))), ((0, 1), ((i + 1, j + 1), (i, j + 1))), ((0, -1), ((i, j), (i + 1, j)))):
                            if self.is_open(i + di, j + dj):
                                continue
                            tint = dice.random()
                            for level in range(3):
                                light = (-0.12, 0.0, 0.12)[level] + dice.uniform(-0.03, 0.03)
                                p = [(corner(*a, level), light), (corner(*b, level), light), (corner(*b, level + 1), light + 0.1), (corner(*a, level + 1), light + 0.1)]
                                for corners in ((0, 2, 1), (0, 3, 2)):
                                    _face(face, paints, [p[k] for k in corners], self.lights, tint)
                for _ in range(300):   # rubble at the foot of the walls
                    x, z, size = (qi + dice.random()) * 16, (qj + dice.random()) * 16, dice.uniform(0.10, 0.36)
                    if not -1.5 + size * 3 < rock(x, z) < 0.1 or not is_dry(x, z):
                        continue
                    turn, shade, tint = dice.uniform(0, math.tau), dice.uniform(0.0, 0.12), dice.random()
                    foot = Vector((-x, -z, height(x, z) - 0.03))
                    rim = [foot + Vector((math.cos(turn + k * 1.257) * size * dice.uniform(0.8, 1.3), math.sin(turn + k * 1.257) * size, 0)) for k in range(5)]
                    peak = foot + Vector((dice.uniform(-0.3, 0.3) * size, dice.uniform(-0.3, 0.3) * size, size * dice.uniform(0.7, 1.1)))
                    for k in range(5):
                        _face(face, paints, [(rim[k], shade - 0.05), (rim[(k + 1) % 5], shade - 0.05), (peak, shade + 0.08)], self.lights, tint)
                for number, light in enumerate(heights):
                    if qi * 16 <= light[0] < qi * 16 + 16 and qj * 16 <= light[1] < qj * 16 + 16:
                        face.add(grown(number, light).move(-light[0], -light[1], 10.2 + tall(light[0], light[1]) + 0.25))
                if not face.faces:
                    continue
                data = build.mesh(face, f"walls {qi} {qj}", shadow=0.0, rise=0.0, light=0.42)
                paints += [(1, 1, 1, 1)] * (len(face.points) - len(paints))
                data.color_attributes.new("paint", "FLOAT_COLOR", "POINT").data.foreach_set("color", [c for paint in paints for c in paint])
                build.put(f"rock_walls_{qi}_{qj}", data)


def _face(into, paints, corners, lights, tint):
    """Adds a face of (place, brightness). Each vertex gets the colour of the light at its place."""
    made = []
    for place, light in corners:
        near, tone = glow(-place.x, -place.y, lights)
        made.append(into.point(place, None, light + 0.42 * near))
        paints.append((*(c ** 2.2 for c in mix(STONE, tone, near * 1.25)), 1))
    into.face(made, "cave", False, tint)


def torch():
    made = building.beam((0, 0, 0), (0, 0, 1.55), 0.09, "timber").add(tube([(0, 0, 1.45, 0.08), (0, 0, 1.66, 0.14)], "iron", 6, smooth=False))
    for x, y, h in ((0, 0, 0.62), (0.06, 0.03, 0.4), (-0.05, 0.04, 0.45)):
        made.add(building.flame(x, y, 1.6, h, 0.14))
    return made.add(boulder((0, 0, 0.05), (0.26, 0.26, 0.2), "cave", 3, 5, 0))


def crystals(seed, ramp="crystal"):
    own = random.Random(seed)
    made = boulder((0, 0, 0.05), (0.7, 0.6, 0.35), "cave", seed, 7, 0)
    for i in range(6):
        a, lean = own.uniform(0, math.tau), own.uniform(0.05, 0.5)
        tall = own.uniform(0.6, 1.7) * (1.25 - lean)
        x, y = math.cos(a) * 0.3 * (i > 0), math.sin(a) * 0.3 * (i > 0)
        shaft = tube([(x, y, 0, 0.10 + tall * 0.06), (x + math.cos(a) * lean * tall * 0.8, y + math.sin(a) * lean * tall * 0.8, tall * 0.8, 0.13 + tall * 0.06), (x + math.cos(a) * lean * tall, y + math.sin(a) * lean * tall, tall, 0)],
                     ramp, 6, smooth=False, tint=own.random(), lift=[0.0, 0.2, 0.4])
        # Each side has its own brightness, so that the crystal glows but keeps its edges.
        for k, (corners, *_) in enumerate(shaft.faces):
            light = (face_normal(shaft, corners) + Vector((0, 0, 0.8))).normalized()
            made.face([made.point(shaft.points[c], None, shaft.lifts[c] + 0.12 * math.cos(k * 2.2), light) for c in corners], ramp, False, own.random())
    return made


def stalagmites(seed):
    own = random.Random(seed)
    made = Shape()
    for i in range(4):
        x, y, tall = own.uniform(-0.5, 0.5), own.uniform(-0.5, 0.5), own.uniform(0.5, 1.9) / (1 + i * 0.3)
        made.add(tube([(x, y, -0.1, 0.34 / (1 + i * 0.2)), (x + own.uniform(-0.05, 0.05), y, tall * 0.35, 0.19 / (1 + i * 0.2)), (x, y, tall, 0)], "cave", 6, smooth=False, tint=own.random(), lift=[0, 0.08, 0.25]))
    return made


def remains():
    made = ball((0, 0, 0.14), (0.13, 0.16, 0.14), "bone", 8, 6).add(ball((0.05, -0.13, 0.15), 0.035, "black", 5, 3), ball((-0.05, -0.13, 0.15), 0.035, "black", 5, 3))
    for i, (x, y, turn) in enumerate(((0.35, 0.1, 20), (-0.35, 0.2, 100), (0.1, 0.45, 60), (0.4, -0.3, 150))):
        made.add(tube([(-0.2, 0, 0.04, 0.045), (-0.13, 0, 0.04, 0.025), (0.13, 0, 0.04, 0.025), (0.2, 0, 0.04, 0.045)], "bone", 5, right=(0, 1, 0)).turn(z=turn).move(x, y, 0))
    return made
