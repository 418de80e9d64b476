"""Crabs of the lake bed with one large claw. Those of the lake are blue and carry a water lily.
The crablet is a pet that carries loot."""
import math
import os
import sys

from mathutils import Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, step, wave
from shape import Shape, ball, boulder, spike, tube

LEGS = {}   # name: (hip, knee, tip) of the left side, from the front
for number, angle in enumerate((70, 98, 126)):
    a = math.radians(angle)
    out = lambda r, z: (math.sin(a) * r, -math.cos(a) * r, z)
    LEGS[f"{number + 1}L"] = (out(0.36, 0.34), out(0.68, 0.52), out(0.90, 0.0))
BONES = {
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, 0, 0.36), (0, 0, 0.6)),
    "EyeL": ("Body", (0.13, -0.30, 0.52), (0.15, -0.34, 0.74)),
    "ArmL": ("Body", (0.34, -0.26, 0.38), (0.62, -0.42, 0.40)),
    "ClawL": ("ArmL", (0.62, -0.42, 0.40), (0.50, -0.86, 0.42)),
    "PinchL": ("ClawL", (0.60, -0.64, 0.38), (0.56, -0.92, 0.32)),
}
for name, (hip, knee, tip) in LEGS.items():
    BONES["Upper" + name] = ("Body", hip, knee)
    BONES["Lower" + name] = ("Upper" + name, knee, tip)
BONES = mirrored(BONES)
RIG = Rig(BONES, {"mingzhong": ("Body", (0, -0.05, 0.45)), "buff": ("Root", (0, 0, 1.35))})
WALK = 0.6


def claw(size):
    """A claw at the left wrist, slightly open."""
    made = tube([(0.60, -0.44, 0.40, 0.06), (0.63, -0.54, 0.41, 0.125 * size, 0.15 * size), (0.60, -0.68, 0.42, 0.150 * size, 0.175 * size), (0.56, -0.80, 0.46, 0.085 * size, 0.10 * size), (0.48, -0.80 - 0.20 * size, 0.49, 0)],
                "crab", 7, "ClawL", lift=[0, 0.05, 0.1, 0.1, 0.15])
    made.add(tube([(0.60, -0.62, 0.33, 0.085 * size), (0.58, -0.76, 0.29, 0.075 * size), (0.50, -0.76 - 0.20 * size, 0.34, 0)], "canvas cream", 6, "PinchL", lift=0.0))
    for k in range(3):
        made.add(spike((0.55 - k * 0.02, -0.76 - k * 0.065 * size, 0.42), (0.55 - k * 0.02, -0.77 - k * 0.065 * size, 0.35), 0.028, "ivory", 3, "ClawL", lift=(0.1, 0.2)))
    return made


