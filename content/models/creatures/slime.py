"""Slimes that hop and wobble. Their colours and what they have swallowed tell them apart.

blender -b -noaudio --python slime.py [-- slime slime_clay ...]"""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, mirrored, step, wave
from shape import Shape, ball, spike, tube

# Bones in the sides and at the top deform the jelly.
BONES = mirrored({
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Base": ("Root", (0, 0, 0.05), (0, 0, 0.2)),
    "Body": ("Base", (0, 0, 0.40), (0, 0, 0.6)),
    "Top": ("Body", (0, 0, 0.78), (0, 0, 0.95)),
    "Front": ("Body", (0, -0.50, 0.35), (0, -0.60, 0.35)),
    "Back": ("Body", (0, 0.50, 0.35), (0, 0.60, 0.35)),
    "SideL": ("Body", (0.50, 0, 0.35), (0.60, 0, 0.35)),
    "Sprout": ("Top", (0, 0.02, 0.92), (0, 0.02, 1.15)),
})
RIG = Rig(BONES, {"mingzhong": ("Body", (0, 0, 0.5)), "buff": ("Root", (0, 0, 1.5))})
HOP = 0.8


def pull(p):
    """Bone weights for a place in the jelly."""
    high = min(1, max(0, (p.z - 0.35) / 0.5)) ** 1.3
    low = min(1, max(0, (0.25 - p.z) / 0.25))
    ring = (1 - high) * (1 - low)
    far = math.hypot(p.x, p.y) + 1e-6
    x, y = p.x / far, p.y / far
    hold = {"Top": high, "Base": low * 0.6, "Body": ring * 0.15,
            "Front": (ring * 0.85 + low * 0.4) * max(0, -y) ** 2, "Back": (ring * 0.85 + low * 0.4) * max(0, y) ** 2,
            "SideL": (ring * 0.85 + low * 0.4) * max(0, x) ** 2, "SideR": (ring * 0.85 + low * 0.4) * max(0, -x) ** 2}
    total = sum(hold.values())
    four = sorted(hold.items(), key=lambda item: -item[1])[:4]
    total = sum(w for _, w in four)
    return {bone: w / total for bone, w in four if w / total > 0.01}


PROFILE = ((0.0, 0.50), (0.035, 0.60), (0.14, 0.62), (0.32, 0.585), (0.52, 0.51), (0.70, 0.395), (0.83, 0.25), (0.90, 0.10))


def skin(angle, z, out=0.0):
    """A place on the surface. Angle 0 is the front, in degrees to the left."""
    wide = next(r0 + (r1 - r0) * (z - z0) / (z1 - z0) for (z0, r0), (z1, r1) in zip(PROFILE, PROFILE[1:]) if z <= z1) + out
    a = math.radians(angle)
    return math.sin(a) * wide, -math.cos(a) * wide, z


def jelly(ramp, core, bubbles=True):
    slime = tube([(0, 0, z, wide) for z, wide in PROFILE] + [(0, 0, 0.915, 0)], ramp, 16, lift=[-0.1, 0.0, -0.18, -0.14, -0.02, 0.12, 0.24, 0.32, 0.34])
    for i in range(16):   # puddles around its lower edge
        for ring, share in ((0, 1.0), (1, 1.0), (2, 0.35)):
            p = slime.points[ring * 16 + i]
            far = 1 + 0.12 * share * (math.sin(i * 2.36) + 0.6 * math.sin(i * 1.1 + 1))
            p.x, p.y = p.x * far, p.y * far
    if bubbles:   # highlights, and bubbles inside
        for angle, z, r in ((62, 0.74, 0.070), (74, 0.66, 0.034)):
            slime.add(ball(skin(angle, z, -0.01), (r, r * 0.6, r * 0.7), "petal white", 7, 4, lift=0.2))
        for angle, z, r in ((113, 0.40, 0.060), (199, 0.55, 0.05), (245, 0.33, 0.075), (296, 0.5, 0.045), (70, 0.28, 0.05), (330, 0.20, 0.04)):
            slime.add(ball(skin(angle, z, -0.01), r, ramp, 6, 4, lift=0.28))
    return slime


