"""Shapes of points and faces, combined from simple parts. Each face has a ramp of the palette, each point has bone weights."""
import math
import random

from mathutils import Euler, Matrix, Vector, noise

X, Y, Z = Vector((1, 0, 0)), Vector((0, 1, 0)), Vector((0, 0, 1))


class Shape:
    def __init__(self):
        self.points = []   # Vector
        self.bones = []    # {bone name: weight}
        self.lifts = []    # additional brightness (+) or darkness (-)
        self.normals = []  # normal for the lighting, or None for that of the surface; leaves use that of their crown
        self.faces = []    # (corners, ramp, smooth, tint)

    def point(self, position, bones=None, lift=0.0, normal=None):
        self.points.append(Vector(position))
        self.normals.append(normal and Vector(normal))
        self.bones.append({bones: 1.0} if isinstance(bones, str) else dict(bones or {}))
        self.lifts.append(lift)
        return len(self.points) - 1

    def face(self, corners, ramp, smooth=True, tint=0.5):
        self.faces.append((tuple(corners), ramp, smooth, tint))

    def add(self, *others):
        for other in others:
            first = len(self.points)
            self.points += [p.copy() for p in other.points]
            self.bones += [dict(b) for b in other.bones]
            self.lifts += other.lifts
            self.normals += [n and n.copy() for n in other.normals]
            self.faces += [(tuple(first + c for c in corners), *rest) for corners, *rest in other.faces]
        return self

    def copy(self):
        return Shape().add(self)

    def apply(self, matrix):
        self.points = [matrix @ p for p in self.points]
        self.normals = [n and (matrix.to_3x3() @ n).normalized() for n in self.normals]
        if matrix.determinant() < 0:
            self.faces = [(tuple(reversed(corners)), *rest) for corners, *rest in self.faces]
        return self

    def move(self, x=0.0, y=0.0, z=0.0):
        return self.apply(Matrix.Translation((x, y, z)))

    def turn(self, x=0.0, y=0.0, z=0.0, about=(0, 0, 0)):
        """Degrees about the axes, x first."""
        pivot = Matrix.Translation(about)
        return self.apply(pivot @ Euler([math.radians(a) for a in (x, y, z)]).to_matrix().to_4x4() @ pivot.inverted())

    def scale(self, x, y=None, z=None):
        return self.apply(Matrix.Diagonal((x, x if y is None else y, x if z is None else z, 1)))

    def mirrored(self):
        """A mirrored copy. Bones that end in L become R."""
        other = self.copy().apply(Matrix.Diagonal((-1, 1, 1, 1)))
        other.bones = [{name[:-1] + "R" if name.endswith("L") else name: w for name, w in b.items()} for b in other.bones]
        return other

    def both(self):
        return self.add(self.mirrored())

    def painted(self, ramps):
        """A copy with some ramps replaced."""
        self.faces = [(corners, ramps.get(ramp, ramp), *rest) for corners, ramp, *rest in self.faces]
        return self

    def bound(self, bone):
        """Attaches the whole shape to one bone."""
        self.bones = [{bone: 1.0} for _ in self.points]
        return self

    def lift(self, amount):
        self.lifts = [l + amount for l in self.lifts]
        return self

    def triangles(self):
        return sum(len(corners) - 2 for corners, *_ in self.faces)


def tube(path, ramp, sides=8, bones=None, right=X, smooth=True, caps=True, power=2.0, turn=0.0, tint=0.5, lift=0.0):
    """A surface through rings. Each place is (x, y, z, half width, half height above, half height below);
    missing heights equal the width. "Above" is up for horizontal tubes and forward for vertical ones. Width zero makes a point.
    `ramp` can be a function of (ring, side)."""
    shape = Shape()
    places, right = [Vector(p[:3]) for p in path], Vector(right)
    rings = []
    for i, entry in enumerate(path):
        width = entry[3]
        above = entry[4] if len(entry) > 4 else width
        below = entry[5] if len(entry) > 5 else above
        bone = bones[i] if isinstance(bones, (list, tuple)) else bones
        light = lift[i] if isinstance(lift, (list, tuple)) else lift
        if width == 0:
            rings.append([shape.point(places[i], bone, light)])
            continue
        along = (places[min(i + 1, len(path) - 1)] - places[max(i - 1, 0)]).normalized()
        side = (right - along * right.dot(along)).normalized()
        up = along.cross(side)
        ring = []
        for k in range(sides):
            angle = math.tau * (k + 0.5) / sides + math.radians(turn)
            c, s = math.cos(angle), math.sin(angle)
            c = math.copysign(abs(c) ** (2 / power), c)
            s = math.copysign(abs(s) ** (2 / power), s)
            ring.append(shape.point(places[i] + side * (c * width) + up * (s * (above if s > 0 else below)), bone, light))
        rings.append(ring)
    for i in range(len(rings) - 1):
        a, b = rings[i], rings[i + 1]
        for k in range(sides):
            n = (k + 1) % sides
            colour = ramp(i, k) if callable(ramp) else ramp
            if len(a) == 1 and len(b) == 1:
                continue
            if len(a) == 1:
                corners = (a[0], b[n], b[k])
            elif len(b) == 1:
                corners = (a[k], a[n], b[0])
            else:
                corners = (a[k], a[n], b[n], b[k])
            shape.face(corners, colour, smooth, tint)
    if caps:
        if len(rings[0]) > 1:
            shape.face(reversed(rings[0]), ramp(0, 0) if callable(ramp) else ramp, smooth, tint)
        if len(rings[-1]) > 1:
            shape.face(rings[-1], ramp(len(rings) - 2, 0) if callable(ramp) else ramp, smooth, tint)
    return shape


