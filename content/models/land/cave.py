"""The hollow under the hill: five rooms and the passages between them, a black pool, crystals, and a door nobody has opened yet.

The floor is the ground; walls of rock stand round it, open above so that the camera can look in."""
import math
import os
import random
import sys

from mathutils import Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building
import plants
from ground import SIZE, Land, Way, colour, mix, ripple, smooth
from shape import Shape, ball, boulder, box, face_normal, tube

ROOMS = [(11, 10, 7.0), (32, 14, 8.0), (52, 24, 7.5), (33, 37, 9.5), (12, 40, 7.5), (48, 52, 8.5), (18, 56, 5.0)]
HALLS = [Way((11, 10), (20, 9), (32, 14)), Way((32, 14), (44, 15), (52, 24)), Way((32, 14), (31, 26), (33, 37)), Way((52, 24), (50, 36), (33, 37)), Way((33, 37), (22, 42), (12, 40)),
         Way((33, 37), (42, 43), (48, 52)), Way((12, 40), (11, 49), (18, 56)), Way((11, 10), (6, 5), (3, 1))]
POOL, LEVEL = (13.0, 40.5), 9.7
HIGH = 4.2
dice = random.Random(4)


def rock(x, z):
    """Distance to the nearest wall, above zero inside it."""
    room = min(math.hypot(x - cx, z - cz) - r for cx, cz, r in ROOMS)
    hall = min(way.far(x, z) for way in HALLS) - 2.3
    return min(room, hall) + 0.9 * ripple(x, z, 4.5, 1) + 0.4 * ripple(x, z, 1.9, 2)


def pool(x, z):
    return math.hypot(x - POOL[0], (z - POOL[1]) * 1.2) - 3.6 + 0.8 * ripple(x, z, 3, 5)


def height(x, z):
    y = 10.3 + 0.22 * ripple(x, z, 6) + 0.10 * ripple(x, z, 2, 3)
    shore = pool(x, z)
    y += (LEVEL + 0.2 - y) * (1 - smooth(0.2, 2.5, shore))
    return y - 0.6 * smooth(0.3, -1.6, shore) if shore < 0.3 else y


FLOOR, DARK, WARM, GLOW, MOSS = colour("#6f6a80"), colour("#474560"), colour("#8f7c78"), colour("#4f98a0"), colour("#5f7a62")
# (x, z, reach, colour): torches and crystals paint what is around them; into the rooms falls some light from above.
LIGHTS = [(x, z, r * 0.95, colour("#aaa4c0")) for x, z, r in ROOMS]


def paint(x, z):
    floor = mix(mix(FLOOR, DARK, 0.5 + 1.2 * ripple(x, z, 5, 7)), WARM, 0.25 + 0.7 * ripple(x, z, 3, 8))
    floor = mix(floor, MOSS, smooth(0.2, 0.6, ripple(x, z, 7, 9)) * 0.5)
    floor = mix(floor, DARK, smooth(-1.8, 0.2, rock(x, z)) * 0.8)
    shore = pool(x, z)
    if shore < 2:
        floor = mix(mix(GLOW, floor, 0.45 + 0.55 * smooth(0.0, 2.0, shore)), colour("#20405a"), smooth(0, -1.5, shore))
    for lx, lz, reach, tone in LIGHTS:
        near = max(0, 1 - math.hypot(x - lx, z - lz) / reach)
        floor = mix(floor, tone, near ** 1.4 * 0.9)
    return floor


def glow(x, z, lights):
    """The strongest light that reaches a place: how strong, and its colour at full brightness."""
    near, tone = max((max(0, 1 - math.hypot(x - lx, z - lz) / reach), tone) for lx, lz, reach, tone in lights)
    return near, tuple(c / max(tone) for c in tone)


build.start()
land = Land(height, paint, height, paint)
land.is_paved = lambda x, z: math.hypot(x - 33, z - 37) < 7.6 + ripple(x, z, 2) or math.hypot(x - 49, z - 54) < 5 + ripple(x, z, 2)
prop = lambda shape, name: build.mesh(shape, name)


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
        # Each side has its own brightness: lit from within, yet cut.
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


def pillar():
    made = box((0, 0, 0.2), (1.3, 1.3, 0.5), "golem", 0.92, lift=-0.06).add(tube([(0, 0, 0.4, 0.48), (0, 0, 2.9, 0.42)], "golem", 8, smooth=False, lift=-0.06), box((0, 0, 3.05), (1.15, 1.15, 0.35), "golem", 1.08, lift=-0.06))
    return made.add(box((0, -0.46, 1.7), (0.10, 0.10, 0.9), "rune", lift=0.3), box((0.12, -0.45, 2.0), (0.30, 0.10, 0.09), "rune", lift=0.3).turn(y=35, about=(0, 0, 2.0)),
                    box((0.12, -0.45, 1.62), (0.30, 0.10, 0.09), "rune", lift=0.3).turn(y=35, about=(0, 0, 1.62)))


