"""The grey wolf: high shoulders, a slim back, dark fur around the neck and bright eyes."""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from mathutils import Vector
from rig import Clip, Rig, keys, mirrored, stride, wave
from shape import Shape, ball, spike, tube

BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, 0.05, 0.84), (0, 0.05, 1.0)),
    "Hips": ("Body", (0, 0.15, 0.84), (0, 0.60, 0.84)),
    "Chest": ("Body", (0, 0.02, 0.86), (0, -0.36, 0.90)),
    "Neck": ("Chest", (0, -0.36, 0.94), (0, -0.58, 1.08)),
    "Head": ("Neck", (0, -0.58, 1.08), (0, -0.98, 0.98)),
    "Jaw": ("Head", (0, -0.66, 1.00), (0, -0.94, 0.93)),
    "Tail": ("Hips", (0, 0.64, 0.90), (0, 0.90, 0.76)),
    "TailTip": ("Tail", (0, 0.90, 0.76), (0, 1.16, 0.58)),
    "EarL": ("Head", (0.075, -0.60, 1.20), (0.11, -0.57, 1.36)),
    "ForeUpperL": ("Chest", (0.16, -0.28, 0.82), (0.165, -0.14, 0.50)),
    "ForeLowerL": ("ForeUpperL", (0.165, -0.14, 0.50), (0.15, -0.26, 0.10)),
    "ForeFootL": ("ForeLowerL", (0.15, -0.26, 0.10), (0.15, -0.38, 0.01)),
    "HindUpperL": ("Hips", (0.14, 0.44, 0.82), (0.16, 0.28, 0.50)),
    "HindLowerL": ("HindUpperL", (0.16, 0.28, 0.50), (0.15, 0.54, 0.16)),
    "HindFootL": ("HindLowerL", (0.15, 0.54, 0.16), (0.15, 0.42, 0.01)),
})
BONES["Hackles"] = ("Chest", (0, -0.14, 1.02), (0, -0.14, 1.18))
RIG = Rig(BONES, {"mingzhong": ("Body", (0, -0.1, 0.88)), "buff": ("Root", (0, -0.3, 1.75))})
WALK = 0.56


