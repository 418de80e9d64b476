"""Cave spiders: a plain one, one with crystals on its back, and the queen with a crown. Knees above the back, eight red eyes, and a mark
on the belly."""
import math
import os
import random
import sys

from mathutils import Quaternion, Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, step, wave
from shape import Shape, ball, spike, tube

LEGS = {}   # name: (hip, knee, tip) of the left side, from the front
for number, (angle, far) in enumerate(((28, 1.10), (66, 1.00), (108, 1.02), (148, 1.16))):
    a = math.radians(angle)
    out = lambda r, z, y=0.0: (math.sin(a) * r, -math.cos(a) * r - 0.12 + y, z)
    LEGS[f"{number + 1}L"] = (out(0.20, 0.50), out(far * 0.56, 1.02 if number in (0, 3) else 0.94), out(far, 0.0))

BONES = {
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, -0.12, 0.50), (0, -0.12, 0.7)),
    "Belly": ("Body", (0, 0.14, 0.54), (0, 0.75, 0.72)),
    "FangL": ("Body", (0.06, -0.44, 0.46), (0.06, -0.48, 0.24)),
}
for name, (hip, knee, tip) in LEGS.items():
    BONES["Upper" + name] = ("Body", hip, knee)
    BONES["Lower" + name] = ("Upper" + name, knee, tip)
BONES = mirrored(BONES)
RIG = Rig(BONES, {"mingzhong": ("Body", (0, -0.05, 0.55)), "buff": ("Root", (0, 0, 1.5))})
WALK = 0.5


