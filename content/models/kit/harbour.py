"""Buildings and boats of the harbour: quay and jetty, the wreck, the lighthouse, the sunken tower. Fronts face -y."""
import math
import random

from mathutils import Vector

from building import beam, lantern, roof
from plants import crown
from shape import Shape, ball, boulder, box, spike, tube


def hull(long, wide, deep, seed=1, ramps=("plank", "plank"), torn=0.0):
    """An open boat along y, with its keel at height 0. `ramps` colour the upper and the lower planks, `torn` is the share of missing
    planks."""
    dice = random.Random(seed)
    stations, strakes = 10, 8
    made = Shape()

    def at(i, k, inner=0.0):
        t, a = 2 * i / stations - 1, math.pi * (k / strakes - 0.5)
        full = (1 - 0.97 * abs(t) ** 2.6) if t < 0 else (1 - 0.45 * t ** 3)   # a pointed bow at -y and a broad stern
        half = max(0.04, wide / 2 * full - inner)
        rise = deep * (0.30 * t * t + 0.35 * max(0, -t - 0.55))
        return Vector((math.sin(a) * half, t * long / 2 + (0.3 * abs(math.sin(a)) * deep if t < -0.9 else 0) * -0.3, (deep - inner) * (1 - math.cos(a) ** 0.75) + rise + inner))

    for k in range(strakes):
        ramp = ramps[0] if k in (0, strakes - 1) else ramps[1]
        tint, light = dice.random(), dice.uniform(-0.06, 0.06)
        for i in range(stations):
            if dice.random() < torn * (0.5 + k / strakes):
                continue
            p = [at(i, k), at(i + 1, k), at(i + 1, k + 1), at(i, k + 1)]
            made.face([made.point(q, None, light) for q in reversed(p)], ramp, False, tint)
            q = [at(i, k, 0.07), at(i + 1, k, 0.07), at(i + 1, k + 1, 0.07), at(i, k + 1, 0.07)]
            made.face([made.point(v, None, light - 0.1) for v in q], "plank", False, tint)
    for k in (0, strakes):   # gunwales
        for i in range(stations):
            made.add(beam(at(i, k), at(i + 1, k), 0.12, "timber", lift=0.08))
    stern = [made.point(at(stations, k)) for k in range(strakes + 1)]
    made.face(stern, ramps[0], False, 0.3)
    made.face([made.point(at(stations, k) - Vector((0, 0.06, 0))) for k in reversed(range(strakes + 1))], "plank", False, 0.3)
    for i in range(1, stations, 1 if torn else 3):   # ribs
        for k in range(strakes):
            made.add(beam(at(i, k, 0.05), at(i, k + 1, 0.05), 0.10 if torn else 0.07, "timber"))
    return made


def boat(seed=1, paint="canvas red", trim="canvas cream"):
    """A rowing boat for four, upright."""
    made = hull(4.2, 1.55, 0.62, seed, (trim, paint))
    for y in (-0.9, 0.25, 1.35):
        made.add(box((0, y, 0.46), (1.36 if y > -0.5 else 1.1, 0.28, 0.06), "plank", lift=0.08))
    return made.add(tube([(0.35, -1.5, 0.60, 0.03), (0.45, 1.3, 0.60, 0.03)], "plank", 5), box((0.46, 1.62, 0.60), (0.17, 0.62, 0.03), "plank", lift=0.1))


def tams_boat(is_dry=True):
    """The ferryman's boat on two trestles, with a lamp at the bow."""
    made = boat(1, "teal cloth", "canvas cream").move(0, 0, 0.42)
    for y in (-1.1, 1.2) if is_dry else ():
        made.add(beam((-0.75, y, 0.36), (0.75, y, 0.36), 0.16))
        for x in (-0.6, 0.6):
            made.add(beam((x * 1.25, y, -0.1), (x, y, 0.4), 0.1))
    made.add(beam((0, -1.75, 0.9), (0, -1.8, 2.45), 0.07), beam((0, -1.8, 2.4), (0, -2.1, 2.4), 0.05), lantern().move(0, -2.1, 2.1))
    made.add(box((0, 0.25, 1.02), (1.2, 0.34, 0.07), "canvas red", lift=0.1))
    return made if is_dry else made.move(0, 0, -0.42)


