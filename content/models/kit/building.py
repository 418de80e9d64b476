"""Buildings and props: houses, wells, fences, arches and others. Fronts face -y."""
import math
import random

from mathutils import Vector

from plants import clump, crown
from shape import Shape, ball, boulder, box, spike, tube


def beam(a, b, thick, ramp="timber", depth=None, tint=0.5, lift=0.0):
    a, b = Vector(a), Vector(b)
    right = (0, 1, 0) if abs((b - a).normalized().x) > 0.9 else (1, 0, 0)
    return tube([(*a, thick / 2, (depth or thick) / 2), (*b, thick / 2, (depth or thick) / 2)], ramp, 4, None, right, False, power=60, tint=tint, lift=lift)


def boards(a, b, high, ramp, dice, rows=7, thick=0.05):
    """A wall of boards from a to b on the ground, with the outside to the right. Each board overlaps the one below."""
    a, b = Vector(a), Vector(b)
    out = (b - a).normalized().cross(Vector((0, 0, 1))) * thick
    wall = Shape()
    for i in range(rows):
        low, top = Vector((0, 0, high * i / rows)), Vector((0, 0, high * (i + 1) / rows))
        tint = dice.random()
        light = dice.uniform(-0.06, 0.06)
        p = [wall.point(a + low + out, None, light), wall.point(b + low + out, None, light), wall.point(b + top, None, light), wall.point(a + top, None, light)]
        wall.face(p, ramp, False, tint)
        q = [wall.point(a + low, None, -0.3), wall.point(b + low, None, -0.3)]
        wall.face((q[0], q[1], p[1], p[0]), ramp, False, tint)
    return wall


def roof(a, b, c, d, ramp, dice, rows=6, columns=9, thick=0.10):
    """Shingles between the eaves a-b and the ridge d-c. Seen from outside, a is at the lower left, b at the lower right."""
    a, b, c, d = map(Vector, (a, b, c, d))
    out = (b - a).cross(d - a).normalized()
    skin = Shape()
    for i in range(rows):
        for k in range(columns):
            low, top = i / rows, min(1.0, (i + 1.35) / rows)
            shift = 0.5 / columns * (i % 2)
            u, v = max(0, k / columns - shift), min(1, (k + 1) / columns - shift + (shift if k == columns - 1 else 0))
            low += dice.uniform(-0.16, 0.04) / rows
            at = lambda s, t: a.lerp(b, s).lerp(d.lerp(c, s), t)
            light = dice.uniform(-0.07, 0.07)
            lift = out * thick * dice.uniform(0.85, 1.3)
            p = [skin.point(at(u, low) + lift, None, light), skin.point(at(v, low) + lift, None, light), skin.point(at(v, top) + out * 0.02, None, light - 0.1), skin.point(at(u, top) + out * 0.02, None, light - 0.1)]
            skin.face(p, ramp, False, dice.random())
            q = [skin.point(at(u, low) - out * 0.02, None, -0.25), skin.point(at(v, low) - out * 0.02, None, -0.25)]
            skin.face((q[0], q[1], p[1], p[0]), ramp, False)
            if k == 0:
                skin.face((q[0], p[0], p[3]), ramp, False)
            if k == columns - 1:
                skin.face((q[1], p[2], p[1]), ramp, False)
    under = [skin.point(p - out * 0.03, None, -0.15) for p in (a, d, c, b)]
    skin.face(under, "timber", False)
    return skin


def window(x, y, z, wide=0.7, high=0.8, shutters="door", flowers="petal red"):
    """A window in a wall that faces -y."""
    made = box((x, y - 0.02, z), (wide, 0.06, high), "window", lift=0.3)
    for dx in (-0.5, 0, 0.5):
        made.add(box((x + dx * wide, y - 0.06, z), (0.07 if dx else 0.045, 0.08, high + 0.07), "timber"))
    for dz in (-0.5, 0, 0.5):
        made.add(box((x, y - 0.06, z + dz * high), (wide + 0.14, 0.09 if dz else 0.07, 0.07 if dz else 0.045), "timber"))
    if shutters:
        for side in (-1, 1):
            made.add(box((x + side * (wide * 0.5 + 0.24), y - 0.05, z), (0.36, 0.05, high + 0.04), shutters, tint=0.3 if side < 0 else 0.7, lift=0.05))
    if flowers:
        made.add(box((x, y - 0.17, z - high * 0.5 - 0.12), (wide + 0.2, 0.24, 0.17), "plank"))
        for i in range(3):
            made.add(clump((x + (i - 1) * wide * 0.40, y - 0.18, z - high * 0.5 + 0.02), 0.16, "fern" if i == 1 else flowers, i, 5, 3, lift=0.1))
    return made


def door(x, y, z, ramp="door", wide=0.95, high=1.95):
    made = Shape()
    for i in range(4):
        made.add(box((x + (i - 1.5) * wide / 4, y - 0.03, z + high / 2), (wide / 4 - 0.012, 0.07, high), ramp, tint=(0.2, 0.8, 0.4, 0.7)[i], lift=0.06))
    for dz in (0.4, 1.5):
        made.add(box((x, y - 0.075, z + dz), (wide * 0.9, 0.03, 0.07), "iron"))
    made.add(ball((x + wide * 0.33, y - 0.11, z + 0.95), 0.045, "gold", 6, 4, lift=0.2))
    for side in (-1, 1):
        made.add(box((x + side * (wide / 2 + 0.06), y - 0.05, z + high / 2), (0.13, 0.14, high), "timber"))
    return made.add(box((x, y - 0.06, z + high + 0.07), (wide + 0.4, 0.17, 0.15), "timber"))


def chimney(x, y, low, top, seed=3):
    dice = random.Random(seed)
    made = Shape()
    z = low
    while z < top:
        h = 0.3
        wide = 0.62 + dice.uniform(-0.04, 0.04)
        made.add(box((x + dice.uniform(-0.02, 0.02), y, z + h / 2), (wide, 0.62, h), "cobble", 0.97, tint=dice.random(), lift=dice.uniform(-0.08, 0.08)))
        z += h
    return made.add(box((x, y, z + 0.06), (0.82, 0.82, 0.13), "rock", lift=0.1), box((x, y, z + 0.16), (0.4, 0.4, 0.12), "black"))


