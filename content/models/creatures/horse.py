"""Mounts with long legs: a chestnut horse, and a white stag with lamps in its antlers."""
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, stride, wave
from shape import Shape, ball, spike, tube

BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, 0.05, 1.12), (0, 0.05, 1.3)),
    "Hips": ("Body", (0, 0.22, 1.14), (0, 0.72, 1.18)),
    "Chest": ("Body", (0, 0.00, 1.14), (0, -0.46, 1.18)),
    "Neck": ("Chest", (0, -0.46, 1.26), (0, -0.72, 1.70)),
    "Head": ("Neck", (0, -0.72, 1.72), (0, -1.18, 1.50)),
    "Jaw": ("Head", (0, -0.80, 1.62), (0, -1.12, 1.46)),
    "Tail": ("Hips", (0, 0.76, 1.28), (0, 0.94, 0.98)),
    "TailTip": ("Tail", (0, 0.94, 0.98), (0, 1.00, 0.56)),
    "EarL": ("Head", (0.07, -0.68, 1.82), (0.10, -0.66, 1.98)),
    "ForeUpperL": ("Chest", (0.17, -0.34, 1.00), (0.17, -0.40, 0.56)),
    "ForeLowerL": ("ForeUpperL", (0.17, -0.40, 0.56), (0.17, -0.36, 0.15)),
    "ForeFootL": ("ForeLowerL", (0.17, -0.36, 0.15), (0.17, -0.43, 0.0)),
    "HindUpperL": ("Hips", (0.17, 0.50, 1.04), (0.18, 0.68, 0.58)),
    "HindLowerL": ("HindUpperL", (0.18, 0.68, 0.58), (0.17, 0.60, 0.15)),
    "HindFootL": ("HindLowerL", (0.17, 0.60, 0.15), (0.17, 0.53, 0.0)),
})
SEAT = 1.44
POINTS = {"zuoqi": ("Body", (0, 0.10, SEAT - 0.86)), "mingzhong": ("Body", (0, -0.1, 1.15)), "buff": ("Root", (0, 0, 3.0))}
mix = lambda a, b, share: {a: share, b: 1 - share}


