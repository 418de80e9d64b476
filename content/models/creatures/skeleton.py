"""Skeletons: the soldier with sword and half a shield, sailors with oars, and the harbour master with his key.
Their eyes are embers."""
import math
import os
import sys

from mathutils import Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import human
from rig import Clip, Rig, keys, stride, wave
from shape import Shape, ball, box, spike, tube

WRIST = (0.37, -0.10, 0.98)
BONES = human.bones(hips=0.98, chest=1.28, neck=1.50, head=1.58, shoulder=(0.22, 0.02, 1.45), elbow=(0.32, 0.07, 1.20), wrist=WRIST, hip=0.11, knee=0.53, ankle=0.09)
BONES["Jaw"] = ("Head", (0, -0.02, 1.63), (0, -0.12, 1.58))
BONES["Rag"] = ("Hips", (0, -0.09, 0.93), (0, -0.11, 0.55))
RIG = Rig(BONES, {"mingzhong": ("Chest", (0, -0.05, 1.25)), "buff": ("Root", (0, 0, 2.2))})
WALK = 0.8


def limb(a, b, thick, bone):
    """A long bone with its two knobs."""
    a, b = Vector(a), Vector(b)
    return tube([(*a, thick * 1.25), (*a.lerp(b, 0.10), thick * 1.45), (*a.lerp(b, 0.26), thick * 0.8), (*a.lerp(b, 0.74), thick * 0.72), (*a.lerp(b, 0.90), thick * 1.3), (*b, thick * 1.1)],
                "bone", 5, bone, lift=[0.05, 0.08, -0.05, -0.05, 0.08, 0.05])


def kettle():
    """A dented helmet with one horn."""
    helmet = tube([(0, 0.01, 0.165, 0.150, 0.175, 0.175), (0, 0.012, 0.195, 0.122, 0.146, 0.146), (0, 0.012, 0.255, 0.105, 0.125, 0.125), (0, 0.015, 0.300, 0.055, 0.068, 0.068), (0, 0.015, 0.315, 0)],
                  lambda ring, side: "rust" if (ring * 3 + side) % 7 == 0 else "iron", 10, "Head", caps=False)
    helmet.points[24].z -= 0.03
    helmet.add(tube([(0, -0.12, 0.235, 0.014), (0, -0.155, 0.185, 0.016), (0, -0.165, 0.105, 0.013)], "iron", 4, "Head"))
    helmet.add(tube([(0.100, 0.01, 0.225, 0.034), (0.175, 0.0, 0.245, 0.028), (0.215, -0.02, 0.315, 0.017), (0.205, -0.035, 0.385, 0)], "ivory", 6, "Head", (0, 1, 0), lift=-0.1))
    helmet.add(tube([(-0.100, 0.01, 0.225, 0.034), (-0.150, 0.005, 0.235, 0.028)], "ivory", 6, "Head", (0, 1, 0), lift=-0.15))
    return helmet


def headscarf():
    scarf = tube([(0, 0.012, 0.170, 0.120, 0.144, 0.144), (0, 0.012, 0.215, 0.122, 0.146, 0.146), (0, 0.016, 0.268, 0.090, 0.110, 0.110), (0, 0.018, 0.300, 0)], lambda ring, side: "canvas red", 10, "Head", caps=False, lift=[0, 0.1, 0.1, 0.1])
    for side in (1, -1):
        scarf.add(spike((side * 0.01, 0.145, 0.20), (side * 0.10, 0.24, 0.06), 0.050, "canvas red", 4, "Head", thin=0.4, lift=(0.1, 0.1)))
    return scarf


def tall_hat():
    """A bent top hat."""
    return tube([(0, 0.01, 0.185, 0.21, 0.235, 0.235), (0, 0.01, 0.200, 0.21, 0.235, 0.235), (0, 0.012, 0.215, 0.125, 0.145, 0.145), (0, 0.012, 0.265, 0.122, 0.142, 0.142), (0.02, 0.016, 0.44, 0.128, 0.148, 0.148), (0.045, 0.02, 0.60, 0.142, 0.160, 0.160),
                 (0.045, 0.02, 0.61, 0.10, 0.11, 0.11)], lambda ring, side: "gold" if ring == 2 else "roof slate", 10, "Head", caps=True, lift=0.0)


