"""The golem of the cave, three metres of boulders with moss and a small tree.
The mossling is a third as tall, with warmer colours."""
import math
import os
import random
import sys

from mathutils import Vector

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import human
from plants import blades, crown
from rig import Clip, Rig, keys, stride, wave
from shape import Shape, boulder, box, spike, tube

WRIST = (1.16, -0.14, 0.98)
BONES = human.bones(hips=1.22, chest=1.95, neck=2.28, head=2.32, shoulder=(0.82, 0.02, 2.16), elbow=(1.10, 0.10, 1.52), wrist=WRIST, hip=0.40, knee=0.68, ankle=0.24, lean=0.28)
BONES["FootL"] = ("ShinL", BONES["FootL"][1], (0.44, -0.34, 0.02))
BONES["FootR"] = ("ShinR", BONES["FootR"][1], (-0.44, -0.34, 0.02))
BONES["Jaw"] = ("Head", (0, -0.30, 2.36), (0, -0.60, 2.30))
RIG = Rig(BONES, {"mingzhong": ("Chest", (0, -0.1, 1.75)), "buff": ("Root", (0, -0.1, 3.5))})
WALK = 1.0


def stone(center, size, bone, seed, ramp="golem", detail=0, cuts=7, top=None, lift=0.0, tilt=(0, 0, 0)):
    size = tuple(s * 1.13 for s in size)
    made = boulder((0, 0, 0), size, ramp, seed, cuts, detail, lift, top)
    return made.turn(*tilt).move(*center).bound(bone)


def shape():
    golem = Shape()
    golem.add(stone((0, 0.02, 1.90), (0.80, 0.58, 0.60), "Chest", 3, detail=1, cuts=10, tilt=(-8, 0, 0)))
    golem.add(stone((0, 0.14, 2.22), (0.62, 0.48, 0.30), "Chest", 9, top="moss", cuts=8))
    golem.add(stone((0, 0.0, 1.36), (0.47, 0.38, 0.30), "Hips", 5, cuts=8))
    golem.add(stone((0, -0.02, 1.12), (0.54, 0.40, 0.26), "Hips", 6, cuts=8, lift=-0.05))
    # the heart: a crystal that shines through a crack
    golem.add(tube([(0, -0.50, 1.94, 0.20, 0.25), (0, -0.60, 1.95, 0.12, 0.16), (0, -0.63, 1.95, 0)], "rune", 6, "Chest", smooth=False, lift=[-0.15, 0.25, 0.4]))
    for a in range(0, 360, 60):
        c, s = math.cos(math.radians(a + 15)), math.sin(math.radians(a + 15))
        golem.add(spike((c * 0.20, -0.50, 1.94 + s * 0.25), (c * 0.36, -0.46, 1.94 + s * 0.44), 0.055, "golem", 4, "Chest", thin=0.8, lift=(0.15, 0.1)))

    head = boulder((0, -0.34, 2.52), (0.30, 0.30, 0.27), "golem", 12, 8, 1, 0.05, "moss")
    head.add(box((0, -0.615, 2.60), (0.50, 0.16, 0.11), "golem", 0.85, lift=0.12))
    head.bound("Head")
    golem.add(head, stone((0, -0.46, 2.30), (0.25, 0.20, 0.12), "Jaw", 14, lift=0.0))
    half = Shape()
    half.add(box((0.115, -0.64, 2.510), (0.125, 0.05, 0.062), "rune", bones="Head", lift=0.55))
    half.add(spike((0.20, -0.56, 2.35), (0.23, -0.66, 2.50), 0.045, "ivory", 4, "Jaw", lift=(0, 0.1)))

    # arms grow heavier toward the fist
    a, b, c = BONES["ArmL"][1], BONES["ForearmL"][1], BONES["HandL"][1]
    half.add(stone((a[0] + 0.06, a[1], a[2] + 0.04), (0.38, 0.40, 0.35), "ArmL", 21, detail=1, cuts=8, top="moss"))
    half.add(stone(((a[0] + b[0]) / 2 + 0.06, (a[1] + b[1]) / 2, (a[2] + b[2]) / 2 - 0.08), (0.22, 0.23, 0.30), "ArmL", 22, lift=-0.04))
    half.add(stone((b[0] + 0.03, b[1] - 0.07, b[2] - 0.20), (0.29, 0.30, 0.36), "ForearmL", 23, cuts=8))
    for z in (-0.02, -0.16):
        half.add(box((b[0] + 0.27, b[1] - 0.10, b[2] + z - 0.12), (0.08, 0.16 - abs(z), 0.055), "rune", bones="ForearmL", lift=0.35))
    half.add(stone((c[0] + 0.02, c[1] - 0.02, c[2] - 0.12), (0.36, 0.38, 0.33), "HandL", 24, detail=1, cuts=9))
    for i in range(3):
        half.add(stone((c[0] - 0.06, c[1] - 0.24 + i * 0.20, c[2] - 0.40), (0.14, 0.12, 0.13), "HandL", 30 + i, cuts=5))
    thigh, shin, foot = BONES["ThighL"][1], BONES["ShinL"][1], BONES["FootL"][1]
    half.add(stone((thigh[0], thigh[1], (thigh[2] + shin[2]) / 2 + 0.06), (0.27, 0.28, 0.34), "ThighL", 25, lift=-0.03))
    half.add(stone((shin[0], shin[1] + 0.01, (shin[2] + foot[2]) / 2 + 0.0), (0.30, 0.31, 0.30), "ShinL", 26, cuts=8))
    half.add(stone((foot[0] + 0.01, foot[1] - 0.10, 0.15), (0.31, 0.42, 0.165), "FootL", 27, cuts=6, lift=0.02))
    golem.add(half.both())

    # one shoulder is taller and has a tree on it
    golem.add(stone((-0.86, 0.10, 2.52), (0.24, 0.26, 0.28), "ArmR", 41, top="moss", tilt=(0, -20, 0)), stone((-1.10, 0.02, 2.34), (0.18, 0.19, 0.20), "ArmR", 42, tilt=(0, -40, 0)))
    dice = random.Random(4)
    tree = tube([(0.80, 0.06, 2.44, 0.045), (0.84, 0.07, 2.66, 0.035), (0.79, 0.05, 2.86, 0.022)], "bark", 5, lift=0.1)
    tree.add(crown(dice, (0.79, 0.05, 2.98), 0.25, "oak leaf", 0.12, lift=0.05), crown(dice, (0.93, 0.04, 2.80), 0.14, "oak leaf", 0.09, lift=0.05))
    blades(tree, dice, 0.95, -0.10, 2.46, "grass", 5, 0.2), blades(tree, dice, 0.66, 0.16, 2.46, "grass", 4, 0.18)
    return golem.add(tree.bound("ArmL"))


