"""Projectiles: an arrow, and a meteor with fire in its cracks. Both point forward."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Shape, boulder, spike, tube


def arrow():
    """Larger than a real arrow, so that it is visible."""
    made = tube([(0, 0.50, 0, 0.018), (0, -0.42, 0, 0.018)], "plank", 5, lift=0.2)
    made.add(tube([(0, -0.40, 0, 0.055), (0, -0.44, 0, 0.060), (0, -0.66, 0, 0)], "iron", 4, smooth=False, lift=0.3))
    for k in range(3):
        vane = Shape()
        for y in (-0.006, 0.006):
            for x, z in ((0.01, 0.20), (0.10, 0.30), (0.10, 0.52), (0.01, 0.46)):
                vane.point((x, z, y), None, 0.1)
        vane.face((0, 1, 2, 3), "petal white", False), vane.face((7, 6, 5, 4), "petal white", False)
        made.add(vane.turn(y=k * 120))
    return made


def meteor():
    stone = boulder((0, 0, 0), (0.62, 0.70, 0.60), "chitin", 5, 9, 1)
    for i, (corners, *rest) in enumerate(stone.faces):
        if i % 4 == 0:
            stone.faces[i] = (corners, "ember", False, 0.8)
    return stone


for thing in (arrow, meteor):
    build.start()
    build.put(thing.__name__, build.mesh(thing(), thing.__name__, floor=False, shadow=0.3))
    build.save(f"effects/{thing.__name__}.glb")
