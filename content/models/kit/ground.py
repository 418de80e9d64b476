"""A square map: ground with vertex colours, objects on it, and the hills around.

Coordinates are those of the game: x east, z north, the origin in the south-west corner, rotations clockwise in degrees."""
import math
import os
import random

import bpy
import numpy
from mathutils import Vector, noise

import build
import palette
import plants
from shape import Shape

SIZE = 64
TILE = 32   # larger maps have their ground in tiles of this size in metres, so that those out of view are not drawn
FALLING = {"oak gold": (3.4, "gold leaf"), "oak 1": (3.0, "oak leaf"), "oak 2": (3.0, "birch leaf"), "birch 1": (2.4, "gold leaf"), "birch 2": (2.4, "birch leaf")}
HERE = os.path.dirname(os.path.abspath(__file__))


def colour(text):
    return tuple(int(text[i:i + 2], 16) / 255 for i in (1, 3, 5))


def mix(a, b, share):
    share = min(1, max(0, share))
    return tuple(p + (q - p) * share for p, q in zip(a, b))


def smooth(low, high, value):
    t = min(1, max(0, (value - low) / (high - low)))
    return t * t * (3 - 2 * t)


def ripple(x, z, size, seed=0):
    """Smooth noise from -1 to 1. `size` is the size of its bumps in metres."""
    return noise.noise(Vector((x / size, z / size, seed * 9.7)))