def eyes(ramp, frown=1.0, size=1.0):
    """High up and large, because players see slimes from above."""
    half = ball((0, 0, 0), (0.105 * size, 0.060, 0.130 * size), "petal white", 10, 6, lift=0.25)
    half.add(ball((-0.018, -0.048, -0.014), (0.056 * size, 0.026, 0.078 * size), "black", 8, 5), ball((0.008, -0.072, 0.030), 0.020 * size, "petal white", 5, 3, lift=0.3))
    half.turn(x=-24, z=22).move(*skin(23, 0.625, -0.005))
    if frown:
        half.add(tube([(*skin(8, 0.715 - 0.015 * frown, 0.035), 0.016), (*skin(24, 0.765, 0.030), 0.030), (*skin(42, 0.745 + 0.02 * frown, 0.02), 0.012)], ramp, 4, None, (0, 0, 1), lift=-0.5))
    return half.both()


def grin(core, teeth=True):
    mouth = tube([(*skin(-17, 0.425, 0.012), 0.018), (*skin(-8, 0.375, 0.012), 0.042), (*skin(8, 0.375, 0.012), 0.042), (*skin(17, 0.425, 0.012), 0.018)], core, 6, None, (0, 0, 1), lift=-0.45)
    for angle in (-8, 7) if teeth else ():
        x, y, z = skin(angle, 0.405, 0.045)
        mouth.add(spike((x, y, z), (x + 0.012, y - 0.01, z - 0.065), 0.026, "ivory", 4, lift=(0.2, 0.2)))
    return mouth


def maw(core, high=0.16, teeth=5):
    """A wide open mouth."""
    mouth = ball((0, 0, 0), (0.30, 0.08, high), core, 12, 6, lift=-0.5).turn(x=-16).move(0, skin(0, 0.36)[1] + 0.02, 0.36)
    for k in range(teeth):
        angle = (k - (teeth - 1) / 2) * 44 / teeth
        x, y, z = skin(angle, 0.36 + high * 0.75, 0.075)
        mouth.add(spike((x, y + 0.03, z), (x, y - 0.015, z - 0.11), 0.034, "ivory", 4, lift=(0.2, 0.25)))
        if k % 2:
            x, y, z = skin(angle, 0.36 - high * 0.75, 0.055)
            mouth.add(spike((x, y + 0.03, z), (x, y - 0.02, z + 0.10), 0.032, "ivory", 4, lift=(0.2, 0.25)))
    return mouth


def cracks(ramp, count, light, seed=4, wide=0.013):
    """Lines that run over the dried skin."""
    dice, made = random.Random(seed), Shape()
    for _ in range(count):
        angle, z = dice.uniform(35, 325), dice.uniform(0.16, 0.35)
        path = []
        for k in range(5):
            path.append((*skin(angle, min(z, 0.88), 0.004), wide * (1 - k / 4) if k < 4 else 0))
            angle, z = angle + dice.uniform(-20, 20), z + dice.uniform(0.07, 0.15)
        made.add(tube(path, ramp, 4, None, (0, 0, 1), lift=light))
    return made


def leaf(way, long, ramp="oak leaf"):
    made = Shape()
    for x, y, z in ((0, 0, 0), (0.4, -0.34, 0.16), (0.4, 0.34, 0.16), (0.42, 0, 0.10), (1.0, 0, 0.10)):
        made.point((x, y, z), None, 0.1 + x * 0.2)
    for a, b, c in ((0, 1, 3), (0, 3, 2), (1, 4, 3), (3, 4, 2)):
        made.face((a, b, c), ramp)
    below = made.copy().move(z=-0.02)
    below.faces = [(tuple(reversed(corners)), *rest) for corners, *rest in below.faces]
    return made.add(below).scale(long).turn(z=way)


def sprout():
    made = tube([(0, 0.02, 0.86, 0.022), (0.015, 0.03, 1.00, 0.018), (0, 0.02, 1.10, 0.012)], "fern", 5, lift=0.1)
    for way, long in ((20, 0.30), (165, 0.25), (275, 0.20)):
        made.add(leaf(way, long).move(0, 0.02, 1.09))
    return made


