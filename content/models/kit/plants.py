"""Trees, bushes, flowers and stones. Each seed gives another one."""
import math
import random

from mathutils import Vector, noise

from shape import Shape, ball, boulder, spike, tube


def clump(center, size, ramp, seed=0, sides=7, rings=5, lift=0.0, tint=0.5, rough=0.13, flat=0.82):
    """A bumpy ball of leaves with a flat underside."""
    leaves = ball((0, 0, 0), 1, ramp, sides, rings, tint=tint, lift=lift)
    for i, p in enumerate(leaves.points):
        p = p * (1 + rough * noise.noise(p * 1.3 + Vector((seed * 3.7, seed, 0))) * 2)
        if p.z < -0.35:
            p.z = -0.35 + (p.z + 0.35) * 0.3
        leaves.points[i] = p
    sx, sy, sz = (size, size, size * flat) if isinstance(size, (int, float)) else size
    return leaves.turn(z=seed * 47).scale(sx, sy, sz).move(*center)


def crown(dice, center, size, ramp, leaf=0.34, flat=0.85, lift=0.0, light=None, heart=None):
    """A ball of leaf sprays that overlap like shingles, each dark at its root and light at its tip.

    `leaf` is the width of a spray, `light` colours some at the top, `heart` is the middle of the whole tree, for round shading."""
    center, seed, hue = Vector(center), dice.uniform(0, 99), dice.uniform(0.25, 0.75)
    heart = Vector(heart or center)
    leaves = Shape()

    def point(angle, polar, out, shade):
        way = Vector((math.cos(angle) * math.sin(polar), math.sin(angle) * math.sin(polar), math.cos(polar)))
        bulge = out * (1 + 0.20 * noise.noise(way * 1.5 + Vector((seed, 0, 0))))
        spot = center + Vector((way.x, way.y, way.z * flat)) * size * bulge
        normal = way * 1.4 + (spot - heart).normalized() * 0.8
        return leaves.point(spot, None, lift + shade + 0.10 * way.z, normal.normalized())

    step = leaf * 1.15 / size   # angle between two layers
    storeys = max(2, round(2.2 / step))
    step = 2.2 / storeys
    for storey in range(storeys):
        low = (storey + 1) * step
        count = max(5, round(math.tau * math.sin(min(low, 1.7)) * size / leaf))
        turn = dice.uniform(0, math.tau)
        angle = lambda k: turn + math.tau * k / count
        roots = [point(angle(k), max(0.0, low - 1.35 * step), 0.85, -0.12) for k in range(count)] if storey else [point(0, 0, 0.98, -0.07)] * count
        dips = [point(angle(k + 0.5), low - 0.35 * step, 0.95, -0.06) for k in range(count)]
        tips = [point(angle(k) + dice.uniform(-0.25, 0.25) / count, low + dice.uniform(0.05, 0.4) * step, (1.06 if storey else 0.98) + dice.uniform(0, 0.07), 0.09 if storey else -0.05) for k in range(count)]
        for k in range(count):
            colour = light if light and low < 1.3 and dice.random() < 0.22 else ramp
            tint = min(1, max(0, hue + dice.uniform(-0.35, 0.35)))
            leaves.face((roots[k], dips[k - 1], tips[k]), colour, True, tint)
            leaves.face((roots[k], tips[k], dips[k]), colour, True, tint)
            if storey:
                leaves.face((roots[k], dips[k], roots[(k + 1) % count]), ramp, True, tint)
    below = leaves.point(center - Vector((0, 0, size * flat * 0.55)), None, lift - 0.25, (0, 0, -1))
    for k in range(count):
        leaves.face((below, dips[k], dips[k - 1]), ramp, True, hue)
    return leaves


def trunk(height, width, ramp, dice, lean=0.25, roots=4):
    wood = tube([(0, 0, -0.3, width * 1.5), (0, 0, 0.12, width * 1.15), (dice.uniform(-lean, lean) * 0.3, dice.uniform(-lean, lean) * 0.3, height * 0.45, width * 0.8),
                 (dice.uniform(-lean, lean), dice.uniform(-lean, lean), height, width * 0.5)], ramp, 7, caps=False)
    for i in range(roots):
        a = math.tau * i / roots + dice.uniform(-0.4, 0.4)
        wood.add(spike((math.cos(a) * width * 0.5, math.sin(a) * width * 0.5, 0.32), (math.cos(a) * width * 2.4, math.sin(a) * width * 2.4, -0.12), width * 0.5, ramp, 4,
                       bend=(0, 0, -0.03)))
    return wood