def shape(kind="spider"):
    dice = random.Random(8)
    spider = tube([(0, 0.16, 0.52, 0.10), (0, 0.02, 0.53, 0.215, 0.13, 0.15), (0, -0.18, 0.53, 0.245, 0.15, 0.16), (0, -0.34, 0.51, 0.20, 0.13, 0.13), (0, -0.45, 0.49, 0.11, 0.09, 0.08)],
                  "chitin", 10, "Body", power=2.2)
    # The mark on the belly: an hourglass with a broken arrow above it.
    marks = {(2, 2), (3, 2), (3, 1), (3, 3), (4, 2), (2, 7), (3, 6), (3, 8), (4, 7), (5, 7)}
    mark = lambda ring, side: "ember" if (ring, side) in marks else "chitin"
    spider.add(tube([(0, 0.10, 0.55, 0.07), (0, 0.20, 0.60, 0.20, 0.19, 0.17), (0, 0.40, 0.68, 0.35, 0.34, 0.29), (0, 0.64, 0.72, 0.40, 0.38, 0.33), (0, 0.86, 0.69, 0.34, 0.30, 0.27),
                     (0, 1.02, 0.62, 0.19, 0.17, 0.16), (0, 1.12, 0.56, 0)], mark, 10, "Belly", lift=[0, 0, 0.02, 0.04, 0, -0.05, -0.1], turn=0))
    if kind == "spider_crystal":   # crystals that grow through its shell
        for x, y, z, high, wide in ((0, 0.46, 0.94, 0.52, 0.105), (0.17, 0.62, 0.92, 0.40, 0.085), (-0.18, 0.56, 0.92, 0.44, 0.090), (0.13, 0.30, 0.88, 0.30, 0.070), (-0.12, 0.28, 0.88, 0.26, 0.065), (0, 0.80, 0.90, 0.30, 0.075)):
            crystal = tube([(0, 0, -0.08, wide * 0.8), (0, 0, high * 0.6, wide), (0, 0, high, 0)], "rune" if wide != 0.085 else "crystal", 5, "Belly", smooth=False, lift=[-0.1, 0.1, 0.25])
            spider.add(crystal.turn(x=-20, y=x * 120).move(x, y, z))
    if kind == "spider_queen":
        spider.add(tube([(0, -0.22, 0.66, 0.105), (0, -0.22, 0.71, 0.125), (0, -0.22, 0.76, 0.120)], "gold", 7, "Body", smooth=False, caps=False, lift=0.1))
        for k in range(7):
            a = math.tau * (k + 0.5) / 7
            spider.add(spike((math.cos(a) * 0.115, -0.22 + math.sin(a) * 0.115, 0.74), (math.cos(a) * 0.175, -0.22 + math.sin(a) * 0.175, 0.92 + 0.05 * (k == 4)), 0.045, "gold", 4, "Body", lift=(0.1, 0.25)))
            spider.add(ball((math.cos(a) * 0.178, -0.22 + math.sin(a) * 0.178, 0.93 + 0.05 * (k == 4)), 0.020, "petal red", 5, 3, "Body", lift=0.2))
    for i in range(0 if kind == "spider_crystal" else 26):   # bristles
        a, along = dice.uniform(0.15, math.pi - 0.15), dice.uniform(0.25, 0.95)
        r = 0.40 * math.sin(math.pi * (along * 0.75 + 0.15)) ** 0.7
        x, z, y = math.cos(a) * r * 0.95, 0.70 + math.sin(a) * r * 0.9, 0.12 + along * 0.9
        spider.add(spike((x, y, z), (x * 1.32, y + 0.10, 0.70 + (z - 0.70) * 1.36), 0.014, "chitin", 3, "Belly", lift=(0.1, 0.35)))
    half = Shape()
    for x, y, z, r in ((0.050, -0.505, 0.560, 0.042), (0.115, -0.462, 0.590, 0.032), (0.155, -0.400, 0.615, 0.024), (0.060, -0.470, 0.635, 0.024)):
        half.add(ball((x, y, z), r, "amber" if r < 0.04 else "ember", 7, 5, "Body", lift=0.3))
    half.add(tube([(0.06, -0.42, 0.49, 0.055), (0.075, -0.50, 0.43, 0.062), (0.072, -0.52, 0.36, 0.045)], "chitin", 6, "FangL", lift=0.15))
    half.add(tube([(0.072, -0.52, 0.37, 0.032), (0.075, -0.545, 0.29, 0.022), (0.050, -0.525, 0.20, 0)], "ivory", 5, "FangL", lift=0.1))
    half.add(tube([(0.13, -0.40, 0.46, 0.03), (0.20, -0.58, 0.50, 0.028), (0.19, -0.70, 0.36, 0.022), (0.18, -0.72, 0.30, 0)], "chitin", 5, "Body", (0, 0, 1), lift=0.2))
    for name, (hip, knee, tip) in LEGS.items():
        upper, lower = "Upper" + name, "Lower" + name
        h, k, t = Vector(hip), Vector(knee), Vector(tip)
        shin = k.lerp(t, 0.42) + Vector((k.x - h.x, k.y - h.y, 0)).normalized() * 0.10
        flat = Vector((0, 0, 1)).cross(Vector((k.x - h.x, k.y - h.y, 0))).normalized()
        half.add(tube([(*h, 0.050), (*h.lerp(k, 0.35), 0.066), (*h.lerp(k, 0.85), 0.050), (*k, 0.055)], lambda ring, side: "chitin" if ring else "ember", 6, upper, flat, lift=[0.05, 0.1, 0.15, 0.2]))
        half.add(tube([(*k, 0.052), (*k.lerp(shin, 0.5), 0.042), (*shin, 0.034), (*t, 0)], lambda ring, side: "ember" if ring == 1 else "chitin", 6, lower, flat, lift=[0.2, 0.12, 0.05, 0.0]))
        for share in (0.3, 0.6):
            spot = h.lerp(k, share) + Vector((0, 0, 0.05))
            half.add(spike(spot, spot + Vector(((k.x - h.x) * 0.1, (k.y - h.y) * 0.1, 0.12)), 0.012, "chitin", 3, upper, lift=(0.2, 0.4)))
    return spider.add(half.both()).painted({"spider_crystal": {"chitin": "cave", "ember": "rune", "amber": "rune"}, "spider_queen": {"chitin": "wine cloth", "ember": "canvas cream"}}.get(kind, {}))