def shape(kind):
    shell = lambda ring, side: "canvas cream" if ring < 2 else "crab"
    crab = tube([(0, -0.02, 0.22, 0.26, 0.18), (0, -0.02, 0.28, 0.42, 0.30), (0, 0.0, 0.38, 0.54, 0.40), (0, 0.01, 0.46, 0.50, 0.37), (0, 0.02, 0.58, 0.33, 0.25), (0, 0.03, 0.63, 0.14, 0.11), (0, 0.03, 0.64, 0)],
                shell, 12, "Body", lift=[-0.1, -0.05, 0.0, 0.05, 0.12, 0.2, 0.2], power=2.2)
    for k in range(12):   # a rim of blunt teeth
        a = math.tau * (k + 0.5) / 12
        if math.cos(a) > -0.8:
            crab.add(spike((math.sin(a) * 0.50, math.cos(a) * 0.37, 0.40), (math.sin(a) * 0.62, math.cos(a) * 0.47, 0.45), 0.060, "crab", 4, "Body", thin=0.6, lift=(0.1, 0.2)))
    if kind == "crab":   # mud, barnacles and plants on its back
        crab.add(tube([(0.06, 0.10, 0.56, 0.26, 0.17), (0.06, 0.10, 0.66, 0.17, 0.12), (0.05, 0.10, 0.69, 0)], "clay core", 9, "Body", lift=[0.1, 0.15, 0.2]))
        for x, y, z, r in ((-0.22, 0.08, 0.57, 0.075), (-0.30, -0.06, 0.51, 0.055), (-0.15, 0.20, 0.54, 0.05)):
            crab.add(tube([(x, y, z, r), (x * 1.05, y, z + r * 1.2, r * 0.55), (x * 1.05, y, z + r * 0.7, 0)], lambda ring, side: "black" if ring else "linen", 6, "Body", caps=False))
        for k in range(4):
            crab.add(spike((0.06 + k * 0.04, 0.08 + 0.03 * (k % 2), 0.66), (0.02 + k * 0.085, 0.14, 0.90 - 0.06 * (k % 2)), 0.026, "reed", 3, "Body", lift=(0, 0.2)))
    else:
        for k in range(9):
            a = math.tau * k / 9
            crab.add(spike((0.10, 0.10, 0.62), (0.10 + math.cos(a) * 0.20, 0.10 + math.sin(a) * 0.20, 0.74 + 0.04 * (k % 2)), 0.060, "petal white" if k % 2 else "petal violet", 4, "Body", thin=0.5, lift=(0, 0.3)))
        crab.add(ball((0.10, 0.10, 0.68), 0.045, "dawn", 6, 4, "Body", lift=0.15))
        crab.add(ball((0.08, 0.10, 0.60), (0.27, 0.22, 0.04), "fern", 9, 4, "Body", lift=0.1))

    half = tube([(0.13, -0.28, 0.48, 0.035), (0.15, -0.34, 0.70, 0.026)], "crab", 5, "EyeL", lift=0.1)
    half.add(ball((0.15, -0.35, 0.755), (0.080, 0.075, 0.085), "petal white", 8, 6, "EyeL", lift=0.25), ball((0.146, -0.41, 0.765), (0.040, 0.030, 0.052), "black", 7, 4, "EyeL"))
    half.add(spike((0.08, -0.385, 0.80), (0.225, -0.36, 0.865), 0.030, "crab", 4, "EyeL", thin=0.7, lift=(-0.4, -0.4)))
    half.add(tube([(0.32, -0.24, 0.36, 0.07), (0.46, -0.33, 0.36, 0.062), (0.60, -0.42, 0.40, 0.070)], "crab", 6, "ArmL", (0, 0, 1), lift=0.05))
    for name, (hip, knee, tip) in LEGS.items():
        h, k, t = Vector(hip), Vector(knee), Vector(tip)
        flat = Vector((0, 0, 1)).cross(Vector((k.x - h.x, k.y - h.y, 0))).normalized()
        half.add(tube([(*h, 0.05), (*h.lerp(k, 0.6), 0.065), (*k, 0.05)], "crab", 5, "Upper" + name, flat, lift=[0, 0.1, 0.15]))
        half.add(tube([(*k, 0.050), (*k.lerp(t, 0.4), 0.042), (*t, 0)], lambda ring, side: "crab" if ring == 0 else "canvas cream", 5, "Lower" + name, flat, lift=[0.1, 0.05, 0]))
    crab.add(half.both())
    small = claw(0.85).mirrored()
    return crab.add(claw(1.45), small).painted({"crab": "crab blue"} if kind == "crab_lake" else {})


def legs(pose, spots=None):
    for name, (_, _, tip) in LEGS.items():
        for side, sign in (("L", 1), ("R", -1)):
            leg = name[:-1] + side
            x, y, z = (spots or {}).get(leg, (0, 0, 0))
            at = (tip[0] * sign, tip[1], tip[2])
            pose.reach("Upper" + leg, "Lower" + leg, at, (at[0] + x * sign, at[1] + y, at[2] + z))


def claws(pose, up, out=0.0, open_=10.0, side="LR"):
    """Raises, spreads and opens the claws, in degrees."""
    for s in side:
        sign = 1 if s == "L" else -1
        pose.turn("Arm" + s, x=-up * 0.55, z=out * sign, y=-up * 0.25 * sign)
        pose.turn("Claw" + s, x=-up * 0.6)
        pose.turn("Pinch" + s, x=open_)