def oak(seed=1, ramp="oak leaf"):
    dice = random.Random(seed)
    tree = trunk(3.0, 0.30, "bark", dice)
    for i in range(3):
        a = math.tau * i / 3 + dice.uniform(-0.5, 0.5)
        tree.add(tube([(0, 0, 1.8, 0.14), (math.cos(a) * 0.6, math.sin(a) * 0.6, 2.6, 0.11), (math.cos(a) * 1.2, math.sin(a) * 1.2, 3.2, 0.07)], "bark", 5, caps=False))
    light = {"oak leaf": "birch leaf", "fern": "oak leaf"}.get(ramp)
    # A wide ring of leaf balls, a smaller one above it, and one on top.
    spots = [((dice.uniform(-0.3, 0.3), dice.uniform(-0.3, 0.3), 5.45), 1.15)]
    for count, out, z, size in ((4, 1.55, 3.35, 1.25), (3, 0.95, 4.55, 1.15)):
        turn = dice.uniform(0, math.tau)
        for i in range(count):
            a = turn + math.tau * i / count + dice.uniform(-0.25, 0.25)
            far = out * dice.uniform(0.85, 1.15)
            spots.append(((math.cos(a) * far, math.sin(a) * far, z + dice.uniform(-0.3, 0.3)), size * dice.uniform(0.85, 1.15)))
    for spot, size in spots:
        tree.add(crown(dice, spot, size, ramp, 0.52, 0.82, 0.04 * (spot[2] - 5.2) - 0.06 * (ramp == "gold leaf"), light, (0, 0, 3.8)))
    return tree


def birch(seed=1, ramp="birch leaf"):
    dice = random.Random(seed)
    tree = trunk(5.0, 0.15, "birch bark", dice, lean=0.35, roots=3)
    for i in range(7):
        a, z = dice.uniform(0, math.tau), dice.uniform(0.4, 3.4)
        width = 0.165 - z * 0.018
        tree.add(spike((math.cos(a - 0.5) * width, math.sin(a - 0.5) * width, z), (math.cos(a + 0.5) * width, math.sin(a + 0.5) * width, z + 0.02), 0.05, "black", 4, thin=0.6))
    for i, z in enumerate((2.9, 3.5, 4.1, 4.8, 5.6)):
        a = i * 2.4 + dice.uniform(-0.4, 0.4)
        out = (0.8, 0.75, 0.7, 0.45, 0.05)[i]
        size = (0.72, 0.85, 0.9, 0.85, 0.72)[i] * dice.uniform(0.9, 1.1)
        tree.add(crown(dice, (math.cos(a) * out, math.sin(a) * out, z), size, ramp, 0.47, 1.0, 0.04 * (z - 5.2), heart=(0, 0, 4.0)))
    return tree


def boughs(dice, z, wide, high, count, ramp="pine", lift=0.0):
    """One layer of a fir: branches around the trunk like the points of a star, lighter at their backs and tips."""
    storey, turn, tint = Shape(), dice.uniform(0, math.tau), dice.random()
    top = storey.point((0, 0, z + high), None, lift - 0.12)
    heart = storey.point((0, 0, z + high * 0.30), None, -0.3)
    valleys, backs, tips = [], [], []
    for k in range(count):
        a = turn + math.tau * k / count + dice.uniform(-0.12, 0.12)
        far, sink = wide * dice.uniform(0.88, 1.12), dice.uniform(-0.08, 0.08) * high
        b = turn + math.tau * (k + 0.5) / count
        backs.append(storey.point((math.cos(a) * far * 0.55, math.sin(a) * far * 0.55, z + high * 0.44 + sink), None, lift + 0.05))
        tips.append(storey.point((math.cos(a) * far, math.sin(a) * far, z + sink), None, lift + 0.20))
        valleys.append(storey.point((math.cos(b) * wide * 0.60, math.sin(b) * wide * 0.60, z + high * 0.20), None, lift - 0.10))
    for k in range(count):
        left, right, own = valleys[k - 1], valleys[k], min(1, max(0, tint + dice.uniform(-0.3, 0.3)))
        for corners in ((top, left, backs[k]), (top, backs[k], right), (backs[k], left, tips[k]), (backs[k], tips[k], right), (heart, right, tips[k]), (heart, tips[k], left)):
            storey.face(corners, ramp, True, own)
    return storey