def shape(kind="wolf"):
    wolf = Shape()
    mix = lambda a, b, share: {a: share, b: 1 - share}
    coat = lambda ring, side: "wolf pale" if side in (6, 7) else "black" if side in (1, 2) and ring < 6 else "wolf"
    wolf.add(tube([
        (0, 0.70, 0.86, 0.06, 0.06, 0.08), (0, 0.62, 0.86, 0.14, 0.11, 0.16), (0, 0.42, 0.86, 0.175, 0.14, 0.20), (0, 0.16, 0.85, 0.165, 0.14, 0.18),
        (0, -0.10, 0.86, 0.205, 0.17, 0.27), (0, -0.28, 0.89, 0.215, 0.20, 0.30), (0, -0.44, 0.97, 0.175, 0.18, 0.24), (0, -0.60, 1.07, 0.11, 0.12, 0.13)],
        coat, 10, ["Hips", "Hips", "Hips", mix("Hips", "Chest", 0.6), mix("Hips", "Chest", 0.1), "Chest", mix("Chest", "Neck", 0.4), "Neck"], power=2.1))

    face = lambda ring, side: "wolf pale" if side in (4, 5, 6, 7) and ring > 1 else "wolf"
    wolf.add(tube([
        (0, -0.54, 1.10, 0.095, 0.10, 0.09), (0, -0.62, 1.10, 0.125, 0.105, 0.095), (0, -0.71, 1.075, 0.105, 0.085, 0.07), (0, -0.80, 1.04, 0.062, 0.052, 0.042),
        (0, -0.93, 1.015, 0.050, 0.042, 0.036), (0, -0.985, 1.005, 0.036, 0.036, 0.030)], face, 8, "Head", power=2.2))
    wolf.add(ball((0, -0.992, 1.025), (0.030, 0.022, 0.022), "black", 6, 4, "Head"))
    wolf.add(tube([(0, -0.66, 1.0, 0.062, 0.02, 0.03), (0, -0.80, 0.975, 0.045, 0.018, 0.026), (0, -0.94, 0.965, 0.028, 0.014, 0.018)], "wolf pale", 6, "Jaw", lift=-0.15))

    half = Shape()
    half.add(ball((0.066, -0.735, 1.115), (0.022, 0.022, 0.016), "amber", 6, 4, "Head", lift=0.35), ball((0.073, -0.752, 1.114), (0.009, 0.009, 0.014), "black", 5, 3, "Head"))
    half.add(spike((0.025, -0.78, 1.115), (0.125, -0.65, 1.165), 0.022, "black", 4, "Head", thin=0.6, lift=(0.2, 0.2)))
    half.add(tube([(0.072, -0.585, 1.17, 0.048, 0.022), (0.092, -0.575, 1.27, 0.038, 0.016), (0.108, -0.560, 1.37, 0)], "wolf", 4, "EarL"))
    half.add(spike((0.078, -0.606, 1.19), (0.100, -0.580, 1.31), 0.026, "snout", 3, "EarL", thin=0.3))
    for y, z in ((-0.90, 0.985), (-0.84, 0.99)):   # fangs
        half.add(spike((0.034, y, z + 0.005), (0.036, y, z - 0.052), 0.010, "ivory", 4, "Head", lift=(0.2, 0.2)))
    half.add(spike((0.026, -0.91, 0.965), (0.028, -0.91, 1.005), 0.009, "ivory", 4, "Jaw", lift=(0.2, 0.2)))
    # cheeks and neck: tufts of fur that point back
    dice = random.Random(3)
    for i in range(4):
        z = 1.13 - i * 0.05
        half.add(spike((0.085, -0.64 + i * 0.02, z), (0.20 - i * 0.015, -0.49 + i * 0.02, z - 0.05), 0.046, "wolf pale" if i == 3 else "wolf", 4, "Head", thin=0.6, tint=dice.random(), lift=(0, 0.15)))
    for ring, (y, z, r, bone) in enumerate(((-0.50, 1.01, 0.155, "Neck"), (-0.38, 0.95, 0.20, mix("Neck", "Chest", 0.4)), (-0.25, 0.91, 0.215, "Chest"))):
        for i in range(5):
            a = -0.9 + i * 0.52 + ring * 0.2
            x, h = r * 0.94 * math.cos(a), r * 1.2 * math.sin(a)
            half.add(spike((x * 0.9, y, z + h * 0.95), (x * 1.22, y + 0.20, z + h * 1.08 - 0.03), 0.066, "black" if i == 4 else "wolf", 4, bone,
                           (x * 0.12, -0.02, h * 0.1), 0.7, tint=dice.random(), lift=(-0.1, 0.22)))
    for name, thick in (("Fore", 0.105), ("Hind", 0.145)):
        u, l, f = name + "UpperL", name + "LowerL", name + "FootL"
        a, b, c, toe = BONES[u][1], BONES[l][1], BONES[f][1], BONES[f][2]
        hock = 0.045 if name == "Hind" else 0.04
        half.add(tube([
            (a[0] - 0.03, a[1], a[2] + 0.10, 0.04, thick * 0.6), (a[0] + 0.01, a[1] * 0.75 + b[1] * 0.25, a[2] - 0.06, 0.078, thick), (b[0], b[1], b[2] + 0.06, 0.058, 0.082),
            (b[0], b[1] + 0.01, b[2] - 0.05, 0.042, 0.052), ((b[0] + c[0]) / 2, (b[1] + c[1]) / 2, (b[2] + c[2]) / 2, 0.034, 0.04), (c[0], c[1], c[2] + 0.02, hock * 0.85, hock)],
            lambda ring, s: "wolf" if ring < 3 else "wolf pale", 6, [u, u, mix(u, l, 0.75), mix(u, l, 0.25), l, mix(l, f, 0.5)], lift=[0.08, 0.05, 0, 0, 0, 0]))
        half.add(tube([(c[0], c[1] + 0.01, c[2] + 0.02, hock * 0.8, hock), (c[0], (c[1] * 0.45 + toe[1] * 0.55), 0.058, 0.046, 0.045, 0.05), (toe[0], toe[1] - 0.01, 0.03, 0.045, 0.022, 0.03)],
                      "wolf pale", 6, f, power=2.6, lift=0.05))
        for x in (-0.025, 0, 0.025):
            half.add(spike((toe[0] + x, toe[1] - 0.01, 0.03), (toe[0] + x, toe[1] - 0.055, 0.008), 0.010, "hoof", 3, f))
    wolf.add(half.both())

    ridge = [(-0.42, 1.15, 0.10), (-0.30, 1.10, 0.12), (-0.17, 1.05, 0.11), (-0.03, 1.02, 0.09), (0.12, 0.99, 0.07), (0.27, 0.99, 0.05)]
    for i, (y, z, tall) in enumerate(ridge):
        wolf.add(spike((0, y - 0.03, z - 0.06), (0, y + 0.20, z + tall), 0.062, "black", 4, "Neck" if i == 0 else "Hackles" if i < 5 else "Hips", (0, -0.03, 0.03), 1.1, lift=(0.1, 0.3)))
    wolf.add(tube([(0, 0.62, 0.91, 0.045), (0, 0.78, 0.84, 0.075), (0, 0.93, 0.74, 0.092), (0, 1.08, 0.63, 0.070), (0, 1.22, 0.54, 0)],
                  lambda ring, side: "black" if ring == 3 else "wolf", 7, ["Hips", "Tail", mix("Tail", "TailTip", 0.5), "TailTip", "TailTip"]))
    if kind == "wolf_leader":   # long white fur and a scar over one eye
        for i in range(8):
            a = -0.7 + i * 0.64
            x, h = 0.20 * math.cos(a), 0.24 * math.sin(a)
            wolf.add(spike((x * 0.8, -0.34, 0.94 + h * 0.9), (x * 1.7, -0.10, 0.93 + h * 1.45), 0.090, "wolf", 4, "Hackles", (x * 0.2, -0.04, h * 0.2), 0.7, lift=(-0.1, 0.25)))
        wolf.add(tube([(0.055, -0.70, 1.19, 0.008), (0.085, -0.735, 1.12, 0.014), (0.080, -0.76, 1.05, 0.008)], "blush", 4, "Head", (0, 1, 0), lift=0.3))
        wolf.painted({"wolf": "hair white", "black": "wolf", "wolf pale": "petal white"})
    return wolf