def legs(pose, spots=None):
    """Puts the tips of the legs on the ground. `spots` moves some of them by (x outward, y backward, z up)."""
    for name, (_, _, tip) in LEGS.items():
        for side in "LR":
            leg = name[:-1] + side
            sign = 1 if side == "L" else -1
            x, y, z = (spots or {}).get(leg, (0, 0, 0))
            at = (tip[0] * sign, tip[1], tip[2])
            pose.reach("Upper" + leg, "Lower" + leg, at, (at[0] + x * sign, at[1] + y, at[2] + z))


def fangs(pose, open_):
    pose.turn("FangL", y=-open_, x=-open_ * 0.5)
    pose.turn("FangR", y=open_, x=-open_ * 0.5)


def stand(pose, t):
    pose.move("Body", z=-0.02 + 0.018 * wave(t))
    pose.turn("Belly", x=2.5 * wave(t, 0.15, 2))
    fangs(pose, 7 + 7 * wave(t, 0, 4))
    tap = keys(t, (0.5, 0), (0.55, 1), (0.60, 0), (0.65, 1), (0.70, 0))
    legs(pose, {"1L": (0, -0.05 * tap, 0.14 * tap), "1R": (0, 0, 0.10 * keys(t, (0.15, 0), (0.2, 1), (0.26, 0)))})


def walk(pose, t):
    pose.move("Body", z=-0.03 + 0.012 * wave(t, 0, 4), x=0.015 * wave(t))
    pose.turn("Body", z=3 * wave(t, 0.1))
    pose.turn("Belly", z=-6 * wave(t, 0.05), x=3 * wave(t, 0, 2))
    fangs(pose, 8 + 4 * wave(t, 0, 2))
    spots = {}
    for i, leg in enumerate(("1L", "2R", "3L", "4R", "1R", "2L", "3R", "4L")):
        forward, up = step(t - (0 if i < 4 else 0.5) - 0.04 * (i % 4), 2.0 * WALK * 0.5, 0.20, 0.5)
        spots[leg] = (0.04 * up, -forward, up)
    legs(pose, spots)


def bite(pose, t):
    """Jumps forward, low above the ground, and bites."""
    pose.move("Body", y=keys(t, (0, 0), (0.2, 0.22), (0.36, 0.24), (0.47, -0.40), (0.62, -0.32), (1, 0)), z=keys(t, (0, 0), (0.2, 0.26), (0.36, 0.28), (0.47, -0.16), (0.62, -0.10), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.2, -36), (0.36, -38), (0.47, 14), (1, 0)))
    pose.turn("Belly", x=keys(t, (0, 0), (0.3, 18), (0.5, -16), (1, 0)))
    fangs(pose, keys(t, (0, 7), (0.3, 40), (0.42, 46), (0.50, -8), (0.75, 0), (1, 7)))
    front = keys(t, (0, 0), (0.2, 3.6), (0.36, 3.8), (0.47, 0), (0.74, 0), (0.84, 0.6), (0.94, 0))
    out = keys(t, (0.3, 0), (0.46, -0.26), (0.74, -0.26), (0.94, 0))
    legs(pose, {"1L": (0, out, 0.25 * front), "1R": (0, out, 0.25 * front)})


def stab(pose, t):
    """Rears up and drives both front legs down."""
    up = keys(t, (0, 0), (0.38, 1), (0.50, 1), (0.62, 0), (1, 0))
    pose.move("Body", z=0.22 * up, y=keys(t, (0, 0), (0.4, 0.18), (0.62, -0.16), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.4, -34), (0.5, -34), (0.62, 10), (1, 0)))
    pose.turn("Belly", x=14 * up)
    fangs(pose, 7 + 36 * up)
    out = keys(t, (0, 0), (0.42, -0.20), (0.60, -0.36), (0.78, -0.36), (1, 0))
    high = 1.25 * up + 0.12 * keys(t, (0.76, 0), (0.88, 1), (1, 0))
    second = 0.75 * up
    legs(pose, {"1L": (-0.25 * up, out, high), "1R": (-0.25 * up, out, high), "2L": (0, -0.3 * up, second), "2R": (0, -0.3 * up, second)})