def stand(pose, t):
    pose.move("Body", z=0.012 * wave(t, 0, 2) - 0.01)
    pose.turn("EyeL", y=9 * wave(t, 0.1), x=5 * wave(t, 0, 2))
    pose.turn("EyeR", y=9 * wave(t, 0.35), x=5 * wave(t, 0.2, 2))
    snap = keys(t, (0.55, 0), (0.60, 1), (0.64, 0), (0.68, 1), (0.72, 0))
    claws(pose, 10 + 4 * wave(t), 0, 12, "L")
    claws(pose, 10 + 4 * wave(t, 0.5) + 22 * keys(t, (0.45, 0), (0.55, 1), (0.75, 1), (0.9, 0)), 0, 10 + 22 * snap, "R")
    legs(pose)


def walk(pose, t):
    pose.move("Body", z=0.02 * wave(t, 0, 4), x=0.03 * wave(t))
    pose.turn("Body", y=4 * wave(t, 0.1))
    for eye in ("EyeL", "EyeR"):
        pose.turn(eye, x=10 * wave(t, 0.2, 2))
    claws(pose, 22 + 6 * wave(t, 0, 2), 0, 14)
    spots = {}
    for i, leg in enumerate(("1L", "2R", "3L", "1R", "2L", "3R")):
        forward, up = step(t - (0 if i < 3 else 0.5) - 0.05 * (i % 3), 2.0 * WALK * 0.5, 0.16, 0.5)
        spots[leg] = (0, -forward, up)
    legs(pose, spots)


def slam(pose, t):
    """Raises the large claw, waits, and hits the ground."""
    up = keys(t, (0, 0), (0.26, 1), (0.46, 1.08), (0.57, -0.25), (0.74, -0.15), (1, 0))
    pose.move("Body", y=keys(t, (0, 0), (0.3, 0.14), (0.46, 0.16), (0.57, -0.26), (0.74, -0.22), (1, 0)), z=keys(t, (0, 0), (0.3, 0.12), (0.46, 0.13), (0.57, -0.08), (1, 0)))
    pose.turn("Body", x=-22 * max(0, up) + 10 * max(0, -up) * 4, y=10 * up)
    claws(pose, 10 + 125 * up, 14 * up, 14 + 26 * max(0, up), "L")
    claws(pose, 10 + 30 * max(0, up), 20 * up, 12, "R")
    for eye in ("EyeL", "EyeR"):
        pose.turn(eye, x=-18 * up)
    legs(pose)


def pinch(pose, t):
    """Spreads both claws, then closes them on the target."""
    wide = keys(t, (0, 0), (0.3, 1), (0.42, 1.05), (0.52, -0.7), (0.7, -0.6), (1, 0))
    pose.move("Body", y=keys(t, (0, 0), (0.4, 0.12), (0.52, -0.30), (0.7, -0.26), (1, 0)), z=0.06 * max(0, wide))
    pose.turn("Body", x=-12 * max(0, wide))
    claws(pose, 10 + 50 * max(0, wide), 42 * wide, keys(t, (0, 10), (0.3, 44), (0.5, 46), (0.54, -6), (0.8, 0), (1, 10)))
    legs(pose)


def hit(pose, t):
    back = keys(t, (0, 0), (0.2, 1), (1, 0))
    pose.move("Body", y=0.15 * back, z=-0.12 * back)
    pose.turn("Body", x=-10 * back, y=8 * back * wave(t, 0, 3))
    claws(pose, 10 + 40 * back, -14 * back, 10 + 20 * back)
    for eye, sign in (("EyeL", 1), ("EyeR", -1)):
        pose.turn(eye, x=40 * back, y=20 * sign * back)
    legs(pose)


def die(pose, t):
    """Falls on its back, and the claws close once more."""
    over = keys(t, (0, 0), (0.15, -8), (0.5, 172), (0.58, 164), (0.66, 176), (1, 176))
    pose.turn("Body", x=-over)
    pose.move("Body", z=keys(t, (0, 0), (0.28, 0.60), (0.5, 0.25), (1, 0.25)))
    claws(pose, keys(t, (0, 10), (0.4, 70), (0.8, 20), (1, 12)), 0, keys(t, (0, 10), (0.62, 30), (0.7, 0), (0.78, 34), (0.86, 6), (1, 6)))
    curl = keys(t, (0.2, 0), (0.7, 1))
    for name in LEGS:
        for side, sign in (("L", 1), ("R", -1)):
            pose.turn("Upper" + name[:-1] + side, y=-34 * curl * sign)
            pose.turn("Lower" + name[:-1] + side, y=62 * curl * sign)


