"""Dropped items by kind. Larger than real ones, so that they are visible from above.

blender -b -noaudio --python goods.py [-- coins flask_red ...]"""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Y, Shape, ball, box, spike, tube


def coins():
    """A heap of coins, and some that have rolled away."""
    dice, made = random.Random(5), Shape()
    places = [(0, 0, 5), (0.15, 0.05, 3), (-0.10, 0.13, 4), (-0.06, -0.15, 2), (0.13, -0.14, 1), (0.29, -0.02, 1), (-0.26, -0.02, 1), (-0.02, 0.30, 1)]
    for x, y, count in places:
        for k in range(count):
            coin = tube([(0, 0, 0, 0.088), (0, 0, 0.010, 0.100), (0, 0, 0.030, 0.100), (0, 0, 0.040, 0.088)], "gold", 9, smooth=False, lift=[0, 0.05, 0.2, 0.35])
            made.add(coin.turn(z=dice.uniform(0, 90)).move(x + dice.uniform(-0.015, 0.015), y + dice.uniform(-0.015, 0.015), 0.004 + k * 0.042))
    return made.add(tube([(0, 0, 0, 0.100), (0, 0, 0.040, 0.100)], "gold", 9, smooth=False, lift=0.3).turn(x=68).move(0.20, 0.19, 0.10))


def gem():
    """A cut gem on a bed of splinters."""
    stone = tube([(0, 0, 0.04, 0), (0, 0, 0.26, 0.21), (0, 0, 0.33, 0.21), (0, 0, 0.42, 0.12)], "crystal", 8, smooth=False, lift=[-0.25, -0.1, 0.0, 0.12]).turn(x=14, y=9)
    for way in (20, 140, 250):
        a = math.radians(way)
        stone.add(spike((math.cos(a) * 0.17, math.sin(a) * 0.17, 0), (math.cos(a) * 0.27, math.sin(a) * 0.27, 0.20), 0.07, "crystal", 4, lift=(-0.1, 0.1)))
    return stone


def flask(drink):
    """A round bottle with a neck of glass and a cork."""
    made = tube([(0, 0, 0, 0.10), (0, 0, 0.03, 0.17), (0, 0, 0.15, 0.215), (0, 0, 0.27, 0.17), (0, 0, 0.33, 0.075)], drink, 10, lift=[-0.1, 0, 0.1, 0.25, 0.3])
    made.add(tube([(0, 0, 0.32, 0.070), (0, 0, 0.43, 0.064), (0, 0, 0.44, 0.088), (0, 0, 0.47, 0.088)], "petal white", 8, lift=0.1))
    made.add(tube([(0, 0, 0.46, 0.056), (0, 0, 0.54, 0.064), (0, 0, 0.55, 0.05)], "bark", 7, lift=0.15))
    made.add(tube([(0, 0, 0.335, 0.086), (0, 0, 0.365, 0.086)], "gold", 8, lift=0.2))
    return made.turn(x=-10, y=6)


def sack():
    """Tied with a rope, its neck spread above."""
    made = tube([(0, 0, 0, 0.19), (0, 0, 0.07, 0.27), (0, 0, 0.20, 0.27), (0.01, 0, 0.32, 0.17), (0.01, 0, 0.38, 0.075), (0.02, 0, 0.45, 0.13), (0.02, 0, 0.48, 0.15)],
                lambda ring, side: "canvas cream" if side % 2 else "linen", 10, lift=[-0.2, -0.1, 0, 0.05, -0.1, 0.1, 0.2])
    made.add(tube([(0.01, 0, 0.36, 0.10), (0.01, 0, 0.40, 0.10)], "rope", 8, lift=0.1))
    made.add(spike((0.07, -0.06, 0.38), (0.21, -0.15, 0.24), 0.024, "rope", 4, bend=(0.05, -0.03, 0.03)))
    return made.add(box((-0.02, -0.265, 0.14), (0.13, 0.02, 0.13), "canvas red", lift=0.1))


def scroll():
    """Rolled up, with a ribbon and a seal."""
    made = tube([(-0.30, 0, 0.10, 0.095), (0.30, 0, 0.10, 0.095)], "bone", 9, right=Y, lift=0.05)
    for side in (-1, 1):
        made.add(tube([(side * 0.29, 0, 0.10, 0.055), (side * 0.34, 0, 0.10, 0.055), (side * 0.35, 0, 0.10, 0.075), (side * 0.39, 0, 0.10, 0.05)], "wine cloth", 7, right=Y, lift=0.1))
    made.add(tube([(-0.05, 0, 0.10, 0.103), (0.05, 0, 0.10, 0.103)], "canvas red", 9, right=Y, lift=0.1))
    return made.add(ball((0, -0.07, 0.185), (0.055, 0.05, 0.025), "gold", 7, 4, lift=0.25)).turn(z=24)