def feet(pose, spots=None):
    for leg in ("ForeL", "ForeR", "HindL", "HindR"):
        pose.plant(*(leg[:4] + part + leg[4] for part in ("Upper", "Lower", "Foot")), *(spots or {}).get(leg, ()))


def tail(pose, t, up=0.0, times=1):
    pose.turn("Tail", x=-up, z=9 * wave(t, 0, times))
    pose.turn("TailTip", x=-up * 0.5, z=14 * wave(t, -0.12, times))


def stand(pose, t):
    breath = wave(t, 0, 2)
    pose.move("Body", z=0.006 * breath - 0.02)
    pose.turn("Chest", x=1.2 * breath)
    pose.turn("Neck", x=10 + 2 * wave(t, 0.1), z=6 * wave(t, 0.2))
    pose.turn("Head", x=-5, z=8 * wave(t, 0.15))
    pose.turn("Jaw", x=5 + 4 * breath)
    pose.turn("EarL", y=keys(t, (0.3, 0), (0.34, 22), (0.40, 0)))
    pose.turn("EarR", x=keys(t, (0.62, 0), (0.67, -25), (0.75, 0)))
    tail(pose, t)
    feet(pose)


def walk(pose, t):
    pose.move("Body", z=-0.05 + 0.02 * wave(t, 0.1, 2))
    pose.turn("Body", x=1.5 * wave(t, 0.35, 2))
    pose.turn("Chest", z=-4 * wave(t, 0.05))
    pose.turn("Hips", z=4 * wave(t, 0.05))
    pose.turn("Neck", x=16 + 3 * wave(t, 0.3, 2), z=3 * wave(t, 0.05))
    pose.turn("Head", x=-10 - 2 * wave(t, 0.3, 2))
    pose.turn("Jaw", x=8)
    tail(pose, t, 22)
    feet(pose, {leg: stride(t - phase, 2.0, WALK, 0.14, 0.46, roll=22, swing=45)
                for leg, phase in (("ForeL", 0), ("HindR", 0.05), ("ForeR", 0.5), ("HindL", 0.55))})