def shape(stag):
    made = Shape()
    coat = lambda ring, side: "coat belly" if side in (6, 7, 8) else "coat"
    made.add(tube([
        (0, 0.80, 1.20, 0.09, 0.07, 0.12), (0, 0.72, 1.19, 0.20, 0.15, 0.22), (0, 0.52, 1.17, 0.265, 0.215, 0.27), (0, 0.26, 1.15, 0.265, 0.20, 0.27),
        (0, 0.00, 1.14, 0.275, 0.21, 0.29), (0, -0.24, 1.16, 0.265, 0.25, 0.29), (0, -0.44, 1.22, 0.20, 0.24, 0.27), (0, -0.56, 1.26, 0.11, 0.14, 0.16)],
        coat, 12, ["Hips", "Hips", "Hips", mix("Hips", "Body", 0.5), "Body", "Chest", "Chest", mix("Chest", "Neck", 0.6)], power=2.15))
    # the neck rises out of the shoulders, deep and arched
    made.add(tube([
        (0, -0.30, 1.24, 0.165, 0.20, 0.24), (0, -0.46, 1.38, 0.135, 0.18, 0.21), (0, -0.59, 1.55, 0.105, 0.145, 0.16), (0, -0.69, 1.70, 0.092, 0.115, 0.12), (0, -0.76, 1.79, 0.070, 0.07, 0.08)],
        "coat", 10, ["Chest", mix("Chest", "Neck", 0.4), "Neck", mix("Neck", "Head", 0.5), "Head"], power=2.1))
    face = lambda ring, side: "muzzle" if ring >= 4 else "blaze" if side in (1, 2) else "coat"
    made.add(tube([
        (0, -0.66, 1.76, 0.085, 0.06, 0.09), (0, -0.76, 1.755, 0.115, 0.075, 0.13), (0, -0.87, 1.70, 0.105, 0.07, 0.13), (0, -0.99, 1.625, 0.078, 0.058, 0.085),
        (0, -1.10, 1.555, 0.070, 0.055, 0.065), (0, -1.175, 1.505, 0.076, 0.058, 0.065), (0, -1.205, 1.480, 0.055, 0.04, 0.045)], face, 8, "Head", power=2.3))
    made.add(tube([(0, -0.86, 1.585, 0.062, 0.03, 0.04), (0, -1.02, 1.505, 0.048, 0.025, 0.035), (0, -1.14, 1.445, 0.040, 0.022, 0.026)], "muzzle", 6, "Jaw"))

    half = Shape()
    half.add(ball((0.100, -0.845, 1.725), (0.018, 0.034, 0.032), "black", 7, 5, "Head"), ball((0.114, -0.858, 1.738), (0.007, 0.010, 0.010), "petal white", 5, 3, "Head", lift=0.4))
    half.add(spike((0.100, -0.885, 1.765), (0.112, -0.800, 1.765), 0.014, "coat belly", 4, "Head"))
    half.add(ball((0.058, -1.180, 1.520), (0.016, 0.020, 0.014), "black", 5, 3, "Head"))
    half.add(tube([(0.062, -0.69, 1.805, 0.038, 0.020), (0.080, -0.685, 1.895, 0.044, 0.018), (0.092, -0.67, 2.0, 0)], "coat", 5, "EarL"))
    for name, thick in (("Fore", 0.135), ("Hind", 0.20)):
        u, l, f = name + "UpperL", name + "LowerL", name + "FootL"
        a, b, c = BONES[u][1], BONES[l][1], BONES[f][1]
        side = lambda s, t: [x + (y - x) * t for x, y in zip(s[0], s[1])]
        half.add(tube([
            (a[0] - 0.05, a[1], a[2] + 0.14, 0.06, thick * 0.7), (a[0] + 0.01, a[1] * 0.85 + b[1] * 0.15, a[2] - 0.05, 0.105, thick), (*side((a, b), 0.62), 0.072, thick * 0.58),
            (b[0], b[1], b[2] + 0.03, 0.056, 0.068), (b[0], b[1], b[2] - 0.05, 0.046, 0.052), (*side((b, c), 0.55), 0.034, 0.038), (c[0], c[1], c[2] + 0.03, 0.044, 0.048)],
            lambda ring, s: "coat" if ring < 4 else "socks", 7, [u, u, u, mix(u, l, 0.7), mix(u, l, 0.25), l, mix(l, f, 0.6)], lift=[0.06, 0.04, 0, 0, 0, 0, 0]))
        half.add(tube([(c[0], c[1], c[2] + 0.04, 0.044, 0.048), (c[0], c[1] - 0.035, 0.085, 0.046, 0.05), (c[0], c[1] - 0.045, 0.075, 0.060, 0.065), (c[0], c[1] - 0.06, 0.0, 0.076, 0.085)],
                      lambda ring, s: "hoof" if ring > 0 else "socks", 7, f, smooth=False))
        dice = random.Random(8)
        for i in range(0 if stag else 5):   # long hair over the hooves
            x = (i - 2) * 0.024
            half.add(spike((c[0] + x, c[1] + 0.02, 0.20), (c[0] + x * 1.5, c[1] + 0.055, 0.055), 0.034, "socks", 4, f, (0, 0.025, 0), 0.8, tint=dice.random(), lift=(0, 0.1), smooth=True))
    made.add(half.both())
    made.add(saddle(stag))
    return made.add(crown() if stag else hair())


def hair():
    """Mane, forelock and tail."""
    made, dice = Shape(), random.Random(5)
    ridge = [(-0.36, 1.47), (-0.43, 1.55), (-0.50, 1.64), (-0.56, 1.73), (-0.62, 1.81), (-0.67, 1.86)]
    for i, (y, z) in enumerate(ridge):
        bone = "Chest" if i == 0 else mix("Neck", "Chest", 0.6) if i == 1 else "Neck" if i < 4 else mix("Neck", "Head", 0.5)
        made.add(spike((0, y, z - 0.05), (0.02, y + 0.12, z + 0.10), 0.062, "mane", 5, bone, (0, 0.02, 0.03), 0.8, tint=dice.random(), lift=(0, 0.2)))
        for drop in (0.30, 0.22):
            made.add(spike((0.01, y, z - 0.01), (0.185 + dice.uniform(-0.02, 0.03), y + 0.10, z - drop), 0.070, "mane", 4, bone, (0.055, 0.0, 0.05), 0.7, tint=dice.random(), lift=(0.1, -0.1)))
    for x in (-0.03, 0.015, 0.05):
        made.add(spike((x * 0.4, -0.72, 1.84), (x, -0.90, 1.74), 0.036, "mane", 4, "Head", (0, -0.03, 0.05), 0.7, tint=dice.random(), lift=(0.15, 0.1)))
    made.add(tube([(0, 0.76, 1.30, 0.045), (0, 0.86, 1.26, 0.070), (0, 0.95, 1.05, 0.095), (0, 1.00, 0.80, 0.100), (0, 1.01, 0.58, 0.070), (0.02, 0.99, 0.40, 0)],
                  "mane", 7, ["Hips", "Tail", mix("Tail", "TailTip", 0.5), "TailTip", "TailTip", "TailTip"], lift=[0, 0.15, 0.05, 0, -0.05, -0.1]))
    for i in range(4):
        a = (i - 1.5) * 0.05
        made.add(spike((a, 0.98, 0.78), (a * 2.2, 1.05, 0.42), 0.050, "mane", 4, "TailTip", (0, 0.03, 0), 0.8, tint=dice.random(), lift=(0, 0.1)))
    return made