def door():
    """Two leaves of stone with a seal across them."""
    made = box((0, 0.25, 1.9), (4.4, 0.8, 4.2), "cave", lift=0.05)
    for x in (-0.86, 0.86):
        made.add(box((x, -0.18, 1.55), (1.66, 0.26, 3.1), "rock", tint=0.3, lift=0.05), box((x, -0.32, 1.55), (1.2, 0.06, 2.5), "rock", tint=0.6, lift=0.0))
    for x in (-2.0, 2.0):
        made.add(box((x, -0.2, 1.8), (0.6, 0.7, 3.7), "sandstone", lift=-0.1))
    made.add(box((0, -0.25, 3.5), (4.7, 0.8, 0.65), "sandstone", lift=0.0))
    seal = tube([(0, -0.40, 1.75, 0.62), (0, -0.50, 1.75, 0.55)], "gold", 10, smooth=False, lift=0.05).add(tube([(0, -0.48, 1.75, 0.36), (0, -0.56, 1.75, 0.30), (0, -0.62, 1.75, 0)], "rune", 6, smooth=False, lift=0.25))
    return made.add(seal)


def chest():
    made = box((0, 0, 0.27), (0.95, 0.6, 0.5), "plank", lift=0.0).add(tube([(-0.475, 0, 0.52, 0.30, 0.24, 0.02), (0.475, 0, 0.52, 0.30, 0.24, 0.02)], "plank", 8, right=(0, 1, 0), smooth=False, lift=0.1))
    for x in (-0.40, 0.40, 0):
        made.add(box((x, 0, 0.28), (0.08, 0.64, 0.54), "gold", lift=0.0))
    return made.add(box((0, -0.33, 0.48), (0.17, 0.06, 0.2), "gold", lift=0.2))


def remains():
    made = ball((0, 0, 0.14), (0.13, 0.16, 0.14), "bone", 8, 6).add(ball((0.05, -0.13, 0.15), 0.035, "black", 5, 3), ball((-0.05, -0.13, 0.15), 0.035, "black", 5, 3))
    for i, (x, y, turn) in enumerate(((0.35, 0.1, 20), (-0.35, 0.2, 100), (0.1, 0.45, 60), (0.4, -0.3, 150))):
        made.add(tube([(-0.2, 0, 0.04, 0.045), (-0.13, 0, 0.04, 0.025), (0.13, 0, 0.04, 0.025), (0.2, 0, 0.04, 0.045)], "bone", 5, right=(0, 1, 0)).turn(z=turn).move(x, y, 0))
    return made


EMBER, VIOLET, TEAL = colour("#f0a352"), colour("#8f84d8"), colour("#6fc4bc")
torch_, violet, teal = prop(torch(), "torch"), prop(crystals(2), "crystals"), prop(crystals(5, "rune"), "crystals of the pool")


def wall_near(x, z, way):
    """Walks from a place until it stands before rock."""
    while rock(x, z) < -0.75:
        x, z = x + 0.2 * math.sin(way), z + 0.2 * math.cos(way)
    return x, z


for number, (cx, cz, r) in enumerate(ROOMS):
    for k in range(3 if r > 6 else 2):
        way = number * 1.3 + k * math.tau / 3
        x, z = wall_near(cx, cz, way)
        if min(hall.far(x, z) for hall in HALLS) < 2.2:
            continue
        if number in (4, 6):
            land.put("prop_crystals", teal, x, z, k * 90, dice.uniform(0.8, 1.2), shade=0, block=0.75)
            LIGHTS.append((x, z, 4.5, TEAL))
        elif k == 2 or number == 2:
            land.put("prop_crystals", violet, x, z, k * 90, dice.uniform(0.8, 1.2), shade=0, block=0.75)
            LIGHTS.append((x, z, 4.5, VIOLET))
        else:
            land.put("prop_torch", torch_, x, z, 0, shade=0, block=0.35)
            LIGHTS.append((x, z, 5.5, EMBER))

column = prop(pillar(), "pillar")
for k in range(6):   # the great hall
    a = math.tau * (k + 0.5) / 6
    land.put("prop_pillar", column, 33 + 6.0 * math.sin(a), 37 + 6.0 * math.cos(a), math.degrees(a) + 180, shade=1.8, block=0.8)
