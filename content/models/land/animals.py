"""Small animals near houses. Legs and head have their own joints, so that components of the game can move them."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import ball, box, spike, tube


def animal(name, body, head, neck, legs):
    """`head` and each leg are modelled around their joint, which is `neck` or the place in `legs`. Legs are (shape, place)."""
    build.start()
    put = lambda part, shape, place=(0, 0, 0): build.put(part, build.mesh(shape, f"{name} {part}", floor=False, shadow=0.3), place)
    put("body", body)
    put("head", head, neck)
    for number, (leg, hip) in enumerate(legs):
        put(f"leg {number + 1}", leg, hip)
    build.save(f"land/{name}.glb")


fur, white = "boar mane", "linen"
torso = ball((0, 0.02, 0.25), (0.10, 0.22, 0.10), fur, 9, 6, lift=0.1).add(
    tube([(0, 0.20, 0.29, 0.035), (0, 0.32, 0.36, 0.032), (0.02, 0.37, 0.50, 0.03), (0.05, 0.33, 0.60, 0.018)], fur, 6, lift=0.1), ball((0, -0.12, 0.21), (0.07, 0.08, 0.06), white, 7, 5),
    tube([(0, -0.04, 0.265, 0.07), (0, -0.16, 0.305, 0.07), (0, -0.24, 0.35, 0.065)], fur, 7, lift=0.1))   # the neck; without it the head seems to float when seen from behind
face = ball((0, -0.05, 0.04), (0.095, 0.09, 0.085), fur, 9, 6, lift=0.15).add(ball((0, -0.125, 0.015), (0.04, 0.035, 0.03), white, 6, 4))
for x in (-0.055, 0.055):
    face.add(spike((x, -0.03, 0.10), (x * 1.2, -0.03, 0.19), 0.045, fur, 4, lift=(0.0, 0.1)), ball((x * 0.75, -0.128, 0.055), 0.014, "black", 5, 3))
paw = lambda: tube([(0, 0, 0.02, 0.035), (0, 0, -0.13, 0.028)], fur, 6, lift=0.05).add(ball((0, -0.015, -0.165), (0.033, 0.045, 0.027), white, 6, 4))
animal("cat", torso, face, (0, -0.20, 0.32), [(paw(), (x, y, 0.19)) for x, y in ((-0.06, -0.13), (0.06, -0.13), (0.06, 0.15), (-0.06, 0.15))])

plump = ball((0, 0, 0.24), (0.12, 0.17, 0.12), "linen", 9, 6, lift=0.05).add(
    ball((-0.11, 0.02, 0.25), (0.03, 0.11, 0.07), "hay", 7, 4), ball((0.11, 0.02, 0.25), (0.03, 0.11, 0.07), "hay", 7, 4))
for x, tall in ((-0.03, 0.44), (0, 0.48), (0.03, 0.44)):
    plump.add(spike((x, 0.12, 0.26), (x * 2, 0.26, tall), 0.08, "hay", 4, lift=(0.0, 0.15)))
beak = tube([(0, 0.0, -0.02, 0.06), (0, -0.04, 0.09, 0.045)], "linen", 7).add(
    ball((0, -0.055, 0.13), (0.05, 0.055, 0.05), "linen", 8, 5, lift=0.1), spike((0, -0.10, 0.125), (0, -0.17, 0.11), 0.035, "gold", 4), ball((0, -0.105, 0.085), (0.014, 0.014, 0.028), "petal red", 5, 3))
for y, z in ((-0.085, 0.18), (-0.05, 0.195), (-0.015, 0.18)):
    beak.add(ball((0, y, z), (0.012, 0.022, 0.026), "petal red", 5, 3))
for x in (-0.044, 0.044):
    beak.add(ball((x, -0.075, 0.14), 0.01, "black", 4, 3))
foot = lambda: tube([(0, 0, 0.03, 0.012), (0, 0, -0.12, 0.01)], "gold", 5).add(box((0, -0.02, -0.125), (0.05, 0.08, 0.012), "gold"))
animal("hen", plump, beak, (0, -0.12, 0.30), [(foot(), (x, 0.0, 0.14)) for x in (-0.045, 0.045)])