def skull(kind):
    head = ball((0, 0.015, 0.165), (0.108, 0.132, 0.120), "bone", 10, 7, "Head", lift=0.05)
    head.add(tube([(0, -0.070, 0.150, 0.088, 0.05, 0.05), (0, -0.112, 0.120, 0.075, 0.05, 0.045), (0, -0.118, 0.075, 0.055, 0.03, 0.03), (0, -0.105, 0.055, 0.045, 0.025, 0.025)], "bone", 8, "Head", lift=0.05))
    half = ball((0.043, -0.125, 0.138), (0.031, 0.030, 0.029), "black", 7, 5, "Head")
    half.add(ball((0.043, -0.150, 0.136), 0.011, "ember", 6, 4, "Head", lift=0.45))
    half.add(spike((0.008, -0.150, 0.094), (0.013, -0.150, 0.120), 0.012, "black", 3, "Head"))
    half.add(tube([(0.085, -0.04, 0.115, 0.018), (0.080, -0.10, 0.105, 0.016), (0.05, -0.132, 0.100, 0.012)], "bone", 5, "Head", (0, 0, 1), lift=0.1))
    for x in (0.010, 0.030):
        half.add(box((x, -0.135 + x * 0.4, 0.046), (0.017, 0.014, 0.028), "ivory", bones="Head", lift=0.15), box((x, -0.125 + x * 0.4, 0.016), (0.016, 0.014, 0.022), "ivory", bones="Jaw", lift=0.1))
    half.add(tube([(0.078, -0.005, 0.085, 0.016, 0.022), (0.072, -0.035, 0.010, 0.015, 0.02), (0.035, -0.115, -0.008, 0.016, 0.018), (0, -0.126, -0.010, 0.017, 0.018)], "bone", 5, "Jaw", (0, 0, 1)))
    head.add(half.both())
    return head.add({"sailor": headscarf, "harbour_master": tall_hat}.get(kind, kettle)()).scale(1.12).move(0, 0, 1.555)