def pine(seed=1, ramp="pine", tall=7.0, layers=5):
    dice = random.Random(seed)
    tree = trunk(tall * 0.35, 0.2, "bark", dice, lean=0.05)
    layers += 1
    for i in range(layers):
        share = i / (layers - 1)
        z, wide, high = tall * (0.15 + 0.68 * share), 1.85 * (1 - share * 0.80), tall * (0.24 - 0.07 * share)
        tree.add(boughs(dice, z, wide, high, (9, 9, 8, 7, 6, 5, 5)[i], ramp, 0.06 * share))
    return tree


def far_tree(dice, x, y, z, near=False, ramp=None):
    """A tree on the hills. Those near the edge of the map have leaves, the others are simple shapes."""
    size = dice.uniform(0.8, 1.35)
    if ramp == "pine" or ramp is None and dice.random() < 0.6:
        if near:
            made = tube([(0, 0, -0.5, 0.25), (0, 0, 1.4, 0.2)], "bark", 4, caps=False)
            for i in range(4):
                made.add(boughs(dice, 0.9 + i * 1.45, 1.9 - i * 0.45, 2.0 - i * 0.1, 8 - i, lift=0.02 * i))
            return made.scale(size).move(x, y, z)
        made = Shape()
        for i in range(2):
            low = z + (0.9 + i * 2.1) * size
            made.add(tube([(x, y, low, (1.9 - i * 0.6) * size), (x, y, low + 3.7 * size, 0)], "pine", 5, caps=False, tint=dice.random(), lift=[-0.08, 0.12], turn=dice.uniform(0, 90)))
        return made
    ramp = ramp or dice.choice(("oak leaf", "oak leaf", "birch leaf", "gold leaf"))
    made = tube([(x, y, z - 0.5, 0.32 * size), (x, y, z + 2.2 * size, 0.22 * size)], "bark", 4, caps=False)
    if near:
        made.add(crown(dice, (x, y, z + 3.2 * size), 1.9 * size, ramp, 1.1 * size, lift=-0.05), crown(dice, (x + 0.6, y, z + 4.9 * size), 1.2 * size, ramp, 0.9 * size))
        return made
    return made.add(clump((x, y, z + 2.9 * size), 2.1 * size, ramp, dice.randrange(99), 6, 4, tint=dice.random()))


def bush(seed=1, ramp="fern", berries=None):
    dice = random.Random(seed)
    shrub = Shape()
    for i in range(3):
        a = i * 1.9 + dice.uniform(-0.3, 0.3)
        size = dice.uniform(0.42, 0.6)
        spot = (math.cos(a) * 0.42 * (i > 0), math.sin(a) * 0.42 * (i > 0), size * 0.55)
        shrub.add(crown(dice, spot, size, ramp, 0.30, lift=-0.04))
        if berries:
            for _ in range(2):
                b, h = dice.uniform(0, math.tau), dice.uniform(0.1, 0.8)
                r = math.sqrt(1 - h * h) * size
                shrub.add(ball((spot[0] + math.cos(b) * r, spot[1] + math.sin(b) * r, spot[2] + h * size * 0.8), 0.07, berries, 4, 3, lift=0.15))
    return shrub


def rocks(seed=1, ramp="rock", top="moss"):
    dice = random.Random(seed)
    group = boulder((0, 0, 0.35), (0.95, 0.75, 0.75), ramp, seed, 9, 1, top=top)
    group.add(boulder((0.85, 0.35, 0.15), (0.45, 0.5, 0.38), ramp, seed + 1, 7, 0, top=top if seed % 2 else None))
    group.add(boulder((-0.55, -0.65, 0.08), (0.33, 0.28, 0.24), ramp, seed + 2, 6, 0))
    return group.turn(z=dice.uniform(0, 360))


def blades(into, dice, x, y, z, ramp="grass", count=5, tall=0.32, spread=0.13, width=0.06):
    """Adds single blades of grass to a shape. They are visible from both sides."""
    tint = dice.random()
    for _ in range(count):
        a, r = dice.uniform(0, math.tau), dice.uniform(0, spread)
        h = tall * dice.uniform(0.6, 1.25)
        foot = Vector((x + math.cos(a) * r, y + math.sin(a) * r, z - 0.03))
        turn = dice.uniform(0, math.tau)
        side = Vector((math.cos(turn), math.sin(turn), 0)) * width
        tip = foot + Vector((math.cos(a) * h * 0.45, math.sin(a) * h * 0.45, h))
        for way in (side, -side):
            into.face((into.point(foot - way, None, 0.0), into.point(foot + way, None, 0.0), into.point(tip, None, 0.2)), ramp, True, tint)