def hit(pose, t):
    pose.move("Body", y=keys(t, (0, 0), (0.25, 0.17), (1, 0)), z=keys(t, (0, 0), (0.25, -0.13), (1, 0)))
    pose.turn("Body", y=keys(t, (0, 0), (0.2, 10), (0.6, -4), (1, 0)), x=keys(t, (0, 0), (0.2, -10), (1, 0)))
    pose.turn("Belly", x=keys(t, (0, 0), (0.25, 18), (1, 0)))
    fangs(pose, keys(t, (0, 7), (0.2, 36), (1, 7)))
    flinch = keys(t, (0, 0), (0.2, 1), (0.6, 0))
    legs(pose, {"1L": (-0.1 * flinch, 0.2 * flinch, 0.35 * flinch), "1R": (-0.1 * flinch, 0.2 * flinch, 0.25 * flinch)})


def die(pose, t):
    """Falls on its back. The legs fold in, twitch and stop."""
    over = keys(t, (0, 0), (0.12, -10), (0.45, 176), (0.52, 168), (0.60, 178), (1, 178))
    pose.turn("Body", y=over)
    pose.move("Body", z=keys(t, (0, 0), (0.25, 0.45), (0.45, 0), (1, 0)))
    pose.turn("Belly", x=keys(t, (0.3, 0), (0.6, -12), (1, -8)))
    fangs(pose, keys(t, (0, 7), (0.2, 40), (0.8, 20), (1, 18)))
    curl = keys(t, (0.15, 0), (0.62, 0.75), (0.72, 0.60), (0.85, 1), (1, 1))
    for i, name in enumerate(LEGS):
        for side, sign in (("L", 1), ("R", -1)):
            hip, knee, tip = LEGS[name]
            jerk = 5 * wave(t, 0.13 * i, 5) * keys(t, (0.5, 0), (0.65, 1), (0.85, 0))
            flat = Vector((tip[0] * sign, tip[1] + 0.12, 0)).normalized()
            axis = flat.cross(Vector((0, 0, 1)))
            from_hip, from_knee = math.radians(-108 * curl + jerk), math.radians(34 * curl - jerk)
            pose.turns["Upper" + name[:-1] + side] = Quaternion(axis, from_hip)
            pose.turns["Lower" + name[:-1] + side] = Quaternion(axis, from_knee)


def born(pose, t):
    """Comes down from above on an invisible thread."""
    high = keys(t, (0, 2.4), (0.55, 0.25), (0.68, 0), (1, 0))
    pose.move("Root", z=high)
    pose.move("Body", z=keys(t, (0.6, 0), (0.74, -0.2), (0.9, 0.02), (1, 0)))
    folded = keys(t, (0.3, 1), (0.62, 0))
    pose.turn("Body", x=40 * folded, z=keys(t, (0, -50), (0.6, 0)))
    pose.turn("Belly", x=-20 * folded)
    fangs(pose, 7)
    if folded > 0.02:
        for name in LEGS:
            for side, sign in (("L", 1), ("R", -1)):
                hip, knee, tip = LEGS[name]
                flat = Vector((tip[0] * sign, tip[1] + 0.12, 0)).normalized()
                axis = flat.cross(Vector((0, 0, 1)))
                pose.turns["Upper" + name[:-1] + side] = Quaternion(axis, math.radians(12 * folded))
                pose.turns["Lower" + name[:-1] + side] = Quaternion(axis, math.radians(-46 * folded))
    else:
        legs(pose)


for kind in ("spider", "spider_crystal", "spider_queen"):
    build.start()
    build.body(kind, shape(kind), RIG, [
        Clip("Stand", 2.4, stand), Clip("Walk", WALK, walk), Clip("Die", 1.5, die, settle=True),
        Clip("Attack01", 0.8, bite), Clip("Attack02", 1.1, stab), Clip("Hit01", 0.5, hit), Clip("Born", 1.4, born)])
    build.save(f"creatures/{kind}.glb")