def trunk(kind):
    body = Shape()
    for i in range(8):
        z = 1.00 + i * 0.071
        body.add(box((0, 0.045 - 0.02 * math.sin(i), z), (0.070, 0.075, 0.050), "bone", bones="Hips" if i < 2 else "Chest" if i < 7 else "Neck", lift=0.03))
    body.add(tube([(0, -0.115, 1.44, 0.034, 0.014), (0, -0.135, 1.32, 0.030, 0.014), (0, -0.130, 1.21, 0.018, 0.012)], "bone", 5, "Chest", lift=0.08))
    half = Shape()
    for i, (z, wide, drop) in enumerate(((1.43, 0.135, 0.03), (1.365, 0.165, 0.045), (1.295, 0.172, 0.06), (1.225, 0.160, 0.07), (1.160, 0.130, 0.05))):
        front = 0.020 if i < 4 else 0.085
        half.add(tube([(0.03, 0.055, z + 0.02, 0.015), (wide * 0.85, 0.060, z, 0.017), (wide, -0.030, z - drop * 0.5, 0.017), (wide * 0.62, -0.112, z - drop, 0.016), (front, -0.132, z - drop * 0.9, 0.012)],
                      "bone", 4, "Chest", (0, 0, 1), lift=0.03 * (i % 2)))
    half.add(tube([(0.02, -0.115, 1.455, 0.016), (0.12, -0.09, 1.475, 0.015), (0.215, 0.0, 1.465, 0.022)], "bone", 5, "Chest", (0, 0, 1), lift=0.1))      # collarbone
    half.add(tube([(0.05, 0.085, 1.26, 0.02, 0.01), (0.11, 0.095, 1.37, 0.055, 0.012), (0.17, 0.07, 1.44, 0.03, 0.012)], "bone", 5, "Chest", lift=0.05))   # shoulder blade
    half.add(tube([(0.0, 0.06, 0.97, 0.03), (0.085, 0.045, 1.03, 0.055, 0.03), (0.135, -0.01, 1.02, 0.045, 0.028), (0.105, -0.045, 0.94, 0.035), (0.02, -0.06, 0.90, 0.022)], "bone", 6, "Hips", (0, 0, 1)))
    body.add(half.both())
    if kind == "harbour_master":
        return body.add(long_coat())
    # rests of his coat
    body.add(tube([(0, 0.0, 1.035, 0.150, 0.105, 0.100), (0, 0.0, 0.985, 0.158, 0.110, 0.106)], "leather", 10, "Hips", caps=False))
    body.add(box((0, -0.108, 1.01), (0.07, 0.025, 0.065), "rust", bones="Hips", lift=0.1))
    for x, wide, long, ramp in ((-0.06, 0.065, 0.40, "wine cloth"), (0.055, 0.070, 0.33, "wine cloth"), (0.0, 0.055, 0.46, "wine cloth")):
        body.add(tube([(x, -0.105, 0.99, wide, 0.010), (x * 1.1, -0.125, 0.99 - long * 0.55, wide * 1.05, 0.010), (x * 1.3 + 0.02, -0.115, 0.99 - long, 0)], ramp, 4, "Rag", lift=[-0.05, 0.05, -0.1]))
    for x, wide, long in ((-0.07, 0.08, 0.36), (0.06, 0.085, 0.44)):
        body.add(tube([(x, 0.11, 0.99, wide, 0.010), (x * 1.2, 0.135, 0.99 - long * 0.55, wide, 0.010), (x * 1.5, 0.13, 0.99 - long, 0)], "wine cloth", 4, "Hips", lift=[-0.05, 0.0, -0.15]))
    if kind == "sailor":   # rests of a striped shirt
        for i, (z, wide) in enumerate(((1.455, 0.150), (1.40, 0.178), (1.345, 0.188), (1.29, 0.190), (1.235, 0.180))):
            body.add(tube([(0, -0.01, z, wide, 0.135, 0.125), (0, -0.01, z - 0.056, wide + 0.008, 0.140, 0.130)], "blue cloth" if i % 2 else "linen", 12, "Chest", caps=False, lift=0.1))
        body.painted({"wine cloth": "blue cloth"})
    return body


def long_coat():
    """A navy coat with polished buttons."""
    rings = [(0, 0.02, 0.42, 0.30, 0.24, 0.22), (0, 0.01, 0.47, 0.292, 0.235, 0.215), (0, 0.0, 0.78, 0.225, 0.17, 0.165), (0, 0.0, 1.02, 0.170, 0.125, 0.125), (0, 0.0, 1.25, 0.200, 0.150, 0.150), (0, 0.0, 1.42, 0.195, 0.135, 0.130), (0, 0.0, 1.50, 0.10, 0.09, 0.08)]
    mix = lambda share: {"Chest": share, "Hips": 1 - share}
    coat = tube(rings, lambda ring, side: "gold" if ring == 0 or side in (8, 9) and ring == 4 else "linen" if side in (8, 9) and ring > 2 else "blue cloth", 12, ["Hips", "Hips", "Hips", mix(0.3), "Chest", "Chest", "Chest"], caps=False, lift=-0.05)
    for z in (0.92, 1.04, 1.16, 1.28):
        for x in (-0.075, 0.075):
            coat.add(ball((x, -0.158 - 0.02 * (z < 1), z), 0.018, "gold", 6, 4, "Hips" if z < 1 else "Chest", lift=0.3))
    half = tube([(0.14, 0.0, 1.47, 0.055, 0.07), (0.235, 0.01, 1.46, 0.085, 0.095), (0.27, 0.03, 1.40, 0.07, 0.085)], "gold", 8, "ArmL", (0, 1, 0), lift=0.1)
    return coat.add(half.both())