def tuft(into, dice, x, y, z, ramp="grass", tall=0.36, count=5):
    """Grass for the view from above: one upright blade, and others that lean out around it and need no back side."""
    blades(into, dice, x, y, z, ramp, 1, tall, 0.02, 0.05)
    tint, turn = dice.random(), dice.uniform(0, math.tau)
    for i in range(count):
        a, long = turn + math.tau * i / count + dice.uniform(-0.4, 0.4), tall * dice.uniform(0.75, 1.25)
        out, side = Vector((math.cos(a), math.sin(a), 0)), Vector((-math.sin(a), math.cos(a), 0)) * 0.055
        foot = Vector((x, y, z - 0.02)) + out * 0.03
        tip = into.point(foot + out * long * 0.75 + Vector((0, 0, long * dice.uniform(0.5, 0.8))), None, 0.2)
        into.face((into.point(foot + side, None, -0.04), into.point(foot - side, None, -0.04), tip), ramp, True, tint)


def fallen(into, x, y, z, ramp, tint, turn, long=0.15):
    """Adds a leaf that lies on the ground."""
    out, side = Vector((math.cos(turn), math.sin(turn), 0)) * long, Vector((-math.sin(turn), math.cos(turn), 0)) * long * 0.45
    root, tip = Vector((x, y, z + 0.02)) - out, Vector((x, y, z + 0.05)) + out
    a, b, c, d = into.point(root, None, -0.05), into.point(root + out + side, None, 0.08), into.point(tip, None, 0.2), into.point(root + out - side, None, 0.0)
    into.face((a, d, c), ramp, True, tint)
    into.face((a, c, b), ramp, True, tint)


def clover(into, dice, x, y, z, blooms=False):
    """Adds a group of three-part leaves, each wider at its outer end."""
    for _ in range(11):
        a, r, turn = dice.uniform(0, math.tau), 0.55 * math.sqrt(dice.random()), dice.uniform(0, math.tau)
        heart, size, tint = Vector((x + math.cos(a) * r, y + math.sin(a) * r, z + 0.04)), dice.uniform(0.09, 0.14), dice.random()
        for k in range(3):
            b = turn + k * math.tau / 3
            out, side = Vector((math.cos(b), math.sin(b), 0.25)) * size, Vector((-math.sin(b), math.cos(b), 0)) * size * 0.62
            into.face((into.point(heart, None, -0.2), into.point(heart + out - side, None, 0.06), into.point(heart + out + side, None, 0.10)), "fern", True, tint)
    if blooms:
        for _ in range(3):
            px, py = x + dice.uniform(-0.4, 0.4), y + dice.uniform(-0.4, 0.4)
            # A round head, because a pointed one looks like a scrap of paper in the sun.
            top, foot = into.point((px, py, z + 0.17), None, 0.06), into.point((px, py, z + 0.08), None, -0.4)
            rim = [into.point((px + math.cos(k * 1.2566) * 0.05, py + math.sin(k * 1.2566) * 0.05, z + 0.135), None, -0.08) for k in range(5)]
            for k in range(5):
                into.face((top, rim[k], rim[(k + 1) % 5]), "ivory", True, 0.5)
                into.face((foot, rim[(k + 1) % 5], rim[k]), "blush", True, 0.5)


def broadleaf(into, dice, x, y, z, long):
    """Adds long leaves that grow from one root: larger than grass, smaller than a bush."""
    turn, count = dice.uniform(0, math.tau), dice.choice((5, 6, 7))
    for i in range(count):
        a, far, tint = turn + math.tau * i / count + dice.uniform(-0.2, 0.2), long * dice.uniform(0.8, 1.2), dice.random()
        out, side = Vector((math.cos(a), math.sin(a), 0)), Vector((-math.sin(a), math.cos(a), 0)) * far * 0.24
        root = Vector((x, y, z))
        knee = root + out * far * 0.5 + Vector((0, 0, far * 0.5))
        heart, left, right = into.point(root, None, -0.25), into.point(knee + side, None, 0.02), into.point(knee - side, None, -0.08)
        tip = into.point(root + out * far + Vector((0, 0, far * 0.28)), None, 0.22)
        into.face((heart, right, left), "fern", True, tint)
        into.face((left, right, tip), "fern", True, tint)


