"""The shopkeeper: broad, rosy, sleeves rolled up, with a basket of apples on her hip and a purse that never closes."""
import os
import sys

from mathutils import Quaternion, Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import human
from rig import Clip, Rig, keys, wave
from shape import Shape, ball, spike, tube

WRIST = (0.46, -0.06, 0.94)
BONES = human.bones(hips=0.94, chest=1.22, neck=1.47, head=1.53, shoulder=(0.23, 0.01, 1.39), elbow=(0.39, 0.06, 1.16), wrist=WRIST, ankle=0.09)
BONES["Basket"] = ("Hips", (0.44, -0.16, 1.0), (0.44, -0.16, 1.2))
RIG = Rig(BONES, {"mingzhong": ("Chest", (0, -0.05, 1.20)), "buff": ("Root", (0, 0, 2.15))})


def dress():
    mix = lambda share: {"Chest": share, "Hips": 1 - share}

    def colour(ring, side):
        front = side in (9, 10, 11)
        if ring == 0:
            return "gold"
        if ring < 5:
            return "linen" if front and ring > 1 else "wine cloth"
        if ring == 5:
            return "leather"
        return "linen" if front and ring < 8 else "teal cloth"
    rings = [(0, 0.03, 0.10, 0.40, 0.38, 0.37), (0, 0.03, 0.15, 0.395, 0.375, 0.365), (0, 0.02, 0.28, 0.385, 0.365, 0.365), (0, 0.01, 0.60, 0.36, 0.33, 0.345),
             (0, 0.01, 0.86, 0.325, 0.29, 0.31), (0, 0, 1.00, 0.265, 0.22, 0.25), (0, 0, 1.05, 0.262, 0.215, 0.245), (0, -0.01, 1.20, 0.268, 0.20, 0.27),
             (0, 0, 1.33, 0.255, 0.18, 0.225), (0, 0.01, 1.43, 0.17, 0.12, 0.115), (0, 0.01, 1.475, 0.10, 0.09, 0.085)]
    body = tube(rings, colour, 14, ["Hips"] * 5 + [mix(0.2), mix(0.3), "Chest", "Chest", "Chest", {"Chest": 0.5, "Neck": 0.5}], power=2.15, turn=0)
    for i, p in enumerate(body.points):
        if p.z < 0.7 and i % 2 and not (p.y < -0.25 and p.z > 0.2):
            p.x, p.y = p.x * 0.93, p.y * 0.93
            body.lifts[i] = -0.12
    body.add(tube([(0, 0.005, 1.44, 0.085), (0, -0.005, 1.56, 0.072)], "skin", 8, "Neck", caps=False))
    # bow of the apron, purse with its coins
    for side in (1, -1):
        body.add(tube([(0, 0.225, 1.02, 0.02), (side * 0.09, 0.26, 1.06, 0.05, 0.02), (side * 0.15, 0.25, 1.02, 0)], "linen", 4, "Hips", right=(0, 0, 1)))
        body.add(spike((side * 0.01, 0.235, 1.02), (side * 0.08, 0.34, 0.78), 0.035, "linen", 4, "Hips", thin=0.4))
    body.add(ball((-0.235, -0.205, 0.92), (0.07, 0.055, 0.075), "leather", 7, 5, "Hips", lift=0.1))
    for x, y, z in ((-0.25, -0.21, 0.985), (-0.21, -0.225, 0.99), (-0.23, -0.185, 1.0)):
        body.add(ball((x, y, z), (0.026, 0.026, 0.012), "gold", 6, 3, "Hips", lift=0.3))
    return body


def head():
    woman = Shape()
    woman.add(human.face((0, 0, 0), "skin", eye="teal cloth", wide=1.14, nose=0.8, smile=0.016))
    woman.add(ball((0, -0.055, 0.008), (0.055, 0.045, 0.028), "skin", 7, 4))   # second chin
    # hair swept to the sides under a knotted scarf
    for side in (1, -1):
        woman.add(tube([(side * 0.005, -0.098, 0.245, 0.03, 0.02), (side * 0.065, -0.088, 0.228, 0.045, 0.022), (side * 0.112, -0.03, 0.165, 0.035, 0.022),
                        (side * 0.118, 0.0, 0.09, 0)], "hair chestnut", 5, right=(0, 0, 1), lift=0.1))
        woman.add(spike((side * 0.02, 0.14, 0.10), (side * 0.10, 0.20, -0.02), 0.04, "canvas red", 4, thin=0.4, lift=(-0.25, -0.1)))
        woman.add(ball((side * 0.121, 0.0, 0.088), 0.014, "gold", 5, 4, lift=0.25))
    woman.add(tube([(0, 0.010, 0.055, 0.075, 0.125, 0), (0, 0.012, 0.15, 0.120, 0.142, 0.04), (0, 0.012, 0.215, 0.118, 0.138, 0.095), (0, 0.014, 0.272, 0.085, 0.105, 0.088),
                    (0, 0.02, 0.302, 0)], "canvas red", 12, lift=-0.28))
    woman.add(tube([(0, 0.012, 0.205, 0.124, 0.144, 0.105), (0, 0.012, 0.235, 0.120, 0.138, 0.108)], "canvas cream", 12, caps=False, lift=0.1))
    woman.add(ball((0, 0.155, 0.10), (0.055, 0.045, 0.05), "hair chestnut", 7, 5))
    return woman.scale(1.14).move(0, -0.005, 1.49).bound("Head")