land.put("prop_door", prop(door(), "sealed door"), 50.6, 59.4, 196, up=-0.1, shade=2.5)
land.blocks += [(50.6 + k * 0.96, 59.4 - k * 0.28, 0.8) for k in (-2, -1, 0, 1, 2)]
LIGHTS.append((50, 57.5, 4.5, TEAL))
land.put("prop_chest", prop(chest(), "chest"), 18.5, 58.4, 190, shade=1.0, block=0.65)
barrel, crate = prop(building.barrel(), "barrel"), prop(building.crate(), "crate")
for x, z, data, name in ((14.8, 14.6, barrel, "barrel"), (15.7, 13.9, crate, "crate"), (7.0, 14.2, crate, "crate")):
    land.put("prop_" + name, data, x, z, x * 33, shade=0.8, block=0.5)
land.put("prop_fire", prop(building.campfire(), "campfire"), 11.5, 10.5, shade=0, block=0.75)
LIGHTS.append((11.5, 10.5, 5.0, EMBER))
spikes, bones, stones = [prop(stalagmites(s), f"stalagmites {s}") for s in (1, 2)], prop(remains(), "remains"), prop(plants.rocks(2, "cave", None), "rubble")
shroom = prop(plants.mushrooms(3, "rune"), "glowing mushrooms")
for name, kinds, count, block, low, high in (("rock_stalagmites", spikes, 22, 0.7, -1.6, -0.5), ("rock", [stones], 14, 0.9, -1.5, -0.5), ("prop_remains", [bones], 7, 0, -4, -1.2), ("grass_mushrooms", [shroom], 7, 0, -1.8, -0.6)):
    for _ in range(3000):
        x, z = dice.uniform(2, 62), dice.uniform(2, 62)
        if land.counts.get(name, 0) < count and low < rock(x, z) < high and pool(x, z) > 0.6 and land.is_free(x, z, 1.0) and min(way.far(x, z) for way in HALLS) > 1.5:
            land.put(name, dice.choice(kinds), x, z, dice.uniform(0, 360), dice.uniform(0.6, 1.2), shade=1.2 if block else 0, block=block)

# the walls: cells of one metre are open or rock; along every border stands a rough face, behind it the top, which sinks into the dark
is_open = lambda i, j: 1 <= i < SIZE - 1 and 1 <= j < SIZE - 1 and rock(i + 0.5, j + 0.5) < 0
STONE = (1.0, 0.95, 0.84)   # takes some of the blue out of the light
OUT, DEEP = 14, 4.2   # how far the rock goes on around the land; where its top is flat and dark
HEIGHTS = []          # crystals that grow up there, out of reach, where they hide no floor from the camera in the south-west
for _ in range(2000):
    x, z = dice.uniform(0, 64), dice.uniform(0, 64)
    if 0.9 < rock(x, z) < 2.0 and rock(x + 1.6, z + 1.6) > 1.0 and all(math.hypot(x - a, z - b) > 9 for a, b, *_ in HEIGHTS):
        HEIGHTS.append((x, z, 3.6, TEAL if x < 22 and z > 34 else VIOLET))


def corner(i, j, level):
    """A corner of the wall: pushed toward the true edge of the rock, rougher and further back with height."""
    x, z = float(i), float(j)
    for _ in range(3):
        far = rock(x, z)
        dx, dz = rock(x + 0.3, z) - rock(x - 0.3, z), rock(x, z + 0.3) - rock(x, z - 0.3)
        long = math.hypot(dx, dz) + 1e-6
        push = max(-0.45, min(0.45, -far)) * 0.6
        x, z = x + dx / long * push, z + dz / long * push
    back = (0.0, 0.22, 0.30, 0.60)[level] + (0.22 * ripple(i * 3.1, j * 2.7, 2.1, level) if level else 0)
    x, z = x + dx / long * back, z + dz / long * back
    y = height(x, z) - 0.15 if level == 0 else 10.2 + HIGH * (0, 0.36, 0.74, 1.0)[level] + 0.5 * ripple(i, j, 2.3, level + 5) * (level > 0)
    return Vector((-x, -z, y))


def top(i, j):
    """A corner of the top, and how light it is there: broken rock near the rim, level further in."""
    deep = rock(i, j)
    if any(is_open(i + u, j + v) for u in (-1, 0) for v in (-1, 0)):
        return corner(i, j, 3), 0.16
    rough = 1 - smooth(2.2, DEEP - 0.4, deep)
    return Vector((-i, -j, 10.2 + HIGH + 0.25 + rough * (0.1 + 0.7 * ripple(i, j, 2.6, 8) + 0.5 * ripple(i, j, 1.3, 9)))), 0.06 - 0.5 * smooth(0.6, DEEP - 0.4, deep)