REST_L = Vector((1.14, -0.22, 1.02))
REST_R = Vector((-1.14, -0.22, 1.02))


def arms(pose, left, right):
    human.reach(pose, "L", left)
    human.reach(pose, "R", right)


def stand(pose, t):
    breath = wave(t)
    pose.move("Hips", z=-0.05 + 0.012 * breath)
    pose.turn("Chest", x=4 + 1.6 * breath, z=2 * wave(t, 0.2))
    pose.turn("Head", x=2 - 2 * breath, z=9 * wave(t, 0.15))
    pose.turn("Jaw", x=3 + 3 * breath)
    lift = Vector((0, 0, 0.025 * breath))
    arms(pose, REST_L + lift, REST_R + lift)
    human.legs(pose)


def walk(pose, t):
    pose.move("Hips", z=-0.12 + 0.05 * wave(t, -0.02, 2), x=0.07 * wave(t, 0.02))
    pose.turn("Hips", z=-9 * wave(t, 0.24), y=-4 * wave(t, 0.02), x=5)
    pose.turn("Chest", z=16 * wave(t, 0.24), x=7, y=4 * wave(t, 0.02))
    pose.turn("Head", z=-9 * wave(t, 0.24), x=-8 + 4 * wave(t, 0.1, 2))
    swing = wave(t, 0.24)
    arms(pose, REST_L + Vector((0, 0.36 * swing, 0.10 * abs(swing))), REST_R + Vector((0, -0.36 * swing, 0.10 * abs(swing))))
    human.legs(pose, stride(t, 2.0, WALK, 0.24, 0.52, 30, 30), stride(t - 0.5, 2.0, WALK, 0.24, 0.52, 30, 30))


