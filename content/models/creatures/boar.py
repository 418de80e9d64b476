"""Boars: young ones with stripes, the forest boar with a broken tusk and a mane, and Old Tusker."""
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, stride, wave
from shape import Shape, ball, spike, tube

BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, 0.05, 0.70), (0, 0.05, 0.9)),
    "Hips": ("Body", (0, 0.10, 0.70), (0, 0.60, 0.70)),
    "Chest": ("Body", (0, 0.00, 0.74), (0, -0.40, 0.78)),
    "Head": ("Chest", (0, -0.46, 0.80), (0, -1.00, 0.60)),
    "Jaw": ("Head", (0, -0.62, 0.60), (0, -0.95, 0.50)),
    "Tail": ("Hips", (0, 0.68, 0.78), (0, 0.86, 0.60)),
    "EarL": ("Head", (0.13, -0.56, 0.93), (0.26, -0.50, 1.06)),
    "ForeUpperL": ("Chest", (0.21, -0.30, 0.70), (0.21, -0.17, 0.40)),
    "ForeLowerL": ("ForeUpperL", (0.21, -0.17, 0.40), (0.20, -0.27, 0.10)),
    "ForeFootL": ("ForeLowerL", (0.20, -0.27, 0.10), (0.20, -0.33, 0.0)),
    "HindUpperL": ("Hips", (0.19, 0.42, 0.70), (0.20, 0.30, 0.40)),
    "HindLowerL": ("HindUpperL", (0.20, 0.30, 0.40), (0.19, 0.47, 0.13)),
    "HindFootL": ("HindLowerL", (0.19, 0.47, 0.13), (0.19, 0.42, 0.0)),
})
BONES["Mane"] = ("Chest", (0, -0.16, 0.98), (0, -0.16, 1.15))
RIG = Rig(BONES, {"mingzhong": ("Body", (0, -0.1, 0.75)), "buff": ("Root", (0, -0.2, 1.55))})