def grip(tool):
    """Puts a tool into the right hand, pointing forward."""
    x, y, z = -WRIST[0], WRIST[1], WRIST[2]
    return tool.move(x - 0.01, y - 0.10, z - 0.075).bound("HandR")


def oar():
    wood = tube([(0, 0.55, 0, 0.020), (0, 0, 0, 0.024), (0, -0.85, 0, 0.022)], "plank", 6, lift=0.05)
    return grip(wood.add(tube([(0, -0.80, 0, 0.025, 0.012), (0, -0.92, 0, 0.095, 0.014), (0, -1.22, 0, 0.115, 0.014), (0, -1.30, 0, 0.080, 0.012)], lambda ring, side: "canvas red" if ring == 2 else "plank", 4, None, (0, 0, 1), lift=0.1)))


def harbour_key():
    """A key as long as an arm, used as a weapon."""
    key = tube([(0, 0.10, 0, 0.024), (0, -0.78, 0, 0.022)], "gold", 6, lift=0.05)
    for k in range(8):
        a, b = math.tau * k / 8, math.tau * (k + 1) / 8
        key.add(tube([(0, 0.23 + math.cos(a) * 0.13, math.sin(a) * 0.13, 0.026), (0, 0.23 + math.cos(b) * 0.13, math.sin(b) * 0.13, 0.026)], "gold", 5, None, (1, 0, 0), caps=False, lift=0.05))
    for y, high in ((-0.74, 0.26), (-0.62, 0.20), (-0.50, 0.14)):
        key.add(box((0, y, -high / 2), (0.045, 0.075, high), "gold", lift=0.1))
    return grip(key)


def sword():
    """In the right hand, its blade forward."""
    blade = Shape()
    outline = [(0.0, 0.034, -0.036), (0.20, 0.036, -0.036), (0.30, 0.026, -0.036), (0.34, 0.036, -0.036), (0.62, 0.036, -0.034), (0.70, 0.034, -0.020), (0.74, 0.032, -0.032), (0.88, 0.004, -0.02), (0.95, -0.01, -0.012)]
    for far, up, down in outline:
        for side in (-0.008, 0.008):
            blade.point((side, -far, up)), blade.point((side * 0.2, -far, down))
    for i in range(len(outline) - 1):
        a, b = i * 4, i * 4 + 4
        ramp = "rust" if i in (2, 5) else "iron"
        blade.face((a, b, b + 1, a + 1), ramp, False, lift_tint(i))
        blade.face((a + 2, a + 3, b + 3, b + 2), ramp, False, lift_tint(i))
        blade.face((a, a + 2, b + 2, b), ramp, False)
    blade.lift(0.15)
    blade.add(box((0, 0.015, 0), (0.035, 0.035, 0.20), "rust"), tube([(0, 0.02, 0, 0.017), (0, 0.17, 0, 0.017)], "leather", 6), ball((0, 0.19, 0), 0.028, "rust", 6, 4))
    x, y, z = -WRIST[0], WRIST[1], WRIST[2]
    return blade.move(x - 0.01, y - 0.10, z - 0.075).bound("HandR")


def lift_tint(i):
    return 0.3 if i % 2 else 0.7


