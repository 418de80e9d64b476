"""The six old lamps of the story, dark and lit. Players talk to them, so they have the clips of NPCs."""
import math
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from rig import Clip, Rig, keys, wave
from shape import Shape, ball, boulder, box, spike, tube

HIGH = 1.86   # height of the flame
BONES = {
    "Root": (None, (0, 0, 0), (0, 0, 0.2)),
    "Lantern": ("Root", (0, -0.36, 2.36), (0, -0.36, 2.2)),
    "Flame": ("Lantern", (0, -0.36, HIGH - 0.10), (0, -0.36, HIGH + 0.1)),
    "Tongue": ("Flame", (0, -0.36, HIGH - 0.08), (0, -0.36, HIGH + 0.2)),
    "SparkA": ("Root", (0, -0.36, HIGH + 0.60), (0, -0.36, HIGH + 0.70)),
    "SparkB": ("Root", (0.12, -0.36, HIGH + 0.50), (0.12, -0.36, HIGH + 0.60)),
}
RIG = Rig(BONES, {"mingzhong": ("Root", (0, -0.36, HIGH)), "buff": ("Root", (0, -0.2, 2.9))})


def post(lit):
    made = boulder((0, 0, 0.08), (0.34, 0.32, 0.17), "rock", 4, top="moss").bound("Root")
    made.add(boulder((0.26, -0.12, 0.04), (0.15, 0.13, 0.09), "rock", 7).bound("Root"))
    made.add(tube([(0, 0, 0.05, 0.105), (0, 0, 0.30, 0.085), (0, 0, 0.36, 0.062), (0, 0, 1.95, 0.050), (0, -0.02, 2.22, 0.046), (0, -0.05, 2.34, 0.036), (0, -0.03, 2.44, 0.012)],
                  "iron", 7, "Root", lift=0.05))
    for z in (0.42, 1.15, 1.90):
        made.add(tube([(0, 0, z, 0.074), (0, 0, z + 0.05, 0.074)], "gold" if lit else "rust", 8, "Root", smooth=False))
    for side in (1, -1):   # a fork that holds the lantern from both sides
        made.add(tube([(0, -0.02, 1.52, 0.026), (side * 0.20, -0.14, 1.50, 0.024), (side * 0.27, -0.36, 1.62, 0.020), (side * 0.25, -0.36, 1.86, 0.014)], "iron", 5, "Root", (0, 0, 1)))
    return made


def lantern(lit, lid=True):
    """A lantern with eight large panes, so that it is visible from the other shore."""
    x, y, metal = 0, -0.36, "gold" if lit else "rust"
    made = tube([(x, y, HIGH - 0.30, 0.05), (x, y, HIGH - 0.25, 0.19), (x, y, HIGH - 0.21, 0.20)], metal, 8, smooth=False)
    made.add(tube([(x, y, HIGH + 0.17, 0.235), (x, y, HIGH + 0.19, 0.265), (x, y, HIGH + 0.24, 0.265), (x, y, HIGH + 0.26, 0.225), (x, y, HIGH + 0.17, 0.200)], metal, 8, smooth=False, caps=False, lift=0.1))
    if lid:
        cap = tube([(0, 0, 0, 0.25), (0, 0, 0.03, 0.25), (0, 0, 0.16, 0.09), (0, 0, 0.21, 0.035), (0, 0, 0.25, 0.03)], metal, 8, smooth=False, lift=0.05)
        made.add(cap.turn(x=-112).move(x, y + 0.30, HIGH + 0.40) if lit else cap.move(x, y, HIGH + 0.26))   # opened by the flame
    for k in range(8):
        a = math.tau * (k + 0.5) / 8
        c, s = math.cos(a), math.sin(a)
        made.add(tube([(x + c * 0.185, y + s * 0.185, HIGH - 0.22, 0.014), (x + c * 0.225, y + s * 0.225, HIGH + 0.20, 0.014)], "iron", 4))
        if not lit and k % 3 != 1:   # dusty panes, some of them missing
            n = math.tau * (k + 1.5) / 8
            pane = Shape()
            for angle, r, z in ((a, 0.178, HIGH - 0.21), (n, 0.178, HIGH - 0.21), (n, 0.218, HIGH + 0.19), (a, 0.218, HIGH + 0.19)):
                pane.point((x + math.cos(angle) * r, y + math.sin(angle) * r, z), None, -0.2)
            pane.face((0, 1, 2, 3), "roof slate", False), pane.face((3, 2, 1, 0), "roof slate", False)
            made.add(pane)
    if not lit:
        made.add(tube([(x, y, HIGH - 0.21, 0.05), (x, y, HIGH - 0.12, 0.045)], "linen", 6, lift=-0.3), spike((x, y, HIGH - 0.12), (x + 0.01, y, HIGH - 0.07), 0.010, "black"))
    return made.bound("Lantern")