def smash(pose, t):
    """Raises both fists and hits the ground."""
    up = keys(t, (0, 0), (0.38, 1), (0.46, 1), (0.58, 0), (1, 0))
    down = keys(t, (0.46, 0), (0.58, 1), (0.74, 1), (1, 0))
    pose.move("Hips", z=-0.05 + 0.03 * up - 0.24 * down, y=0.10 * up - 0.10 * down)
    pose.turn("Hips", x=-8 * up + 16 * down)
    pose.turn("Chest", x=4 - 20 * up + 36 * down)
    pose.turn("Head", x=-10 * up - 24 * down)
    pose.turn("Jaw", x=3 + 26 * up + 12 * down)
    path = lambda s: keys(t, (0, (1.14 * s, -0.22, 1.02)), (0.20, (1.25 * s, -0.40, 1.70)), (0.38, (0.42 * s, -0.02, 3.00)), (0.46, (0.42 * s, -0.05, 3.02)), (0.52, (0.42 * s, -1.05, 2.10)), (0.58, (0.42 * s, -1.28, 0.62)),
                            (0.74, (0.42 * s, -1.26, 0.62)), (1, (1.14 * s, -0.22, 1.02)))
    arms(pose, path(1), path(-1))
    human.legs(pose, (0.05 * down, 0, 0, 0.10 * down), (0.05 * down, 0, 0, -0.10 * down))


def sweep(pose, t):
    """A wide swing of the right arm, slow at first."""
    turn = keys(t, (0, 0), (0.36, -1), (0.58, 1), (0.72, 0.9), (1, 0))
    pose.move("Hips", z=-0.10, y=keys(t, (0, 0), (0.36, 0.08), (0.58, -0.26), (0.75, -0.24), (1, 0)))
    pose.turn("Hips", z=22 * turn, x=5)
    pose.turn("Chest", z=34 * turn, x=keys(t, (0, 4), (0.36, -2), (0.58, 16), (1, 4)), y=-6 * turn)
    pose.turn("Head", z=-46 * turn, x=-6)
    pose.turn("Jaw", x=keys(t, (0, 3), (0.45, 30), (0.8, 6), (1, 3)))
    right = keys(t, (0, tuple(REST_R)), (0.36, (-1.30, 0.82, 1.62)), (0.47, (-1.42, -0.80, 1.50)), (0.57, (0.05, -1.42, 1.42)), (0.72, (0.40, -1.20, 1.20)), (1, tuple(REST_R)))
    left = keys(t, (0, tuple(REST_L)), (0.36, (0.92, -0.85, 1.45)), (0.58, (1.32, 0.62, 1.30)), (1, tuple(REST_L)))
    arms(pose, left, right)
    front = keys(t, (0.36, 0), (0.56, 0.34), (0.78, 0.34), (0.97, 0))
    up = keys(t, (0.36, 0), (0.46, 0.18), (0.56, 0), (0.78, 0), (0.88, 0.12), (0.97, 0))
    human.legs(pose, (0, 0, 0, 0.05), (front, up, 0, -0.05))


def hit(pose, t):
    """Moves only a little."""
    back = keys(t, (0, 0), (0.22, 1), (1, 0))
    pose.move("Hips", y=0.08 * back, z=-0.05 - 0.04 * back)
    pose.turn("Chest", x=4 - 11 * back, z=12 * back)
    pose.turn("Head", x=-12 * back, z=16 * back)
    pose.turn("Jaw", x=3 + 18 * back)
    arms(pose, REST_L + Vector((0.10, 0.16, 0.12)) * back, REST_R + Vector((-0.06, -0.10, 0.10)) * back)
    human.legs(pose)


