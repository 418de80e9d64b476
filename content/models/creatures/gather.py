"""Things that can be gathered. Each has a slight glow so that it is visible in the grass, and disappears into the hero's hand.

blender -b -noaudio --python gather.py [-- herb shoe ...]"""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, wave
from shape import Shape, ball, boulder, box, spike, tube

BONES = {
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Thing": ("Root", (0, 0, 0), (0, 0, 0.3)),
    "Loose": ("Thing", (0, 0, 0.15), (0, 0, 0.4)),
    "Glint": ("Root", (0, 0, 0.95), (0, 0, 1.1)),
}
RIG = Rig(BONES, {"mingzhong": ("Root", (0, 0, 0.35)), "buff": ("Root", (0, 0, 1.3))})


def both_sides(sheet):
    """A flat shape with a separate back side, so that each side is lit correctly."""
    back = sheet.copy().move(z=-0.012)
    back.faces = [(tuple(reversed(corners)), *rest) for corners, *rest in back.faces]
    back.lift(-0.15)
    return sheet.add(back)


def leaf(foot, way, long, wide, ramp, droop=0.15, bone="Loose"):
    """A leaf with a fold along its middle."""
    x, y, z = foot
    c, s = math.cos(math.radians(way)), math.sin(math.radians(way))
    made = Shape()
    places = [(0, 0, 0), (0.45, wide, 0.32), (0.45, -wide, 0.32), (0.5, 0, 0.24), (1, 0, 0.36 - droop)]
    for far, across, up in places:
        made.point((x + c * far * long - s * across, y + s * far * long + c * across, z + up * long * 1.6), bone, far * 0.3)
    for a, b, c_ in ((0, 1, 3), (0, 3, 2), (1, 4, 3), (3, 4, 2)):
        made.face((a, c_, b), ramp)
    return both_sides(made.lift(0.12))


def herb():
    """Broad leaves, three bells of violet."""
    dice, made = random.Random(3), Shape()
    for i in range(9):
        made.add(leaf((0, 0, 0.02), i * 40 + dice.uniform(-9, 9), dice.uniform(0.30, 0.42), 0.085, "fern" if i % 3 else "oak leaf", 0.2, "Thing"))
    for x, y, high in ((0.03, 0.05, 0.62), (-0.10, -0.04, 0.52), (0.10, -0.08, 0.46)):
        made.add(tube([(x * 0.3, y * 0.3, 0.05, 0.014), (x, y, high, 0.010)], "fern", 4, "Loose", lift=0.1))
        for k in range(5):
            a = k * 2.4
            made.add(spike((x, y, high - k * 0.045 + 0.04), (x + math.cos(a) * 0.11, y + math.sin(a) * 0.11, high - k * 0.045), 0.055, "petal violet", 4, "Loose", lift=(0.1, 0.35)))
    return made


def mushrooms():
    made = Shape()
    for x, y, high, wide in ((0.0, 0.05, 0.44, 0.25), (-0.22, -0.10, 0.27, 0.17), (0.20, -0.15, 0.20, 0.13)):
        made.add(tube([(x, y, 0, wide * 0.36), (x, y, high * 0.6, wide * 0.24), (x, y, high, wide * 0.28)], "linen", 7, "Thing", lift=0.1))
        made.add(tube([(x, y, high - 0.03, wide * 0.95), (x, y, high, wide), (x, y, high + wide * 0.42, wide * 0.72), (x, y, high + wide * 0.66, 0)],
                      lambda ring, side: "canvas cream" if ring < 0 else "mushroom", 9, "Loose", lift=[-0.3, 0, 0.1, 0.2]))
        for k in range(6):
            a, r = k * 1.05 + high * 9, wide * (0.72 if k % 2 else 0.42)
            made.add(ball((x + math.cos(a) * r, y + math.sin(a) * r, high + wide * (0.36 if k % 2 else 0.56)), (0.034, 0.034, 0.020), "petal white", 6, 3, "Loose", lift=0.3))
    return made