def flame():
    made = Shape()
    for ramp, wide, low, high, bone, light in (("flame", 0.175, -0.20, 0.66, "Flame", -0.12), ("flame", 0.125, -0.18, 0.46, "Tongue", 0.22), ("petal white", 0.075, -0.16, 0.30, "Tongue", 0.5)):
        made.add(tube([(0, 0, low, 0), (0, 0, low + 0.05, wide * 0.8), (0, 0, low + 0.13, wide), (0.05, 0.02, (low + high) / 2 + 0.08, wide * 0.55), (-0.02, 0.0, high * 0.82, wide * 0.22), (0.05, 0.01, high, 0)], ramp, 8, bone,
                      lift=[light, light, light, light + 0.12, light + 0.22, light + 0.3]))
    for x, y, high in ((0.10, 0.04, 0.36), (-0.11, 0.02, 0.44), (0.02, -0.11, 0.30)):
        made.add(tube([(x * 0.8, y * 0.8, -0.10, 0.05), (x, y, 0.10, 0.072), (x * 1.25, y * 1.3, high * 0.7, 0.040), (x * 1.05, y * 1.1, high, 0)], "flame", 6, "Tongue", lift=[-0.1, 0.0, 0.15, 0.35]))
    made.move(0, -0.36, HIGH)
    for bone, x, z in (("SparkA", 0, 0.60), ("SparkB", 0.12, 0.50)):
        made.add(ball((x, -0.36, HIGH + z), 0.026, "flame", 5, 4, bone, lift=0.5))
    return made


def stand(pose, t):
    pose.turn("Lantern", x=2.0 * wave(t), y=2.4 * wave(t, 0.3))
    breath = wave(t)
    pose.grow("Flame", 1.06 + 0.14 * breath)
    pose.grow("Tongue", 1.0 + 0.10 * wave(t, 0.1, 3))
    pose.turn("Tongue", x=6 * wave(t, 0, 2), y=7 * wave(t, 0.2, 3))
    for bone, phase, side in (("SparkA", 0.0, 1), ("SparkB", 0.5, -1)):
        rise = (t * 2 + phase) % 1
        pose.move(bone, z=0.55 * rise, x=0.07 * side * math.sin(rise * 7))
        pose.grow(bone, math.sin(math.pi * rise) ** 0.5)


def relax(pose, t):
    """The flame flares up."""
    stand(pose, t)
    pose.grow("Flame", keys(t, (0, 1), (0.3, 1.5), (0.5, 1.15), (0.65, 1.4), (1, 1)))


for name, lit in (("lamp_dark", False), ("lamp_lit", True)):
    build.start()
    body = post(lit).add(lantern(lit))
    if lit:
        body.add(flame())
    build.body(name, body, RIG, [Clip("Stand", 3.2, stand, buried=True), Clip("Relax", 1.6, relax, buried=True)], shadow=0.5)
    build.save(f"villagers/{name}.glb")

# The hero's own lamp: as large as a head, without a post, with its middle at the origin.
SMALL = 0.42
near = lambda place: (place[0] * SMALL, (place[1] + 0.36) * SMALL, (place[2] - HIGH) * SMALL)


def hover(pose, t):
    stand(pose, t)
    pose.moves = {bone: way * SMALL for bone, way in pose.moves.items()}
    pose.move("Root", z=0.05 * wave(t, 0, 2))


build.start()
build.body("own_lamp", lantern(True).add(flame()).move(y=0.36, z=-HIGH).scale(SMALL), Rig({name: (parent, near(head), near(tail)) for name, (parent, head, tail) in BONES.items()}, {}),
           [Clip("Stand", 3.2, hover, buried=True)], floor=False)
build.save("goods/own_lamp.glb")

# The lantern of the evening light, taller than the heroes sitting below it. Without an open lid, because it turns.
build.start()
build.put("great_lantern", build.mesh(lantern(True, lid=False).add(flame()).move(y=0.36, z=-HIGH).scale(4.5), "great_lantern", floor=False))
build.save("effects/great_lantern.glb")

# The lamp on the island and the one behind it, as seen across the water.
build.start()
build.put("far_lamp", build.mesh(post(True).add(lantern(True), flame()), "far_lamp"))
build.save("land/far_lamp.glb")
