"""The elder of the meadow village: bent, kind, with a beard down to his belt and a lantern on his staff."""
import math
import os
import random
import sys

from mathutils import Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import human
from rig import Clip, Rig, keys, wave
from shape import Shape, box, spike, tube

WRIST = (0.40, -0.10, 0.98)
BONES = human.bones(lean=0.10, shoulder=(0.20, 0.0, 1.44), elbow=(0.33, 0.06, 1.20), wrist=WRIST)
STAFF = (-0.46, -0.26)   # where it stands
BONES["Staff"] = ("Root", (*STAFF, 0), (*STAFF, 1.0))
BONES["Lantern"] = ("Staff", (STAFF[0], STAFF[1] - 0.20, 1.88), (STAFF[0], STAFF[1] - 0.20, 1.70))
BONES["Beard"] = ("Head", (0, -0.17, 1.60), (0, -0.22, 1.20))
RIG = Rig(BONES, {"mingzhong": ("Chest", (0, -0.05, 1.25)), "buff": ("Root", (0, -0.08, 2.25))})


def robe():
    """Falls in folds that open toward the hem."""
    cloth = Shape()
    mix = lambda share: {"Chest": share, "Hips": 1 - share}
    rings = [(0, 0.02, 0.05, 0.35, 0.33, 0.33), (0, 0.02, 0.13, 0.335, 0.32, 0.32), (0, 0.01, 0.50, 0.27, 0.25, 0.25), (0, 0, 0.92, 0.205, 0.18, 0.17),
             (0, 0, 1.02, 0.195, 0.17, 0.16), (0, 0.005, 1.18, 0.215, 0.19, 0.16), (0, -0.01, 1.34, 0.215, 0.20, 0.15), (0, -0.03, 1.47, 0.16, 0.16, 0.12),
             (0, -0.06, 1.56, 0.085, 0.09, 0.08)]
    colour = lambda ring, side: "moss trim" if ring == 0 else "leather" if ring == 3 else "canvas cream" if side in (9, 10) and ring < 7 else "moss robe"
    body = tube(rings, colour, 14, ["Hips"] * 4 + [mix(0.2), mix(0.7), "Chest", "Chest", {"Chest": 0.5, "Neck": 0.5}], power=2.2, turn=13)
    for i, p in enumerate(body.points):
        fold = max(0, 0.9 - p.z) * 0.085 * (1 if i % 2 else -0.4)
        p.x *= 1 + fold / 0.3
        p.y *= 1 + fold / 0.3
        body.lifts[i] = -0.10 if p.z < 0.6 and i % 2 == 0 else 0.04
    cloth.add(body)
    # a short cape over the shoulders
    cape = tube([(0, 0.0, 1.20, 0.30, 0.235, 0.19), (0, 0.0, 1.25, 0.29, 0.23, 0.185), (0, -0.01, 1.42, 0.235, 0.205, 0.155), (0, -0.04, 1.53, 0.125, 0.125, 0.10),
                 (0, -0.07, 1.60, 0.10, 0.105, 0.09)],
                lambda ring, side: "moss trim" if ring == 0 else "teal cloth", 14, ["Chest"] * 4 + ["Neck"], power=2.2, caps=False)
    for i, p in enumerate(cape.points[:28]):
        p.z += 0.03 if i % 2 else -0.02
    return cloth.add(cape)


def head():
    old = Shape()
    at = (0, -0.10, 1.56)
    old.add(human.face(at, "skin weathered", brow="hair white", old=True, nose=1.5))
    dice = random.Random(2)
    hair = Shape()
    # a wreath of hair round a bald crown
    for i in range(11):
        a = math.radians(-20 + 220 * i / 10)
        x, y = math.cos(a) * 0.105, 0.02 + math.sin(a) * 0.125
        hair.add(spike((x * 0.92, y * 0.92, 0.215), (x * 1.35, y * 1.3 + 0.02, 0.04 + dice.uniform(-0.03, 0.03)), 0.045, "hair white", 4, None,
                       (x * 0.25, y * 0.22, 0.03), 0.8, tint=dice.random()))
    for side in (1, -1):
        hair.add(spike((side * 0.02, -0.118, 0.195), (side * 0.115, -0.125, 0.215), 0.020, "hair white", 4, None, (0, -0.015, 0.012)))
        hair.add(spike((side * 0.005, -0.122, 0.078), (side * 0.13, -0.12, 0.010), 0.024, "hair white", 4, None, (side * 0.01, -0.035, 0.012)))
    old.add(hair.move(*at).bound("Head"))
    beard = Shape()
    for x, long, wide in ((0, 0.52, 0.072), (0.045, 0.42, 0.055), (-0.045, 0.44, 0.055), (0.082, 0.26, 0.04), (-0.082, 0.27, 0.04)):
        tip = (x * 0.55, -0.125, 0.06 - long)
        beard.add(tube([(x, -0.070 + abs(x) * 0.5, 0.055 + abs(x) * 0.5, wide * 0.7), (x * 1.25, -0.105, -0.04, wide, 0.05), (x * 1.1, -0.14, 0.06 - long * 0.6, wide * 0.75, 0.04),
                        (*tip, 0)], "hair white", 6, None, tint=dice.random(), lift=[0.05, 0.1, 0.05, -0.05]))
    beard.move(*at)
    beard.bones = [{"Beard": min(1, max(0, (1.60 - p.z) / 0.2)), "Head": 1 - min(1, max(0, (1.60 - p.z) / 0.2))} for p in beard.points]
    return old.add(beard)