def house(seed=1, wide=6.0, deep=4.6, high=2.6, walls="plank", cover="roof red", porch=True, gable="plaster", flowers="petal red", shutters="door", upper=False):
    """A cottage with its ridge along x. `upper` adds a second storey of plaster and beams."""
    dice = random.Random(seed)
    made = Shape()
    w, d, foot = wide / 2, deep / 2, 0.35
    for i in range(9):   # foundation of field stones
        x = (i / 4 - 1) * w
        made.add(boulder((x, -d - 0.08, 0.10), (wide / 15, 0.16, 0.24), "cobble", seed + i, 5, 0))
    made.add(box((0, 0, foot / 2 - 0.25), (wide + 0.2, deep + 0.2, foot + 0.5), "cobble", lift=0.3))
    storeys = [(foot, high, walls)] + ([(foot + high, 2.2, "plaster")] if upper else [])
    top = foot + high + (2.2 if upper else 0)
    for base, tall, ramp in storeys:
        out = 0.0 if base == foot else 0.22
        W, D = w + out, d + out
        rows = 7 if ramp != "plaster" else 1
        thick = 0.05 if ramp != "plaster" else 0.0
        for a, b in (((-W, -D, base), (W, -D, base)), ((W, -D, base), (W, D, base)), ((W, D, base), (-W, D, base)), ((-W, D, base), (-W, -D, base))):
            made.add(boards(a, b, tall, ramp, dice, rows, thick))
        for x in (-W, W):
            for y in (-D, D):
                made.add(beam((x, y, base - 0.05), (x, y, base + tall), 0.26))
        if ramp == "plaster":
            for y in (-D, D):
                for x in (-W / 3, W / 3):
                    made.add(beam((x, y, base), (x, y, base + tall), 0.18))
                made.add(beam((-W, y, base + 0.05), (W, y, base + 0.05), 0.24), beam((-W, y, base + tall - 0.08), (W, y, base + tall - 0.08), 0.2))
                for s in (-1, 1):
                    made.add(beam((s * W, y, base + 0.1), (s * W / 3, y, base + tall - 0.1), 0.14))
            for x in (-W, W):
                made.add(beam((x, -D, base + 0.05), (x, D, base + 0.05), 0.24), beam((x, 0, base), (x, 0, base + tall), 0.18))
    w2, d2 = (w + 0.22, d + 0.22) if upper else (w, d)
    peak = top + deep * 0.52
    for side in (-1, 1):   # gables
        corners = [made.point((side * w2, -d2, top)), made.point((side * w2, d2, top)), made.point((side * w2, 0, peak))]
        made.face(corners if side > 0 else reversed(corners), gable, False)
        made.add(beam((side * (w2 + 0.02), -d2, top), (side * (w2 + 0.02), d2, top), 0.2), beam((side * (w2 + 0.02), 0, top), (side * (w2 + 0.02), 0, peak - 0.1), 0.16),
                 window(0, 0, 0, 0.45, 0.5, None, None).turn(z=90 * side).move(side * (w2 + 0.04), 0, top + (peak - top) * 0.36))
    slope = (peak - top) / d2
    over, eave = 0.45, 0.55
    for side in (-1, 1):
        low = top - slope * eave + 0.08
        a, b = (-w2 - over, -d2 - eave, low), (w2 + over, -d2 - eave, low)
        c, e = (w2 + over, 0, peak + 0.1), (-w2 - over, 0, peak + 0.1)
        plane = roof(a, b, c, e, cover, dice, 7, max(6, round(wide * 1.5)))
        made.add(plane if side < 0 else plane.turn(z=180))
        for x in (-w2 - over, w2 + over):
            made.add(beam((x, side * (d2 + eave), low - 0.06), (x, 0, peak + 0.02), 0.13, depth=0.2))
    made.add(beam((-w2 - over - 0.05, 0, peak + 0.16), (w2 + over + 0.05, 0, peak + 0.16), 0.24, "timber", lift=0.05))
    made.add(chimney(w * 0.55, d * 0.45, top, peak + 0.75, seed))
    made.add(door(-wide * 0.12 if porch else 0, -d - 0.03, foot))
    made.add(window(wide * 0.27, -d - 0.03, foot + 1.35, shutters=shutters, flowers=flowers))
    made.add(window(-wide * 0.36, -d - 0.03, foot + 1.35, 0.5, 0.7, None, flowers))
    side_window = window(0, 0, 0, shutters=shutters, flowers=flowers)
    made.add(side_window.copy().turn(z=90).move(w + 0.05, -0.2, foot + 1.35), side_window.copy().turn(z=-90).move(-w - 0.05, 0.2, foot + 1.35))
    if upper:
        for x in (-w * 0.62, 0, w * 0.62):
            made.add(window(x, -d2 - 0.03, foot + high + 1.15, 0.6, 0.75, None, flowers if x else None))
    if porch:
        _porch(made, w, d, foot, dice, cover)
    return made