def flower_boat():
    """An old boat as a flower bed."""
    made = boat(5, "canvas blue", "canvas cream").add(box((0, 0.1, 0.36), (1.1, 2.9, 0.22), "clay", 0.9))
    dice = random.Random(9)
    for i in range(9):
        x, y = (i % 2 - 0.5) * 0.56, -1.35 + i * 0.36
        made.add(crown(dice, (x, y, 0.60 + 0.06 * (i % 3)), 0.31, "fern", 0.2))
        for _ in range(5):
            made.add(ball((x + dice.uniform(-0.24, 0.24), y + dice.uniform(-0.22, 0.22), 0.90 + dice.uniform(-0.06, 0.08)), 0.075, ("petal red", "petal yellow", "petal white")[i % 3], 5, 3, lift=-0.12))
    return made


def nets():
    """Fishing nets that hang to dry, and baskets."""
    made = Shape()
    for x in (-1.3, 1.3):
        made.add(beam((x, -0.35, -0.2), (x, 0, 1.75), 0.1), beam((x, 0.35, -0.2), (x, 0, 1.75), 0.1))
    made.add(beam((-1.55, 0, 1.72), (1.55, 0, 1.72), 0.1, "plank"))
    hang = lambda i, k: Vector((-1.2 + i * 0.3, -0.07 - 0.05 * k - 0.04 * (i % 3), 1.70 - k * (0.27 + 0.05 * math.sin(i * 1.1))))
    for i in range(9):
        for k in range(5):
            if k < 4:
                made.add(beam(hang(i, k), hang(i, k + 1), 0.035, "rope"))
            if i < 8:
                made.add(beam(hang(i, k), hang(i + 1, k), 0.035, "rope"))
        if i % 2 == 0:
            made.add(ball(hang(i, 4), 0.09, "canvas red", 6, 4, lift=0.1))
    for x, y in ((-0.6, -0.85), (0.05, -0.7)):
        made.add(tube([(x, y, 0, 0.24), (x, y, 0.36, 0.32)], "rope", 9, smooth=False, lift=-0.1), tube([(x, y, 0.36, 0.26), (x, y, 0.37, 0.26)], "leather", 9, smooth=False, lift=-0.4))
    return made


def wreck():
    """A ship that lies on its side."""
    made = hull(13.0, 4.8, 2.5, 7, ("teal cloth", "timber"), 0.20)
    for i in range(9):   # rests of the deck
        if i not in (3, 6):
            made.add(box((0.2, 1.2 + i * 0.42, 2.0), (3.9, 0.38, 0.08), "plank", tint=(i * 0.37) % 1, lift=0.06))
    made.add(tube([(0, -0.6, 0.4, 0.22), (0.1, -0.7, 4.4, 0.17)], "plank", 7, lift=0.05), spike((0.1, -0.7, 4.35), (0.3, -0.75, 5.0), 0.16, "plank", 5, lift=(0.1, 0.2)))
    made.add(tube([(-1.9, -0.75, 3.5, 0.09), (2.0, -0.65, 3.6, 0.08)], "timber", 5, right=(0, 1, 0)))
    dice = random.Random(3)
    for i in range(6):   # a torn sail
        x, long = -1.7 + i * 0.62, dice.uniform(0.9, 2.4)
        rag = [made.point((x, -0.78, 3.5), None, 0.1), made.point((x + 0.56, -0.78, 3.5), None, 0.1), made.point((x + 0.45, -1.05, 3.5 - long), None, -0.1), made.point((x + 0.15, -1.0, 3.5 - long * 0.8), None, -0.05)]
        made.face(rag, "canvas cream", False, dice.random())
        made.face(reversed(rag), "linen", False, dice.random())
    return made.add(box((0, -6.2, 3.1), (0.5, 0.5, 0.5), "gold", 0.6, lift=0.1))