def shape(kind="boar"):
    boar, young = Shape(), kind in ("boar_young", "piglet")
    # From above, a pale back with one dark line looked like a hot dog. So the young ones have a dark back and two pale stripes on each
    # side.
    stripes = lambda side: "boar belly" if side in (0, 2, 6, 8) or 11 < side < 17 else "hoof" if side < 9 else "boar"
    coat = lambda ring, side: stripes(side) if young else "boar belly" if side in (6, 7) else "hair chestnut" if side in (1, 2) else "boar"
    blend = lambda a, b, share: {a: share, b: 1 - share}
    boar.add(tube([
        (0, 0.74, 0.74, 0.10, 0.08, 0.11), (0, 0.67, 0.72, 0.20, 0.16, 0.20), (0, 0.46, 0.71, 0.27, 0.23, 0.26),
        (0, 0.18, 0.71, 0.29, 0.26, 0.30), (0, -0.10, 0.75, 0.33, 0.33, 0.35), (0, -0.32, 0.79, 0.32, 0.36, 0.37),
        (0, -0.52, 0.79, 0.25, 0.27, 0.30), (0, -0.64, 0.76, 0.16, 0.18, 0.18)],
        coat, 20 if young else 10, ["Hips", "Hips", "Hips", blend("Hips", "Chest", 0.6), blend("Hips", "Chest", 0.15), "Chest",
                   blend("Chest", "Head", 0.6), "Head"], power=2.2))

    face = lambda ring, side: "snout" if ring >= 5 else "boar scar" if ring == 4 else "boar"
    boar.add(tube([
        (0, -0.44, 0.80, 0.17, 0.17, 0.20), (0, -0.56, 0.78, 0.235, 0.20, 0.23), (0, -0.70, 0.73, 0.205, 0.17, 0.19),
        (0, -0.84, 0.66, 0.13, 0.12, 0.11), (0, -0.98, 0.61, 0.105, 0.10, 0.085), (0, -1.035, 0.60, 0.125, 0.125, 0.10),
        (0, -1.06, 0.60, 0.115, 0.115, 0.09)],
        face, 8, "Head", power=2.3))
    boar.add(tube([(0, -0.60, 0.58, 0.12, 0.05, 0.05), (0, -0.80, 0.53, 0.095, 0.04, 0.045), (0, -0.94, 0.51, 0.06, 0.03, 0.03)],
                  "boar belly", 6, "Jaw"))
    side = Shape()
    side.add(ball((0.045, -1.062, 0.605), (0.022, 0.012, 0.034), "black", 5, 3, "Head"))
    side.add(ball((0.150, -0.755, 0.775), (0.030, 0.034, 0.034), "amber", 6, 4, "Head", lift=0.25))
    side.add(ball((0.170, -0.778, 0.775), (0.016, 0.016, 0.022), "black", 5, 3, "Head"))
    side.add(spike((0.07, -0.86, 0.80), (0.215, -0.66, 0.875), 0.045, "boar mane", 4, "Head", thin=0.6))     # the frown
    side.add(tube([(0.11, -0.58, 0.90, 0.065, 0.03), (0.21, -0.56, 0.99, 0.085, 0.02), (0.30, -0.50, 1.06, 0)],
                  "boar", 5, "EarL", right=(0, 1, 0)))
    side.add(tube([(0.17, -0.60, 0.70, 0.06, 0.09), (0.25, -0.50, 0.64, 0)], "boar mane", 4, "Head", right=(0, 1, 0)))  # whiskers
    side.add(tube([(0.15, -0.62, 0.62, 0.05, 0.07), (0.22, -0.50, 0.53, 0)], "boar mane", 4, "Head", right=(0, 1, 0)))

    # legs: a heavy thigh, a thin shank, a cloven hoof
    for upper in ("Fore", "Hind"):
        u, l, f = upper + "UpperL", upper + "LowerL", upper + "FootL"
        a, b, c = BONES[u][1], BONES[l][1], BONES[f][1]
        thick = 0.19 if upper == "Hind" else 0.165
        side.add(tube([
            (a[0] - 0.02, a[1], a[2] + 0.12, 0.06, thick * 0.6), (a[0] + 0.03, a[1] * 0.8 + b[1] * 0.2, a[2] - 0.03, 0.125, thick),
            (b[0], b[1], b[2] + 0.07, 0.09, 0.12), (b[0], b[1], b[2] - 0.04, 0.06, 0.07),
            ((b[0] + c[0]) / 2, (b[1] + c[1]) / 2, (b[2] + c[2]) / 2, 0.05, 0.055), (c[0], c[1], c[2] + 0.01, 0.055, 0.06)],
            lambda ring, s: "boar" if ring < 2 else "boar mane", 6, [u, u, blend(u, l, 0.8), blend(u, l, 0.3), l, blend(l, f, 0.6)], lift=[0.1, 0.06, 0, 0, 0, 0]))
        side.add(tube([(c[0], c[1] + 0.0, 0.115, 0.05, 0.055), (c[0], c[1] - 0.03, 0.0, 0.075, 0.085)], "hoof", 6, f, smooth=False))
    boar.add(side.both())

    # tusks: the right one is broken
    whole = [(0.085, -0.88, 0.56, 0.036), (0.175, -0.95, 0.60, 0.034), (0.215, -0.96, 0.72, 0.024), (0.185, -0.93, 0.84, 0)]
    broken = [(-0.085, -0.88, 0.56, 0.036), (-0.175, -0.95, 0.60, 0.034), (-0.20, -0.96, 0.67, 0.027)]
    if kind == "boar_old":
        whole = [(0.085, -0.88, 0.56, 0.050), (0.22, -0.97, 0.58, 0.048), (0.31, -1.00, 0.76, 0.034), (0.25, -0.96, 1.00, 0)]
        broken = [(-x, y, z, r) for x, y, z, r in whole[:3]]
    if not young:
        boar.add(tube(whole, "ivory", 5, "Head", right=(0, 1, 0), lift=0.1), tube(broken, "ivory", 5, "Head", right=(0, 1, 0), lift=0.1))

    # the mane: bristles of random length that lean back, highest over the shoulders
    dice = random.Random(4)
    height = 1.35 if kind == "boar_old" else 1
    for i in range(0 if young else 15):
        if kind == "boar_saddle" and 4 < i < 12:   # no bristles where the saddle is
            continue
        along = i / 14
        y = -0.66 + 1.12 * along
        ridge = keys(along, (0, 0.95), (0.35, 1.10), (0.6, 1.03), (1, 0.93))
        tall = keys(along, (0, 0.12), (0.3, 0.29), (0.55, 0.20), (1, 0.08)) * dice.uniform(0.8, 1.15) * height
        bone = "Head" if i < 2 else {"Head": 0.4, "Chest": 0.6} if i == 2 else "Mane" if i < 10 else "Hips"
        lean = dice.uniform(-0.03, 0.03)
        boar.add(spike((lean, y - 0.04, ridge - 0.07), (lean * 2, y + 0.16, ridge + tall), 0.06, "boar mane", 4, bone,
                       (0, -0.03, 0.02), 1.3, tint=dice.random(), lift=(-0.25, 0.3)))
        if 1 < i < 13:
            for x in (1, -1):
                boar.add(spike((x * 0.10, y, ridge - 0.11), (x * dice.uniform(0.15, 0.2), y + 0.20, ridge + tall * 0.25), 0.065,
                               "boar mane", 3, bone, (x * 0.03, -0.02, 0.03), 1.2, tint=dice.random(), lift=(0.0, 0.22)))
    boar.add(tube([(0, 0.70, 0.80, 0.028), (0, 0.82, 0.74, 0.02), (0, 0.86, 0.62, 0.018)], "boar", 4, "Tail"))
    boar.add(spike((0, 0.855, 0.65), (0, 0.90, 0.48), 0.045, "boar mane", 4, "Tail", lift=(0, 0.2)))
    if kind == "boar_saddle":
        boar.add(saddle())
    if kind == "boar_old":
        for x, y, z in ((0.30, 0.10, 0.82), (0.31, 0.20, 0.80), (-0.32, -0.12, 0.90)):   # scars from spears
            boar.add(tube([(x * 0.94, y - 0.03, z + 0.10, 0.010), (x, y, z, 0.020), (x * 0.96, y + 0.03, z - 0.12, 0.010)], "blush", 4, "Body", (0, 1, 0), lift=0.2))
        boar.painted({"boar mane": "hair white", "boar": "boar mane", "hair chestnut": "boar mane"})
    return boar


