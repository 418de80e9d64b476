"""Stray lights: a flame with two eyes that hovers, and three sparks around it. The variant over the lake at dawn is golden."""
import math
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, wave
from shape import Shape, ball, spike, tube

HIGH = 0.95
BONES = {
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Body": ("Root", (0, 0, HIGH), (0, 0, HIGH + 0.2)),
    "Tail": ("Body", (0, 0, HIGH + 0.22), (0, 0, HIGH + 0.45)),
    "Tip": ("Tail", (0, 0, HIGH + 0.45), (0, 0, HIGH + 0.75)),
    "Ring": ("Body", (0, 0, HIGH), (0, 0, HIGH + 0.1)),
}
for name, angle in (("A", 0), ("B", 120), ("C", 240)):
    a = math.radians(angle)
    at = (math.cos(a) * 0.56, math.sin(a) * 0.56, HIGH)
    BONES["Spark" + name] = ("Ring", at, (at[0], at[1], at[2] + 0.1))
RIG = Rig(BONES, {"mingzhong": ("Body", (0, 0, HIGH)), "buff": ("Root", (0, 0, 2.1))})
WALK = 1.0


def shape(ramp):
    """Layers of light. The inner ones are brighter."""
    made = Shape()
    bones = ["Body"] * 4 + [{"Body": 0.5, "Tail": 0.5}, "Tail", "Tip", "Tip"]
    for wide, tall, light, colour in ((0.34, 1.0, -0.05, ramp), (0.25, 0.80, 0.25, ramp)):
        rings = [(0, 0, -0.34 * tall, 0), (0, 0, -0.25, wide * 0.72), (0, 0, -0.06, wide), (0, 0, 0.12, wide * 0.94), (0.03, 0.02, 0.30, wide * 0.68), (0.05, 0.04, 0.48 * tall, wide * 0.42), (-0.02, 0.06, 0.66 * tall, wide * 0.20), (0.06, 0.08, 0.86 * tall, 0)]
        shell = tube(rings, colour, 10, bones, lift=[light, light, light, light + 0.04, light + 0.10, light + 0.18, light + 0.25, light + 0.3])
        made.add(shell)
    for angle in (60, 150, 250, 330):   # small flames at its sides
        a = math.radians(angle)
        c, s = math.cos(a), math.sin(a)
        made.add(spike((c * 0.24, s * 0.24, 0.02), (c * 0.44, s * 0.44, 0.46), 0.110, ramp, 5, "Tail", (c * 0.13, s * 0.13, -0.05), 0.7, lift=(-0.05, 0.25), smooth=True))
    half = ball((0.115, -0.272, 0.115), (0.062, 0.040, 0.092), "black", 8, 5, "Body")
    half.add(ball((0.128, -0.308, 0.155), 0.022, "petal white", 5, 3, "Body", lift=0.3))
    made.add(half.both(), ball((0, -0.325, -0.02), (0.045, 0.025, 0.030), "black", 7, 4, "Body"))
    made.move(z=HIGH)
    for name in "ABC":
        made.add(ball(BONES["Spark" + name][1], 0.062, ramp, 6, 4, "Spark" + name, lift=0.35))
    return made


def hover(pose, t, bob=1.0):
    pose.move("Body", z=0.09 * wave(t) * bob)
    pose.grow("Body", 1 + 0.05 * wave(t, 0.2, 2))
    pose.turn("Tail", x=9 * wave(t, 0.1, 2), y=9 * wave(t, 0.3))
    pose.turn("Tip", x=16 * wave(t, 0, 2), y=14 * wave(t, 0.15, 2))
    for i, name in enumerate("ABC"):
        pose.move("Spark" + name, z=0.16 * wave(t, i / 3))


def stand(pose, t):
    hover(pose, t)
    pose.turn("Ring", z=360 * t)


def walk(pose, t):
    hover(pose, t, 0.5)
    pose.turn("Body", x=16)
    pose.turn("Tail", x=-34)
    pose.turn("Tip", x=-26)
    pose.turn("Ring", z=360 * t)


