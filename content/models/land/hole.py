"""The hole that the wolf cub has dug: dark, with a rim of earth."""
import math
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Shape, boulder

SIDES = 14
# Distance from the middle and height above the ground in metres, and the ramp of the ring that ends there. The ground below has no hole, so
# the dark middle lies just above it.
RINGS = ((0.0, 0.06, None), (0.30, 0.06, "black"), (0.38, 0.09, "black"), (0.48, 0.15, "soil"), (0.62, 0.11, "soil"), (0.90, -0.12, "soil"))


def hole():
    made, rings = Shape(), []
    for far, high, _ in RINGS:
        ring = []
        for k in range(SIDES if far else 1):
            a = k * math.tau / SIDES
            heap = 1 + 0.55 * max(0, math.cos(a)) + 0.16 * math.sin(k * 2.4)
            wide = far * (1 + 0.09 * math.sin(k * 1.9 + 1) + (0.22 * max(0, math.cos(a)) if far > 0.6 else 0))
            ring.append(made.point((math.cos(a) * wide, math.sin(a) * wide, high * heap if high > 0.1 else high), lift=-0.5 if far < 0.3 else 0.0))
        rings.append(ring)
    for inner, outer, (_, _, ramp) in zip(rings, rings[1:], RINGS[1:]):
        for k in range(SIDES):
            n = (k + 1) % SIDES
            made.face((inner[0], outer[k], outer[n]) if len(inner) == 1 else (inner[k], outer[k], outer[n], inner[n]), ramp, True, 0.3 + 0.05 * (k % 3))
    for x, y, wide in ((1.02, 0.34, 0.11), (0.90, -0.52, 0.085), (1.22, -0.10, 0.07), (-0.62, 0.60, 0.07)):
        made.add(boulder((x, y, 0.02), (wide, wide * 0.8, wide * 0.8), "soil", 3))
    return made


build.start()
build.put("hole", build.mesh(hole(), "hole", floor=False, shadow=0.25, light=0.42))
build.save("land/hole.glb")