def shield():
    """A round wooden shield with a piece missing, on the left forearm."""
    made = Shape()
    ring = 11
    rim, back = [], []
    for k in range(ring):
        a = math.tau * k / ring
        r = 0.30 * (0.72 if k == 2 else 0.90 if k == 3 else 1)
        rim.append(made.point((0.0, math.cos(a) * r, math.sin(a) * r), None, 0.05))
        back.append(made.point((-0.035, math.cos(a) * r, math.sin(a) * r), None, -0.15))
    front, behind = made.point((0.05, 0, 0), None, 0.1), made.point((-0.02, 0, 0), None, -0.2)
    for k in range(ring):
        n = (k + 1) % ring
        made.face((front, rim[k], rim[n]), "wine cloth" if k % 4 < 2 else "plank", False, (k % 3) / 2)
        made.face((behind, back[n], back[k]), "timber", False)
        made.face((rim[k], back[k], back[n], rim[n]), "rust", False)
    made.add(ball((0.055, 0, 0), (0.045, 0.075, 0.075), "iron", 8, 5, lift=0.1))
    b, c = BONES["ForearmL"][1], BONES["HandL"][1]
    return made.turn(z=-15).move((b[0] + c[0]) / 2 + 0.075, (b[1] + c[1]) / 2 - 0.03, (b[2] + c[2]) / 2 - 0.02).bound("ForearmL")


def shape(kind="skeleton"):
    soldier = trunk(kind).add(skull(kind), {"sailor": oar, "harbour_master": harbour_key}.get(kind, sword)())
    if kind == "skeleton":
        soldier.add(shield())
    half = Shape()
    arm, fore, hand = BONES["ArmL"][1], BONES["ForearmL"][1], BONES["HandL"][1]
    half.add(limb(arm, fore, 0.026, "ArmL"))
    half.add(limb((fore[0] + 0.016, fore[1], fore[2]), (hand[0] + 0.014, hand[1], hand[2]), 0.017, "ForearmL"), limb((fore[0] - 0.018, fore[1], fore[2]), (hand[0] - 0.014, hand[1], hand[2]), 0.015, "ForearmL"))
    x, y, z = hand
    half.add(ball((x, y, z - 0.01), 0.030, "bone", 6, 4, "HandL"))
    for i in range(3):
        f = y - 0.042 + i * 0.034
        half.add(tube([(x, f, z - 0.02, 0.014), (x + 0.012, f - 0.012, z - 0.085, 0.013), (x - 0.015, f - 0.015, z - 0.12, 0)], "bone", 4, "HandL", lift=0.05))
    half.add(tube([(x - 0.01, y - 0.04, z - 0.02, 0.012), (x - 0.035, y - 0.06, z - 0.07, 0.010)], "bone", 4, "HandL"))
    thigh, shin, foot = BONES["ThighL"][1], BONES["ShinL"][1], BONES["FootL"][1]
    half.add(limb(thigh, shin, 0.034, "ThighL"), limb((shin[0], shin[1], shin[2]), (foot[0], foot[1], foot[2]), 0.027, "ShinL"), ball((shin[0], shin[1] - 0.035, shin[2]), (0.03, 0.02, 0.035), "bone", 6, 4, "ShinL", lift=0.1))
    half.add(ball((foot[0], foot[1] + 0.035, 0.035), (0.030, 0.045, 0.035), "bone", 6, 4, "FootL"))
    for i in range(3):
        half.add(tube([(foot[0], foot[1], 0.065, 0.016), (foot[0] + (i - 1) * 0.030, foot[1] - 0.10, 0.035, 0.014), (foot[0] + (i - 1) * 0.042, foot[1] - 0.20, 0.008, 0)], "bone", 4, "FootL"))
    if kind == "harbour_master":
        half.add(tube([(*arm, 0.060), (*fore, 0.056), (hand[0] * 0.9 + fore[0] * 0.1, hand[1] * 0.9 + fore[1] * 0.1, hand[2] + 0.03, 0.062)], lambda ring, side: "blue cloth", 7, ["ArmL", {"ArmL": 0.5, "ForearmL": 0.5}, "ForearmL"], lift=-0.05))
    if kind == "skeleton":
        half.add(tube([(arm[0] - 0.05, arm[1], arm[2] + 0.055, 0.065, 0.075), (arm[0] + 0.03, arm[1], arm[2] + 0.035, 0.075, 0.09), (arm[0] + 0.075, arm[1], arm[2] - 0.055, 0.068, 0.085)],
                      lambda ring, side: "rust" if side % 3 == 0 else "iron", 8, "ArmL", (0, 1, 0), caps=False))
    return soldier.add(half.both())


