"""Wings for heroes: white feathers, and the four transparent wings of a dragonfly.
The origin is between the shoulders."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from mathutils import Vector
from rig import Clip, Rig, mirrored, wave
from shape import Shape, ball, tube

BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.1)),
    "InnerL": ("Root", (0.05, 0.04, 0.02), (0.42, 0.20, 0.40)),
    "OuterL": ("InnerL", (0.42, 0.20, 0.40), (1.05, 0.28, 0.58)),
    "LowerL": ("Root", (0.05, 0.04, -0.04), (0.60, 0.20, -0.30)),
})
SHOULDER, WRIST, TIP = (Vector(v) for v in ((0.04, 0.04, 0.02), (0.42, 0.20, 0.42), (1.02, 0.30, 0.56)))


def feather(base, tip, width, ramp, bone, lift=0.0, tint=0.5):
    """A flat feather, widest beyond its middle, with a blunt end."""
    base, tip = Vector(base), Vector(tip)
    at = lambda t, w: (*(base + (tip - base) * t), width * w, width * 0.10)
    return tube([at(0, 0.35), at(0.35, 0.85), at(0.72, 1.0), at(0.93, 0.62), (*tip, 0)], ramp, 4, bone, lift=[lift - 0.15, lift, lift + 0.05, lift + 0.15, lift + 0.2], tint=tint, turn=45)


def feathers():
    half = Shape()
    half.add(tube([(*SHOULDER, 0.055), (0.20, 0.12, 0.26, 0.062), (*WRIST, 0.055), (0.72, 0.27, 0.55, 0.040), (*TIP, 0.018)], "down", 7, ["Root", "InnerL", {"InnerL": 0.5, "OuterL": 0.5}, "OuterL", "OuterL"], (0, 1, 0), lift=0.1))
    # three rows; each covers the base of the longer one below it
    for row, (share, ramp, out) in enumerate(((1.0, "quill", -0.02), (0.66, "plume", 0.015), (0.38, "down", 0.045))):
        for i in range(8):     # the outer part of the wing: from horizontal to vertical
            t = i / 7
            base = TIP.lerp(WRIST, t)
            way = Vector((1.0 - 0.92 * t, 0.10, -0.42 - 0.62 * t)).normalized()
            half.add(feather(base + Vector((0, out, 0)), base + way * (0.86 - 0.10 * t) * share + Vector((0, out * 1.5, 0)), 0.085, ramp, "OuterL", 0.05 * row, i % 3 / 2))
        for i in range(6):     # the inner part of the wing
            t = i / 5
            base = WRIST.lerp(SHOULDER, t * 0.9)
            way = Vector((0.14 - 0.16 * t, 0.10, -1)).normalized()
            half.add(feather(base + Vector((0, out, 0)), base + way * (0.76 - 0.30 * t) * share + Vector((0, out * 1.5, 0)), 0.088, ramp, "InnerL", 0.05 * row, i % 3 / 2))
    return half.both().painted({"down": "petal white", "plume": "hair white", "quill": "dawn"})


def panes():
    """Transparent, with dark veins and a light spot near the end."""
    half = Shape()
    for root, end, wide, bones in (((0.04, 0.05, 0.04), (1.22, 0.26, 0.74), 0.165, ["Root", "InnerL", {"InnerL": 0.5, "OuterL": 0.5}, "OuterL", "OuterL", "OuterL"]), ((0.04, 0.07, -0.02), (0.98, 0.32, -0.30), 0.155, ["LowerL"] * 6)):
        root, along = Vector(root), Vector(end) - Vector(root)
        across = (Vector((1, 0, 0)) - along * (along.x / along.length_squared)).normalized() * wide * (1 if end[2] > 0 else -1)
        at = lambda t, w=0.0: root + along * t + across * w
        rings = ((0, 0.16), (0.16, 0.52), (0.42, 0.88), (0.72, 1.0), (0.92, 0.66), (1, 0.1))
        half.add(tube([(*at(t), wide * w, 0.006) for t, w in rings], "pane", 4, bones, turn=45, lift=[-0.2, -0.05, 0.05, 0.15, 0.3, 0.4]))
        half.add(tube([(*at(t, -w * 0.97), 0.020 - 0.012 * t) for t, w in rings], "vein", 5, bones, (0, 1, 0)))
        half.add(tube([(*at(t, 0.12 * t), 0.013 - 0.008 * t) for t in (0, 0.3, 0.6, 0.95)], "vein", 4, [bones[0], bones[2], bones[3], bones[5]], (0, 1, 0)))
        for t in (0.30, 0.46, 0.62, 0.78):
            half.add(tube([(*at(t - 0.06, -0.84 if t > 0.35 else -0.6), 0.006), (*at(t, 0.08), 0.007), (*at(t + 0.06, 0.84 if t > 0.35 else 0.6), 0.004)], "vein", 4, bones[2 if t < 0.5 else 3], (0, 1, 0)))
        half.add(ball(at(0.87, -0.42), (0.050, 0.018, 0.040), "spark", 7, 4, bones[4], lift=0.1))
    return half.both().add(ball((0, 0.05, 0), (0.055, 0.04, 0.075), "vein", 7, 5, "Root")).painted({"pane": "slime blue", "vein": "blue cloth", "spark": "dawn"})


def beat(speed, fold, swing):
    """`fold` puts the wings back; `swing` is the angle of the beat."""
    def pose(pose, t):
        for side, sign in (("L", 1), ("R", -1)):
            pose.turn("Inner" + side, y=sign * (-swing * wave(t, 0, speed)), z=sign * fold)
            pose.turn("Outer" + side, y=sign * (-swing * 0.8 * wave(t, -0.14, speed)), z=sign * fold * 0.7)
            pose.turn("Lower" + side, y=sign * (swing * 0.7 * wave(t, -0.25, speed)), z=sign * fold)
    return pose


for kind, shape, stand, run in (("wings_feather", feathers, (3.0, beat(1, 16, 9)), (0.9, beat(1, 44, 13))), ("wings_dragonfly", panes, (2.0, beat(2, 14, 7)), (0.5, beat(3, 38, 12)))):
    build.start()
    build.body(kind, shape(), Rig(BONES, {}), [Clip("Stand", *stand, buried=True), Clip("Run", *run, buried=True)], floor=False)
    build.save(f"creatures/{kind}.glb")