def toadstools():
    made = Shape()
    for x, y, high, wide in ((0, 0.04, 0.30, 0.17), (0.16, -0.04, 0.17, 0.11), (-0.15, 0.02, 0.20, 0.12)):
        low = 0.84 - abs(x) * 0.4
        made.add(tube([(x, y, low, wide * 0.34), (x, y, low + high, wide * 0.26)], "linen", 6, lift=0.1),
                 tube([(x, y, low + high - 0.03, wide * 0.9), (x, y, low + high, wide), (x, y, low + high + wide * 0.5, wide * 0.65), (x, y, low + high + wide * 0.72, 0)], "mushroom", 8, lift=[-0.2, 0, 0.1, 0.2]))
        for k in range(3):
            a = k * 2.1 + high * 9
            made.add(ball((x + math.cos(a) * wide * 0.6, y + math.sin(a) * wide * 0.6, low + high + wide * 0.5), (0.026, 0.026, 0.018), "petal white", 5, 3, lift=0.3))
    return made


def lily():
    made = leaf(200, 0.34, "fern").move(0, 0.02, 0.90).add(leaf(320, 0.30, "fern").move(0, 0.02, 0.90))
    for ring, (count, long, up, ramp) in enumerate(((7, 0.20, 0.06, "petal white"), (5, 0.14, 0.12, "petal violet"))):
        for k in range(count):
            a = math.tau * (k + ring / 2) / count
            made.add(spike((0, 0.02, 0.90), (math.cos(a) * long, 0.02 + math.sin(a) * long, 0.93 + up), 0.055, ramp, 4, thin=0.5, lift=(0.0, 0.3)))
    return made.add(ball((0, 0.02, 0.95), 0.035, "dawn", 6, 4, lift=0.2))


def swallowed_lamp():
    """An old lantern inside, still glowing."""
    made = tube([(0, 0.02, 0.80, 0.15), (0, 0.02, 0.86, 0.16)], "gold", 6, smooth=False)
    made.add(tube([(0, 0.02, 0.86, 0.095), (0, 0.02, 0.98, 0.12), (0, 0.02, 1.13, 0.095)], "window", 6, lift=0.35))
    for k in range(6):
        a = math.tau * (k + 0.5) / 6
        made.add(tube([(math.cos(a) * 0.135, 0.02 + math.sin(a) * 0.135, 0.86, 0.012), (math.cos(a) * 0.135, 0.02 + math.sin(a) * 0.135, 1.14, 0.012)], "iron", 4))
    made.add(tube([(0, 0.02, 1.13, 0.17), (0, 0.02, 1.16, 0.17), (0, 0.02, 1.27, 0.05), (0, 0.02, 1.30, 0)], "gold", 6, smooth=False))
    return made.turn(y=13, about=(0, 0.02, 0.85))


def twig():
    made = tube([(0, 0.02, 0.84, 0.030), (0.03, 0.03, 1.02, 0.022), (-0.01, 0.02, 1.22, 0)], "bark", 5)
    return made.add(spike((0.03, 0.03, 1.02), (0.17, 0.0, 1.16), 0.016, "bark", 4), spike((0.02, 0.03, 0.95), (-0.13, 0.08, 1.06), 0.015, "bark", 4))


def spines():
    """A crown of spikes."""
    made, dice = Shape(), random.Random(9)
    for k in range(9):
        a = math.tau * k / 9
        r, high = 0.30, dice.uniform(0.26, 0.42)
        made.add(spike((math.cos(a) * r, math.sin(a) * r, 0.72), (math.cos(a) * r * 1.6, math.sin(a) * r * 1.6, 0.78 + high), 0.085, "clay core", 4, thin=0.7, lift=(0, 0.3)))
    return made


def bowl():
    """The bowl that it wears."""
    made = tube([(0, 0.02, 0.86, 0.10), (0, 0.02, 0.88, 0.16), (0, 0.02, 1.02, 0.27), (0, 0.02, 1.06, 0.28)],
                lambda ring, side: "canvas blue" if ring == 1 and side % 2 else "canvas cream", 10, caps=False, lift=[-0.3, -0.25, -0.1, 0.0])
    return made.add(ball((0, 0.02, 1.03), (0.265, 0.265, 0.035), "flame", 12, 4, lift=-0.4))