def house_inside(wide=6.0, deep=4.6, high=2.2, seed=7):
    """The interior of a cottage, visible while the house around it is hidden: bed, table and fireplace. The entrance is at the same
    place as in `house`."""
    dice = random.Random(seed)
    made, w, d, way = box((0, 0, -0.03), (wide - 0.2, deep - 0.2, 0.1), "timber"), wide / 2 - 0.08, deep / 2 - 0.08, -wide * 0.12
    for i in range(10):
        made.add(box((-w + (i + 0.5) * w / 5, 0, 0.0), (w / 5 - 0.03, deep - 0.1, 0.1), "plank", tint=dice.random(), lift=dice.uniform(-0.1, 0.0)))
    for a, b, tall in (((-w, d), (w, d), high), ((-w, -d), (-w, d), high), ((w, -d), (w, d), high), ((-w, -d), (way - 0.65, -d), 0.8), ((way + 0.65, -d), (w, -d), 0.8)):
        rows = round(tall / 0.4)
        for i in range(rows):
            size = (abs(b[0] - a[0]) or 0.12, abs(b[1] - a[1]) or 0.12, tall / rows - 0.02)
            made.add(box(((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, 0.04 + (i + 0.5) * tall / rows), size, "plank", tint=dice.random(), lift=dice.uniform(0.0, 0.12)))
    for x, y, tall in ((-w, d, high), (w, d, high), (-w, -d, high), (w, -d, high), (way - 0.65, -d, 1.0), (way + 0.65, -d, 1.0)):
        made.add(beam((x, y, -0.1), (x, y, tall + 0.08), 0.2))
    # the fireplace, below the chimney
    for x, y, z, size in ((1.25, d - 0.35, 0.5, (0.28, 0.7, 1.0)), (2.35, d - 0.35, 0.5, (0.28, 0.7, 1.0)), (1.8, d - 0.35, 1.12, (1.5, 0.75, 0.26)), (1.8, d - 0.25, 1.75, (0.9, 0.5, 1.0)), (1.8, d - 0.1, 0.5, (0.9, 0.2, 1.0))):
        made.add(box((x, y, z), size, "cobble", 0.96, tint=dice.random(), lift=dice.uniform(-0.05, 0.08)))
    for x, y, tall in ((1.8, d - 0.42, 0.55), (1.66, d - 0.38, 0.38), (1.95, d - 0.4, 0.34)):
        made.add(flame(x, y, 0.08, tall, 0.13))
    # the bed, under a patched blanket
    made.add(box((-2.05, 0.9, 0.28), (1.2, 2.2, 0.3), "timber"), box((-2.05, 0.9, 0.48), (1.1, 2.05, 0.16), "linen", 0.94), box((-2.05, 0.62, 0.54), (1.18, 1.45, 0.14), "canvas blue", 0.95, lift=0.05), box((-2.05, 1.68, 0.62), (0.8, 0.36, 0.15), "linen", 0.85, lift=0.1))
    # a table with bread and a jug, and seats
    made.add(box((1.7, -0.55, 0.74), (1.4, 0.85, 0.08), "plank", lift=0.1))
    for x in (1.1, 2.3):
        for y in (-0.9, -0.2):
            made.add(beam((x, y, 0), (x, y, 0.72), 0.09))
    made.add(ball((1.45, -0.5, 0.87), (0.2, 0.13, 0.1), "gold", 7, 5), tube([(1.95, -0.65, 0.78, 0.08), (1.95, -0.65, 0.92, 0.12), (1.95, -0.65, 1.06, 0.06)], "clay", 8, lift=0.1))
    for x, y in ((0.75, -0.55), (1.7, -1.35)):
        made.add(tube([(x, y, 0.40, 0.2), (x, y, 0.46, 0.2)], "plank", 8, smooth=False), beam((x, y, 0), (x, y, 0.4), 0.1))
    return made.add(box((-0.35, -0.1, 0.06), (1.3, 1.7, 0.03), "canvas red"), box((-0.35, -0.1, 0.065), (1.0, 1.4, 0.03), "canvas cream"))


def _porch(made, w, d, foot, dice, cover):
    front, left, right = -d - 1.6, -w * 0.72, w * 0.30
    for i in range(8):
        y = -d - 0.1 - i * 0.2
        made.add(box(((left + right) / 2, y, foot - 0.06), (right - left, 0.185, 0.1), "plank", tint=dice.random(), lift=dice.uniform(-0.05, 0.08)))
    made.add(box(((left + right) / 2, (front - d) / 2, foot / 2 - 0.2), (right - left - 0.15, 1.5, foot + 0.1), "timber"))
    for x in (left + 0.08, (left + right) / 2 + 0.52, right - 0.08):
        made.add(beam((x, front + 0.1, foot), (x, front + 0.1, foot + 2.0), 0.15), beam((x, front + 0.1, foot + 1.55), (x + (0.3 if x < right - 0.2 else -0.3), front + 0.1, foot + 1.95), 0.09))
    made.add(beam((left - 0.1, front + 0.1, foot + 2.03), (right + 0.1, front + 0.1, foot + 2.03), 0.17))
    made.add(roof((left - 0.25, front - 0.2, foot + 1.98), (right + 0.25, front - 0.2, foot + 1.98), (right + 0.25, -d + 0.02, foot + 2.62), (left - 0.25, -d + 0.02, foot + 2.62), cover, dice, 4, 7))
    step = -w * 0.24
    for i in range(2):
        made.add(box((step, front - 0.16 - i * 0.27, foot * (0.55 - i * 0.45)), (1.25, 0.3, 0.14), "plank", tint=dice.random()))
    for a, b in ((left + 0.08, step - 0.66), (step + 0.66, right - 0.08)):   # railing
        if b - a > 0.3:
            made.add(beam((a, front + 0.1, foot + 0.8), (b, front + 0.1, foot + 0.8), 0.08), beam((a, front + 0.1, foot + 0.25), (b, front + 0.1, foot + 0.25), 0.06))
            for i in range(1, 4):
                x = a + (b - a) * i / 4
                made.add(beam((x, front + 0.1, foot + 0.2), (x, front + 0.1, foot + 0.8), 0.05))
    made.add(lantern().scale(0.8).move(right - 0.12, front - 0.1, foot + 1.62))


def lantern():
    made = box((0, 0, 0), (0.2, 0.2, 0.26), "window", lift=0.4)
    made.add(tube([(0, 0, 0.13, 0.17), (0, 0, 0.24, 0.05), (0, 0, 0.32, 0.015)], "iron", 4, smooth=False), box((0, 0, -0.15), (0.25, 0.25, 0.05), "iron"))
    for x in (-0.1, 0.1):
        for y in (-0.1, 0.1):
            made.add(box((x, y, 0), (0.035, 0.035, 0.27), "iron"))
    return made


def lamp_post():
    made = beam((0, 0, -0.2), (0, 0, 2.75), 0.15).add(beam((0, 0, 2.55), (0.62, 0, 2.62), 0.1), beam((0, 0, 2.1), (0.36, 0, 2.55), 0.07))
    return made.add(boulder((0, 0, 0.05), (0.28, 0.28, 0.2), "cobble", 3, 6), lantern().move(0.56, 0, 2.28))


def well(seed=5):
    dice = random.Random(seed)
    made = Shape()
    for row in range(3):
        for k in range(11):
            a = math.tau * (k + row * 0.5) / 11
            block = box((0, -0.86, 0.14 + row * 0.27), (0.50, 0.27, 0.27), "cobble", 0.94, tint=dice.random(), lift=dice.uniform(-0.1, 0.1))
            made.add(block.turn(z=math.degrees(a)))
    for k in range(9):
        made.add(box((0, -0.87, 0.88), (0.64, 0.37, 0.11), "rock", 0.95, tint=dice.random(), lift=dice.uniform(0, 0.12)).turn(z=k * 40))
    made.add(tube([(0, 0, 0.50, 0.78), (0, 0, 0.52, 0.76)], "water", 11, smooth=False, lift=0.1))
    for x in (-0.98, 0.98):
        made.add(beam((x, 0, -0.1), (x, 0, 2.25), 0.16), beam((x, 0, 1.75), (x * 0.55, 0, 2.2), 0.09))
    made.add(beam((-1.05, 0, 1.62), (1.3, 0, 1.62), 0.11, "plank"), tube([(-0.42, 0, 1.62, 0.13), (0.42, 0, 1.62, 0.13)], "rope", 7, right=(0, 1, 0)))
    made.add(beam((1.3, 0, 1.62), (1.3, 0.28, 1.45), 0.06, "iron"), beam((0.1, 0, 1.05), (0.1, 0, 1.6), 0.035, "rope"))
    made.add(tube([(0.1, 0, 0.72, 0.13), (0.1, 0, 1.0, 0.18)], "plank", 8, smooth=False), tube([(0.1, 0, 0.80, 0.155), (0.1, 0, 0.85, 0.165)], "iron", 8, smooth=False))
    for turn in (0, 180):
        made.add(roof((-1.4, -0.95, 2.05), (1.4, -0.95, 2.05), (1.4, 0, 2.85), (-1.4, 0, 2.85), "roof red", dice, 4, 6).turn(z=turn))
    return made.add(beam((-1.45, 0, 2.9), (1.45, 0, 2.9), 0.14))


def fence(seed=1, long=2.4):
    dice = random.Random(seed)
    made = beam((0, 0, -0.3), (dice.uniform(-0.04, 0.04), dice.uniform(-0.04, 0.04), 1.08), 0.15, "plank", lift=-0.08)
    made.add(spike((0, 0, 1.05), (0, 0, 1.2), 0.1, "plank", 4))
    for z in (0.38, 0.80):
        made.add(beam((-0.08, -0.07, z + dice.uniform(-0.05, 0.05)), (long + 0.08, -0.07, z + dice.uniform(-0.05, 0.05)), 0.06, "plank", 0.13, tint=dice.random()))
    return made


def wedge(low, top, angle, deep, ramp, tint, lift):
    """A stone of an arch, from radius `low` to `top`, without a gap to the next one."""
    stone = box((0, 0, (low + top) / 2), (1, deep, top - low), ramp, tint=tint, lift=lift)
    for point in stone.points:
        point.x *= 2 * point.z * math.tan(angle / 2)
    return stone


def arch(seed=2, ramp="sandstone", inner=1.7, high=2.6):
    """An old gate: two pillars, an arch of wedge stones, moss and ivy."""
    dice = random.Random(seed)
    made = Shape()
    for side in (-1, 1):
        z = -0.2
        for i in range(6):
            h = (high + 0.2) / 6
            made.add(box((side * (inner + 0.48) + dice.uniform(-0.04, 0.04), dice.uniform(-0.03, 0.03), z + h / 2), (1.0 - 0.02 * i, 1.0, h - 0.015), ramp, 0.985, tint=dice.random(), lift=dice.uniform(-0.1, 0.08)))
            z += h
        made.add(box((side * (inner + 0.48), 0, -0.05), (1.35, 1.35, 0.5), "rock", 0.9), box((side * (inner + 0.46), 0, high + 0.06), (1.22, 1.2, 0.17), "rock", lift=0.1))
    for k in range(11):
        a = math.pi * (k + 0.5) / 11
        low, top, deep = inner, inner + (1.0 if k == 5 else 0.84 + dice.uniform(-0.03, 0.03)), 1.02 if k == 5 else 0.9 + dice.uniform(-0.03, 0.03)
        made.add(wedge(low, top, math.pi / 11, deep, ramp, dice.random(), dice.uniform(-0.24, -0.06)).turn(y=90 - math.degrees(a)).move(0, 0, high + 0.12))
    made.add(ball((0, -0.56, high + inner + 0.60), (0.2, 0.06, 0.2), "rune", 6, 4, lift=0.1))
    for x, z, s in ((-2.5, 2.85, 0.5), (-2.0, 3.7, 0.5), (-1.1, 4.45, 0.45), (2.55, 2.8, 0.42)):
        made.add(clump((x, -0.1, z), (s, 0.6, s * 0.6), "moss", int(z * 9), 7, 5))
    for i in range(12):   # ivy
        x, z = -2.2 + dice.uniform(-0.45, 0.4), 0.5 + i * 0.2
        made.add(spike((x, -0.5, z + 0.15), (x + dice.uniform(-0.1, 0.1), -0.64, z - 0.12), 0.12, "fern", 4, thin=0.35, tint=dice.random(), lift=(0.1, 0.2)))
    return made


def signpost():
    made = beam((0, 0, -0.3), (0.03, 0, 2.15), 0.15, "plank").add(boulder((0.05, 0, 0.05), (0.3, 0.25, 0.2), "rock", 4, 6))
    for z, turn, tint in ((1.85, 20, 0.3), (1.5, -150, 0.8), (1.16, 75, 0.5)):
        board = Shape()
        for y in (-0.035, 0.035):
            for x, h in ((-0.12, -0.13), (0.72, -0.13), (0.92, 0), (0.72, 0.13), (-0.12, 0.13)):
                board.point((x, y, h))
        board.face((0, 1, 2, 3, 4), "plank", False, tint)
        board.face((9, 8, 7, 6, 5), "plank", False, tint)
        for k in range(5):
            board.face((k, k + 5, (k + 1) % 5 + 5, (k + 1) % 5), "plank", False, tint)
        for i in range(3):
            board.add(box((0.12 + i * 0.2, 0, 0), (0.13, 0.08, 0.045), "black"))
        made.add(board.move(0, -0.1, z).turn(z=turn))
    return made


def barrel(lid="plank"):
    made = tube([(0, 0, 0, 0.27), (0, 0, 0.25, 0.34), (0, 0, 0.6, 0.34), (0, 0, 0.85, 0.27)], "plank", 10, smooth=False)
    for z, r in ((0.14, 0.325), (0.66, 0.34)):
        made.add(tube([(0, 0, z, r), (0, 0, z + 0.07, r + 0.005)], "iron", 10, smooth=False, caps=False))
    return made.add(tube([(0, 0, 0.84, 0.24), (0, 0, 0.86, 0.23)], lid, 10, smooth=False, lift=0.1))


def crate(fill=None):
    dice = random.Random(7)
    made = box((0, 0, 0.3), (0.66, 0.66, 0.56), "hay", lift=-0.2)
    for a in (0, 90, 180, 270):
        for z in (0.12, 0.31, 0.50):
            made.add(box((0, -0.35, z), (0.76, 0.05, 0.16), "plank", tint=dice.random(), lift=dice.uniform(-0.05, 0.08)).turn(z=a))
        made.add(beam((0.35, -0.35, 0.02), (0.35, -0.35, 0.62), 0.09, "plank", lift=0.05).turn(z=a))
    if fill:
        for i in range(9):
            made.add(ball(((i % 3 - 1) * 0.2, (i // 3 - 1) * 0.2, 0.61 + (i == 4) * 0.08), 0.125, fill, 6, 4, tint=dice.random()))
    return made


def log_pile():
    made = Shape()
    for row, count in enumerate((4, 3, 2)):
        for i in range(count):
            x, z = (i - (count - 1) / 2) * 0.33, 0.17 + row * 0.28
            made.add(tube([(x, -0.6, z, 0.165), (x, 0.6, z, 0.165)], "bark", 7, tint=(i + row) % 3 / 2), tube([(x, -0.62, z, 0.13), (x, -0.6, z, 0.135)][::-1], "hay", 7, smooth=False))
    return made.add(beam((-0.75, 0.2, -0.1), (-0.78, 0.2, 0.75), 0.09), beam((0.75, 0.2, -0.1), (0.78, 0.2, 0.75), 0.09))


def flame(x, y, z, high, width):
    """A flame. All its sides are bright, because it is a light source."""
    tongue = spike((x, y, z), (x * 1.3, y * 1.3 + 0.04, z + high), width, "ember", 5, bend=(0.04, 0.03, -high * 0.12), lift=(0.10, -0.28), smooth=True)
    tongue.normals = [Vector((0, 0, 1))] * len(tongue.points)
    return tongue


def campfire():
    made = Shape()
    for k in range(8):
        a = math.tau * k / 8
        made.add(boulder((math.cos(a) * 0.55, math.sin(a) * 0.55, 0.08), (0.19, 0.16, 0.16), "rock", k, 6, 0))
    for a in (0, 60, 120):
        made.add(beam((-0.42, 0, 0.1), (0.42, 0, 0.22), 0.12, "bark").turn(z=a))
    for x, y, h in ((0, 0, 0.85), (0.17, 0.08, 0.55), (-0.16, 0.09, 0.6), (0.03, -0.17, 0.5)):
        made.add(flame(x, y, 0.15, h, 0.17))
    return made


def scarecrow():
    """A scarecrow with an old coat and hat."""
    made = beam((0, 0, -0.3), (0, 0, 1.75), 0.1).add(beam((-0.85, 0, 1.35), (0.85, 0, 1.42), 0.07))
    made.add(tube([(0, 0, 0.62, 0.42, 0.26), (0, 0, 1.1, 0.27, 0.18), (0, 0, 1.46, 0.25, 0.15)], "wine cloth", 9, smooth=False, lift=0.05))
    for side in (-1, 1):
        made.add(tube([(side * 0.2, 0, 1.38, 0.13), (side * 0.7, 0, 1.38, 0.17)], "wine cloth", 7, right=(0, 1, 0), smooth=False, lift=0.1))
        for k in range(4):   # hands of straw
            made.add(spike((side * 0.66, 0, 1.38), (side * 1.02, -0.12 + 0.08 * k, 1.26 + 0.09 * k), 0.05, "hay", 3))
    made.add(ball((0, 0, 1.72), (0.19, 0.19, 0.21), "canvas cream", 9, 6), ball((0.07, -0.17, 1.75), 0.03, "black", 5, 3), ball((-0.07, -0.17, 1.75), 0.03, "black", 5, 3))
    return made.add(tube([(0, 0, 1.82, 0.46), (0, 0, 1.86, 0.44), (0, 0, 1.88, 0.22), (0, 0, 2.10, 0.17), (0, 0, 2.14, 0.0)], "hay", 11, smooth=False, lift=0.1))


def hay_bale():
    """A round bale of straw on its side."""
    made = tube([(-0.55, 0, 0.62, 0.64), (0.55, 0, 0.62, 0.64)], "hay", 12, right=(0, 1, 0), smooth=False, lift=-0.05)
    for x in (-0.3, 0.3):
        made.add(tube([(x - 0.03, 0, 0.62, 0.66), (x + 0.03, 0, 0.62, 0.66)], "rope", 12, right=(0, 1, 0), smooth=False))
    return made


def jetty(long=4):
    dice = random.Random(6)
    made = Shape()
    for i in range(long * 4):
        made.add(box((dice.uniform(-0.04, 0.04), -i * 0.25, 0.5), (1.3, 0.225, 0.07), "plank", tint=dice.random(), lift=dice.uniform(-0.08, 0.08)))
    for y in range(0, long + 1, 2):
        for x in (-0.6, 0.6):
            made.add(beam((x, -y * 0.95, -1.0), (x, -y * 0.95, 0.85), 0.16, "timber", lift=0.05))
    return made


def fountain():
    """A basin, two bowls and a crystal. `Land.water` fills the basin, the scene adds running water."""
    dice = random.Random(11)
    made = Shape()
    for k in range(12):
        block = box((0, -2.05, 0.30), (1.10, 0.34, 0.62), "sandstone", 0.97, tint=dice.random(), lift=dice.uniform(-0.08, 0.06)).add(box((0, -2.05, 0.66), (1.20, 0.52, 0.12), "rock", 0.95, tint=dice.random(), lift=0.12))
        made.add(block.turn(z=k * 30))
    made.add(tube([(0, 0, -0.1, 2.55), (0, 0, 0.10, 2.50)], "cobble", 12, smooth=False, turn=-15, lift=0.05))
    made.add(tube([(0, 0, 0.3, 0.42), (0, 0, 0.62, 0.34), (0, 0, 0.95, 0.20), (0, 0, 1.25, 0.26)], "sandstone", 8, lift=0.05))
    made.add(tube([(0, 0, 1.20, 0.28), (0, 0, 1.38, 0.92), (0, 0, 1.52, 1.00), (0, 0, 1.50, 0.88)], "sandstone", 12, caps=False, lift=0.08))
    made.add(tube([(0, 0, 1.46, 0.90), (0, 0, 1.47, 0.88)], "water", 12, smooth=False, lift=0.3))
    made.add(tube([(0, 0, 1.40, 0.20), (0, 0, 1.85, 0.12), (0, 0, 1.98, 0.40), (0, 0, 2.08, 0.44), (0, 0, 2.05, 0.34)], "sandstone", 10, lift=0.1))
    made.add(tube([(0, 0, 2.02, 0.10), (0, 0, 2.30, 0.20), (0, 0, 2.75, 0)], "rune", 6, smooth=False, lift=[0.1, 0.25, 0.4]))
    return made


def stall(cloth="canvas red", goods="petal red", seed=1):
    """A market stall, open toward -y."""
    dice = random.Random(seed)
    made = Shape()
    for x in (-1.25, 1.25):
        made.add(beam((x, -0.75, -0.1), (x, -0.75, 2.15), 0.10), beam((x, 0.75, -0.1), (x, 0.75, 2.65), 0.10), beam((x, -0.75, 2.1), (x, 0.75, 2.6), 0.08))
    stripes = 8
    for i in range(stripes):   # a sagging striped cloth with a scalloped front
        a, b = -1.4 + 2.8 * i / stripes, -1.4 + 2.8 * (i + 1) / stripes
        ramp = cloth if i % 2 else "canvas cream"
        sag = lambda x: -0.05 * math.cos(x / 1.4 * math.pi / 2 * 3) ** 2
        rows = [(-1.12, 1.78, 0), (-1.05, 2.08, 0), (0.0, 2.30, -0.10), (0.85, 2.72, 0)]
        for j in range(3):
            corners = []
            for x, (y, z, dip) in ((a, rows[j]), (b, rows[j]), (b, rows[j + 1]), (a, rows[j + 1])):
                corners.append(made.point((x, y, z + dip + sag(x) * (j > 0)), None, -0.2))
            if j == 0:
                middle = made.point(((a + b) / 2, -1.13, 1.66), None, 0.05)
                made.face((corners[0], middle, corners[1]), ramp, False)
            made.face(corners, ramp, False)
            made.face([made.point(made.points[c] - Vector((0, 0, 0.015)), None, -0.25) for c in reversed(corners)], ramp, False)
    made.add(box((0, -0.62, 0.45), (2.5, 0.62, 0.86), "plank", lift=-0.05), box((0, -0.66, 0.91), (2.65, 0.80, 0.07), "plank", tint=0.8, lift=0.1))
    for i in range(4):
        x = (i - 1.5) * 0.62
        made.add(box((x, -0.66, 1.0), (0.52, 0.55, 0.13), "hay", lift=0.0))
        kind = (goods, "fruit green", "petal yellow", goods)[i]
        for k in range(5):
            made.add(ball((x + (k % 2 - 0.5) * 0.22 * (k < 4), -0.66 + (k // 2 - 0.5) * 0.24 * (k < 4), 1.10 + 0.07 * (k == 4)), 0.11, kind, 5, 3, tint=dice.random()))
    return made.add(barrel().scale(0.75).move(0.85, 0.35, 0), box((-0.7, 0.45, 0.25), (0.7, 0.5, 0.5), "hay", 0.95))


def bench():
    made = Shape()
    for i in range(3):
        made.add(box((0, -0.17 + i * 0.17, 0.46), (1.7, 0.15, 0.06), "plank", tint=i / 2))
    for x in (-0.65, 0.65):
        made.add(box((x, 0, 0.22), (0.12, 0.46, 0.44), "rock"))
    return made.add(box((0, 0.26, 0.78), (1.7, 0.06, 0.2), "plank", lift=0.05), beam((-0.65, 0.24, 0.4), (-0.65, 0.27, 0.9), 0.08), beam((0.65, 0.24, 0.4), (0.65, 0.27, 0.9), 0.08))


def cat():
    """A sleeping cat. It lies at height 0."""
    made = ball((0, 0, 0.13), (0.27, 0.19, 0.14), "boar mane", 9, 6, lift=0.1).add(ball((0.24, -0.10, 0.13), (0.12, 0.11, 0.10), "boar mane", 8, 5, lift=0.15), ball((0.32, -0.16, 0.10), (0.05, 0.05, 0.04), "linen", 6, 4))
    for y in (-0.16, -0.03):
        made.add(spike((0.24, y, 0.19), (0.25, y * 1.1, 0.30), 0.06, "boar mane", 4, lift=(0.0, 0.1)))
    return made.add(tube([(-0.24, -0.02, 0.07, 0.05), (-0.22, -0.20, 0.06, 0.05), (0.0, -0.26, 0.06, 0.05), (0.16, -0.24, 0.07, 0.04)], "boar mane", 6, lift=0.05), ball((0.18, -0.23, 0.07), 0.05, "linen", 6, 4))


def store(wide=7.0, deep=5.4, high=2.5, seed=5):
    """A storehouse with a wide entrance in the wall at -y. The roof is a separate part, because the game hides it."""
    dice = random.Random(seed)
    w, d = wide / 2, deep / 2
    walls, top = Shape(), Shape()
    for i in range(9):
        walls.add(box((-w + (i + 0.5) * wide / 9, 0, -0.02), (wide / 9 - 0.03, deep, 0.12), "plank", tint=dice.random(), lift=dice.uniform(-0.12, 0.0)))
    # The front wall is lower, so that it does not hide the room when the roof is hidden.
    for a, b, tall in (((-w, d), (w, d), high), ((-w, -d), (-w, d), high), ((w, -d), (w, d), high), ((-w, -d), (-1.5, -d), 1.0), ((1.5, -d), (w, -d), 1.0)):
        rows = round(tall / 0.36)
        for i in range(rows):
            size = (abs(b[0] - a[0]) or 0.12, abs(b[1] - a[1]) or 0.12, tall / rows - 0.025)
            walls.add(box(((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, 0.04 + (i + 0.5) * tall / rows), size, "plank", tint=dice.random(), lift=dice.uniform(-0.05, 0.1)))
    for x in (-w, -1.5, 1.5, w):
        walls.add(beam((x, -d, -0.2), (x, -d, high + 0.1), 0.22))
    for x in (-w, 0, w):
        walls.add(beam((x, d, -0.2), (x, d, high + 0.1), 0.22))
    for level in (0.9, 1.7):   # shelves along the back wall
        walls.add(box((0, d - 0.32, level), (wide - 0.5, 0.5, 0.07), "plank", lift=0.05))
        for i in range(9):
            x, kind = -w + 0.7 + i * (wide - 1.4) / 8, dice.choice(("clay", "bottle", "sack"))
            if kind == "sack":
                walls.add(ball((x, d - 0.34, level + 0.17), (0.19, 0.16, 0.17), "linen", 7, 5, tint=dice.random()))
            elif kind == "clay":
                walls.add(tube([(x, d - 0.34, level + 0.03, 0.09), (x, d - 0.34, level + 0.18, 0.15), (x, d - 0.34, level + 0.34, 0.08), (x, d - 0.34, level + 0.38, 0.1)], "roof red", 8, lift=0.1))
            else:
                walls.add(box((x, d - 0.34, level + 0.16), (0.3, 0.28, 0.24), "hay", tint=dice.random()))
    peak = high + deep * 0.42
    slope = (peak - high) / d
    low = high - slope * 0.5 + 0.12
    for side in (-1, 1):
        plane = roof((-w - 0.4, -d - 0.5, low), (w + 0.4, -d - 0.5, low), (w + 0.4, 0, peak + 0.12), (-w - 0.4, 0, peak + 0.12), "roof slate", dice, 7, 11)
        top.add(plane if side < 0 else plane.turn(z=180))
        gable = [top.point((side * w, -d, high)), top.point((side * w, d, high)), top.point((side * w, 0, peak))]
        top.face(gable if side > 0 else reversed(gable), "plank", False)
        top.add(beam((side * (w + 0.02), -d, high), (side * (w + 0.02), d, high), 0.2))
    top.add(beam((-w, -d, high), (w, -d, high), 0.24), beam((-w - 0.45, 0, peak + 0.18), (w + 0.45, 0, peak + 0.18), 0.24, lift=0.05))
    return walls, top


def notice_board():
    made = beam((-0.8, 0, -0.2), (-0.8, 0, 2.0), 0.14).add(beam((0.8, 0, -0.2), (0.8, 0, 2.0), 0.14), box((0, 0, 1.35), (1.65, 0.08, 1.0), "plank"))
    for i, (x, z, w, h) in enumerate(((-0.5, 1.5, 0.34, 0.44), (-0.05, 1.38, 0.42, 0.5), (0.45, 1.55, 0.36, 0.3), (0.42, 1.14, 0.32, 0.32), (-0.48, 1.08, 0.3, 0.24))):
        made.add(box((x, -0.055, z), (w, 0.02, h), "linen", tint=i / 4, lift=0.1).turn(y=(i - 2) * 3, about=(x, 0, z)))
    for turn in (0, 180):
        made.add(roof((-1.05, -0.42, 1.98), (1.05, -0.42, 1.98), (1.05, 0, 2.28), (-1.05, 0, 2.28), "roof red", random.Random(3), 2, 5).turn(z=turn))
    return made


def cart():
    made = Shape()
    for i in range(5):
        made.add(box((0, -0.9 + i * 0.45, 0.78), (1.25, 0.42, 0.07), "plank", tint=i / 4))
    for x in (-0.64, 0.64):
        made.add(box((x, 0, 1.02), (0.06, 2.25, 0.42), "plank", lift=0.05), beam((x * 0.7, -1.0, 0.78), (x * 0.55, -2.5, 0.42), 0.09))
        wheel = tube([(-0.05, 0, 0, 0.52), (0.05, 0, 0, 0.52)], "timber", 12, right=(0, 1, 0), smooth=False).add(tube([(-0.07, 0, 0, 0.40), (0.07, 0, 0, 0.40)], "plank", 12, right=(0, 1, 0), smooth=False, lift=-0.1),
                ball((0, 0, 0), (0.12, 0.1, 0.1), "iron", 6, 4))
        made.add(wheel.move(x * 1.22, 0.15, 0.52))
    for i, (x, y, s) in enumerate(((-0.2, 0.5, 0.55), (0.25, -0.1, 0.5), (-0.15, -0.6, 0.48))):
        made.add(clump((x, y, 1.08), (s, s, s * 0.7), "hay", i, 7, 5))
    return made


def wall(long=4.0, high=2.3, seed=1):
    """A stretch of town wall along x, with battlements."""
    dice = random.Random(seed)
    made = box((0, 0, high / 2 - 0.3), (long, 0.62, high + 0.6), "sandstone", lift=-0.1)
    for row in range(5):
        count = 5
        for i in range(count):
            x = (i + 0.5 + 0.25 * (row % 2 * 2 - 1)) / count * long - long / 2
            if dice.random() < 0.6:
                made.add(box((x, 0, 0.22 + row * high / 5), (long / count - 0.06, 0.70, high / 5 - 0.05), "sandstone", tint=dice.random(), lift=dice.uniform(-0.1, 0.08)))
    made.add(box((0, 0, high + 0.05), (long, 0.84, 0.14), "rock", lift=0.1))
    for i in range(3):
        made.add(box(((i - 1) * long / 3, 0, high + 0.36), (long / 3 * 0.55, 0.6, 0.5), "sandstone", 0.95, tint=dice.random(), lift=dice.uniform(-0.18, -0.05)))
    return made


def pointed_roof(places, ramp, dice, rows=7, around=15):
    """Rings of shingles on a round roof. `places` are (height, radius) from the eaves to the top."""
    def at(angle, share, out=0.0):
        share = min(share, 0.999) * (len(places) - 1)
        (low, wide), (high, narrow) = places[int(share)], places[int(share) + 1]
        part = share % 1
        r = wide + (narrow - wide) * part + out
        return math.cos(angle) * r, math.sin(angle) * r, low + (high - low) * part

    skin = Shape()
    for row in range(rows):
        low, top = (row / rows) ** 0.9, min(1, (row + 1.25) / rows) ** 0.9
        count = max(6, round(around * (1 - 0.75 * row / rows)))
        for k in range(count):
            a, b, light = math.tau * (k + row % 2 / 2) / count, math.tau * (k + 1 + row % 2 / 2) / count, dice.uniform(-0.08, 0.08)
            drop = low - dice.uniform(0, 0.03) * (row > 0)
            p = [skin.point(at(a, drop, 0.07), None, light), skin.point(at(b, drop, 0.07), None, light), skin.point(at(b, top), None, light - 0.08), skin.point(at(a, top), None, light - 0.08)]
            q = [skin.point(at(a, drop, -0.04), None, -0.3), skin.point(at(b, drop, -0.04), None, -0.3)]
            skin.face(p, ramp, False, dice.random())
            skin.face((q[0], q[1], p[1], p[0]), ramp, False)
            if not row:   # visible from below
                skin.face((q[1], q[0], skin.point((0, 0, places[0][0]), None, -0.3)), ramp, False)
    return skin


def tower(high=4.4, cover="roof red"):
    """A round tower with a pointed roof and a banner."""
    dice = random.Random(13)
    made = tube([(0, 0, -0.4, 1.42), (0, 0, 0.3, 1.32), (0, 0, high - 0.5, 1.18), (0, 0, high, 1.42), (0, 0, high + 0.5, 1.42)], "sandstone", 10, smooth=False)
    for i in range(16):
        a, z = dice.uniform(0, math.tau), dice.uniform(0.4, high - 0.8)
        made.add(box((0, -1.235 + z * 0.03, z), (0.5, 0.16, 0.24), "sandstone", tint=dice.random(), lift=dice.uniform(-0.1, 0.1)).turn(z=math.degrees(a)))
    made.add(pointed_roof([(high + 0.36, 1.78), (high + 0.95, 1.22), (high + 1.75, 0.62), (high + 2.75, 0.02)], cover, dice))
    made.add(beam((0, 0, high + 2.5), (0, 0, high + 3.5), 0.05), ball((0, 0, high + 3.5), 0.08, "gold", 6, 4))
    made.add(box((0, -1.30, high - 1.3), (0.62, 0.05, 1.5), "canvas blue", 1.0, lift=0.05), box((0, -1.34, high - 1.15), (0.26, 0.04, 0.26), "gold").turn(y=45, about=(0, 0, high - 1.15)))
    return made.add(box((0, -1.25, high * 0.35), (0.22, 0.1, 0.6), "black"))   # in front of the corner of the wall


def mill():
    """Stone below, boards above and a roof of shingles. The sails are a separate model that turns on the axle at `MILL_AXLE`."""
    dice = random.Random(21)
    made = tube([(0, 0, -0.5, 2.1), (0, 0, 0.4, 1.95), (0, 0, 1.7, 1.75)], "cobble", 10, smooth=False)
    for i in range(26):
        a, z = dice.uniform(0, math.tau), dice.uniform(0.1, 1.5)
        made.add(box((0, -1.92 + z * 0.13, z), (0.55, 0.16, 0.26), "cobble", tint=dice.random(), lift=dice.uniform(-0.1, 0.12)).turn(z=math.degrees(a)))
    made.add(tube([(0, 0, 1.66, 1.98), (0, 0, 1.82, 1.98)], "timber", 10, smooth=False))
    made.add(tube([(0, 0, 1.8, 1.66), (0, 0, 5.0, 1.22)], "plaster", 10, smooth=False))
    for i in range(10):
        a = math.tau * (i + 0.5) / 10
        made.add(beam((math.cos(a) * 1.67, math.sin(a) * 1.67, 1.8), (math.cos(a) * 1.23, math.sin(a) * 1.23, 5.0), 0.13))
    made.add(tube([(0, 0, 3.30, 1.51), (0, 0, 3.46, 1.49)], "timber", 10, smooth=False), tube([(0, 0, 4.9, 1.36), (0, 0, 5.06, 1.36)], "timber", 10, smooth=False))
    made.add(pointed_roof([(4.95, 1.62), (5.6, 1.28), (6.3, 0.66), (6.8, 0.03)], "roof red", dice, 6, 14), ball((0, 0, 6.85), 0.1, "gold", 6, 4))
    made.add(door(0, -1.86, 0.12), window(0, -1.58, 2.65, 0.5, 0.55, None, "petal red"), window(0, -1.56, 2.7, 0.45, 0.5, None, None).turn(z=90), window(0, -1.56, 2.7, 0.45, 0.5, None, None).turn(z=-90))
    made.add(tube([(0, -0.9, 4.35, 0.16), (0, -2.0, 4.5, 0.14)], "timber", 6, right=(1, 0, 0), smooth=False))
    for x, y, tint in ((1.5, -2.1, 0.2), (2.0, -1.7, 0.8), (1.75, -2.0, 0.5)):   # sacks of flour
        made.add(ball((x, y, 0.75 if tint == 0.5 else 0.28), (0.36, 0.28, 0.34), "canvas cream", 7, 5, tint=tint, lift=-0.05))
    return made


MILL_AXLE = (-2.0, 4.5)   # in front of its middle, and above the ground


def mill_sails():
    """Four lattices with cloth, flat around the axle."""
    made = tube([(0, 0, -0.12, 0.26), (0, 0, 0.16, 0.2)], "timber", 8, smooth=False).add(ball((0, 0, 0.18), 0.14, "gold", 6, 4))
    for i in range(4):
        arm = beam((0, 0.1, 0.05), (0, 3.3, 0.05), 0.13)
        for k in range(7):
            arm.add(beam((-0.06, 0.75 + k * 0.41, 0.06), (0.74, 0.75 + k * 0.41, 0.16), 0.05))
        arm.add(beam((0.74, 0.72, 0.16), (0.74, 3.25, 0.16), 0.05))
        cloth = [arm.point(p, None, l) for p, l in (((0.05, 0.8, 0.02), -0.1), ((0.70, 0.8, 0.12), 0.1), ((0.70, 3.2, 0.12), 0.15), ((0.05, 3.2, 0.02), 0.0))]
        arm.face(cloth, "canvas red" if i % 2 else "canvas cream", False)
        arm.face(reversed(cloth), "canvas red" if i % 2 else "canvas cream", False)
        made.add(arm.turn(z=90 * i))
    return made


def tent(cloth="canvas blue"):
    """Two pieces of cloth over a pole, open at the front, with a blanket inside."""
    made, half, deep, top = Shape(), 1.15, 1.3, 1.75
    for i in range(5):
        y, z = -deep + i * deep * 0.4, -deep + (i + 1) * deep * 0.4
        ramp = (cloth, "canvas cream")[i % 2]
        for side in (-1, 1):
            p = [made.point(c, None, l) for c, l in (((side * half, y, 0), -0.05), ((side * half, z, 0), -0.05), ((0, z, top), 0.14), ((0, y, top), 0.14))]
            made.face(p if side > 0 else reversed(p), ramp, False)
            made.face(reversed(p) if side > 0 else p, ramp, False)
    made.face([made.point(c, None, -0.15) for c in ((half, deep, 0), (-half, deep, 0), (0, deep, top))], cloth, False)
    made.add(beam((0, -deep - 0.2, top + 0.02), (0, deep + 0.1, top + 0.02), 0.08))
    for side in (-1, 1):
        made.add(beam((side * 0.95, -deep, -0.1), (side * -0.12, -deep, top + 0.25), 0.08), spike((side * 1.75, -deep, 0.15), (side * 1.75, -deep, -0.1), 0.05, "timber"), beam((side * 1.75, -deep, 0.08), (0, -deep, top), 0.03, "rope"))
    return made.add(box((0.15, -0.2, 0.08), (1.0, 1.9, 0.14), "wine cloth", 0.9, lift=0.05), ball((0.15, 0.6, 0.22), (0.4, 0.22, 0.14), "linen", 6, 4))


def forge():
    """A fireplace under a hood with glowing coals, and an anvil in front of it."""
    dice = random.Random(17)
    made = box((0, 0, 0.4), (1.7, 1.2, 0.95), "cobble", 0.95, lift=-0.05)
    for i in range(14):
        made.add(box((dice.uniform(-0.7, 0.7), -0.6 + dice.uniform(-0.02, 0.02), 0.12 + i % 3 * 0.28), (0.42, 0.1, 0.24), "cobble", tint=dice.random(), lift=dice.uniform(-0.05, 0.15)))
    made.add(box((0, -0.05, 0.89), (1.35, 0.85, 0.06), "ember", lift=0.1))
    for i in range(9):
        made.add(boulder((dice.uniform(-0.5, 0.5), dice.uniform(-0.35, 0.25), 0.93), 0.13, "ember" if i % 3 else "black", i, 4, 0, lift=0.2))
    for x in (-0.78, 0.78):
        made.add(beam((x, 0.5, 0.8), (x, 0.5, 2.1), 0.14), beam((x, -0.5, 0.8), (x, -0.5, 1.9), 0.1))
    made.add(box((0, 0, 2.15), (2.0, 1.5, 0.5), "iron", 0.5, lift=-0.05), chimney(0, 0.1, 2.3, 3.3, 4))
    block = tube([(0, -1.75, -0.05, 0.34), (0, -1.75, 0.5, 0.30)], "bark", 8, smooth=False).add(box((0, -1.75, 0.60), (0.3, 0.24, 0.2), "iron"), box((0, -1.75, 0.76), (0.74, 0.28, 0.14), "iron", lift=0.12), spike((0.36, -1.75, 0.76), (0.72, -1.75, 0.79), 0.09, "iron", 5, lift=(0.1, 0.2)))
    made.add(block, box((-0.1, -1.75, 0.85), (0.5, 0.07, 0.04), "ember", lift=0.25), tube([(1.3, -0.5, 0, 0.3), (1.3, -0.5, 0.55, 0.33)], "plank", 9, smooth=False), tube([(1.3, -0.5, 0.5, 0.29), (1.3, -0.5, 0.51, 0.29)], "water", 9, smooth=False, lift=0.1))
    return made


def dummy(seed=1):
    """A training dummy: a post with arms of straw."""
    made = beam((0, 0, -0.2), (0, 0, 1.75), 0.12).add(tube([(0, 0, 0.75, 0.2), (0, 0, 1.0, 0.30), (0, 0, 1.35, 0.27), (0, 0, 1.45, 0.12)], "hay", 8, lift=0.0), ball((0, 0, 1.66), 0.19, "canvas cream", 7, 5))
    made.add(tube([(-0.7, 0, 1.28, 0.08), (0.7, 0, 1.28, 0.08)], "hay", 6, right=(0, 1, 0), lift=0.1), tube([(0, 0, 0.93, 0.30), (0, 0, 1.0, 0.31)], "rope", 8, smooth=False))
    made.add(tube([(0, -0.26, 1.15, 0.17), (0, -0.30, 1.15, 0.15)], "canvas red", 10, smooth=False), tube([(0, -0.29, 1.15, 0.08), (0, -0.32, 1.15, 0.07)], "canvas cream", 8, smooth=False))
    if seed % 2:
        made.add(beam((0.1, -0.1, 1.05), (0.75, -0.65, 1.45), 0.05, "iron", lift=0.2), beam((0.62, -0.62, 1.32), (0.72, -0.46, 1.42), 0.06, "gold"))
    return made


def laundry(long=4.2):
    """Sheets and shirts on a line between two posts, moved by the wind."""
    made, half = Shape(), long / 2
    for x in (-half, half):
        made.add(beam((x, 0, -0.2), (x, 0, 2.0), 0.1), beam((x, -0.3, 1.9), (x, 0.3, 1.9), 0.07))
    made.add(beam((-half, 0, 1.9), (0, 0, 1.78), 0.025, "rope"), beam((0, 0, 1.78), (half, 0, 1.9), 0.025, "rope"))
    x = -half + 0.25
    for i, (wide, high, ramp) in enumerate(((0.9, 1.15, "linen"), (0.5, 0.7, "canvas red"), (0.45, 0.55, "canvas blue"), (0.95, 1.2, "canvas cream"), (0.4, 0.7, "petal yellow"))):
        if x + wide > half - 0.1:
            break
        top, rows = 1.82, 3
        p = [[made.point((x + wide * u, 0.30 * (k / rows) ** 1.5 * (0.6 + 0.4 * (i % 2)) + 0.05 * (u == 0.5), top - high * k / rows), None, 0.10 - 0.06 * k + 0.08 * (u == 0.5)) for u in (0, 0.5, 1)] for k in range(rows + 1)]
        for k in range(rows):
            for j in (0, 1):
                corners = (p[k + 1][j], p[k + 1][j + 1], p[k][j + 1], p[k][j])
                made.face(corners, ramp, True)
                made.face(reversed(corners), ramp, True)
        x += wide + 0.14
    return made.add(tube([(half - 0.5, -0.7, 0, 0.26), (half - 0.5, -0.7, 0.3, 0.34)], "rope", 9, smooth=False), ball((half - 0.5, -0.7, 0.3), (0.28, 0.28, 0.14), "linen", 7, 4))


def garden_bed(seed=1, long=3.2, wide=1.5):
    """A garden bed between boards with two rows of plants."""
    dice = random.Random(seed)
    made = box((0, 0, 0.05), (long, wide, 0.22), "soil", lift=0.1)
    for y in (-wide / 2, wide / 2):
        made.add(box((0, y, 0.08), (long + 0.1, 0.08, 0.3), "plank", tint=dice.random()))
    for x in (-long / 2, long / 2):
        made.add(box((x, 0, 0.08), (0.08, wide, 0.3), "plank", tint=dice.random()))
    count = 6
    for i in range(count):
        x = (i + 0.5) / count * long - long / 2
        kind = "fruit green" if seed % 2 else "fern"
        made.add(crown(dice, (x, -wide * 0.24, 0.24), 0.21, kind, 0.16, light="birch leaf"))
        if seed % 2:
            made.add(crown(dice, (x, wide * 0.24, 0.22), 0.17, "fern", 0.14), ball((x + 0.1, wide * 0.24 - 0.14, 0.28), 0.10, "petal red", 6, 4, lift=0.1))
        else:
            made.add(beam((x, wide * 0.24, 0.1), (x, wide * 0.24, 1.1), 0.04), crown(dice, (x, wide * 0.24, 0.62), (0.2), "oak leaf", 0.15, flat=1.8), ball((x + 0.13, wide * 0.24 - 0.13, 0.75), 0.07, "petal red", 6, 4, lift=0.1), ball((x - 0.1, wide * 0.24 - 0.15, 0.5), 0.07, "petal yellow", 6, 4, lift=0.1))
    return made


def herb_rack():
    """Bunches of herbs that hang to dry, and pots."""
    dice = random.Random(6)
    made = Shape()
    for x in (-1.0, 1.0):
        made.add(beam((x, -0.3, -0.1), (x, 0, 1.8), 0.08), beam((x, 0.3, -0.1), (x, 0, 1.8), 0.08))
    for z in (1.75, 1.1):
        made.add(beam((-1.15, 0, z), (1.15, 0, z), 0.07, "plank"))
        for i in range(6):
            ramp = ("fern", "petal violet", "mint", "hay", "petal red", "oak leaf")[(i + (z < 1.5) * 2) % 6]
            made.add(tube([(-0.85 + i * 0.34, -0.06, z - 0.02, 0.02), (-0.85 + i * 0.34, -0.07, z - 0.18, 0.06), (-0.85 + i * 0.34, -0.08, z - 0.46, 0.15), (-0.85 + i * 0.34, -0.08, z - 0.52, 0.05)], ramp, 6, tint=dice.random(), lift=[0.0, -0.05, 0.15, 0.1]))
    for x, y, ramp in ((-0.5, -0.75, "canvas blue"), (0.05, -0.85, "clay"), (0.5, -0.7, "moss robe")):
        made.add(tube([(x, y, 0, 0.14), (x, y, 0.18, 0.22), (x, y, 0.34, 0.15), (x, y, 0.4, 0.18)], ramp, 8, lift=0.05), tube([(x, y, 0.38, 0.15), (x, y, 0.39, 0.15)], "fern", 8, smooth=False))
    return made


def flag_pole(low, high):
    """A pole that lifts a line of pennants above a lamp post, so that it does not cross the view in dialogs."""
    return beam((0, 0, low), (0, 0, high), 0.09).add(ball((0, 0, high + 0.06), 0.11, "gold", 7, 5))


def bunting(a, b, drop=0.8, count=11):
    """A line of pennants between two places."""
    a, b = Vector(a), Vector(b)
    made = Shape()
    at = lambda t: a.lerp(b, t) - Vector((0, 0, drop * 4 * t * (1 - t)))
    for i in range(count):
        p, q = at(i / count), at((i + 1) / count)
        ramp = ("canvas red", "canvas cream", "canvas blue", "petal yellow")[i % 4]
        left, right, tip = p.lerp(q, 0.12), p.lerp(q, 0.88), p.lerp(q, 0.5) - Vector((0, 0, 0.42))
        made.face([made.point(x, None, 0.1) for x in (left, right, tip)], ramp, False)
        made.face([made.point(x, None, 0.0) for x in (left, tip, right)], ramp, False)
        made.face([made.point(x, None, -0.2) for x in (p, q, q + Vector((0, 0, 0.03)), p + Vector((0, 0, 0.03)))], "rope", False)
        made.face([made.point(x, None, -0.2) for x in (q, p, p + Vector((0, 0, 0.03)), q + Vector((0, 0, 0.03)))], "rope", False)
    return made


def planter(ramp="petal red"):
    made = box((0, 0, 0.25), (1.3, 0.6, 0.5), "plank", 1.06).add(box((0, 0, 0.5), (1.42, 0.72, 0.07), "timber"))
    dice = random.Random(2)
    for i in range(3):
        made.add(crown(dice, ((i - 1) * 0.4, 0, 0.62), 0.27, "fern", 0.18))
        for k in range(4):
            made.add(ball(((i - 1) * 0.4 + dice.uniform(-0.2, 0.2), dice.uniform(-0.24, 0.24), 0.84 + dice.uniform(-0.05, 0.06)), 0.07, ramp, 5, 3, lift=-0.12))
    return made


def bridge(long=5.0, wide=2.0):
    """Curved planks along y, and the rails as a separate part, because characters can walk on the planks only."""
    dice = random.Random(9)
    deck, made = Shape(), Shape()
    count = round(long / 0.28)
    rise = lambda y: 0.55 * (1 - (2 * y / long) ** 2)
    for i in range(count):
        y = -long / 2 + (i + 0.5) * long / count
        deck.add(box((dice.uniform(-0.04, 0.04), y, rise(y)), (wide, long / count * 0.93, 0.09), "plank", tint=dice.random(), lift=dice.uniform(-0.08, 0.06)))
        deck.add(box((0, y, rise(y) - 0.04), (wide * 0.97, long / count * 1.02, 0.05), "timber", lift=-0.3))   # a closed surface below the planks, so that heroes do not fall through
    for x in (-wide / 2 + 0.1, wide / 2 - 0.1):
        for i in range(5):
            y = -long / 2 + long * i / 4
            made.add(beam((x, y, rise(y) - 0.5), (x, y, rise(y) + 0.95), 0.12))
            if i < 4:
                z = y + long / 4
                made.add(beam((x, y, rise(y) + 0.85), (x, z, rise(z) + 0.85), 0.09), beam((x, y, rise(y) + 0.45), (x, z, rise(z) + 0.45), 0.06), beam((x, y, rise(y) - 0.15), (x, z, rise(z) - 0.15), 0.18))
    return deck, made