def pebbles(into, dice, x, y, z, ramp="rock"):
    for i in range(dice.choice((1, 2, 3))):
        px, py, size, turn = x + dice.uniform(-0.3, 0.3), y + dice.uniform(-0.3, 0.3), dice.uniform(0.05, 0.13), dice.uniform(0, math.tau)
        top = into.point((px, py, z + size * 0.95), None, 0.15)
        rim = [into.point((px + math.cos(turn + k * math.tau / 5) * size, py + math.sin(turn + k * math.tau / 5) * size, z - 0.01), None, -0.15 + 0.06 * k) for k in range(5)]
        for k in range(5):
            into.face((top, rim[k], rim[(k + 1) % 5]), ramp, True, 0.8)


def wheat(into, dice, x, y, z, tall):
    """Adds some stalks with heavy ears that lean to one side."""
    tint = dice.random()
    for i in range(4):
        a, long = math.tau * i / 4 + dice.uniform(-0.5, 0.5), tall * dice.uniform(0.85, 1.15)
        foot = Vector((x + math.cos(a) * 0.13, y + math.sin(a) * 0.13, z - 0.02))
        top = foot + Vector((math.cos(a) * 0.05 - 0.05, math.sin(a) * 0.05 + 0.04, long * 0.8))
        # The broad side of a stalk faces the player's camera. From its edge it would be invisible, and the ears would seem to fly.
        side, broad = Vector((0.045, 0.045, 0)), Vector((-0.027, 0.027, 0))
        into.face((into.point(foot - broad, None, -0.25), into.point(foot + broad, None, -0.25), into.point(top, None, 0.0)), "hay", True, tint)
        tip = into.point(top + Vector((-0.10, 0.08, long * 0.30)), None, 0.30)
        a, b, c = (into.point(top + out, None, -0.05) for out in (side * 1.3, Vector((-0.06, 0.02, 0.03)), Vector((0.02, -0.06, 0.03))))
        into.face((a, b, tip), "hay", True, tint)
        into.face((c, a, tip), "hay", True, tint)


def flower(into, dice, x, y, z, ramp):
    h = dice.uniform(0.22, 0.42)
    blades(into, dice, x, y, z, "grass", 2, h * 0.7, 0.05)
    lean = Vector((dice.uniform(-0.06, 0.06), dice.uniform(-0.06, 0.06), h))
    top, turn, size = Vector((x, y, z)) + lean, dice.uniform(0, math.tau), dice.uniform(0.12, 0.17)
    # Each petal is wider at its outer end, with a gap to the next one. The bright middle lies on top.
    for k in range(5):
        a = turn + math.tau * k / 5
        out, side = Vector((math.cos(a), math.sin(a), 0)) * size, Vector((-math.sin(a), math.cos(a), 0)) * size * 0.5
        into.face((into.point(top, None, -0.15), into.point(top + out - side, None, 0.12), into.point(top + out + side, None, 0.12)), ramp, True, 0.3 + 0.1 * k)
    heart = [into.point(top + Vector((math.cos(turn + k * math.tau / 3) * size * 0.36, math.sin(turn + k * math.tau / 3) * size * 0.36, 0.025)), None, 0.1) for k in range(3)]
    into.face(heart, "petal white" if ramp == "petal yellow" else "petal yellow", True, 0.9)


def reeds(seed=1):
    dice = random.Random(seed)
    group = Shape()
    blades(group, dice, 0, 0, 0, "reed", 16, 1.05, 0.42, 0.04)
    for _ in range(4):
        x, y, h = dice.uniform(-0.3, 0.3), dice.uniform(-0.3, 0.3), dice.uniform(0.9, 1.25)
        group.add(spike((x, y, 0), (x, y, h + 0.15), 0.012, "reed", 3), tube([(x, y, h - 0.16, 0.034), (x, y, h, 0.034)], "leather", 5, lift=0.1))
    return group


def lily(seed=1):
    dice = random.Random(seed)
    group = Shape()
    for i in range(5):
        x, y, r = dice.uniform(-0.7, 0.7), dice.uniform(-0.7, 0.7), dice.uniform(0.16, 0.28)
        turn = dice.uniform(0, math.tau)
        middle = group.point((x, y, 0.02), None, 0.05)
        rim = [group.point((x + math.cos(turn + k * 0.82) * r, y + math.sin(turn + k * 0.82) * r, 0.03), None, 0.2) for k in range(8)]
        for k in range(7):
            group.face((middle, rim[k], rim[k + 1]), "fern", True, dice.random())
        if i < 2:
            for k in range(6):
                a = math.tau * k / 6
                group.add(spike((x, y, 0.03), (x + math.cos(a) * 0.12, y + math.sin(a) * 0.12, 0.13), 0.04, "petal white" if i else "blush", 3, thin=0.5, lift=(0, 0.2)))
    return group