def staff():
    x, y = STAFF
    wood = tube([(x, y, 0.0, 0.022), (x + 0.012, y, 0.5, 0.024), (x - 0.01, y, 1.1, 0.026), (x, y, 1.72, 0.030), (x, y + 0.03, 1.92, 0.034),
                 (x, y - 0.04, 2.06, 0.034), (x, y - 0.15, 2.07, 0.028), (x, y - 0.21, 1.97, 0.018)], "bark", 6, "Staff", tint=0.8, lift=0.1)
    wood.add(spike((x, y + 0.02, 1.80), (x + 0.10, y + 0.05, 1.92), 0.016, "bark", 4, "Staff"),
             spike((x + 0.09, y + 0.045, 1.90), (x + 0.17, y + 0.05, 1.97), 0.03, "oak leaf", 4, "Staff", thin=0.3, lift=(0.2, 0.3)))
    light = Shape()
    light.add(box((0, 0, 0), (0.105, 0.105, 0.13), "window", 1.0, lift=0.35))
    light.add(tube([(0, 0, 0.06, 0.085), (0, 0, 0.12, 0.03), (0, 0, 0.17, 0.010)], "iron", 4, turn=0, smooth=False))
    light.add(box((0, 0, -0.075), (0.13, 0.13, 0.025), "iron"))
    for a in (-1, 1):
        for b in (-1, 1):
            light.add(box((a * 0.053, b * 0.053, 0), (0.018, 0.018, 0.14), "iron"))
    return wood.add(light.move(x, y - 0.21, 1.78).bound("Lantern"))


def shape():
    elder = robe().add(head(), staff())
    left = Shape()
    a, b, c = BONES["ArmL"][1], BONES["ForearmL"][1], BONES["HandL"][1]
    # wide sleeves, open at the wrist
    left.add(tube([(a[0] - 0.05, a[1], a[2] + 0.03, 0.07, 0.08), (a[0] + 0.02, a[1] + 0.01, a[2] - 0.05, 0.085, 0.09), (*b, 0.08, 0.085),
                   (c[0] - 0.02, c[1] + 0.04, c[2] + 0.08, 0.10, 0.11, 0.12), (c[0], c[1] + 0.02, c[2] + 0.035, 0.11, 0.10, 0.15)],
                  lambda ring, side: "moss trim" if ring == 3 else "moss robe", 8, ["ArmL", "ArmL", {"ArmL": 0.5, "ForearmL": 0.5}, "ForearmL", "ForearmL"]))
    left.add(human.hand(c, "skin weathered", 1.05, curl=1.0))
    left.add(human.shoe(BONES["FootL"][1], "leather"))
    return elder.add(left.both())


def hold(pose, height=1.16):
    """The right hand on the staff, wherever the staff is."""
    spot = pose.place("Staff")
    human.reach(pose, "R", spot @ Vector((STAFF[0] + 0.035, STAFF[1] + 0.05, height + 0.08)))
    pose.level("HandR", x=-18, y=12)


def stand(pose, t):
    breath = wave(t)
    pose.turn("Chest", x=1.2 * breath)
    pose.move("Chest", z=0.004 * breath)
    pose.turn("Hips", z=1.5 * wave(t, 0.25))
    pose.turn("Head", x=3 - 1.5 * breath, z=4 * wave(t, 0.15), y=2 * wave(t, 0.3))
    pose.turn("Beard", x=2 * wave(t, 0.35), y=2 * wave(t, 0.1))
    pose.turn("Staff", y=0.6 * wave(t, 0.2))
    pose.turn("Lantern", x=4 * wave(t, 0.1), y=5 * wave(t, 0.35))
    pose.turn("ArmL", y=2 * breath)
    hold(pose)


def relax(pose, t):
    """Strokes his beard, nods, and knocks on the ground with the staff."""
    stroke = keys(t, (0.03, 0), (0.2, 1), (0.55, 1), (0.68, 0))
    pull = keys(t, (0.2, 0), (0.32, 1), (0.36, 0), (0.50, 1), (0.55, 0.8), (0.68, 0))
    knock = keys(t, (0.64, 0), (0.73, 1), (0.78, 0), (0.84, 0.55), (0.89, 0))
    pose.turn("Chest", x=3 * stroke - 3 * knock)
    pose.turn("Head", x=3 + 6 * stroke - 10 * knock + 4 * wave(t, 0, 3) * stroke, z=10 * stroke, y=5 * stroke)
    pose.turn("Beard", x=-4 * pull, y=5 * pull)
    pose.move("Staff", z=0.16 * knock, y=-0.03 * knock)
    pose.turn("Lantern", x=16 * wave(t, 0, 4) * keys(t, (0.68, 0), (0.78, 1), (1, 0)), y=3 * wave(t))
    hold(pose)
    rest = pose.place("Chest") @ Vector(WRIST)
    chin = Vector((0.115, -0.36, 1.47 - 0.17 * pull))
    human.reach(pose, "L", rest.lerp(chin, stroke))
    pose.turn("HandL", x=-100 * stroke, y=40 * stroke)


build.start()
build.body("villager", shape(), RIG, [Clip("Stand", 3.2, stand), Clip("Relax", 4.0, relax)])
build.save("villagers/villager.glb")