def bite(pose, t):
    """Crouches with raised fur and bites forward."""
    pose.grow("Hackles", keys(t, (0, 1), (0.16, 1.9), (0.38, 2.0), (0.52, 1.2), (1, 1)))
    pose.move("Body", y=keys(t, (0, 0), (0.2, 0.22), (0.36, 0.24), (0.47, -0.36), (0.62, -0.26), (1, 0)), z=keys(t, (0, 0), (0.2, -0.20), (0.36, -0.22), (0.46, 0.02), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.2, 16), (0.36, 17), (0.47, -8), (1, 0)))
    pose.turn("Neck", x=keys(t, (0, 10), (0.2, -20), (0.36, -22), (0.46, 30), (0.62, 24), (1, 10)), z=keys(t, (0.46, 0), (0.54, 12), (0.62, -12), (0.7, 8), (0.85, 0)))
    pose.turn("Head", x=keys(t, (0, -5), (0.3, 0), (0.44, -30), (0.52, -8), (1, -5)), y=keys(t, (0.46, 0), (0.54, 18), (0.62, -18), (0.7, 10), (0.85, 0)))
    pose.turn("Jaw", x=keys(t, (0, 4), (0.28, 12), (0.42, 44), (0.50, 2), (0.8, 4)))
    for ear in ("EarL", "EarR"):
        pose.turn(ear, x=keys(t, (0, 0), (0.3, -45), (0.7, -45), (1, 0)))
    tail(pose, t, keys(t, (0, 0), (0.2, 60), (0.4, 60), (1, 0)))
    lift = keys(t, (0.3, 0), (0.38, 0.10), (0.46, 0), (0.72, 0), (0.82, 0.08), (0.94, 0))
    forward = keys(t, (0.3, 0), (0.46, 0.24), (0.72, 0.24), (0.94, 0))
    feet(pose, {"ForeL": (forward, lift, 0), "ForeR": (forward * 0.7, lift * 0.8, 0)})