def ball(center, radii, ramp, sides=8, rings=5, bones=None, smooth=True, tint=0.5, lift=0.0):
    rx, ry, rz = (radii,) * 3 if isinstance(radii, (int, float)) else radii
    shape = Shape()
    rows = [[shape.point((0, 0, -1), bones, lift)]]
    for i in range(1, rings):
        a = math.pi * i / rings
        rows.append([shape.point((math.sin(a) * math.cos(math.tau * (k + i % 2 / 2) / sides),
                                  math.sin(a) * math.sin(math.tau * (k + i % 2 / 2) / sides), -math.cos(a)), bones, lift)
                     for k in range(sides)])
    rows.append([shape.point((0, 0, 1), bones, lift)])
    for i in range(rings):
        a, b = rows[i], rows[i + 1]
        for k in range(sides):
            n = (k + 1) % sides
            if i == 0:
                shape.face((a[0], b[n], b[k]), ramp, smooth, tint)
            elif i == rings - 1:
                shape.face((a[k], a[n], b[0]), ramp, smooth, tint)
            elif i % 2 == 0:   # every second ring is rotated by half a step, which gives regular triangles
                shape.face((a[k], a[n], b[k]), ramp, smooth, tint)
                shape.face((a[n], b[n], b[k]), ramp, smooth, tint)
            else:
                shape.face((a[k], b[n], b[k]), ramp, smooth, tint)
                shape.face((a[k], a[n], b[n]), ramp, smooth, tint)
    return shape.scale(rx, ry, rz).move(*center)


def box(center, size, ramp, taper=1.0, bones=None, tint=0.5, lift=0.0, top=None):
    """A box. `taper` narrows its top, `top` is the colour of the top."""
    shape = Shape()
    sx, sy, sz = (s / 2 for s in size)
    for z in (-1, 1):
        t = taper if z > 0 else 1
        for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
            shape.point((x * sx * t, y * sy * t, z * sz), bones, lift)
    shape.face((3, 2, 1, 0), ramp, False, tint)
    shape.face((4, 5, 6, 7), top or ramp, False, tint)
    for k in range(4):
        n = (k + 1) % 4
        shape.face((k, n, 4 + n, 4 + k), ramp, False, tint)
    return shape.move(*center)


def spike(base, tip, width, ramp, sides=3, bones=None, bend=None, thin=1.0, tint=0.5, lift=(0.0, 0.0), smooth=False):
    """A bristle, thorn or horn. The vector `bend` moves its middle."""
    base, tip = Vector(base), Vector(tip)
    along = (tip - base).normalized()
    right = X if abs(along.x) < 0.9 else Y
    path = [(*base, width, width * thin)]
    lifts = [lift[0]]
    if bend is not None:
        path.append((*((base + tip) / 2 + Vector(bend)), width * 0.7, width * 0.7 * thin))
        lifts.append(sum(lift) / 2)
    path.append((*tip, 0))
    lifts.append(lift[1])
    return tube(path, ramp, sides, bones, right, smooth, caps=False, tint=tint, lift=lifts)


def boulder(center, size, ramp, seed=0, cuts=6, detail=1, lift=0.0, top=None):
    """A rock: a sphere that is cut by random planes."""
    dice = random.Random(seed)
    rock = ball((0, 0, 0), 1.0, ramp, sides=7 + 2 * detail, rings=5 + detail, smooth=False)
    planes = []
    for _ in range(cuts):
        way = Vector((dice.uniform(-1, 1), dice.uniform(-1, 1), dice.uniform(-0.2, 1))).normalized()
        planes.append((way, dice.uniform(0.62, 0.85)))
    for i, p in enumerate(rock.points):
        p = p * (1 + 0.12 * noise.noise(p * 1.7 + Vector((seed, 0, 0))))
        for way, depth in planes:
            over = p.dot(way) - depth
            if over > 0:
                p = p - way * over
        rock.points[i] = p
    if top:
        normals = [face_normal(rock, corners) for corners, *_ in rock.faces]
        rock.faces = [(corners, top if n.z > 0.75 else r, s, t) for (corners, r, s, t), n in zip(rock.faces, normals)]
    rock.lift(lift)
    sx, sy, sz = (size,) * 3 if isinstance(size, (int, float)) else size
    return rock.scale(sx, sy, sz).move(*center)


def face_normal(shape, corners):
    a, b, c = (shape.points[i] for i in corners[:3])
    return (b - a).cross(c - a).normalized()