def saddle():
    """A saddle cloth with a golden hem, a seat with two horns, stirrups, reins and a bell."""
    girth = lambda ring, side: "gold" if ring in (0, 3) and side in (0, 1, 2, 3, 4, 9) else "wine cloth" if side in (0, 1, 2, 3, 4, 9) else "leather"
    made = tube([(0, 0.44, 0.71, 0.305, 0.275, 0.29), (0, 0.40, 0.71, 0.31, 0.28, 0.295), (0, 0.18, 0.71, 0.33, 0.30, 0.33), (0, 0.0, 0.74, 0.35, 0.335, 0.355), (0, -0.04, 0.745, 0.355, 0.345, 0.36)],
                girth, 10, "Body", power=2.2, caps=False, lift=0.1)
    made.add(tube([(0, 0.36, 1.07, 0.10, 0.05, 0.04), (0, 0.32, 1.04, 0.17, 0.06, 0.04), (0, 0.16, 1.00, 0.16, 0.04, 0.04), (0, 0.02, 1.05, 0.13, 0.05, 0.04), (0, -0.03, 1.13, 0.05, 0.04, 0.06)], "leather", 8, "Body", lift=0.12))
    half = tube([(0.33, 0.12, 0.80, 0.018), (0.37, 0.10, 0.52, 0.016)], "rope", 4, "Body")
    half.add(tube([(0.37, 0.05, 0.50, 0.018), (0.37, 0.10, 0.43, 0.02), (0.37, 0.16, 0.50, 0.018)], "iron", 4, "Body", (1, 0, 0)))
    half.add(tube([(0.12, -0.92, 0.66, 0.014), (0.24, -0.62, 0.86, 0.014), (0.16, -0.25, 1.10, 0.014), (0.04, -0.06, 1.14, 0.014)], "rope", 4, ["Head", "Head", "Chest", "Body"], lift=0.15))
    made.add(half.both())
    made.add(tube([(0, -0.93, 0.635, 0.125, 0.125, 0.11), (0, -0.89, 0.65, 0.130, 0.13, 0.115)], "leather", 8, "Head", caps=False))
    made.add(ball((0, -0.50, 0.44), (0.055, 0.055, 0.06), "gold", 7, 5, "Chest", lift=0.2))
    return made