def arms(pose, right, left, sword_=(0, 0, 0), shield_=0.0):
    """Puts both wrists at these places. The rotation of the sword hand is in world space."""
    human.reach(pose, "R", right)
    pose.level("HandR", *sword_)
    human.reach(pose, "L", left)
    pose.turn("HandL", z=shield_)


GUARD_R, GUARD_L = Vector((-0.40, -0.22, 1.04)), Vector((0.30, -0.30, 1.14))


def stand(pose, t):
    sway = wave(t)
    pose.move("Hips", z=-0.04 + 0.006 * wave(t, 0, 2), x=0.012 * sway)
    pose.turn("Hips", z=14, x=3)
    pose.turn("Chest", x=5 + 1.5 * wave(t, 0.1, 2), z=4 * sway)
    pose.turn("Head", z=-14 + 7 * wave(t, 0.2), y=5 * wave(t, 0.1), x=-3)
    pose.turn("Jaw", x=keys(t, (0.55, 2), (0.58, 14), (0.61, 2), (0.64, 14), (0.67, 2), (0.70, 12), (0.74, 2)))
    pose.turn("Rag", x=3 * wave(t, 0.3), y=3 * sway)
    arms(pose, GUARD_R + Vector((0, 0.01, 0.02)) * sway, GUARD_L + Vector((0, 0, 0.015)) * sway, (-28 + 4 * sway, 0, 12))
    human.legs(pose, (0.14, 0, 0, 0.05), (-0.12, 0, 0, -0.05))


def walk(pose, t):
    pose.move("Hips", z=-0.085 + 0.022 * wave(t, 0.02, 2), x=0.02 * wave(t, 0.2))
    pose.turn("Hips", z=-7 * wave(t, 0.22), y=-3 * wave(t, 0.2), x=6)
    pose.turn("Chest", z=12 * wave(t, 0.22), x=5, y=3 * wave(t, 0.2))
    pose.turn("Head", z=-5 * wave(t, 0.22), x=-8 + 4 * wave(t, 0.1, 2), y=5 * wave(t, 0.1))
    pose.turn("Jaw", x=6 + 5 * wave(t, 0.1, 2))
    pose.turn("Rag", x=-10 + 14 * wave(t, 0.3, 2), z=6 * wave(t))
    swing = wave(t, 0.25)
    arms(pose, GUARD_R + Vector((0, -0.11, 0.03)) * swing, GUARD_L + Vector((0, 0.07, -0.02)) * swing, (-22 - 10 * swing, 0, 8))
    human.legs(pose, stride(t, 2.0, WALK, 0.13, 0.5, 38, 50), stride(t - 0.5, 2.0, WALK, 0.13, 0.5, 38, 50))


def slash(pose, t):
    """From over the shoulder, down across."""
    pose.move("Hips", y=keys(t, (0, 0), (0.3, 0.07), (0.48, -0.16), (0.68, -0.13), (1, 0)), z=keys(t, (0, -0.04), (0.3, -0.02), (0.5, -0.12), (1, -0.04)))
    pose.turn("Hips", z=keys(t, (0, 14), (0.3, -26), (0.5, 36), (0.68, 30), (1, 14)), x=3)
    pose.turn("Chest", z=keys(t, (0, 0), (0.3, -24), (0.5, 30), (0.68, 24), (1, 0)), x=keys(t, (0, 5), (0.3, -8), (0.5, 20), (1, 5)))
    pose.turn("Head", z=keys(t, (0, -14), (0.3, 34), (0.5, -36), (1, -14)), x=-6)
    pose.turn("Jaw", x=keys(t, (0, 2), (0.34, 26), (0.6, 16), (1, 2)))
    pose.turn("Rag", x=keys(t, (0, 0), (0.45, -20), (0.6, 14), (1, 0)))
    hand = keys(t, (0, tuple(GUARD_R)), (0.3, (-0.42, 0.16, 1.78)), (0.40, (-0.36, -0.36, 1.66)), (0.50, (0.16, -0.60, 0.98)), (0.66, (0.26, -0.46, 0.90)), (1, tuple(GUARD_R)))
    tilt = keys(t, (0, (-28, 0, 12)), (0.3, (-150, 0, 20)), (0.40, (-70, 0, 0)), (0.50, (18, 0, 42)), (0.66, (28, 0, 60)), (1, (-28, 0, 12)))
    guard = keys(t, (0, tuple(GUARD_L)), (0.3, (0.28, -0.38, 1.24)), (0.5, (0.46, 0.06, 1.10)), (1, tuple(GUARD_L)))
    arms(pose, hand, guard, tilt)
    front = keys(t, (0, 0.14), (0.34, 0.14), (0.48, 0.34), (0.74, 0.34), (0.94, 0.14))
    up = keys(t, (0.32, 0), (0.41, 0.09), (0.48, 0), (0.74, 0), (0.84, 0.06), (0.94, 0))
    human.legs(pose, (front, up, 0, 0.05), (-0.12, 0, keys(t, (0.35, 0), (0.5, 22), (0.8, 0)), -0.05))