def quay(long=4.0, high=3.1, seed=1):
    """A wall of large stones along x. Its height is `high`, its top is at height 0."""
    dice = random.Random(seed)
    made = Shape()
    for row in range(4):
        x = -0.3 * (row % 2)
        while x < long:
            wide = dice.uniform(0.75, 1.25)
            a, b = max(0, x), min(long, x + wide)
            if b - a > 0.1:
                made.add(box(((a + b) / 2, 0.1 + dice.uniform(-0.04, 0.04), -high + (row + 0.5) * high / 4), (b - a - 0.03, 0.95, high / 4 - 0.03), "moss" if row == 0 and dice.random() < 0.4 else "rock", tint=dice.random(), lift=dice.uniform(-0.1, 0.05) - 0.05 * (3 - row)))
            x += wide
    for i in range(3):
        made.add(box((long * (i + 0.5) / 3, 0.05, 0.06), (long / 3 - 0.03, 1.2, 0.26), "sandstone", 0.97, tint=dice.random(), lift=dice.uniform(0, 0.1)))
    return made.add(tube([(long * 0.5, -0.46, -0.75, 0.04), (long * 0.5 + 0.16, -0.52, -0.95, 0.04), (long * 0.5, -0.50, -1.12, 0.04), (long * 0.5 - 0.16, -0.52, -0.95, 0.04), (long * 0.5, -0.46, -0.75, 0.04)], "iron", 4))


def steps(wide, deep, high, count=12):
    """Steps that go down towards -y from height 0."""
    dice = random.Random(4)
    made = Shape()
    for i in range(count):
        for part in range(3):
            made.add(box(((part - 1) * wide / 3, -(i + 0.5) * deep / count, -(i + 0.5) * high / count - 0.3), (wide / 3 - 0.02, deep / count + 0.03, 0.66), "sandstone", tint=dice.random(), lift=dice.uniform(-0.08, 0.06)))
    return made


def bollard():
    made = tube([(0, 0, -0.1, 0.17), (0, 0, 0.42, 0.14), (0, 0, 0.50, 0.23), (0, 0, 0.62, 0.21)], "iron", 8, smooth=False, lift=-0.25)
    return made.add(tube([(0.2, 0, 0.20, 0.05), (0, 0.2, 0.22, 0.05), (-0.2, 0, 0.24, 0.05), (0, -0.2, 0.22, 0.05), (0.2, 0, 0.20, 0.05)], "rope", 5))


def pier(long=4.0, wide=6.0, down=3.4, seed=1, torn=0.0):
    """A part of the long jetty along -y: the planks, and as a separate part the piles below them. The top of the planks is at height 0."""
    dice = random.Random(seed)
    deck, frame = Shape(), Shape()
    count = 10
    for i in range(count):
        if torn and dice.random() < torn:
            if dice.random() < 0.5:   # half a plank is left
                side = dice.choice((-1, 1))
                deck.add(box((side * wide * 0.36, -(i + 0.5) * long / count, -0.05), (wide * 0.28, long / count * 0.9, 0.09), "plank", tint=dice.random(), lift=-0.05))
            continue
        deck.add(box((dice.uniform(-0.06, 0.06), -(i + 0.5) * long / count, -0.05), (wide, long / count * 0.92, 0.09), "plank", tint=dice.random(), lift=dice.uniform(-0.08, 0.06)))
    if not torn:   # a closed surface below the planks, so that heroes do not fall through
        deck.add(box((0, -long / 2, -0.06), (wide * 0.98, long, 0.05), "timber", lift=-0.3))
    for x in (-wide * 0.42, wide * 0.42):
        frame.add(beam((x, 0, -0.2), (x, -long, -0.2), 0.2, "timber"))
        frame.add(tube([(x * 1.04, -0.2, -down - 0.3, 0.20), (x, -0.2, 0.55, 0.15)], "timber", 7, smooth=False, lift=0.05), tube([(x * 1.03, -0.2, -down, 0.26), (x * 1.02, -0.2, -down + 0.9, 0.19)], "moss", 7, smooth=False))
    frame.add(beam((-wide * 0.42, -0.2, -0.34), (wide * 0.42, -0.2, -0.34), 0.2))
    if down > 2:
        frame.add(beam((-wide * 0.42, -0.2, -down * 0.8), (wide * 0.42, -0.2, -0.6), 0.1), beam((wide * 0.42, -0.2, -down * 0.8), (-wide * 0.42, -0.2, -0.6), 0.1))
    return deck, frame