def dart(pose, t):
    """Contracts and turns nearly white, then shoots forward."""
    small = keys(t, (0, 0), (0.34, 1), (0.46, 1.05), (0.54, -0.7), (0.72, -0.2), (1, 0))
    pose.grow("Body", 1 - 0.42 * max(0, small) + 0.5 * max(0, -small))
    pose.move("Body", y=keys(t, (0, 0), (0.36, 0.30), (0.46, 0.34), (0.55, -0.75), (0.70, -0.60), (1, 0)), z=keys(t, (0, 0), (0.36, 0.32), (0.46, 0.34), (0.55, -0.10), (1, 0)))
    pose.turn("Body", x=keys(t, (0, 0), (0.36, -22), (0.55, 34), (1, 0)))
    pose.turn("Tail", x=keys(t, (0, 0), (0.46, 20), (0.55, -60), (1, 0)))
    pose.turn("Ring", z=360 * t + 540 * keys(t, (0, 0), (0.5, 1), (1, 1)))
    for name in "ABC":   # the sparks come close
        x, y, _ = BONES["Spark" + name][1]
        pull = 0.55 * max(0, small) - 0.7 * max(0, -small)
        pose.move("Spark" + name, x=-x * pull, y=-y * pull)


def burst(pose, t):
    """Expands and throws its sparks away."""
    big = keys(t, (0, 0), (0.42, 0.35), (0.52, 1), (0.66, 0.2), (1, 0))
    hover(pose, t)
    pose.grow("Body", 1 + 0.5 * big + 0.06 * wave(t, 0, 12) * keys(t, (0.1, 0), (0.42, 1), (0.5, 0)))
    pose.turn("Ring", z=720 * t)
    for name in "ABC":
        x, y, _ = BONES["Spark" + name][1]
        out = keys(t, (0.42, 0), (0.58, 1.6), (1, 0))
        pose.move("Spark" + name, x=x * out, y=y * out, z=-0.35 * out)


def hit(pose, t):
    back = keys(t, (0, 0), (0.2, 1), (1, 0))
    pose.move("Body", y=0.26 * back)
    pose.grow("Body", 1 - 0.28 * back)
    pose.turn("Body", x=-26 * back, y=10 * back * wave(t, 0, 4))
    pose.turn("Tail", x=44 * back)
    pose.turn("Ring", z=360 * t)


def die(pose, t):
    """Goes out, with a last spark."""
    pose.grow("Body", keys(t, (0, 1), (0.18, 1.25), (0.62, 0.16), (0.8, 0.12), (1, 0.0)))
    pose.move("Body", z=keys(t, (0, 0), (0.3, 0.2), (0.75, -0.72), (1, -0.8)))
    pose.turn("Tip", x=40 * t)
    for i, name in enumerate("ABC"):
        pose.grow("Spark" + name, keys(t, (0, 1), (0.4 + i * 0.15, 1), (0.55 + i * 0.15, 0.0)))
    pose.turn("Ring", z=400 * t)


def born(pose, t):
    pose.grow("Body", keys(t, (0, 0.0), (0.35, 0.2), (0.6, 1.35), (0.8, 0.92), (1, 1)))
    pose.move("Body", z=keys(t, (0, -0.7), (0.6, 0.1), (1, 0)))
    pose.turn("Ring", z=720 * t)


def little(clip, pose, t):
    """The same clip for the smaller body."""
    clip(pose, t)
    pose.moves = {bone: way * SMALL for bone, way in pose.moves.items()}


for kind, ramp in (("wisp", "flame"), ("wisp_dawn", "dawn")):
    build.start()
    build.body(kind, shape(ramp), RIG, [
        Clip("Stand", 2.4, stand), Clip("Walk", WALK, walk), Clip("Die", 1.2, die), Clip("Attack01", 0.9, dart), Clip("Attack02", 1.1, burst),
        Clip("Hit01", 0.5, hit), Clip("Born", 1.2, born)], shadow=0.15, rise=0.1, floor=False, light=0.6)
    build.save(f"creatures/{kind}.glb")

# The companion: a small one that hovers at the hero's shoulder, with its middle at the origin.
SMALL = 0.3
near = lambda place: tuple((v - (HIGH if i == 2 else 0)) * SMALL for i, v in enumerate(place))
build.start()
build.body("pet_wisp", shape("flame").move(z=-HIGH).scale(SMALL), Rig({name: (parent, near(head), near(tail)) for name, (parent, head, tail) in BONES.items()}, {}),
           [Clip("Stand", 2.4, lambda pose, t: little(stand, pose, t), buried=True), Clip("Walk", WALK, lambda pose, t: little(walk, pose, t), buried=True),
            Clip("Relax", 1.4, lambda pose, t: little(burst, pose, t), buried=True)], shadow=0.15, rise=0.1, floor=False, light=0.6)
build.save("creatures/pet_wisp.glb")