def born(pose, t):
    """Digs itself out."""
    up = keys(t, (0, 0), (0.6, 1), (1, 1))
    pose.move("Root", z=-0.95 * (1 - up))
    pose.turn("Body", y=10 * wave(t, 0, 6) * (1 - up), z=12 * wave(t, 0, 4) * (1 - up))
    claws(pose, 10 + 90 * keys(t, (0, 1), (0.5, 0.8), (0.8, 0)), 0, 10 + 16 * max(0, wave(t, 0, 5)))
    legs(pose, {leg: (0, 0, -0.95 * (1 - up)) for leg in ("1L", "2L", "3L", "1R", "2R", "3R")})


SMALL = 0.5


def crablet():
    """The crablet: large eyes and small claws."""
    made = shape("crab")
    for i, bones in enumerate(made.bones):
        for side, x in (("L", 0.13), ("R", -0.13)):
            share = bones.get("Eye" + side, 0)
            foot = Vector((x, -0.28, 0.50))
            made.points[i] = made.points[i].lerp(foot + (made.points[i] - foot) * 1.9, share)
    small = Rig({name: (parent, tuple(v * SMALL for v in head), tuple(v * SMALL for v in tail)) for name, (parent, head, tail) in BONES.items()},
                {"mingzhong": ("Body", (0, 0, 0.23)), "buff": ("Root", (0, 0, 0.8))})
    build.body("crablet", made.scale(SMALL), small, [Clip("Stand", 2.6, small_stand), Clip("Walk", 0.30, scuttle), Clip("Play", 2.4, dance)])


def small_stand(pose, t):
    pose.move("Body", z=0.008 * wave(t, 0, 2))
    pose.turn("EyeL", y=12 * wave(t, 0.1), x=6 * wave(t, 0, 2))
    pose.turn("EyeR", y=12 * wave(t, 0.35), x=6 * wave(t, 0.2, 2))
    claws(pose, 12 + 6 * wave(t), 0, 12)
    small_legs(pose)


def small_legs(pose, spots=None):
    for name, (_, _, tip) in LEGS.items():
        for side, sign in (("L", 1), ("R", -1)):
            x, y, z = (spots or {}).get(name[:-1] + side, (0, 0, 0))
            at = (tip[0] * sign * SMALL, tip[1] * SMALL, tip[2] * SMALL)
            pose.reach("Upper" + name[:-1] + side, "Lower" + name[:-1] + side, at, (at[0] + x, at[1] + y, at[2] + z))


def scuttle(pose, t):
    pose.move("Body", z=0.015 * wave(t, 0, 2))
    pose.turn("Body", y=6 * wave(t, 0.1))
    claws(pose, 45 + 8 * wave(t, 0, 2), 0, 16)
    spots = {}
    for i, leg in enumerate(("1L", "2R", "3L", "1R", "2L", "3R")):
        forward, up = step(t - (0 if i < 3 else 0.5), 0.33, 0.1, 0.5)
        spots[leg] = (0, -forward, up)
    small_legs(pose, spots)


def dance(pose, t):
    """Turns on the spot and snaps at nothing."""
    up = keys(t, (0, 0), (0.15, 1), (0.85, 1), (1, 0))
    pose.move("Body", z=0.03 * up * abs(wave(t, 0, 4)))
    pose.turn("Body", z=18 * up * wave(t, 0, 2), y=9 * up * wave(t, 0.1, 4))
    claws(pose, 12 + 85 * up, 12 * up * wave(t, 0, 4), 12 + 22 * up * max(0, wave(t, 0, 8)))
    small_legs(pose)


for kind in ("crab", "crab_lake"):
    build.start()
    build.body(kind, shape(kind), RIG, [
        Clip("Stand", 2.6, stand), Clip("Walk", WALK, walk), Clip("Die", 1.4, die, settle=True),
        Clip("Attack01", 1.0, slam), Clip("Attack02", 0.9, pinch), Clip("Hit01", 0.5, hit), Clip("Born", 1.5, born, buried=True)])
    build.save(f"creatures/{kind}.glb")
build.start()
crablet()
build.save("creatures/crablet.glb")