def channel_mark(seed=1, ramp="canvas red"):
    """A leaning pole with a rag and a basket on top, which marks the deep channel."""
    dice = random.Random(seed)
    lean = dice.uniform(-0.35, 0.35)
    made = tube([(0, 0, -0.3, 0.08), (lean, 0, 2.6, 0.06)], "canvas cream", 6, smooth=False)
    for z in (0.7, 1.5, 2.3):
        made.add(tube([(lean * z / 2.6, 0, z - 0.16, 0.085), (lean * z / 2.6, 0, z + 0.16, 0.08)], ramp, 6, smooth=False, lift=0.05))
    made.add(tube([(lean, 0, 2.55, 0.05), (lean, 0, 2.75, 0.22), (lean, 0, 3.05, 0.22), (lean, 0, 3.25, 0.0)], ramp, 7, smooth=False, lift=0.1), boulder((0, 0, 0.02), (0.35, 0.3, 0.16), "clay", seed, 6))
    rag = [made.point((lean, -0.02, 2.5), None, 0.1), made.point((lean + 0.75, -0.10, 2.32), None, 0.15), made.point((lean + 0.55, -0.05, 2.16), None, 0.0), made.point((lean, -0.02, 2.1), None, 0.0)]
    made.face(rag, ramp, False, 0.6)
    made.face(reversed(rag), ramp, False, 0.3)
    return made


def lighthouse():
    """Ten metres high, with coloured bands, a gallery and an empty lamp room."""
    dice = random.Random(5)
    made = Shape()
    for i in range(7):
        low, high = i * 1.05, (i + 1) * 1.05
        wide = lambda z: 1.95 - z * 0.095
        made.add(tube([(0, 0, low - 0.2 * (i == 0), wide(low)), (0, 0, high, wide(high))], "canvas red" if i % 2 else "canvas cream", 12, smooth=False, caps=False, tint=dice.random(), lift=-0.05 + 0.02 * i))
    made.add(tube([(0, 0, -0.3, 2.5), (0, 0, 0.3, 2.4), (0, 0, 0.42, 2.1)], "rock", 12, smooth=False), tube([(0, 0, 7.30, 1.35), (0, 0, 7.45, 1.85), (0, 0, 7.60, 1.85)], "rock", 12, smooth=False, lift=0.1))
    for k in range(10):
        a, b = math.tau * k / 10, math.tau * (k + 1) / 10
        p, q = Vector((math.cos(a), math.sin(a), 0)) * 1.75, Vector((math.cos(b), math.sin(b), 0)) * 1.75
        made.add(beam(p + Vector((0, 0, 7.6)), p + Vector((0, 0, 8.3)), 0.07, "iron"))
        if k != 3:   # one piece of the railing is missing
            made.add(beam(p + Vector((0, 0, 8.25)), q + Vector((0, 0, 8.25)), 0.07, "iron"))
    for k in range(6):
        a = math.tau * (k + 0.5) / 6
        made.add(beam((math.cos(a) * 0.95, math.sin(a) * 0.95, 7.6), (math.cos(a) * 0.95, math.sin(a) * 0.95, 9.1), 0.1, "iron"))
    made.add(tube([(0, 0, 7.6, 0.30), (0, 0, 8.2, 0.24), (0, 0, 8.5, 0.34), (0, 0, 8.6, 0.1)], "gold", 8, smooth=False), tube([(0, 0, 9.05, 1.30), (0, 0, 9.9, 0.35), (0, 0, 10.2, 0.0)], "roof red", 10, smooth=False, lift=0.1))
    made.add(box((0, -1.86, 1.25), (1.1, 0.4, 2.1), "sandstone", lift=0.0), box((0, -2.04, 1.2), (0.78, 0.12, 1.8), "door", lift=0.05), ball((0.25, -2.12, 1.2), 0.06, "gold", 6, 4))
    # In the middle of a face of the wall, which leans back.
    for z, a in ((3.4, 15), (5.4, -15)):
        made.add(box((0, 0, 0), (0.72, 0.16, 0.98), "sandstone").add(box((0, 0, 0), (0.48, 0.24, 0.74), "black")).turn(x=-5).move(0, -1.88 + z * 0.092, z).turn(z=a))
    return made