def feet(pose, spots=None):
    """Puts the four hooves on the ground. `spots` moves some of them by (forward, up, pitch)."""
    for leg in ("ForeL", "ForeR", "HindL", "HindR"):
        forward, up, pitch = (spots or {}).get(leg, (0, 0, 0))
        upper, lower, foot = (leg[:4] + part + leg[4] for part in ("Upper", "Lower", "Foot"))
        pose.plant(upper, lower, foot, forward, up, pitch)


def stand(pose, t):
    breath = wave(t)
    pose.move("Body", z=0.008 * breath - 0.01)
    pose.turn("Chest", x=1.0 * breath)
    pose.turn("Head", x=4 + 3 * wave(t, 0.2), z=5 * wave(t, 0.1))
    pose.turn("Jaw", x=keys(t, (0.45, 0), (0.55, 9), (0.65, 2), (0.72, 8), (0.8, 0)))
    pose.turn("EarL", y=keys(t, (0.2, 0), (0.24, 25), (0.28, -5), (0.32, 20), (0.38, 0)))
    pose.turn("EarR", y=keys(t, (0.6, 0), (0.64, -25), (0.7, 0)))
    pose.turn("Tail", z=14 * wave(t, 0, 2), x=4 * wave(t))
    feet(pose)


def walk(pose, t):
    pose.move("Body", z=-0.035 + 0.018 * wave(t, 0.1, 2))
    pose.turn("Body", x=1.5 * wave(t, 0.3, 2), y=2 * wave(t))
    pose.turn("Chest", z=-3 * wave(t, 0.05))
    pose.turn("Hips", z=3 * wave(t, 0.05))
    pose.turn("Head", x=8 + 4 * wave(t, 0.35, 2), z=3 * wave(t, 0.05))
    pose.turn("EarL", y=10 * wave(t, 0.2, 2))
    pose.turn("EarR", y=-10 * wave(t, 0.2, 2))
    pose.turn("Tail", z=20 * wave(t), x=-20)
    spots = {}
    for leg, phase in (("ForeL", 0), ("HindR", 0.04), ("ForeR", 0.5), ("HindL", 0.54)):
        spots[leg] = stride(t - phase, 2.0, WALK, 0.13, 0.46, roll=12)
    feet(pose, spots)


WALK = 0.5


def gore(pose, t):
    """Digs in, lunges and hits upward with the tusks."""
    pose.grow("Mane", keys(t, (0, 1), (0.16, 1.5), (0.38, 1.55), (0.55, 1.15), (1, 1)))
    pose.move("Body", y=keys(t, (0, 0), (0.22, 0.24), (0.36, 0.26), (0.48, -0.34), (0.62, -0.26), (1, 0)), z=keys(t, (0, 0), (0.22, -0.06), (0.36, -0.08), (0.48, -0.02), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.22, 15), (0.36, 16), (0.5, -9), (0.65, -6), (1, 0)))
    pose.turn("Chest", x=keys(t, (0, 0), (0.3, 6), (0.5, -8), (1, 0)))
    pose.turn("Head", x=keys(t, (0, 4), (0.22, 30), (0.38, 32), (0.52, -42), (0.66, -32), (1, 4)),
              z=keys(t, (0, 0), (0.3, -14), (0.52, 16), (1, 0)), y=keys(t, (0, 0), (0.3, -8), (0.52, 14), (1, 0)))
    pose.turn("Jaw", x=keys(t, (0.3, 0), (0.5, 26), (0.7, 18), (0.9, 0)))
    pose.turn("Tail", x=keys(t, (0, 0), (0.4, -50), (1, 0)))
    lift = keys(t, (0.32, 0), (0.40, 0.09), (0.47, 0), (0.72, 0), (0.82, 0.07), (0.94, 0))
    forward = keys(t, (0.32, 0), (0.47, 0.20), (0.72, 0.20), (0.94, 0))
    scrape = keys(t, (0, 0), (0.08, 1), (0.17, 0), (0.24, 1), (0.34, 0))   # paws the ground first
    feet(pose, {"ForeL": (forward + 0.14 * scrape, lift + 0.17 * scrape, 30 * scrape), "ForeR": (forward * 0.8, lift * 0.8, 0)})


