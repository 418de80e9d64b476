"""The arrow on the ground before the hero that shows where a route or a task leads. It heads forward, a step ahead of the feet."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from mathutils import Vector
from shape import Shape

OUTLINE = ((0, -1.62), (0.34, -1.20), (0.13, -1.26), (0.10, -0.92), (-0.10, -0.92), (-0.13, -1.26), (-0.34, -1.20))


def wider(by):
    """The outline with each edge moved outward by the same width."""
    points = [Vector(point) for point in OUTLINE]
    for before, at, after in zip(points[-1:] + points[:-1], points, points[1:] + points[:1]):
        one, two = (at - before).normalized(), (after - at).normalized()
        out = Vector((one.y + two.y, -one.x - two.x))
        yield at + out * (by / (1 + one.dot(two)))


def layer(by, height, ramp, tint):
    made = Shape()
    for x, y in wider(by):
        made.point((x, y, height), None, 0.0, (0, 0, 1))
    # The head and the shaft.
    made.face((0, 1, 2, 5, 6), ramp, False, tint)
    made.face((2, 3, 4, 5), ramp, False, tint)
    return made


build.start()
# Nothing hides it, not even itself: what is higher is drawn first, so the edge lies above.
shape = layer(0.045, 0.02, "leather", 0.15).add(layer(0, 0.0, "gold", 0.55))
build.put("guide_arrow", build.mesh(shape, "guide_arrow", floor=False, shadow=0.0))
build.save("land/guide_arrow.glb")