def bell(size=1.0):
    """Its top is at height 0."""
    made = tube([(0, 0, -0.05, 0.12), (0, 0, -0.12, 0.34), (0, 0, -0.55, 0.46), (0, 0, -0.85, 0.62), (0, 0, -1.0, 0.80), (0, 0, -1.08, 0.78)], "gold", 12, lift=[0.1, 0.1, 0.0, -0.05, 0.05, -0.1])
    made.add(tube([(0, 0, -0.50, 0.475), (0, 0, -0.56, 0.49)], "rust", 12, smooth=False), ball((0, 0, -1.12), 0.15, "iron", 7, 5), box((0, 0, 0.04), (0.24, 0.24, 0.22), "iron"))
    return made.scale(size)


def sunken_roof():
    """The top of a leaning tower that sticks out of the mud: four posts, a roof of shingles, and a bell."""
    dice = random.Random(8)
    made = Shape()
    for x in (-1.5, 1.5):
        for y in (-1.5, 1.5):
            made.add(box((x, y, 0.6), (0.55, 0.55, 2.8), "sandstone", tint=dice.random()))
    for a, b in (((-1.5, -1.5), (1.5, -1.5)), ((1.5, -1.5), (1.5, 1.5)), ((1.5, 1.5), (-1.5, 1.5)), ((-1.5, 1.5), (-1.5, -1.5))):
        made.add(beam((*a, 2.0), (*b, 2.0), 0.34))
    made.add(beam((-1.5, 0, 2.0), (1.5, 0, 2.0), 0.26), bell(0.95).move(0, 0, 1.86))
    for k in range(4):
        made.add(roof((-2.35, -2.35, 1.9), (2.35, -2.35, 1.9), (0.12, -0.12, 4.9), (-0.12, -0.12, 4.9), "roof slate", dice, 7, 7).turn(z=k * 90))
    made.add(tube([(0, 0, 4.7, 0.13), (0, 0, 5.9, 0.04)], "iron", 5), box((0.25, 0, 5.6), (0.9, 0.05, 0.32), "gold", 0.7, lift=0.1))
    return made.turn(x=7, y=13)


def bar(wide=4.0, ramp="canvas red"):
    """A road barrier: two posts, a painted beam and a lantern."""
    made = Shape()
    for x in (-wide / 2, wide / 2):
        made.add(beam((x, 0, -0.3), (x, 0, 1.25), 0.2, "plank"), boulder((x, 0.1, 0.05), (0.34, 0.3, 0.2), "rock", 3, 6))
    parts = 8
    for i in range(parts):
        a, b = -wide / 2 - 0.3 + (wide + 0.6) * i / parts, -wide / 2 - 0.3 + (wide + 0.6) * (i + 1) / parts
        made.add(beam((a, -0.14, 0.98), (b, -0.14, 0.98), 0.17, ramp if i % 2 else "canvas cream", lift=0.05))
    return made.add(beam((-wide / 2, -0.1, 0.5), (wide / 2, -0.1, 0.5), 0.1, "plank"), lantern().move(wide / 2, 0, 1.5))


def anchor():
    made = tube([(0, 0, 0.1, 0.08), (0, 0.2, 1.5, 0.06)], "rust", 6).add(beam((-0.5, 0.18, 1.3), (0.5, 0.18, 1.3), 0.11, "plank"))
    for side in (-1, 1):
        made.add(tube([(0, 0, 0.1, 0.09), (side * 0.4, 0, 0.15, 0.08), (side * 0.68, 0, 0.5, 0.05)], "rust", 6), spike((side * 0.68, 0, 0.45), (side * 0.72, 0, 0.8), 0.14, "rust", 4))
    return made.turn(x=-35, y=12)


def fish_bones():
    made = tube([(0, -0.6, 0.10, 0.05), (0, 0.6, 0.12, 0.03)], "bone", 5).add(ball((0, -0.8, 0.14), (0.17, 0.26, 0.13), "bone", 7, 5), ball((0.08, -0.85, 0.24), 0.04, "black", 5, 3))
    for i in range(5):
        y, long = -0.42 + i * 0.2, 0.34 - i * 0.045
        for side in (-1, 1):
            made.add(spike((0, y, 0.11), (side * long, y + 0.12, 0.05), 0.03, "bone", 3, bend=(0, 0, 0.06)))
    return made.add(spike((0, 0.55, 0.12), (0.22, 0.9, 0.14), 0.07, "bone", 4, thin=0.4), spike((0, 0.55, 0.12), (-0.22, 0.9, 0.14), 0.07, "bone", 4, thin=0.4))