def stomp(pose, t):
    """Rears up and drives both fore hooves into the ground."""
    rear = keys(t, (0, 0), (0.15, 5), (0.42, -34), (0.52, -32), (0.62, 6), (0.75, 3), (1, 0))
    pose.move("Body", y=keys(t, (0, 0), (0.42, 0.16), (0.62, -0.10), (1, 0)), z=keys(t, (0, 0), (0.15, -0.07), (0.42, 0.10), (0.62, -0.08), (1, 0)))
    pose.turn("Body", x=rear)
    pose.turn("Head", x=keys(t, (0, 4), (0.42, 10), (0.52, -5), (0.64, 28), (1, 4)))
    pose.turn("Jaw", x=keys(t, (0.2, 0), (0.45, 28), (0.62, 20), (0.8, 0)))
    up = keys(t, (0.15, 0), (0.42, 0.62), (0.52, 0.58), (0.61, 0), (1, 0))
    forward = keys(t, (0.15, 0), (0.42, 0.12), (0.61, 0.14), (0.8, 0.14), (1, 0))
    feet(pose, {"ForeL": (forward, up, 60 * up), "ForeR": (forward + up * 0.1, up * 0.9, 75 * up)})


def hit(pose, t):
    pose.move("Body", y=keys(t, (0, 0), (0.25, 0.13), (1, 0)), z=keys(t, (0, 0), (0.25, -0.05), (1, 0)))
    pose.turn("Body", y=keys(t, (0, 0), (0.25, 7), (1, 0)))
    pose.turn("Head", x=keys(t, (0, 4), (0.2, -18), (0.5, 10), (1, 4)), z=keys(t, (0, 0), (0.22, 26), (0.6, -8), (1, 0)))
    pose.turn("Jaw", x=keys(t, (0, 0), (0.2, 24), (0.7, 0)))
    pose.turn("EarL", y=keys(t, (0, 0), (0.2, 35), (1, 0)))
    pose.turn("EarR", y=keys(t, (0, 0), (0.2, -35), (1, 0)))
    feet(pose)


def die(pose, t):
    """Sways, buckles and falls on its side."""
    fall = keys(t, (0, 0), (0.18, -7), (0.32, 5), (0.62, 84), (0.72, 76), (0.84, 84), (1, 84))
    pose.move("Body", y=keys(t, (0, 0), (0.3, 0.05), (1, 0.05)))
    pose.turn("Body", y=fall, x=keys(t, (0, 0), (0.3, 5), (0.6, 0)))
    pose.turn("Head", x=keys(t, (0, 4), (0.2, -26), (0.5, 10), (1, 14)), y=keys(t, (0.5, 0), (0.7, 10), (1, 6)),
              z=keys(t, (0, 0), (0.3, -12), (0.66, 12), (0.8, -2), (1, 2)))
    pose.turn("Jaw", x=keys(t, (0, 0), (0.2, 25), (1, 14)))
    pose.turn("Tail", x=keys(t, (0.4, 0), (0.8, 30)))
    limp = keys(t, (0.3, 0), (0.66, 1), (1, 0.8))
    for leg, swing in (("ForeL", -22), ("ForeR", -38), ("HindL", 18), ("HindR", 34)):
        upper, lower, foot = (leg[:4] + part + leg[4] for part in ("Upper", "Lower", "Foot"))
        pose.turn(upper, x=swing * limp, y=-10 * limp if leg.endswith("L") else 6 * limp)
        pose.turn(lower, x=(24 if leg.startswith("Fore") else -20) * limp)
        pose.turn(foot, x=35 * limp)