def arrow():
    """An arrow in a tree stump."""
    made = tube([(0, 0, 0, 0.32), (0, 0, 0.10, 0.24), (0, 0, 0.34, 0.215), (0, 0, 0.36, 0.19), (0, 0, 0.35, 0)], lambda ring, side: "plank" if ring > 2 else "bark", 9, "Root", lift=[0, 0, 0.1, 0.2, 0.2])
    for way in (20, 150, 265):
        a = math.radians(way)
        made.add(spike((math.cos(a) * 0.20, math.sin(a) * 0.20, 0.07), (math.cos(a) * 0.48, math.sin(a) * 0.48, 0.0), 0.085, "bark", 4, "Root"))
    shaft = tube([(0, 0, 0, 0.016), (0, 0, 0.62, 0.016)], "plank", 5, "Loose", lift=0.2)
    for k in range(3):
        vane = Shape()
        for y in (-0.008, 0.008):
            for x, z in ((0.01, 0.36), (0.11, 0.44), (0.11, 0.66), (0.01, 0.58)):
                vane.point((x, y, z), "Loose", -0.05)
        vane.face((0, 1, 2, 3), "canvas red", False), vane.face((7, 6, 5, 4), "canvas red", False)
        shaft.add(vane.turn(z=k * 120))
    return made.add(shaft.copy().turn(x=18, y=14).move(0.02, -0.03, 0.33), shaft.turn(x=-12, y=-26).move(-0.07, 0.06, 0.33))


def page():
    """A sheet of paper under a pebble. One corner moves in the wind."""
    made = Shape()
    columns, rows = 4, 4
    for r in range(rows + 1):
        for c in range(columns + 1):
            u, v = c / columns, r / rows
            up = 0.03 + 0.24 * max(0, u + v - 0.75) ** 1.6 + 0.015 * math.sin(u * 7)
            made.point(((u - 0.5) * 0.50, (0.5 - v) * 0.66 * -1, up), {"Loose": min(1, max(0, u + v - 0.8)), "Thing": 1 - min(1, max(0, u + v - 0.8))}, 0.2)
    for r in range(rows):
        for c in range(columns):
            i = r * (columns + 1) + c
            made.face((i, i + 1, i + columns + 2, i + columns + 1), "canvas cream")
    both_sides(made.lift(0.1))
    for k in range(5):   # lines of ink and a drawing
        made.add(box((-0.04 + 0.02 * (k % 2), -0.22 + k * 0.07, 0.05), (0.30 - 0.05 * (k % 2), 0.016, 0.004), "wine cloth", bones="Thing", lift=-0.2))
    return made.turn(z=25).add(boulder((-0.17, -0.20, 0.075), (0.10, 0.085, 0.07), "rock", 3).bound("Thing"))


def shard():
    dice, made = random.Random(6), Shape()
    for i, (x, y, high, lean) in enumerate(((0, 0.03, 0.66, 4), (0.15, -0.05, 0.42, 24), (-0.15, -0.04, 0.48, -22), (0.03, -0.17, 0.30, 10), (-0.05, 0.16, 0.36, -8))):
        crystal = tube([(0, 0, -0.05, high * 0.15), (0, 0, high * 0.62, high * 0.19), (0, 0, high, 0)], "rune" if i % 2 else "crystal", 6, "Thing", smooth=False, lift=[-0.25, 0.12, 0.35], tint=dice.random())
        made.add(crystal.turn(y=lean, x=dice.uniform(-8, 8)).move(x, y, 0))
    return made.add(boulder((0.06, 0.02, 0.02), (0.30, 0.26, 0.07), "cave", 8).bound("Thing"))


def driftwood():
    made = tube([(-0.62, 0.10, 0.10, 0.05), (-0.35, 0.03, 0.11, 0.095), (0.10, -0.02, 0.12, 0.110), (0.45, 0.05, 0.16, 0.075), (0.66, 0.12, 0.28, 0.025)], "birch bark", 7, "Thing", (0, 0, 1), lift=-0.05)
    made.add(tube([(0.08, 0.0, 0.15, 0.06), (0.20, -0.20, 0.26, 0.042), (0.24, -0.36, 0.42, 0.012)], "birch bark", 5, "Thing", (0, 0, 1)))
    made.add(tube([(-0.28, 0.03, 0.14, 0.045), (-0.36, 0.16, 0.30, 0.026), (-0.34, 0.22, 0.40, 0)], "birch bark", 5, "Thing", (0, 0, 1)))
    made.add(box((0.05, 0.26, 0.045), (0.86, 0.17, 0.05), "plank", bones="Thing", lift=0.1).turn(z=-14))
    for x in (-0.25, 0.33):
        made.add(ball((x, 0.26 - x * 0.25, 0.075), 0.022, "iron", 5, 3, "Thing"))
    return made