def pounce(pose, t):
    """Leaps with both paws out."""
    air = keys(t, (0.25, 0), (0.42, 1), (0.58, 0))
    pose.move("Root", z=0.42 * air, y=keys(t, (0.25, 0), (0.55, -0.35), (0.72, -0.35), (1, 0)))
    pose.move("Body", z=keys(t, (0, 0), (0.22, -0.20), (0.34, 0.04), (0.6, -0.16), (0.75, -0.04), (1, 0)), y=keys(t, (0, 0), (0.22, 0.12), (0.35, 0), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.22, 4), (0.36, -24), (0.52, 8), (0.62, 10), (1, 0)))
    pose.turn("Neck", x=keys(t, (0, 10), (0.4, 14), (0.6, 26), (1, 10)))
    pose.turn("Head", x=keys(t, (0, -5), (0.4, -14), (0.6, -16), (1, -5)))
    pose.turn("Jaw", x=keys(t, (0.1, 4), (0.4, 38), (0.6, 30), (0.72, 2)))
    tail(pose, t, 40 * air)
    reach = keys(t, (0.25, 0), (0.40, 0.34), (0.56, 0.08), (1, 0))
    high = 0.42 * air + keys(t, (0.25, 0), (0.40, 0.32), (0.56, 0), (1, 0))
    root = keys(t, (0.25, 0), (0.55, 0.35), (0.72, 0.35), (1, 0))
    trail = 0.42 * air
    step_back = keys(t, (0.72, 0), (0.85, 0.09), (1, 0))
    feet(pose, {"ForeL": (root + reach, high + step_back, 40 * air), "ForeR": (root + reach * 0.85, high * 0.92 + step_back, 40 * air),
                "HindL": (root - 0.22 * air, trail + step_back, 50 * air), "HindR": (root - 0.14 * air, trail + step_back, 50 * air)})


def hit(pose, t):
    pose.move("Body", y=keys(t, (0, 0), (0.25, 0.13), (1, 0)), z=keys(t, (0, 0), (0.25, -0.09), (1, 0)), x=keys(t, (0, 0), (0.25, 0.05), (1, 0)))
    pose.turn("Body", y=keys(t, (0, 0), (0.25, 7), (1, 0)))
    pose.turn("Neck", z=keys(t, (0, 0), (0.2, 30), (0.6, -5), (1, 0)), x=keys(t, (0, 10), (0.2, -12), (1, 10)))
    pose.turn("Head", y=keys(t, (0, 0), (0.2, 18), (1, 0)), x=-5)
    pose.turn("Jaw", x=keys(t, (0, 4), (0.2, 32), (0.7, 4)))
    for ear in ("EarL", "EarR"):
        pose.turn(ear, x=keys(t, (0, 0), (0.2, -50), (1, 0)))
    tail(pose, t, keys(t, (0, 0), (0.3, -30), (1, 0)))
    feet(pose)


def die(pose, t):
    """Staggers, sinks and rolls on its side."""
    fall = keys(t, (0, 0), (0.2, 6), (0.35, -5), (0.64, -88), (0.74, -80), (0.85, -88), (1, -88))
    pose.move("Body", z=keys(t, (0, 0), (0.35, -0.12), (1, -0.12)))
    pose.turn("Body", y=fall, x=keys(t, (0, 0), (0.3, 6), (0.6, 0)))
    pose.turn("Neck", x=keys(t, (0, 10), (0.2, -20), (0.6, 20), (1, 16)), z=keys(t, (0.5, 0), (0.7, -14), (1, -4)))
    pose.turn("Head", x=keys(t, (0, -5), (0.6, -10), (1, -14)))
    pose.turn("Jaw", x=keys(t, (0, 4), (0.2, 30), (1, 16)))
    tail(pose, 0, keys(t, (0, 0), (0.7, -30), (1, -25)))
    limp = keys(t, (0.3, 0), (0.66, 1), (1, 0.85))
    for leg, swing, bend in (("ForeL", -34, 30), ("ForeR", -16, 22), ("HindL", 30, -22), ("HindR", 10, -16)):
        upper, lower, foot = (leg[:4] + part + leg[4] for part in ("Upper", "Lower", "Foot"))
        pose.turn(upper, x=swing * limp, y=(-8 if leg.endswith("L") else 10) * limp)
        pose.turn(lower, x=bend * limp)
        pose.turn(foot, x=40 * limp)