LAMPS = [((0.44, -0.70, 2.40), 0.17), ((0.60, -0.52, 2.66), 0.14), ((0.26, -0.86, 2.62), 0.13)]


def crown():
    """Antlers with blue lights in small cages, a ruff of white fur, a short tail."""
    half, dice = Shape(), random.Random(2)
    beam = [(0.045, -0.72, 1.82, 0.030), (0.15, -0.66, 2.02, 0.030), (0.33, -0.62, 2.26, 0.027), (0.48, -0.64, 2.52, 0.022), (0.55, -0.74, 2.80, 0)]
    half.add(tube(beam, "antler", 6, "Head", lift=[-0.1, 0, 0.05, 0.1, 0.25]))
    for base, tip, bend in (((0.14, -0.66, 2.00), (0.20, -0.94, 2.18), (0, -0.04, -0.04)), ((0.30, -0.62, 2.22), (0.27, -0.90, 2.68), (0.02, -0.07, -0.03)),
                            ((0.38, -0.62, 2.35), (0.66, -0.50, 2.72), (0.05, 0.02, -0.06)), ((0.46, -0.64, 2.48), (0.42, -0.44, 2.84), (0, 0.05, 0))):
        half.add(spike(base, tip, 0.022, "antler", 5, "Head", bend, lift=(0, 0.3), smooth=True))
    for (x, y, z), drop in LAMPS:
        half.add(tube([(x, y, z, 0.006), (x, y, z - drop, 0.006)], "gold", 3, "Head", (0, 1, 0)))
        at = z - drop - 0.055
        half.add(ball((x, y, at), (0.036, 0.036, 0.048), "flame", 6, 4, "Head", lift=0.05))
        half.add(tube([(x, y, at + 0.062, 0.014), (x, y, at + 0.045, 0.044)], "gold", 6, "Head", (0, 1, 0)), tube([(x, y, at - 0.040, 0.040), (x, y, at - 0.058, 0.016)], "gold", 6, "Head", (0, 1, 0)))
    made = half.both()
    for ring, (y, z, r) in enumerate(((-0.60, 1.42, 0.13), (-0.52, 1.30, 0.17), (-0.44, 1.18, 0.19))):
        for i in range(6):
            x = (i - 2.5) / 2.5
            made.add(spike((x * r * 0.9, y - 0.05 * (1 - abs(x)), z), (x * r * 1.25, y - 0.10, z - 0.26), 0.062, "ruff", 4, mix("Neck", "Chest", 0.7 - ring * 0.3), (0, -0.06, 0.03), 0.7, tint=dice.random(), lift=(0, 0.15)))
    made.add(tube([(0, 0.76, 1.28, 0.04), (0, 0.86, 1.30, 0.062, 0.05), (0, 0.95, 1.20, 0.055, 0.04), (0, 0.99, 1.08, 0)], "ruff", 6, ["Hips", "Tail", "Tail", "TailTip"], lift=0.1))
    return made