def die(pose, t):
    """The knees give way. It falls on its back and becomes a heap of stones."""
    sink = keys(t, (0, 0), (0.08, 0), (0.34, 1), (1, 1))
    fall = keys(t, (0.42, 0), (0.68, 1), (0.73, 0.96), (0.78, 1))
    pose.move("Hips", z=-0.05 - 0.30 * sink - 0.50 * fall, y=0.15 * sink + 0.85 * fall)
    pose.turn("Hips", x=10 * sink - 84 * fall)
    pose.turn("Chest", x=4 + 14 * sink - 20 * fall, z=10 * wave(t, 0, 2) * (sink - fall))
    pose.turn("Head", x=keys(t, (0, 0), (0.2, -20), (0.4, 24), (0.66, 20), (0.74, -26), (1, -22)), z=26 * fall)
    pose.turn("Jaw", x=keys(t, (0, 3), (0.2, 30), (1, 10)))
    for side, sign in (("L", 1), ("R", -1)):
        pose.turn("Thigh" + side, x=-42 * sink + 28 * fall, y=-8 * sign * sink)
        pose.turn("Shin" + side, x=64 * sink - 62 * fall)
        pose.turn("Foot" + side, x=-22 * sink + 30 * fall)
        pose.turn("Arm" + side, x=-14 * sink + 40 * fall, y=-22 * sign * sink - (44 if sign > 0 else 26) * sign * fall)
        pose.turn("Forearm" + side, x=-16 * sink - 8 * fall)


def born(pose, t):
    """The heap of stones becomes a golem again."""
    up = keys(t, (0, 0), (0.15, 0.04), (0.62, 1), (1, 1))
    roar = keys(t, (0.60, 0), (0.74, 1), (0.88, 1), (1, 0))
    pose.move("Hips", z=-0.05 - 0.56 * (1 - up), y=0.15 * (1 - up))
    pose.turn("Hips", x=34 * (1 - up) - 5 * roar)
    pose.turn("Chest", x=4 + 40 * (1 - up) - 14 * roar, z=3 * wave(t, 0, 7) * (1 - up))
    pose.turn("Head", x=36 * (1 - up) - 16 * roar, z=6 * wave(t, 0, 5) * roar)
    pose.turn("Jaw", x=3 + 30 * roar)
    low = lambda s: Vector((0.85 * s, -0.85, 0.46))
    wide = lambda s: Vector((1.62 * s, -0.30, 1.62))
    arms(pose, low(1).lerp(REST_L, up).lerp(wide(1), roar), low(-1).lerp(REST_R, up).lerp(wide(-1), roar))
    human.legs(pose, (0, 0, 0, 0.08 * (1 - up)), (0, 0, 0, -0.08 * (1 - up)))


def wave_hello(pose, t):
    """Waves with the whole arm and loses its balance for a moment."""
    up = keys(t, (0, 0), (0.2, 1), (0.75, 1), (0.95, 0))
    pose.move("Hips", z=-0.05 - 0.05 * abs(wave(t, 0, 3)) * up, x=0.06 * up)
    pose.turn("Hips", y=-7 * up)
    pose.turn("Chest", x=4 - 8 * up, y=-8 * up + 4 * up * wave(t, 0, 3))
    pose.turn("Head", x=-8 * up, y=12 * up, z=6 * wave(t, 0, 3) * up)
    pose.turn("Jaw", x=3 + 22 * up)
    high = Vector((-1.35 - 0.34 * wave(t, 0, 3), -0.25, 3.0))
    arms(pose, REST_L, REST_R.lerp(high, up))
    human.legs(pose)


build.start()
build.body("golem", shape(), RIG, [
    Clip("Stand", 3.6, stand), Clip("Walk", WALK, walk), Clip("Die", 2.4, die, settle=True),
    Clip("Attack01", 1.5, smash), Clip("Attack02", 1.4, sweep), Clip("Hit01", 0.6, hit), Clip("Born", 2.8, born)], sharp=32)
build.save("creatures/golem.glb")

# The dead golem: `golem_fallen`.
build.start()
build.body("golem_fallen", shape(), RIG, [Clip("Stand", 1.0, lambda pose, t: die(pose, 1), settle=True)], sharp=32)
build.save("creatures/golem_fallen.glb")

build.start()
brother = shape().painted({"golem": "cobble", "rune": "dawn", "oak leaf": "gold leaf"})
build.body("mossling", brother, RIG, [Clip("Stand", 3.6, stand), Clip("Relax", 3.0, wave_hello)], sharp=32)
build.save("villagers/mossling.glb")