def born(pose, t):
    """Rises out of a crouch and howls."""
    up = keys(t, (0, 0), (0.28, 1), (1, 1))
    howl = keys(t, (0.25, 0), (0.45, 1), (0.78, 1), (0.95, 0))
    pose.move("Body", z=-0.36 * (1 - up) - 0.02, y=0.05 * howl)
    pose.turn("Body", x=-6 * howl)
    pose.turn("Neck", x=10 + 12 * (1 - up) - 44 * howl)
    pose.turn("Head", x=-5 - 34 * howl, z=5 * howl * wave(t, 0, 3))
    pose.turn("Jaw", x=4 + 26 * howl + 3 * howl * wave(t, 0, 12))
    for ear in ("EarL", "EarR"):
        pose.turn(ear, x=-35 * howl)
    tail(pose, t, -15 * howl)
    feet(pose)


CUB = 0.42


def cub():
    """The companion: a cub with a large head and large paws."""
    made = shape("wolf")
    pivot = Vector(BONES["Head"][1])
    for i, bones in enumerate(made.bones):
        share = sum(weight for bone, weight in bones.items() if bone in ("Head", "Jaw", "EarL", "EarR"))
        made.points[i] = made.points[i].lerp(pivot + (made.points[i] - pivot) * Vector((1.6, 0.98, 1.45)), share)
    small = Rig({name: (parent, tuple(v * CUB for v in head), tuple(v * CUB for v in tail)) for name, (parent, head, tail) in BONES.items()},
                {"mingzhong": ("Body", (0, 0, 0.4)), "buff": ("Root", (0, 0, 0.9))})
    build.body("pet_wolf", made.scale(CUB).painted({"black": "wolf"}), small, [Clip("Stand", 2.8, cub_stand), Clip("Walk", 0.36, trot), Clip("Relax", 2.6, sit)])


def cub_stand(pose, t):
    pose.move("Body", z=-0.01 + 0.004 * wave(t, 0, 3))
    pose.turn("Neck", x=-6, z=10 * wave(t, 0.2))
    pose.turn("Head", y=16 * keys(t, (0.3, 0), (0.4, 1), (0.6, 1), (0.7, 0)), z=8 * wave(t, 0.15))
    pose.turn("Jaw", x=10 + 4 * wave(t, 0, 6))
    tail(pose, t, -50, 6)
    feet(pose)


def trot(pose, t):
    pose.move("Body", z=-0.02 + 0.018 * wave(t, 0.1, 2))
    pose.turn("Neck", x=4)
    pose.turn("Jaw", x=16)
    for ear in ("EarL", "EarR"):
        pose.turn(ear, x=-14 + 12 * wave(t, 0.3, 2))
    tail(pose, t, -55)
    feet(pose, {leg: stride(t - phase, 1.1, 0.36, 0.06, 0.46, roll=22, swing=45) for leg, phase in (("ForeL", 0), ("HindR", 0.05), ("ForeR", 0.5), ("HindL", 0.55))})


def sit(pose, t):
    """Sits down, howls and gets up."""
    down = keys(t, (0, 0), (0.2, 1), (0.8, 1), (1, 0))
    howl = keys(t, (0.25, 0), (0.4, 1), (0.68, 1), (0.8, 0))
    pose.move("Body", z=-0.01 - 0.075 * down, y=0.03 * down)
    pose.turn("Body", x=-24 * down)
    pose.turn("Neck", x=-6 + 14 * down - 30 * howl)
    pose.turn("Head", x=-26 * howl, z=6 * howl * wave(t, 0, 3))
    pose.turn("Jaw", x=8 + 24 * howl)
    tail(pose, t, -30, 5)
    feet(pose)


for kind in ("wolf", "wolf_leader"):
    build.start()
    build.body(kind, shape(kind), RIG, [
        Clip("Stand", 2.8, stand), Clip("Walk", WALK, walk), Clip("Die", 1.5, die, settle=True),
        Clip("Attack01", 0.8, bite), Clip("Attack02", 1.1, pounce), Clip("Hit01", 0.5, hit), Clip("Born", 2.0, born)])
    build.save(f"creatures/{kind}.glb")
build.start()
cub()
build.save("creatures/pet_wolf.glb")