def mint():
    dice, made = random.Random(5), Shape()
    for x, y, high in ((0, 0.04, 0.62), (0.15, -0.05, 0.48), (-0.14, -0.03, 0.54), (0.02, -0.17, 0.40)):
        made.add(tube([(x * 0.6, y * 0.6, 0, 0.014), (x, y, high, 0.009)], "mint", 4, "Loose"))
        for k in range(4):
            for side in (0, 180):
                made.add(leaf((x * (0.6 + 0.1 * k), y * (0.6 + 0.1 * k), high * (0.16 + k * 0.21)), k * 90 + side + dice.uniform(-12, 12), 0.20 - k * 0.028, 0.055, "mint", 0.1))
        made.add(ball((x, y, high + 0.02), (0.032, 0.032, 0.060), "petal white", 6, 4, "Loose", lift=0.2))
    return made


def shoe():
    """A left shoe, stuck in the mud with its heel up."""
    made = tube([(0, 0, 0.0, 0.34, 0.28), (0, 0, 0.055, 0.24, 0.20), (0, 0, 0.075, 0)], "clay core", 10, "Thing", lift=[0, 0.05, 0.05])
    boot = tube([(0, 0.02, 0.36, 0.115), (0, 0.02, 0.33, 0.128), (0, 0.02, 0.29, 0.100), (0, 0.03, 0.12, 0.100), (0, 0.02, 0.03, 0.105)], lambda ring, side: "rope" if ring < 2 else "leather", 8, "Loose", caps=False)
    boot.add(ball((0, 0.02, 0.33), (0.10, 0.10, 0.03), "black", 8, 3, "Loose"))
    boot.add(tube([(0, 0.12, 0.06, 0.085, 0.08, 0.06), (0, -0.06, 0.07, 0.10, 0.085, 0.07), (0, -0.20, 0.055, 0.105, 0.060, 0.055), (0, -0.30, 0.045, 0.065, 0.035, 0.045)], "leather", 8, "Loose", power=2.4))
    boot.add(box((0, -0.08, -0.01), (0.20, 0.46, 0.035), "timber", bones="Loose"), box((0, 0.09, -0.045), (0.16, 0.11, 0.05), "timber", bones="Loose"))
    for k in range(3):
        boot.add(box((0, -0.095 - k * 0.022, 0.16 + k * 0.055), (0.12, 0.016, 0.016), "linen", bones="Loose", lift=0.2))
    return made.add(boot.scale(1.3).turn(x=-58, z=38).move(0.08, -0.16, 0.16))


def glint():
    """A rotating star above the object."""
    star = Shape()
    for k in range(4):
        star.add(spike((0, 0, 0), (math.cos(k * math.pi / 2) * 0.15, 0, math.sin(k * math.pi / 2) * 0.21), 0.045, "petal yellow", 4, "Glint", lift=(0.1, 0.0)))
    return star.move(z=0.95)


def stand(pose, t):
    pose.turn("Loose", x=3.5 * wave(t), y=4 * wave(t, 0.3))
    pose.turn("Glint", z=360 * t)
    pose.grow("Glint", 0.75 + 0.45 * max(0, wave(t, 0, 2)) ** 2)
    pose.move("Glint", z=0.04 * wave(t, 0, 2))


def taken(pose, t):
    """Jumps into the hand that takes it. The stump or mud around it stays."""
    pose.grow("Thing", keys(t, (0, 1), (0.25, 1.18), (0.75, 0.0), (1, 0.0)))
    pose.move("Thing", z=keys(t, (0, 0), (0.15, -0.02), (0.6, 0.75), (1, 0.9)))
    pose.turn("Thing", z=keys(t, (0.2, 0), (0.75, 260)))
    pose.grow("Glint", keys(t, (0, 1), (0.35, 2.2), (0.8, 0.0), (1, 0.0)))
    pose.turn("Glint", z=500 * t)


def die(pose, t):
    taken(pose, t)
    pose.grow("Root", keys(t, (0.8, 1), (1, 0.0)))


def born(pose, t):
    pose.grow("Thing", keys(t, (0, 0.0), (0.5, 1.15), (0.75, 0.95), (1, 1)))
    pose.grow("Glint", keys(t, (0.5, 0.0), (0.9, 1)))


THINGS = (herb, mushrooms, shard, driftwood, mint, arrow, page, shoe)
wanted = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else [thing.__name__ for thing in THINGS]
for thing in THINGS:
    if thing.__name__ in wanted:
        build.start()
        build.body(thing.__name__, thing().add(glint()), RIG, [Clip("Stand", 2.6, stand, buried=True), Clip("Die", 0.8, taken if thing == arrow else die, buried=True), Clip("Born", 0.6, born, buried=True)])
        build.save(f"creatures/{thing.__name__}.glb")
