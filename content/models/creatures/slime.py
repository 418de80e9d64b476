"""A jelly of the wet meadow: hops, wobbles, grins, and wears the sprout it once swallowed."""
import math
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, step, wave
from shape import Shape, ball, spike, tube

# The jelly has no bones to bend: its sides and its top are pushed about.
BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Base": ("Root", (0, 0, 0.05), (0, 0, 0.2)),
    "Body": ("Base", (0, 0, 0.40), (0, 0, 0.6)),
    "Top": ("Body", (0, 0, 0.78), (0, 0, 0.95)),
    "Front": ("Body", (0, -0.50, 0.35), (0, -0.60, 0.35)),
    "Back": ("Body", (0, 0.50, 0.35), (0, 0.60, 0.35)),
    "SideL": ("Body", (0.50, 0, 0.35), (0.60, 0, 0.35)),
    "Sprout": ("Top", (0, 0.02, 0.92), (0, 0.02, 1.15)),
})
RIG = Rig(BONES, {"mingzhong": ("Body", (0, 0, 0.5)), "buff": ("Root", (0, 0, 1.5))})
HOP = 0.8


def pull(p):
    """Which bones hold a place in the jelly."""
    high = min(1, max(0, (p.z - 0.35) / 0.5)) ** 1.3
    low = min(1, max(0, (0.25 - p.z) / 0.25))
    ring = (1 - high) * (1 - low)
    far = math.hypot(p.x, p.y) + 1e-6
    x, y = p.x / far, p.y / far
    hold = {"Top": high, "Base": low * 0.6, "Body": ring * 0.15,
            "Front": (ring * 0.85 + low * 0.4) * max(0, -y) ** 2, "Back": (ring * 0.85 + low * 0.4) * max(0, y) ** 2,
            "SideL": (ring * 0.85 + low * 0.4) * max(0, x) ** 2, "SideR": (ring * 0.85 + low * 0.4) * max(0, -x) ** 2}
    total = sum(hold.values())
    four = sorted(hold.items(), key=lambda item: -item[1])[:4]
    total = sum(w for _, w in four)
    return {bone: w / total for bone, w in four if w / total > 0.01}


def shape():
    slime = tube([(0, 0, 0.0, 0.50), (0, 0, 0.035, 0.60), (0, 0, 0.14, 0.62), (0, 0, 0.32, 0.585), (0, 0, 0.52, 0.51), (0, 0, 0.70, 0.395), (0, 0, 0.83, 0.25), (0, 0, 0.90, 0.10), (0, 0, 0.915, 0)],
                 "slime", 16, lift=[-0.1, 0.0, -0.18, -0.14, -0.02, 0.12, 0.24, 0.32, 0.34])
    for i in range(16):   # runs out into puddles
        for ring, share in ((0, 1.0), (1, 1.0), (2, 0.35)):
            p = slime.points[ring * 16 + i]
            far = 1 + 0.12 * share * (math.sin(i * 2.36) + 0.6 * math.sin(i * 1.1 + 1))
            p.x, p.y = p.x * far, p.y * far
    # shine, and bubbles that rise inside
    for x, y, z, r, ramp in ((0.20, -0.33, 0.735, 0.070, "petal white"), (0.30, -0.29, 0.655, 0.034, "petal white")):
        slime.add(ball((x, y, z), (r, r * 0.45, r * 0.7), ramp, 7, 4, lift=0.2))
    for a, z, r in ((0.4, 0.40, 0.060), (1.9, 0.55, 0.05), (2.7, 0.33, 0.075), (3.6, 0.5, 0.045), (5.9, 0.28, 0.05), (4.2, 0.22, 0.04)):
        wide = 0.555 if z < 0.45 else 0.50
        slime.add(ball((math.cos(a) * wide, math.sin(a) * wide, z), (r, r, r), "slime", 6, 4, lift=0.28))

    half = ball((0.165, -0.475, 0.515), (0.078, 0.055, 0.098), "petal white", 9, 6, lift=0.25)
    half.add(ball((0.150, -0.520, 0.505), (0.040, 0.022, 0.058), "black", 8, 5), ball((0.165, -0.540, 0.530), 0.014, "petal white", 5, 3, lift=0.3))
    half.add(tube([(0.070, -0.530, 0.590, 0.014), (0.165, -0.535, 0.628, 0.024), (0.265, -0.450, 0.625, 0.012)], "slime", 4, None, (0, 0, 1), lift=-0.5))
    slime.add(half.both())
    slime.add(tube([(-0.15, -0.528, 0.345, 0.016), (-0.07, -0.572, 0.300, 0.036), (0.07, -0.572, 0.300, 0.036), (0.15, -0.528, 0.345, 0.016)], "slime core", 6, None, (0, 0, 1), lift=-0.45))
    for x in (-0.075, 0.06):
        slime.add(spike((x, -0.598, 0.328), (x + 0.012, -0.608, 0.272), 0.022, "ivory", 4, lift=(0.2, 0.2)))
    slime.bones = [pull(p) for p in slime.points]

    sprout = tube([(0, 0.02, 0.86, 0.022), (0.015, 0.03, 1.00, 0.018), (0, 0.02, 1.10, 0.012)], "fern", 5, lift=0.1)
    for turn, long in ((20, 0.30), (165, 0.25), (275, 0.20)):
        leaf = Shape()
        for x, y, z in ((0, 0, 0), (0.4, -0.34, 0.16), (0.4, 0.34, 0.16), (0.42, 0, 0.10), (1.0, 0, 0.10)):
            leaf.point((x, y, z), None, 0.1 + x * 0.2)
        for a, b, c in ((0, 1, 3), (0, 3, 2), (1, 4, 3), (3, 4, 2)):
            leaf.face((a, b, c), "oak leaf")
        below = leaf.copy().move(z=-0.02)
        below.faces = [(tuple(reversed(corners)), *rest) for corners, *rest in below.faces]
        leaf.add(below)
        sprout.add(leaf.scale(long).turn(z=turn).move(0, 0.02, 1.09))
    return slime.add(sprout.bound("Sprout"))