def mushrooms(seed=1, ramp="mushroom"):
    dice = random.Random(seed)
    group = Shape()
    for i in range(4):
        x, y, s = dice.uniform(-0.25, 0.25), dice.uniform(-0.25, 0.25), dice.uniform(0.5, 1.1)
        group.add(tube([(x, y, -0.02, 0.045 * s), (x, y, 0.17 * s, 0.032 * s)], "linen", 5, caps=False),
                  tube([(x, y, 0.15 * s, 0.05 * s), (x, y, 0.14 * s, 0.135 * s), (x, y, 0.20 * s, 0.11 * s), (x, y, 0.255 * s, 0)], ramp, 7, caps=False, lift=0.05))
        for k in range(2):
            a = k * 2.7 + i
            group.add(ball((x + math.cos(a) * 0.085 * s, y + math.sin(a) * 0.085 * s, 0.215 * s), 0.017 * s, "petal white", 4, 3, lift=0.2))
    return group


def toadstools(seed=1, ramp="mushroom"):
    """Three mushrooms as high as people: a wide cap, light on top and dark at its edge, over pale gills."""
    dice = random.Random(seed)
    group = Shape()
    for i, tall in enumerate((2.1, 1.35, 0.8)):
        a = i * 2.3 + dice.uniform(-0.3, 0.3)
        x, y, wide = math.cos(a) * 0.95 * (i > 0), math.sin(a) * 0.95 * (i > 0), tall * dice.uniform(0.50, 0.58)
        lean = dice.uniform(-0.14, 0.14)
        group.add(tube([(x, y, -0.1, wide * 0.30), (x, y, tall * 0.15, wide * 0.24), (x + lean, y, tall * 0.8, wide * 0.19)], "linen", 8, caps=False, lift=[-0.1, 0.0, -0.15]))
        x += lean
        group.add(tube([(x, y, tall * 0.80, wide * 0.2), (x, y, tall * 0.70, wide * 0.93)], "canvas cream", 12, caps=False, lift=[-0.35, -0.1]).painted({}))
        group.add(tube([(x, y, tall * 0.67, wide * 0.95), (x, y, tall * 0.73, wide * 1.04), (x, y, tall * 0.86, wide * 0.90), (x, y, tall * 0.97, wide * 0.55), (x, y, tall * 1.01, 0)], ramp, 12, caps=False, lift=[-0.28, -0.16, 0.0, 0.12, 0.2]))
        for k in range(8):   # spots
            b, share = k * 2.4 + i, (0.45, 0.8)[k % 2]
            group.add(ball((x + math.cos(b) * wide * share, y + math.sin(b) * wide * share, tall * (0.985, 0.885)[k % 2]), (wide * 0.13, wide * 0.13, wide * 0.06), "petal white", 6, 4, lift=0.1))
    return group


def stump(seed=1):
    dice = random.Random(seed)
    wood = trunk(0.5, 0.34, "bark", dice, lean=0.02, roots=5)
    wood.points = [Vector((p.x, p.y, min(p.z, 0.46 + 0.05 * (p.x > 0)))) for p in wood.points]
    wood.add(tube([(0, 0, 0.40, 0.30), (0, 0, 0.47, 0.29)], "plank", 9, smooth=False, lift=0.1), tube([(0, 0, 0.46, 0.17), (0, 0, 0.48, 0.16)], "hay", 9, smooth=False))
    return wood


def log(seed=1):
    wood = tube([(-1.2, 0, 0.2, 0.24), (-0.4, 0.03, 0.21, 0.23), (0.5, -0.02, 0.2, 0.22), (1.2, 0.02, 0.19, 0.2)],
                "bark", 8, right=(0, 1, 0))
    for x in (-1.21, 1.21):
        wood.add(tube([(x * 0.985, 0, 0.2, 0.19), (x, 0, 0.2, 0.17)], "hay", 8, right=(0, 1, 0), smooth=False))
    return wood.add(clump((-0.3, 0, 0.38), (0.5, 0.2, 0.09), "moss", seed, 7, 4), spike((0.5, 0, 0.3), (0.75, 0.12, 0.75), 0.06, "bark", 4))