def rock_face(into, paints, corners, lights, tint):
    """Adds a face of (place, brightness), each corner in the colour of the light that falls on it."""
    made = []
    for place, light in corners:
        near, tone = glow(-place.x, -place.y, lights)
        made.append(into.point(place, None, light + 0.42 * near))
        paints.append((*(c ** 2.2 for c in mix(STONE, tone, near * 1.25)), 1))
    into.face(made, "cave", False, tint)


for qj in range(4):
    for qi in range(4):
        face, paints = Shape(), []
        for j in range(qj * 16 - OUT * (qj == 0), qj * 16 + 16 + OUT * (qj == 3)):
            run = None   # where the flat stretch of this row began
            last = qi * 16 + 16 + OUT * (qi == 3)
            for i in range(qi * 16 - OUT * (qi == 0), last + 1):
                flat = i < last and min(rock(i + u, j + v) for u in (0, 1) for v in (0, 1)) > DEEP
                if flat:
                    run = i if run is None else run
                    continue
                if run is not None:
                    rock_face(face, paints, [top(a, b) for a, b in ((run, j), (i, j), (i, j + 1), (run, j + 1))], HEIGHTS, 0.5)
                    run = None
                if i == last:
                    break
                if not is_open(i, j):
                    shade = dice.uniform(-0.05, 0.05)
                    p = [(place, light + shade) for place, light in (top(i, j), top(i + 1, j), top(i + 1, j + 1), top(i, j + 1))]
                    tint = dice.random()
                    for corners in ((0, 1, 2), (0, 2, 3)) if (i + j) % 2 else ((0, 1, 3), (1, 2, 3)):
                        rock_face(face, paints, [p[k] for k in corners], HEIGHTS, tint)
                    continue
                for (di, dj), (a, b) in (((1, 0), ((i + 1, j), (i + 1, j + 1))), ((-1, 0), ((i, j + 1), (i, j))), ((0, 1), ((i + 1, j + 1), (i, j + 1))), ((0, -1), ((i, j), (i + 1, j)))):
                    if is_open(i + di, j + dj):
                        continue
                    tint = dice.random()
                    for level in range(3):
                        light = (-0.12, 0.0, 0.12)[level] + dice.uniform(-0.03, 0.03)
                        p = [(corner(*a, level), light), (corner(*b, level), light), (corner(*b, level + 1), light + 0.1), (corner(*a, level + 1), light + 0.1)]
                        for corners in ((0, 2, 1), (0, 3, 2)):
                            rock_face(face, paints, [p[k] for k in corners], LIGHTS, tint)
        for _ in range(300):   # rubble gathers at the foot of the walls
            x, z, size = (qi + dice.random()) * 16, (qj + dice.random()) * 16, dice.uniform(0.10, 0.36)
            if not -1.5 + size * 3 < rock(x, z) < 0.1 or pool(x, z) < 0.3:
                continue
            turn, shade, tint = dice.uniform(0, math.tau), dice.uniform(0.0, 0.12), dice.random()
            foot = Vector((-x, -z, height(x, z) - 0.03))
            rim = [foot + Vector((math.cos(turn + k * 1.257) * size * dice.uniform(0.8, 1.3), math.sin(turn + k * 1.257) * size, 0)) for k in range(5)]
            peak = foot + Vector((dice.uniform(-0.3, 0.3) * size, dice.uniform(-0.3, 0.3) * size, size * dice.uniform(0.7, 1.1)))
            for k in range(5):
                rock_face(face, paints, [(rim[k], shade - 0.05), (rim[(k + 1) % 5], shade - 0.05), (peak, shade + 0.08)], LIGHTS, tint)
        for number, (x, z, _, tone) in enumerate(HEIGHTS):
            if qi * 16 <= x < qi * 16 + 16 and qj * 16 <= z < qj * 16 + 16:
                face.add(crystals(number + 20, "rune" if tone == TEAL else "crystal").scale(0.9).move(-x, -z, 10.2 + HIGH + 0.25))
        data = build.mesh(face, f"walls {qi} {qj}", shadow=0.0, rise=0.0, light=0.42)
        paints += [(1, 1, 1, 1)] * (len(face.points) - len(paints))
        data.color_attributes.new("paint", "FLOAT_COLOR", "POINT").data.foreach_set("color", [c for paint_ in paints for c in paint_])
        build.put(f"rock_walls_{qi}_{qj}", data)

land.water(7, 35, 20, 46, LEVEL, shown=lambda x, z: pool(x, z) < 1.6, shallow="#5fb0b4", deep="#0e2f4c")
lines_open = lambda x, z: rock(x, z) > 1.3
land.ground(skip=lines_open)
land.map("land/cave.txt", lambda x, z: rock(x, z) < -0.45 and pool(x, z) > 0.1 and 1 < x < 63 and 1 < z < 63)
build.save("land/cave.glb")