# name: (jelly, core, face, head wear, cracks)
KINDS = {
    "slime": ("slime", "slime core", lambda r, c: eyes(r).add(grin(c)), sprout, None),
    "slime_great": ("slime", "slime core", lambda r, c: eyes(r, 1.6, 0.85).add(maw(c, 0.11, 4)), toadstools, None),
    "slime_well": ("slime blue", "slime blue core", lambda r, c: eyes(r, 0.6, 1.05).add(grin(c)), lily, None),
    "slime_lamp": ("slime blue", "slime blue core", lambda r, c: eyes(r, 1.4, 0.85).add(maw(c, 0.17, 6)), swallowed_lamp, None),
    "slime_clay": ("clay", "clay core", lambda r, c: eyes(r, 1.2, 0.95).add(grin(c)), twig, ("black", 9, 0.0)),
    "slime_thirst": ("clay core", "black", lambda r, c: eyes(r, 1.8, 0.80).painted({"petal white": "flame", "black": "petal white"}).lift(-0.15).add(maw(c, 0.19, 7)), spines, ("flame", 12, 0.0)),
    "sip": ("clay", "clay core", lambda r, c: eyes(r, 0, 1.2).add(grin(c, teeth=False)), bowl, None),
}
KINDS["drop"] = KINDS["slime_well"]


def shape(name):
    ramp, core, face, hat, lines = KINDS[name]
    slime = jelly(ramp, core, bubbles=lines is None)
    if ramp == "slime blue":   # less light on its top, which turned white in the sun
        slime.lift(-0.14)
    if lines:
        slime.add(cracks(*lines))
    slime.add(face(ramp, core))
    slime.bones = [pull(p) for p in slime.points]
    return slime.add(hat().bound("Sprout"))


def squash(pose, amount, lean=0.0):
    """Above zero it is flat and wide, below zero tall and thin."""
    pose.move("Top", z=-0.33 * amount, y=-lean)
    pose.move("Body", z=-0.24 * amount, y=-lean * 0.4)
    wide = 0.26 * amount
    pose.move("Front", y=-wide, z=-0.05 * amount)
    pose.move("Back", y=wide, z=-0.05 * amount)
    pose.move("SideL", x=wide, z=-0.05 * amount)
    pose.move("SideR", x=-wide, z=-0.05 * amount)


def stand(pose, t):
    squash(pose, 0.10 + 0.10 * wave(t, 0, 2), 0.02 * wave(t, 0.2))
    pose.move("Top", x=0.035 * wave(t))
    pose.turn("Sprout", y=9 * wave(t, -0.15), x=6 * wave(t, 0.1, 2))


def walk(pose, t):
    """One hop. While it touches the ground, it does not slide."""
    stance = 0.36
    forward, up = step(t, 2.0 * HOP * stance, 0.40, stance)
    pose.move("Base", y=-forward, z=up)
    squash(pose, keys(t, (0, -0.10), (0.12, 0.55), (0.26, 0.30), (0.40, -0.34), (0.66, 0.0), (0.9, -0.16), (1, -0.10)), keys(t, (0, -0.16), (0.2, 0.02), (0.36, 0.26), (0.7, 0.0), (1, -0.16)))
    pose.turn("Base", x=keys(t, (0.34, 0), (0.5, -9), (0.85, 9), (1, 0)))
    pose.turn("Sprout", x=keys(t, (0, -20), (0.14, 35), (0.42, -35), (0.75, 15), (1, -20)))


def slam(pose, t):
    """Flat as a puddle, then tall, then down onto the ground."""
    squash(pose, keys(t, (0, 0.1), (0.13, 0.85), (0.24, 0.85), (0.42, -0.75), (0.56, 0.75), (0.68, 0.2), (0.8, 0.42), (1, 0.1)), keys(t, (0, 0), (0.2, -0.12), (0.42, 0.10), (0.56, 0.42), (0.75, 0.10), (1, 0)))
    pose.move("Base", y=keys(t, (0.25, 0), (0.54, -0.40), (0.72, -0.40), (1, 0)), z=keys(t, (0.24, 0), (0.40, 0.38), (0.54, 0), (0.74, 0), (0.87, 0.10), (1, 0)))
    pose.turn("Sprout", x=keys(t, (0, 0), (0.42, -40), (0.58, 50), (0.8, -15), (1, 0)))