def saddle(stag):
    """Saddle cloth, seat, girth, stirrups and reins. The stag has only the cloth and the seat."""
    over = (0, 1, 2, 3, 4, 5, 11)
    cloth = lambda ring, side: ("gold" if ring in (0, 3) else "cloth") if side in over else "leather"
    made = tube([(0, 0.39, 1.16, 0.281, 0.222, 0.28), (0, 0.35, 1.155, 0.284, 0.222, 0.284), (0, 0.14, 1.15, 0.292, 0.226, 0.298), (0, -0.10, 1.148, 0.294, 0.238, 0.306), (0, -0.14, 1.15, 0.294, 0.244, 0.306)],
                cloth, 12, "Body", power=2.15, caps=False, lift=0.1)
    made.add(tube([(0, 0.32, 1.47, 0.11, 0.05, 0.04), (0, 0.28, 1.43, 0.17, 0.05, 0.05), (0, 0.10, 1.385, 0.155, 0.04, 0.05), (0, -0.04, 1.42, 0.13, 0.05, 0.05), (0, -0.09, 1.49, 0.05, 0.035, 0.06)], "leather", 8, "Body", lift=0.12))
    half = tube([(0.27, 0.06, 1.24, 0.016), (0.315, 0.02, 0.98, 0.014)], "rope", 4, "Body")
    half.add(tube([(0.315, -0.04, 0.96, 0.016), (0.315, 0.02, 0.88, 0.018), (0.315, 0.08, 0.96, 0.016)], "gold" if stag else "iron", 4, "Body", (1, 0, 0)))
    if not stag:
        half.add(tube([(0.078, -1.06, 1.57, 0.011), (0.16, -0.72, 1.62, 0.011), (0.15, -0.42, 1.50, 0.011), (0.03, -0.12, 1.50, 0.011)], "leather", 4, ["Head", mix("Head", "Neck", 0.5), mix("Neck", "Chest", 0.4), "Body"], lift=0.15))
        half.add(tube([(0.080, -1.06, 1.57, 0.010), (0.118, -0.82, 1.70, 0.010), (0.085, -0.70, 1.83, 0.010)], "leather", 4, "Head", lift=0.15))
    made.add(half.both())
    if not stag:
        made.add(tube([(0, -1.045, 1.595, 0.082, 0.064, 0.075), (0, -1.075, 1.577, 0.080, 0.062, 0.072)], "leather", 8, "Head", caps=False))
    return made


def feet(pose, spots=None):
    for leg in ("ForeL", "ForeR", "HindL", "HindR"):
        pose.plant(*(leg[:4] + part + leg[4] for part in ("Upper", "Lower", "Foot")), *(spots or {}).get(leg, ()))


def stand(pose, t):
    """Breathes, looks round, stamps once."""
    breath = wave(t, 0, 2)
    pose.move("Body", z=0.005 * breath - 0.012)
    pose.turn("Chest", x=0.6 * breath)
    pose.turn("Neck", x=5 + 3 * wave(t, 0.1), z=7 * wave(t, 0.2))
    pose.turn("Head", x=3 * wave(t, 0.4), z=8 * wave(t, 0.15))
    pose.turn("Jaw", x=keys(t, (0.55, 0), (0.60, 6), (0.65, 0), (0.70, 6), (0.76, 0)))
    pose.turn("EarL", y=keys(t, (0.2, 0), (0.24, 24), (0.30, 0)))
    pose.turn("EarR", x=keys(t, (0.5, 0), (0.55, 28), (0.65, 0)))
    pose.turn("Tail", z=16 * wave(t, 0, 2), x=-4)
    pose.turn("TailTip", z=20 * wave(t, -0.12, 2))
    lift = keys(t, (0.74, 0), (0.80, 0.11), (0.86, 0))
    feet(pose, {"ForeL": (0, lift, 160 * lift)})


GALLOP = 0.5


def gallop(pose, t):
    """A gallop at 6 m/s: three beats and a moment in the air."""
    pose.move("Body", z=-0.07 + 0.055 * wave(t, 0.05))
    pose.turn("Body", x=4.5 * wave(t, 0.28))
    pose.turn("Chest", x=-2 * wave(t, 0.3))
    pose.turn("Neck", x=17 - 7 * wave(t, 0.24))
    pose.turn("Head", x=-9 + 4 * wave(t, 0.2))
    for ear in ("EarL", "EarR"):
        pose.turn(ear, x=-22 + 6 * wave(t))
    pose.turn("Tail", x=44 + 10 * wave(t), z=7 * wave(t, 0.2))
    pose.turn("TailTip", x=22 + 16 * wave(t, -0.15), z=10 * wave(t, 0.1))
    feet(pose, {leg: stride(t - phase, 6.0, GALLOP, 0.30, 0.24, roll=24, swing=70) for leg, phase in (("HindL", 0.0), ("HindR", 0.11), ("ForeL", 0.42), ("ForeR", 0.55))})


HORSE = {"coat": "hair chestnut", "coat belly": "boar", "blaze": "petal white", "muzzle": "snout", "socks": "linen", "mane": "hay", "cloth": "teal cloth"}
STAG = {"coat": "hair white", "coat belly": "petal white", "blaze": "hair white", "muzzle": "wolf", "socks": "wolf pale", "ruff": "petal white", "antler": "ivory", "cloth": "blue cloth", "hoof": "gold"}
for kind, colours in (("horse", HORSE), ("stag", STAG)):
    build.start()
    build.body(kind, shape(kind == "stag").painted(colours), Rig(BONES, POINTS), [Clip("Stand", 3.2, stand), Clip("Run", GALLOP, gallop)])
    build.save(f"creatures/{kind}.glb")