class Way:
    """A smooth curve through some places, with the distance to any other place."""

    def __init__(self, *places):
        ends = [places[0], *places, places[-1]]
        self.line = []
        for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
            for i in range(10):
                t = i / 10
                self.line.append(tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3)
                                       for p, q, r, s in zip(a, b, c, d)))
        self.line.append(places[-1])

    def far(self, x, z):
        best = 1e9
        for (ax, az), (bx, bz) in zip(self.line, self.line[1:]):
            dx, dz = bx - ax, bz - az
            t = min(1, max(0, ((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz + 1e-9)))
            best = min(best, (x - ax - t * dx) ** 2 + (z - az - t * dz) ** 2)
        return math.sqrt(best)


def _parted(triangles, far):
    """The triangles inside a layer and those outside. Triangles on its edge are cut."""
    inside, outside = [], []
    for triangle in triangles:
        side = [far(x, z) < 0 for x, z, _ in triangle]
        if all(side) or not any(side):
            (inside if side[0] else outside).append(triangle)
            continue
        # One vertex is alone on its side, so the edge crosses its two sides.
        alone = side.index(sum(side) == 1)
        a, b, c = triangle[alone], triangle[(alone + 1) % 3], triangle[(alone + 2) % 3]
        p, q = _edge(a, b, far), _edge(a, c, far)
        # One bend in each cut makes the edge look drawn by hand.
        middle, beyond = (tuple((u + v) / 2 for u, v in zip(*ends)) for ends in ((p, q), (b, c)))
        r = _edge(a, beyond, far, middle)
        near, rest = [(a, p, r), (a, r, q)], [(p, b, r), (b, c, r), (c, q, r)]
        inside += near if side[alone] else rest
        outside += rest if side[alone] else near
    return inside, outside


def _edge(a, b, far, otherwise=None):
    """Where the edge of a layer crosses the line between two places. The result is the same from both ends."""
    if b < a:
        a, b = b, a
    start = far(a[0], a[1]) < 0
    if (far(b[0], b[1]) < 0) == start:
        return otherwise
    low, high = 0.0, 1.0
    for _ in range(7):
        half = (low + high) / 2
        low, high = (half, high) if (far(a[0] + (b[0] - a[0]) * half, a[1] + (b[1] - a[1]) * half) < 0) == start else (low, half)
    return tuple(u + (v - u) * min(0.97, max(0.03, low)) for u, v in zip(a, b))


class Land:
    def __init__(self, height, paint, far_height, far_paint, size=SIZE):
        """`height(x, z)` in metres and `paint(x, z)`, the colour (red, green, blue), describe the ground; the `far` ones describe the
        surroundings."""
        self.size = size
        self.height, self.paint = height, paint
        self.far_height, self.far_paint = far_height, far_paint
        self.shades = []    # (x, z, radius, darkness): dark spots under objects
        self.blocks = []    # (x, z, radius)
        self.barred = set() # blocked cells along fences
        self.counts = {}
        self.crowns = []    # (x, z, radius, ramp of the leaves): areas with fallen leaves
        self.is_wild = lambda x, z: True   # where distant trees can grow
        self.tile = "detail"    # texture of the ground: blades of grass ("detail"), stones ("paving"), cracked clay ("clay") or bare earth ("earth")
        self.layers = []        # (far, paint, tile): areas with a clear edge, where `far(x, z)` is below zero. The first one is on top.

    def put(self, name, data, x, z, turn=0.0, size=1.0, up=0.0, shade=0.0, block=0.0):
        """Puts a mesh on the ground. `shade`: radius of the dark spot below. `block`: radius that nobody can enter."""
        number = self.counts[name] = self.counts.get(name, 0) + 1
        if shade:
            self.shades.append((x, z, shade * (size if isinstance(size, (int, float)) else 1), 0.5))
        if block:
            self.blocks.append((x, z, block * (size if isinstance(size, (int, float)) else 1)))
        if name.startswith("tree_") and data.name.split(".")[0] in FALLING:
            self.crowns.append((x, z, *FALLING[data.name]))
        return build.put(f"{name}_{number:02}", data, (-x, -z, self.height(x, z) + up), -turn, size)

    def row(self, name, data, places, step, **rest):
        """Puts pieces of the length `step` one after another along a line of places."""
        for (ax, az), (bx, bz) in zip(places, places[1:]):
            long = math.hypot(bx - ax, bz - az)
            count = max(1, round(long / step))
            for i in range(count):
                x, z = ax + (bx - ax) * i / count, az + (bz - az) * i / count
                nx, nz = ax + (bx - ax) * (i + 1) / count, az + (bz - az) * (i + 1) / count
                thing = self.put(name, data[i % len(data)], x, z, size=(long / count / step, 1, 1), **rest)
                # The pieces extend along their own x, so point it at the next post, also on a slope.
                rise = self.height(nx, nz) - self.height(x, z)
                thing.rotation_euler = (0, -math.atan2(rise, long / count), math.atan2(-(nz - z), -(nx - x)))
                for k in range(4):
                    self.blocks.append((x + (nx - x) * k / 4, z + (nz - z) * k / 4, 0.35))
                # Blocks whole cells, because characters could slip between two blocked cells that only touch at a corner.
                self.barred |= {(int(x + (nx - x) * k / 99), int(z + (nz - z) * k / 99)) for k in range(100)}

    def is_free(self, x, z, room=0.0):
        return all((x - bx) ** 2 + (z - bz) ** 2 > (r + room) ** 2 for bx, bz, r in self.blocks)

    def ground(self, name="ground", skip=lambda x, z: False):
        """Makes the ground. Call it after all objects are placed. `skip(x, z)` leaves holes."""
        count = max(1, self.size // TILE) if self.size > SIZE else 1
        step = self.size // count
        for j in range(count):
            for i in range(count):
                cells = [(x, z) for z in range(j * step, (j + 1) * step) for x in range(i * step, (i + 1) * step)]
                self._sheets(name, f"_{i}_{j}" if count > 1 else "", [(x, x + 1, z, z + 1) for x, z in cells if not skip(x + 0.5, z + 0.5)], self.height, self.paint)

    def hills(self, *reach):
        """The surroundings, with a coarse grid and out of reach. `reach` are the outermost lines of the grid."""
        outer, size = [1.6, 3.2, 5, 7.5, 12, 19, 30, 48, 78, *(reach or (130,))], self.size
        count = size * 44 // SIZE
        inner = [size * i / count for i in range(1, count)]
        lines = [-d for d in reversed(outer)] + [1] + inner + [size - 1] + [size + d for d in outer]
        cells = [(a, b, c, d) for c, d in zip(lines, lines[1:]) for a, b in zip(lines, lines[1:]) if not (1 < (a + b) / 2 < size - 1 and 1 < (c + d) / 2 < size - 1)]
        # Its edge lies slightly below that of the ground, to hide the seam.
        low = lambda x, z: self.far_height(x, z) - 0.22 * (1 - smooth(-1, 1.6, max(-x, x - size, -z, z - size)))
        self._sheets("ground_hills", "", cells, low, self.far_paint)

    def _sheets(self, name, end, cells, height, paint):
        """Makes the faces of these cells (west, east, south, north), cut along the edges of the layers. One mesh for each texture."""
        sheets = {}
        for west, east, south, north in cells:
            p = [(x, z, height(x, z)) for x, z in ((west, south), (east, south), (east, north), (west, north))]
            # The diagonal with the smaller difference in height avoids teeth on slopes.
            left = [(p[0], p[1], p[2]), (p[0], p[2], p[3])] if abs(p[0][2] - p[2][2]) <= abs(p[1][2] - p[3][2]) else [(p[0], p[1], p[3]), (p[1], p[2], p[3])]
            for far, own, tile in [*self.layers, (None, paint, self.tile)]:
                inside, left = _parted(left, far) if far else (left, [])
                if inside:
                    corners, faces = sheets.setdefault(tile, ({}, []))
                    faces += [[corners.setdefault((own, round(x, 4), round(z, 4)), (len(corners), (x, z, y)))[0] for x, z, y in triangle] for triangle in inside]
                if not left:
                    break
        for tile, (corners, faces) in sheets.items():
            self._lay((name if tile == "detail" else f"{name}_{tile}") + end, corners, faces, tile)

    def _lay(self, name, corners, faces, tile):
        places = [place for _, place in corners.values()]
        colours = [(*(min(1, max(0, c)) ** 2.2 for c in self._shaded(paint, x, z)), 1) for (paint, *_), (_, (x, z, _)) in corners.items()]
        data = bpy.data.meshes.new(name)
        data.from_pydata([(-x, -z, y) for x, z, y in places], [], faces)
        data.update()
        paints = data.color_attributes.new("paint", "FLOAT_COLOR", "POINT")
        paints.data.foreach_set("color", [c for colour in colours for c in colour])
        uv = data.uv_layers.new(name="uv").data
        for loop in data.loops:
            x, y, _ = data.vertices[loop.vertex_index].co
            uv[loop.index].uv = (x / 4, y / 4)
        for polygon in data.polygons:
            polygon.use_smooth = True
        data.use_auto_smooth = True
        data.normals_split_custom_set_from_vertices([self._normal(x, z) for x, z, _ in places])
        data.materials.append(_ground_material(tile))
        print(f"{name}: {len(faces)} triangles")
        build.put(name, data)

    def _shaded(self, paint, x, z):
        light = 1.0
        for sx, sz, radius, dark in self.shades:
            far = math.hypot(x - sx, z - sz)
            if far < radius:
                light *= 1 - dark * (1 - far / radius) ** 1.3
        # Shaded colours are cooler.
        r, g, b = paint(x, z)
        return r * light, g * (light * 0.96 + 0.04), b * (light * 0.8 + 0.2)

    def _normal(self, x, z):
        """From the height function instead of the triangles, so that the light is continuous across mesh borders."""
        return Vector((self.far_height(x + 0.7, z) - self.far_height(x - 0.7, z), self.far_height(x, z + 0.7) - self.far_height(x, z - 0.7), 1.4)).normalized()

    def water(self, low_x, low_z, high_x, high_z, level, cell=1.0, name="water", shown=None, shallow="#b4e4d2", deep="#2f7f8c", depth=None):
        """A flat grid, clear over shallow water and blue-green over deep water. The alpha of the vertices is the depth: 0.2 at the
        shore, 1 at the deepest place.
        `depth(x, z)` defines another shore, for water that is smaller than the cells of the ground."""
        depth = depth or (lambda x, z: level - self.height(x, z))
        across, along = round((high_x - low_x) / cell), round((high_z - low_z) / cell)
        points = [(-(low_x + (high_x - low_x) * i / across), -(low_z + (high_z - low_z) * j / along), 0) for j in range(along + 1) for i in range(across + 1)]
        faces = [(j * (across + 1) + i, j * (across + 1) + i + 1, (j + 1) * (across + 1) + i + 1, (j + 1) * (across + 1) + i) for j in range(along) for i in range(across)]
        if shown:
            middle = lambda face: sum((Vector(points[i]) for i in face), Vector()) / 4
            faces = [face for face in faces if shown(-middle(face).x, -middle(face).y)]
            used = {old: new for new, old in enumerate(sorted({i for face in faces for i in face}))}
            points, faces = [points[i] for i in used], [tuple(used[i] for i in face) for face in faces]
        data = bpy.data.meshes.new(name)
        data.from_pydata(points, [], faces)
        data.update()
        uv = data.uv_layers.new(name="uv").data
        for loop in data.loops:
            x, y, _ = data.vertices[loop.vertex_index].co
            uv[loop.index].uv = (x / 4, y / 4)
        for polygon in data.polygons:
            polygon.use_smooth = True
        paints = data.color_attributes.new("paint", "FLOAT_COLOR", "POINT")
        for vertex, pixel in zip(data.vertices, paints.data):
            deeps = depth(-vertex.co.x, -vertex.co.y)
            tone = mix(colour(shallow), colour(deep), smooth(0.0, 0.85, deeps))
            pixel.color = (*(c ** 2.2 for c in tone), min(1, max(0, 0.2 + deeps)))
        data.materials.append(_water_material())
        return build.put(name, data, (0, 0, level))

    def grass(self, dice, density, choose, name="grass", dense=lambda x, z: False):
        """Grass and flowers in squares of 16 metres. `choose(x, z)` returns nothing, or (ramp, height, flower or none).
        Where `dense` is true, there can be a tuft every 40 cm."""
        total = 0
        for j in range(self.size // 16):
            for i in range(self.size // 16):
                patch, roots = Shape(), []
                for x, z in self._seeds(dice, i * 16, j * 16, density, dense):
                    kind = choose(x, z)
                    if not kind or not self.is_free(x, z):
                        continue
                    ramp, tall, bloom = kind
                    y = self.height(x, z)
                    if bloom:
                        plants.flower(patch, dice, -x, -z, y, bloom)
                    elif ramp == "wheat":
                        plants.wheat(patch, dice, -x, -z, y, tall)
                    else:
                        plants.tuft(patch, dice, -x, -z, y, ramp, tall)
                    roots += [y] * (len(patch.points) - len(roots))
                for x, z, grow in self._undergrowth(i * 16, j * 16, choose, dense):
                    y = self.height(x, z)
                    grow(patch, -x, -z, y)
                    roots += [y] * (len(patch.points) - len(roots))
                if patch.faces:
                    total += patch.triangles()
                    low = min(roots) - 0.1
                    patch.move(0, 0, -low)
                    data = leaves(patch, f"{name} {i} {j}")
                    # How far each vertex moves in the wind: by its height above its own root.
                    bends = [min(1, max(0, point.z + low - root) / max(point.z, 0.01)) for point, root in zip(patch.points, roots)]
                    data.color_attributes.new("paint", "FLOAT_COLOR", "POINT").data.foreach_set("color", [c for bend in bends for c in (1, 1, 1, bend)])
                    build.put(f"{name}_{i}_{j}", data, (0, 0, low))
        print(f"{name}: {total} triangles")

    def _undergrowth(self, low_x, low_z, choose, dense):
        """Plants between grass and trees in size, and other details: fallen leaves, clover, broad-leaved plants in groups, pebbles along
        paths."""
        dice = random.Random(low_x * 131 + low_z)
        inside = lambda x, z: low_x <= x < low_x + 16 and low_z <= z < low_z + 16
        for x, z, radius, ramp in self.crowns:
            for _ in range(34):
                a, r = dice.uniform(0, math.tau), radius * dice.uniform(0.2, 1.25)
                px, pz, tint, turn = x + math.cos(a) * r, z + math.sin(a) * r, dice.random(), dice.uniform(0, math.tau)
                if inside(px, pz) and self.is_free(px, pz):
                    yield px, pz, lambda patch, *at, ramp=ramp, tint=tint, turn=turn: plants.fallen(patch, *at, ramp, tint, turn)
        for _ in range(80):
            x, z = low_x + dice.uniform(0.3, 15.7), low_z + dice.uniform(0.3, 15.7)
            on = next((tile for far, _, tile in self.layers if far(x, z) < 0.1), self.tile)
            near = dense(x, z)
            if not self.is_free(x, z, 0.2):
                continue
            if on != "detail":
                if on == "earth" and dice.random() < 0.3:
                    yield x, z, lambda patch, *at: plants.pebbles(patch, dice, *at, "cobble" if dice.random() < 0.6 else "sandstone")
                elif on == "clay" and ripple(x, z, 8, 41) > 0.05 and dice.random() < 0.5:
                    yield x, z, lambda patch, *at: plants.tuft(patch, dice, *at, "hay", dice.uniform(0.25, 0.5))
                continue
            carpet, wild = ripple(x, z, 4.5, 31), ripple(x, z, 6, 37)
            if carpet > 0.12:
                yield x, z, lambda patch, *at: plants.clover(patch, dice, *at, carpet > 0.3)
            elif wild > 0.1 and not near:
                yield x, z, lambda patch, *at: plants.broadleaf(patch, dice, *at, 0.34 + 0.4 * wild)
            elif near and dice.random() < 0.5:
                yield x, z, lambda patch, *at: plants.pebbles(patch, dice, *at)

    def _seeds(self, dice, low_x, low_z, density, dense):
        for _ in range(round(64 * density)):
            # In groups of four, because single ones look like dropped objects.
            around = low_x + dice.random() * 16, low_z + dice.random() * 16
            for _ in range(4):
                x, z = (min(low + 15.9, max(low + 0.1, dice.gauss(middle, 0.55))) for low, middle in zip((low_x, low_z), around))
                if not dense(x, z):
                    yield x, z
        for row in range(40):
            for column in range(40):
                x, z = low_x + (column + dice.uniform(0.2, 0.8)) * 0.4, low_z + (row + dice.uniform(0.2, 0.8)) * 0.4
                if dense(x, z):
                    yield x, z

    def far_trees(self, dice, count, near=2.5, far=75, ramp=None, name="tree_far"):
        """Trees on the hills, as one object for each side."""
        sides, stood = [Shape() for _ in range(4)], []
        for _ in range(count):
            side, along, out = dice.randrange(4), dice.uniform(-0.5, 1.5) * self.size, near + (far - near) * dice.random() ** 1.6
            x, z = ((along, self.size + out), (self.size + out, along), (along, -out), (-out, along))[side]
            if ripple(x, z, 17, 5) < -0.05 or any((x - a) ** 2 + (z - b) ** 2 < 9 for a, b in stood) or not self.is_wild(x, z):
                continue
            stood.append((x, z))
            sides[side].add(plants.far_tree(dice, -x, -z, self.far_height(x, z) - 0.2, out < 11, ramp))
        for i, wood in enumerate(sides):
            if wood.faces:
                build.put(f"{name}_{i}", leaves(wood, f"{name} {i}"))

    def map(self, path, walkable, room=1):
        """Writes which cells of one metre can be walked on: one line per row, north first, '.' free and '#' blocked. Blocks gaps
        narrower than `room` cells, in which characters would get stuck."""
        free = {(x, z) for x in range(self.size) for z in range(self.size) if walkable(x + 0.5, z + 0.5) and self.is_free(x + 0.5, z + 0.5, 0.25)} - self.barred
        squares = [{(x + i, z + j) for i in range(room) for j in range(room)} for x, z in free]
        free = set().union(*(square for square in squares if square <= free))
        largest, left = set(), set(free)
        while left:   # free cells without a connection to the rest are blocked
            part, edge = set(), [left.pop()]
            while edge:
                x, z = edge.pop()
                part.add((x, z))
                for near in ((x + 1, z), (x - 1, z), (x, z + 1), (x, z - 1)):
                    if near in left:
                        left.remove(near)
                        edge.append(near)
            largest = max(largest, part, key=len)
        with open(os.path.join(build.MODELS, path), "w") as file:
            file.writelines("".join(".#"[(x, z) not in largest] for x in range(self.size)) + "\n" for z in range(self.size - 1, -1, -1))
        print(f"{path}: {len(largest)} cells to walk, {len(free) - len(largest)} more are shut in")


def leaves(shape, name):
    """A mesh for dense plants, without shading at corners. Grass gets the same light as the ground below it."""
    data = bpy.data.meshes.new(name)
    data.from_pydata(shape.points, [], [c for c, *_ in shape.faces])
    data.update()
    uv = data.uv_layers.new(name="uv").data
    for polygon, (_, ramp, _, tint) in zip(data.polygons, shape.faces):
        polygon.use_smooth = True
        for loop in polygon.loop_indices:
            uv[loop].uv = palette.place(ramp, 0.6 + shape.lifts[data.loops[loop].vertex_index], tint)
    data.materials.append(bpy.data.materials["palette"])
    data.use_auto_smooth = True
    if name.startswith("grass"):
        data.normals_split_custom_set_from_vertices([(0, 0, 1)] * len(data.vertices))
    return data


def _ground_material(tile):
    name = "ground" if tile == "detail" else "ground " + tile
    if name not in bpy.data.materials:
        picture = os.path.join(HERE, tile + ".png")
        if not os.path.exists(picture):
            {"detail": paint_detail, "paving": paint_paving, "clay": paint_clay, "earth": paint_earth}[tile](picture)
        build.picture_material(name, picture)
    return bpy.data.materials[name]


def _water_material():
    if "water" not in bpy.data.materials:
        material = build.picture_material("water", None)
        material.blend_method = "BLEND"
        material.node_tree.nodes["Principled BSDF"].inputs["Alpha"].default_value = 0.99
        material.node_tree.nodes["Principled BSDF"].inputs["Roughness"].default_value = 0.15
    return bpy.data.materials["water"]


def paint_detail(path):
    """The texture of the lawn: fans of painted blades, dark at the root and light at the tip. They point up on the player's screen.
    Nearly white, because it is multiplied with the ground's colour."""
    size, dice = 256, random.Random(12)
    tile = numpy.full((size, size, 3), 0.84)
    calm = lambda x, y: math.sin(math.tau * x / size + 1) * math.sin(math.tau * y / size) + 0.5 * math.sin(math.tau * (x + y) / size * 2)

    def blade(x, y, lean, long, wide, light, warm):
        # The camera looks north-east, so up on the screen is down and left in the texture.
        way = math.radians(225) + lean
        dx, dy = math.cos(way), -math.sin(way)
        for i in range(int(long * 2)):
            t = i / (long * 2)
            px, py, half = x + dx * t * long, y + dy * t * long, wide * (1 - t) ** 0.6 + 0.25
            tone = (0.73 + 0.25 * t ** 0.8 + light) * numpy.array((1 + 0.03 * warm, 1, 1 - 0.06 * warm))
            for row in range(int(py - half), int(py + half) + 2):
                for column in range(int(px - half), int(px + half) + 2):
                    share = min(1, max(0, half + 0.5 - math.hypot(column - px, row - py)))
                    tile[row % size, column % size] += (tone - tile[row % size, column % size]) * share * 0.75

    spots = sorted(((dice.uniform(0, size), dice.uniform(0, size)) for _ in range(620)), key=lambda p: p[1] - p[0], reverse=True)
    for x, y in spots:
        if calm(x, y) < dice.uniform(-1.9, 0.1):
            continue
        light, warm, long = dice.uniform(-0.04, 0.03), dice.uniform(-1, 1), dice.uniform(11, 20)
        for lean in (-0.95, 0.95, -0.5, 0.5, 0.0):
            blade(x, y, lean + dice.uniform(-0.12, 0.12), long * (1 - 0.3 * abs(lean)), 1.9, light, warm)
    _write_tile(path, numpy.clip(tile, 0.55, 1))


def paint_paving(path):
    """Rounded stones with different brightness and dark joints."""
    edge, tone = _stones(9, 3, 0.22, 0.05)
    _write_tile(path, numpy.clip(0.60 + 0.30 * numpy.clip(edge / 0.30, 0, 1) ** 0.6 + tone * numpy.clip(edge / 0.30, 0, 1), 0.5, 1))


def paint_clay(path):
    """Dried mud: flat plates of different sizes with sharp cracks, and finer cracks across them."""
    edge, tone = _stones(4, 8, 0.42, 0.03)
    middle, shade = _stones(9, 5, 0.45, 0.03)
    fine, _ = _stones(19, 3, 0.45, 0.0)
    crack, split, hair = numpy.clip(edge / 0.075, 0, 1), numpy.clip(middle / 0.085, 0, 1), numpy.clip(fine / 0.10, 0, 1)
    light = numpy.clip(1 - numpy.abs(edge - 0.12) / 0.06, 0, 1) * 0.05
    _write_tile(path, numpy.clip(0.90 + light + tone * 0.5 + shade * 0.45 - 0.36 * (1 - crack) ** 0.8 - 0.17 * (1 - split) - 0.05 * (1 - hair), 0.45, 1))


def paint_earth(path):
    """Bare earth: soft hollows, small cracks, and stones of three sizes with light and shadow."""
    size, dice = 256, random.Random(4)
    rows, columns = numpy.mgrid[0:size, 0:size]
    tile = numpy.full((size, size), 0.88)
    away = lambda px, py: ((columns - px + size / 2) % size - size / 2, (rows - py + size / 2) % size - size / 2)
    for _ in range(420):
        (dx, dy), r, light = away(dice.uniform(0, size), dice.uniform(0, size)), dice.uniform(7, 26), dice.uniform(-0.05, 0.05)
        tile += light * numpy.clip(1.25 - numpy.hypot(dx * dice.uniform(0.7, 1.3), dy) / r, 0, 0.5)
    for _ in range(70):   # traces of feet
        (dx, dy), turn, long = away(dice.uniform(0, size), dice.uniform(0, size)), dice.uniform(0, math.pi), dice.uniform(7, 18)
        along, across = dx * math.cos(turn) + dy * math.sin(turn), dy * math.cos(turn) - dx * math.sin(turn)
        across = across - along * along * 0.02
        tile -= 0.07 * numpy.clip(1 - numpy.abs(across) / 1.3, 0, 1) * numpy.clip(1.4 - numpy.abs(along) / long * 1.4, 0, 1)
    for i in range(230):
        (dx, dy), light = away(dice.uniform(0, size), dice.uniform(0, size)), dice.uniform(-0.06, 0.05)
        r, flat, turn = (dice.uniform(5, 7.5) if i > 221 else dice.uniform(2.6, 4.2) if i > 180 else dice.uniform(0.9, 1.9)), dice.uniform(1.1, 1.5), dice.uniform(0, math.pi)
        u, v = dx * math.cos(turn) + dy * math.sin(turn), (dy * math.cos(turn) - dx * math.sin(turn)) * flat
        far = (numpy.abs(u) ** 2.6 + numpy.abs(v) ** 2.6) ** (1 / 2.6) / r
        su, sv = u - math.sin(turn) * r * 0.35, v - math.cos(turn) * r * 0.35 * flat
        below = numpy.hypot(su, sv) / r
        tile = numpy.where(far < 1, 0.93 + light - dy / r * 0.06 - 0.08 * far ** 6, numpy.where(below < 1.2, tile - 0.10 * numpy.clip(6 - 5 * below, 0, 1), tile))
    _write_tile(path, numpy.clip(tile, 0.6, 1))


def _stones(cells, seed, loose, light):
    """A pattern of cells without gaps: the distance of each pixel to the nearest joint, in cells, and the brightness of its stone."""
    size = 256
    dice = random.Random(seed)
    spots = [((i + 0.5 * (j % 2) + dice.uniform(-loose, loose)) / cells, (j + 0.5 + dice.uniform(-loose, loose)) / cells, dice.uniform(-0.07, light)) for j in range(cells) for i in range(cells)]
    y, x = numpy.mgrid[0:size, 0:size] / size
    first, second, tone = numpy.full((size, size), 9.0), numpy.full((size, size), 9.0), numpy.zeros((size, size))
    for sx, sy, light in spots:
        dx, dy = numpy.abs(x - sx), numpy.abs(y - sy)
        far = numpy.hypot(numpy.minimum(dx, 1 - dx), numpy.minimum(dy, 1 - dy))
        nearer = far < first
        second = numpy.where(nearer, first, numpy.minimum(second, far))
        tone = numpy.where(nearer, light + (y - sy) * -0.9 * (dy < 0.5), tone)
        first = numpy.where(nearer, far, first)
    return (second - first) * cells, tone


def _write_tile(path, tile):
    if tile.ndim == 2:
        tile = tile[:, :, None] * (1, 254 / 255, 248 / 255)
    rows = [numpy.round(row * 255).astype(numpy.uint8).tobytes() for row in tile]
    palette.write_png(path, rows)