def lash(pose, t):
    """A part of its front shoots out like a fist."""
    out = keys(t, (0, 0), (0.30, -0.16), (0.45, 0.72), (0.58, 0.60), (0.78, -0.06), (1, 0))
    squash(pose, keys(t, (0, 0.1), (0.3, 0.42), (0.45, 0.0), (0.8, 0.25), (1, 0.1)), out * 0.35)
    pose.move("Front", y=-out, z=0.12 * max(0, out))
    pose.move("Back", y=-out * 0.25)
    pose.turn("Sprout", x=-45 * out)


def hit(pose, t):
    shake = keys(t, (0, 0), (0.15, 1), (1, 0))
    squash(pose, 0.1 + 0.45 * shake * math.cos(t * 16), -0.22 * shake)
    pose.move("Front", y=0.18 * keys(t, (0, 0), (0.15, 1), (0.5, 0)))
    pose.move("SideL", x=0.10 * shake * wave(t, 0, 3))
    pose.move("SideR", x=0.10 * shake * wave(t, 0, 3))
    pose.turn("Sprout", x=-45 * shake * math.cos(t * 14))


def die(pose, t):
    """Loses its shape and becomes a puddle."""
    flat = keys(t, (0, 0.1), (0.16, -0.35), (0.45, 1.25), (0.56, 1.05), (0.7, 1.35), (1, 1.42))
    squash(pose, flat)
    pose.turn("Sprout", x=keys(t, (0, 0), (0.16, -20), (0.5, 50), (0.7, 74), (1, 78)))


def born(pose, t):
    """Rises out of a puddle."""
    squash(pose, keys(t, (0, 1.42), (0.15, 1.38), (0.45, -0.45), (0.62, 0.42), (0.78, -0.10), (0.9, 0.16), (1, 0.1)))
    pose.turn("Sprout", x=keys(t, (0, 75), (0.15, 70), (0.45, -30), (0.62, 30), (0.8, -10), (1, 0)))


def scooped(pose, t):
    """Jumps into the hands that scoop it up."""
    squash(pose, keys(t, (0, 0.1), (0.2, 0.5), (0.45, -0.4), (1, 0)))
    pose.grow("Base", keys(t, (0, 1), (0.25, 1.1), (0.8, 0.0), (1, 0.0)))
    pose.move("Base", z=keys(t, (0, 0), (0.2, 0), (0.6, 1.1), (1, 1.3)))


def drink(pose, t):
    """Tips the bowl over itself."""
    tip = keys(t, (0.1, 0), (0.35, 1), (0.55, 1), (0.7, 0))
    squash(pose, 0.1 + 0.12 * wave(t, 0, 3) + 0.25 * keys(t, (0.6, 0), (0.75, 1), (0.95, 0)) * wave(t, 0, 6))
    pose.turn("Sprout", x=70 * tip)
    pose.move("Sprout", z=0.10 * tip, y=-0.06 * tip)


def clips(name):
    if name == "sip":
        return [Clip("Stand", 2.4, stand), Clip("Relax", 2.6, drink)]
    if name == "drop":
        return [Clip("Stand", 2.4, stand), Clip("Die", 0.8, scooped, buried=True), Clip("Born", 1.4, born)]
    return [Clip("Stand", 2.4, stand), Clip("Walk", HOP, walk), Clip("Die", 1.2, die),
            Clip("Attack01", 1.0, slam), Clip("Attack02", 0.8, lash), Clip("Hit01", 0.5, hit), Clip("Born", 1.4, born)]


for name in sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else KINDS:
    build.start()
    build.body(name, shape(name), RIG, clips(name), floor=True, shadow=0.45)
    build.save(f"{'villagers' if name == 'sip' else 'creatures'}/{name}.glb")
    if name == "slime_thirst":   # the small one that is left of the boss
        build.start()
        build.body(name + "_fallen", shape(name), RIG, [Clip("Stand", 1.0, lambda pose, t: die(pose, 1))], floor=True, shadow=0.45)
        build.save(f"creatures/{name}_fallen.glb")
