"""The arrow on the ground before the hero that shows where a route or a task leads. It heads forward, a step ahead of the feet."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Shape

OUTLINE = ((0, -1.62), (0.34, -1.20), (0.13, -1.26), (0.10, -0.92), (-0.10, -0.92), (-0.13, -1.26), (-0.34, -1.20))


def layer(grow, height, ramp, tint):
    """A flat copy of the outline, so much larger around its middle."""
    made = Shape()
    for x, y in OUTLINE:
        made.point((x * grow, -1.24 + (y + 1.24) * grow, height), None, 0.0, (0, 0, 1))
    # The head and the shaft.
    made.face((0, 1, 2, 5, 6), ramp, False, tint)
    made.face((2, 3, 4, 5), ramp, False, tint)
    return made


build.start()
# Nothing hides it, not even itself: what is higher is drawn first, so the edge lies above.
shape = layer(1.22, 0.02, "leather", 0.15).add(layer(1.0, 0.0, "gold", 0.55))
build.put("guide_arrow", build.mesh(shape, "guide_arrow", floor=False, shadow=0.0))
build.save("land/guide_arrow.glb")