def thrust(pose, t):
    """Pushes with the shield, then thrusts with the sword."""
    pose.move("Hips", y=keys(t, (0, 0), (0.24, -0.10), (0.42, 0.06), (0.58, -0.22), (0.72, -0.20), (1, 0)), z=keys(t, (0, -0.04), (0.58, -0.14), (1, -0.04)))
    pose.turn("Hips", z=keys(t, (0, 14), (0.24, -14), (0.42, -30), (0.58, 34), (0.72, 32), (1, 14)), x=3)
    pose.turn("Chest", z=keys(t, (0, 0), (0.24, -10), (0.42, -20), (0.58, 20), (1, 0)), x=keys(t, (0, 5), (0.58, 15), (1, 5)))
    pose.turn("Head", z=keys(t, (0, -14), (0.24, 18), (0.42, 34), (0.58, -34), (1, -14)), x=-6)
    pose.turn("Jaw", x=keys(t, (0.4, 2), (0.55, 24), (0.8, 6), (1, 2)))
    hand = keys(t, (0, tuple(GUARD_R)), (0.24, (-0.42, 0.0, 1.14)), (0.42, (-0.40, 0.20, 1.24)), (0.57, (-0.10, -0.80, 1.30)), (0.72, (-0.12, -0.74, 1.28)), (1, tuple(GUARD_R)))
    tilt = keys(t, (0, (-28, 0, 12)), (0.42, (-4, 0, 8)), (0.57, (0, 0, 0)), (0.72, (0, 0, 0)), (1, (-28, 0, 12)))
    guard = keys(t, (0, tuple(GUARD_L)), (0.24, (0.14, -0.56, 1.30)), (0.42, (0.22, -0.42, 1.24)), (0.58, (0.46, 0.02, 1.10)), (1, tuple(GUARD_L)))
    arms(pose, hand, guard, tilt)
    front = keys(t, (0, 0.14), (0.42, 0.14), (0.57, 0.42), (0.76, 0.42), (0.95, 0.14))
    up = keys(t, (0.42, 0), (0.50, 0.08), (0.57, 0), (0.76, 0), (0.86, 0.06), (0.95, 0))
    human.legs(pose, (front, up, 0, 0.05), (-0.12, 0, keys(t, (0.42, 0), (0.58, 28), (0.85, 0)), -0.05))


def hit(pose, t):
    back = keys(t, (0, 0), (0.2, 1), (1, 0))
    pose.move("Hips", y=0.11 * back, z=-0.04 - 0.05 * back)
    pose.turn("Hips", z=14 - 20 * back, x=3 - 8 * back)
    pose.turn("Chest", x=5 - 22 * back, z=-14 * back)
    pose.turn("Head", x=keys(t, (0, -3), (0.2, -26), (0.5, 12), (1, -3)), z=-14 + 30 * back, y=12 * back)
    pose.turn("Jaw", x=30 * back + 2)
    arms(pose, GUARD_R + Vector((-0.14, 0.16, 0.10)) * back, GUARD_L + Vector((0.16, 0.12, 0.12)) * back, (-28 - 40 * back, 0, 12))
    human.legs(pose, (0.14, 0, 0, 0.05), (-0.12, 0, 0, -0.05))