def basket():
    crate = tube([(0, 0, -0.12, 0.12, 0.10), (0, 0, 0.0, 0.17, 0.14), (0, 0, 0.035, 0.185, 0.155), (0, 0, 0.055, 0.175, 0.145), (0, 0, 0.02, 0.15, 0.12)],
                 lambda ring, side: "rope" if ring > 1 else "hay", 10, smooth=False)
    for i, (x, y, z, ramp) in enumerate(((-0.07, -0.04, 0.05, "petal red"), (0.03, -0.07, 0.055, "petal red"), (0.09, 0.01, 0.05, "fruit green"),
                                         (0.0, 0.04, 0.06, "petal red"), (-0.09, 0.05, 0.045, "fruit green"), (0.02, -0.01, 0.115, "petal red"))):
        crate.add(ball((x, y, z), 0.055, ramp, 7, 5, lift=0.05), spike((x, y, z + 0.045), (x + 0.01, y, z + 0.08), 0.008, "bark"))
    return crate.move(0.42, -0.19, 1.03).bound("Basket")


def shape():
    woman = dress().add(head(), basket())
    left = Shape()
    a, b, c = BONES["ArmL"][1], BONES["ForearmL"][1], BONES["HandL"][1]
    bend = {"ArmL": 0.5, "ForearmL": 0.5}
    left.add(tube([(a[0] - 0.07, a[1], a[2] + 0.01, 0.07, 0.08), (a[0] + 0.01, a[1], a[2] - 0.01, 0.105, 0.115), (a[0] + 0.09, a[1] + 0.03, a[2] - 0.12, 0.115, 0.115),
                   (b[0] - 0.02, b[1] - 0.005, b[2] + 0.04, 0.075, 0.08)], "linen", 8, ["Chest", "ArmL", "ArmL", "ArmL"]))
    left.add(tube([(b[0] - 0.04, b[1] - 0.01, b[2] + 0.06, 0.055, 0.06), (*b, 0.058, 0.06), ((b[0] + c[0]) / 2, (b[1] + c[1]) / 2, (b[2] + c[2]) / 2, 0.055, 0.056),
                   (c[0], c[1], c[2] + 0.01, 0.034, 0.036)], "skin", 8, ["ArmL", bend, "ForearmL", "ForearmL"]))
    left.add(human.hand(c, "skin", 1.0, curl=0.5))
    left.add(human.shoe(BONES["FootL"][1], "leather"))
    return woman.add(left.both())


def carry(pose):
    """The left arm lies round the basket."""
    spot = pose.place("Basket")
    human.reach(pose, "L", spot @ Vector((0.50, -0.30, 1.08)))
    pose.level("HandL", x=-80, z=60)


def hip(pose, share=1.0):
    """The right hand on her hip."""
    rest = pose.place("Chest") @ Vector((-WRIST[0], WRIST[1], WRIST[2]))
    human.reach(pose, "R", rest.lerp(pose.place("Hips") @ Vector((-0.37, -0.06, 1.07)), share))
    pose.turn("HandR", y=50 * share, x=-20 * share)


def stand(pose, t):
    breath = wave(t)
    pose.move("Hips", x=0.012 * wave(t, 0.1), z=-0.004 - 0.003 * breath)
    pose.turn("Hips", y=1.6 * wave(t, 0.1))
    pose.turn("Chest", x=-1 + 1.4 * breath, y=-1.8 * wave(t, 0.1))
    pose.turn("Head", z=7 * wave(t, 0.2), y=2.5 * wave(t, 0.05), x=1.5 * wave(t, 0.4))
    pose.turn("Basket", y=1.5 * wave(t, 0.2))
    carry(pose)
    hip(pose)


def relax(pose, t):
    """Waves a customer in and laughs."""
    up = keys(t, (0.04, 0), (0.2, 1), (0.62, 1), (0.82, 0))
    laugh = keys(t, (0.45, 0), (0.58, 1), (0.78, 1), (0.92, 0)) * (0.5 + 0.5 * wave(t, 0, 8))
    pose.move("Hips", x=-0.02 * up, z=-0.012 * laugh)
    pose.turn("Chest", x=-4 * up + 3 * laugh, y=-3 * up, z=-6 * up)
    pose.turn("Head", x=-7 * laugh + 2 * up, y=6 * up, z=-8 * up)
    pose.turn("Basket", y=4 * laugh)
    carry(pose)
    hip(pose)
    rested = pose.place("Chest").inverted() @ pose.place("HandR") @ Vector((-WRIST[0], WRIST[1], WRIST[2]))
    high = Vector((-0.50 - 0.07 * wave(t, 0, 6), -0.26, 1.60))
    human.reach(pose, "R", pose.place("Chest") @ rested.lerp(high, up))
    pose.turns["HandR"] = Quaternion()
    pose.turn("HandR", y=50 * (1 - up), x=-20 * (1 - up) - 15 * up)
    pose.turn("HandR", z=18 * wave(t, 0.1, 6) * up)


build.start()
build.body("merchant", shape(), RIG, [Clip("Stand", 3.0, stand), Clip("Relax", 3.2, relax)])
build.save("villagers/merchant.glb")