def squash(pose, amount, lean=0.0):
    """Above zero flat and wide, below zero tall and thin."""
    pose.move("Top", z=-0.33 * amount, y=-lean)
    pose.move("Body", z=-0.24 * amount, y=-lean * 0.4)
    wide = 0.26 * amount
    pose.move("Front", y=-wide, z=-0.05 * amount)
    pose.move("Back", y=wide, z=-0.05 * amount)
    pose.move("SideL", x=wide, z=-0.05 * amount)
    pose.move("SideR", x=-wide, z=-0.05 * amount)


def stand(pose, t):
    squash(pose, 0.10 + 0.10 * wave(t, 0, 2), 0.02 * wave(t, 0.2))
    pose.move("Top", x=0.035 * wave(t))
    pose.turn("Sprout", y=9 * wave(t, -0.15), x=6 * wave(t, 0.1, 2))


def walk(pose, t):
    """One hop. While it touches the ground its foot stays where it is."""
    stance = 0.36
    forward, up = step(t, 2.0 * HOP * stance, 0.40, stance)
    pose.move("Base", y=-forward, z=up)
    squash(pose, keys(t, (0, -0.10), (0.12, 0.55), (0.26, 0.30), (0.40, -0.34), (0.66, 0.0), (0.9, -0.16), (1, -0.10)), keys(t, (0, -0.16), (0.2, 0.02), (0.36, 0.26), (0.7, 0.0), (1, -0.16)))
    pose.turn("Base", x=keys(t, (0.34, 0), (0.5, -9), (0.85, 9), (1, 0)))
    pose.turn("Sprout", x=keys(t, (0, -20), (0.14, 35), (0.42, -35), (0.75, 15), (1, -20)))


def slam(pose, t):
    """Draws itself up and drops its weight forward."""
    squash(pose, keys(t, (0, 0.1), (0.2, 0.5), (0.42, -0.55), (0.56, 0.75), (0.68, 0.2), (0.8, 0.42), (1, 0.1)), keys(t, (0, 0), (0.2, -0.12), (0.42, 0.10), (0.56, 0.42), (0.75, 0.10), (1, 0)))
    pose.move("Base", y=keys(t, (0.25, 0), (0.54, -0.40), (0.72, -0.40), (1, 0)), z=keys(t, (0.24, 0), (0.40, 0.38), (0.54, 0), (0.74, 0), (0.87, 0.10), (1, 0)))
    pose.turn("Sprout", x=keys(t, (0, 0), (0.42, -40), (0.58, 50), (0.8, -15), (1, 0)))


def lash(pose, t):
    """Its front shoots out like a fist."""
    out = keys(t, (0, 0), (0.30, -0.16), (0.45, 0.72), (0.58, 0.60), (0.78, -0.06), (1, 0))
    squash(pose, keys(t, (0, 0.1), (0.3, 0.42), (0.45, 0.0), (0.8, 0.25), (1, 0.1)), out * 0.35)
    pose.move("Front", y=-out, z=0.12 * max(0, out))
    pose.move("Back", y=-out * 0.25)
    pose.turn("Sprout", x=-45 * out)


def hit(pose, t):
    shake = keys(t, (0, 0), (0.15, 1), (1, 0))
    squash(pose, 0.1 + 0.45 * shake * math.cos(t * 16), -0.22 * shake)
    pose.move("Front", y=0.18 * keys(t, (0, 0), (0.15, 1), (0.5, 0)))
    pose.move("SideL", x=0.10 * shake * wave(t, 0, 3))
    pose.move("SideR", x=0.10 * shake * wave(t, 0, 3))
    pose.turn("Sprout", x=-45 * shake * math.cos(t * 14))


def die(pose, t):
    """Bursts its shape and runs flat."""
    flat = keys(t, (0, 0.1), (0.16, -0.35), (0.45, 1.25), (0.56, 1.05), (0.7, 1.35), (1, 1.42))
    squash(pose, flat)
    pose.turn("Sprout", x=keys(t, (0, 0), (0.16, -20), (0.5, 50), (0.7, 74), (1, 78)))


def born(pose, t):
    """Gathers out of a puddle."""
    squash(pose, keys(t, (0, 1.42), (0.15, 1.38), (0.45, -0.45), (0.62, 0.42), (0.78, -0.10), (0.9, 0.16), (1, 0.1)))
    pose.turn("Sprout", x=keys(t, (0, 75), (0.15, 70), (0.45, -30), (0.62, 30), (0.8, -10), (1, 0)))


build.start()
build.body("slime", shape(), RIG, [
    Clip("Stand", 2.4, stand), Clip("Walk", HOP, walk), Clip("Die", 1.2, die),
    Clip("Attack01", 1.0, slam), Clip("Attack02", 0.8, lash), Clip("Hit01", 0.5, hit), Clip("Born", 1.4, born)], floor=True, shadow=0.45)
build.save("creatures/slime.glb")