def food():
    """A loaf and an apple."""
    made = tube([(-0.26, 0.05, 0.09, 0.05), (-0.20, 0.05, 0.11, 0.11), (0, 0.06, 0.13, 0.135), (0.19, 0.05, 0.11, 0.11), (0.25, 0.05, 0.09, 0.05)], "hay", 9, right=Y, lift=[0, 0.05, 0.1, 0.05, 0])
    for x in (-0.12, 0.0, 0.12):
        made.add(tube([(x - 0.05, 0.00, 0.228, 0.014), (x + 0.04, 0.11, 0.232, 0.014)], "bone", 4, lift=0.2))
    made.add(ball((0.12, -0.19, 0.12), (0.125, 0.125, 0.115), "canvas red", 10, 6, lift=0.12))
    made.add(spike((0.12, -0.19, 0.21), (0.15, -0.18, 0.31), 0.016, "bark", 4))
    return made.add(ball((0.19, -0.18, 0.28), (0.06, 0.03, 0.012), "fruit green", 6, 3, lift=0.3))


def armour():
    """Folded clothes under a belt, with a cap on top."""
    made = box((0, 0, 0.07), (0.56, 0.42, 0.12), "leather", 0.96, lift=0.05)
    made.add(box((0, 0, 0.18), (0.50, 0.37, 0.10), "blue cloth", 0.95, lift=0.1))
    made.add(box((0, 0, 0.125), (0.09, 0.44, 0.24), "timber", 1.0, lift=0.1))
    made.add(box((0, -0.215, 0.14), (0.13, 0.03, 0.10), "gold", 1.0, lift=0.2))
    made.add(ball((0, 0.0, 0.26), (0.17, 0.17, 0.15), "iron", 10, 6, lift=0.1))
    return made.add(tube([(0, 0, 0.24, 0.185), (0, 0, 0.275, 0.185)], "gold", 10, lift=0.15)).turn(z=-18)


def trinket():
    """A small open box with jewellery."""
    made = box((0, 0, 0.10), (0.42, 0.30, 0.20), "door", 1.04, lift=0.05)
    made.add(box((0, 0, 0.205), (0.36, 0.24, 0.02), "wine cloth", lift=0.1))
    made.add(box((0, 0.20, 0.30), (0.43, 0.06, 0.27), "door", 1.0, lift=0.1).turn(x=-14, about=(0, 0.17, 0.2)))
    for x in (-0.205, 0.205):
        made.add(box((x, 0, 0.11), (0.035, 0.32, 0.23), "gold", 1.0, lift=0.15))
    made.add(tube([(math.cos(a) * 0.085, 0, 0.30 + math.sin(a) * 0.085, 0.022) for a in [math.tau * k / 10 for k in range(11)]], "gold", 5, right=(0, 1, 0), caps=False, lift=0.35))
    return made.add(ball((0, 0, 0.40), 0.045, "petal red", 6, 4, smooth=False, lift=0.3)).turn(z=16)


def medal(metal, ribbon, stone, stones):
    """A star on a ribbon, the same from both sides. Metal and number of small stones show its rank."""
    def plate(depth, radius, ramp, sides, lift, turn=0.0):
        return tube([(0, -depth, 0.3, radius * 0.9), (0, -depth * 0.6, 0.3, radius), (0, depth * 0.6, 0.3, radius), (0, depth, 0.3, radius * 0.9)], ramp, sides, smooth=False, lift=lift, turn=turn)

    made = plate(0.035, 0.2, metal, 16, 0.0)
    for k in range(8):
        a = math.tau * (k + 0.5) / 8
        made.add(spike((math.sin(a) * 0.16, 0, 0.3 + math.cos(a) * 0.16), (math.sin(a) * 0.31, 0, 0.3 + math.cos(a) * 0.31), 0.075, metal, 4, lift=(-0.05, 0.2)))
    made.add(plate(0.05, 0.135, metal, 16, 0.25))
    for side in (-1, 1):
        made.add(tube([(0, side * 0.04, 0.3, 0.085), (0, side * 0.075, 0.3, 0.07), (0, side * 0.09, 0.3, 0.035)], stone, 8, smooth=False, lift=0.25))
        for k in range(stones):
            a = (k - (stones - 1) / 2) * 0.55
            made.add(ball((math.sin(a) * 0.168, side * 0.04, 0.3 - math.cos(a) * 0.168), 0.021, stone, 6, 4, lift=0.3))
        made.add(box((0, 0, 0.08), (0.13, 0.022, 0.18), ribbon, lift=0.1 + side * 0.06).turn(y=side * 17, about=(0, 0, 0)).move(0, side * 0.012, 0.52))
    return made


MEDALS = [("rust", "moss robe", "amber", 0), ("iron", "blue cloth", "slime blue", 1), ("gold", "canvas red", "petal red", 2),
          ("slime blue core", "canvas blue", "mint", 3), ("petal violet", "wine cloth", "crystal", 4), ("petal yellow", "petal red", "petal red", 5)]

THINGS = {"coins": coins, "gem": gem, "flask_red": lambda: flask("petal red"), "flask_blue": lambda: flask("slime blue"), "flask_green": lambda: flask("fruit green"),
          "sack": sack, "scroll": scroll, "food": food, "armour": armour, "trinket": trinket,
          **{f"medal_{i + 1}": lambda look=look: medal(*look) for i, look in enumerate(MEDALS)}}

for name in sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else THINGS:
    build.start()
    build.put(name, build.mesh(THINGS[name](), name, shadow=0.5, rise=0.1, light=0.46))
    build.save(f"goods/{name}.glb")