def die(pose, t):
    """Collapses: knees, hips, ribs, and last the skull."""
    drop = keys(t, (0, 0), (0.12, 0.05), (0.42, 1), (1, 1))
    lay = keys(t, (0.30, 0), (0.62, 1), (0.70, 0.94), (0.78, 1))
    pose.move("Hips", z=-0.04 - 0.60 * drop, y=0.10 * drop)
    pose.turn("Hips", x=3 - 10 * drop + 92 * lay, z=14 - 10 * lay)
    pose.turn("Chest", x=5 + 20 * drop - 22 * lay, z=16 * lay, y=-8 * lay)
    pose.turn("Head", x=keys(t, (0, -3), (0.3, 24), (0.62, -22), (1, -24)), z=-14 + 60 * lay, y=18 * lay)
    pose.turn("Jaw", x=keys(t, (0, 2), (0.3, 28), (1, 22)))
    pose.turn("ArmR", x=-18 * drop - 110 * lay, y=26 * drop + 20 * lay)
    pose.turn("ForearmR", x=-30 * (1 - lay), z=10 * lay)
    pose.turn("HandR", z=-35 * lay)
    pose.turn("ArmL", x=-22 * drop - 55 * lay, y=-22 * drop - 24 * lay)
    pose.turn("ForearmL", x=-40 * drop + 20 * lay)
    for side, sign in (("L", 1), ("R", -1)):
        pose.turn("Thigh" + side, x=-66 * drop + 62 * lay, y=-12 * sign * drop, z=10 * sign * lay)
        pose.turn("Shin" + side, x=112 * drop - 96 * lay * (0.75 if sign > 0 else 1))
        pose.turn("Foot" + side, x=22 * lay)
    pose.turn("Rag", x=-20 * drop)


def born(pose, t):
    """Climbs out of the ground and shakes its bones into place."""
    rise = keys(t, (0, 0), (0.60, 1), (1, 1))
    shake = keys(t, (0.55, 0), (0.68, 1), (0.86, 0)) * wave(t, 0, 11)
    pose.move("Root", z=-1.75 * (1 - rise))
    pose.move("Hips", z=-0.04)
    pose.turn("Hips", z=14, x=3)
    pose.turn("Chest", x=5 + 26 * (1 - rise), y=6 * shake)
    pose.turn("Head", x=-3 - 30 * (1 - rise), z=-14 + 16 * shake, y=8 * shake)
    pose.turn("Jaw", x=2 + 14 * abs(shake))
    reach = 1 - keys(t, (0.1, 0), (0.6, 1))
    down = Vector((0, 0, -1.75 * (1 - rise)))
    high = lambda rest, side: (rest + down).lerp(rest + down + Vector((0.05 * side, -0.12, 0.75)), reach)
    arms(pose, high(GUARD_R, -1), high(GUARD_L, 1), (-28 - 62 * reach, 0, 12))
    human.legs(pose, (0.14, -1.75 * (1 - rise), 0, 0.05), (-0.12, -1.75 * (1 - rise), 0, -0.05))


for kind in ("skeleton", "sailor", "harbour_master"):
    build.start()
    build.body(kind, shape(kind), RIG, [
        Clip("Stand", 2.6, stand), Clip("Walk", WALK, walk), Clip("Die", 1.5, die, settle=True),
        Clip("Attack01", 0.9, slash), Clip("Attack02", 1.1, thrust), Clip("Hit01", 0.5, hit), Clip("Born", 1.8, born, buried=True)])
    build.save(f"creatures/{kind}.glb")