def born(pose, t):
    """Gets up out of the leaves and shakes them off."""
    up = keys(t, (0, 0), (0.12, 0), (0.5, 1), (1, 1))
    shake = keys(t, (0.45, 0), (0.6, 1), (0.8, 1), (0.95, 0)) * wave(t, 0, 9)
    pose.move("Body", z=-0.34 * (1 - up))
    pose.turn("Body", y=7 * shake, x=10 * (1 - up))
    pose.turn("Chest", y=-5 * shake)
    pose.turn("Head", x=4 + 16 * (1 - up), y=-15 * shake, z=10 * shake)
    pose.turn("EarL", y=30 * shake)
    pose.turn("EarR", y=30 * shake)
    feet(pose, {"ForeL": (0.13 * (1 - up), 0, 0), "ForeR": (0.13 * (1 - up), 0, 0), "HindL": (0.1 * (1 - up), 0, 0), "HindR": (0.1 * (1 - up), 0, 0)})


def caught(pose, t):
    """A piglet that is caught: it jumps into the hero's arms."""
    pose.grow("Body", keys(t, (0, 1), (0.25, 1.12), (0.8, 0.0), (1, 0.0)))
    pose.move("Body", z=keys(t, (0, 0), (0.15, -0.06), (0.6, 1.1), (1, 1.3)))
    pose.turn("Head", x=keys(t, (0, 0), (0.3, -18)))
    pose.turn("Tail", z=30 * wave(t, 0, 4))


def gallop(pose, t):
    """A gallop at 6 m/s, the speed of mounts."""
    pose.move("Body", z=-0.03 + 0.07 * wave(t, 0.05))
    pose.turn("Body", x=7 * wave(t, 0.28))
    pose.turn("Chest", x=-4 * wave(t, 0.3))
    pose.turn("Head", x=10 - 7 * wave(t, 0.22))
    pose.turn("Jaw", x=8)
    pose.turn("EarL", x=-30 + 12 * wave(t))
    pose.turn("EarR", x=-30 + 12 * wave(t))
    pose.turn("Tail", x=-45 + 15 * wave(t), z=12 * wave(t, 0.2))
    feet(pose, {leg: stride(t - phase, 6.0, GALLOP, 0.24, 0.20, roll=20, swing=55) for leg, phase in (("ForeL", 0.0), ("ForeR", 0.10), ("HindL", 0.46), ("HindR", 0.56))})


GALLOP = 0.46
LARGE = 1.22   # scale, so that it can carry a hero


def mount():
    """A larger boar with a hang point for the rider, at the height of his feet."""
    large = Rig({name: (parent, tuple(v * LARGE for v in head), tuple(v * LARGE for v in tail)) for name, (parent, head, tail) in BONES.items()},
                {"zuoqi": ("Body", (0, 0.17 * LARGE, 1.03 * LARGE - 0.86)), "mingzhong": ("Body", (0, 0, 0.9)), "buff": ("Root", (0, 0, 2.9))})
    build.body("boar_saddle", shape("boar_saddle").scale(LARGE), large, [Clip("Stand", 2.4, stand), Clip("Run", GALLOP, gallop)])


KINDS = ("boar", "boar_young", "boar_old", "boar_saddle", "piglet")
for kind in sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else KINDS:
    build.start()
    if kind == "boar_saddle":
        mount()
    elif kind == "piglet":
        build.body(kind, shape(kind), RIG, [Clip("Stand", 2.4, stand), Clip("Die", 0.8, caught, buried=True), Clip("Born", 1.6, born)])
    else:
        build.body(kind, shape(kind), RIG, [
            Clip("Stand", 2.4, stand), Clip("Walk", WALK, walk), Clip("Die", 1.4, die, settle=True),
            Clip("Attack01", 0.9, gore), Clip("Attack02", 1.2, stomp), Clip("Hit01", 0.5, hit), Clip("Born", 1.6, born)])
    build.save(f"creatures/{kind}.glb")
