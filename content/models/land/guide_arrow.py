"""The arrow on the ground in front of the hero that shows the direction of a route or a quest. It points forward."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from mathutils import Vector
from shape import Shape

OUTLINE = ((0, -1.62), (0.34, -1.20), (0.13, -1.26), (0.10, -0.92), (-0.10, -0.92), (-0.13, -1.26), (-0.34, -1.20))


def wider(by):
    """The outline with each edge moved outward by the same distance."""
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
# Drawn without a depth test, higher parts first. So the edge lies above the surface.
shape = layer(0.045, 0.02, "leather", 0.15).add(layer(0, 0.0, "gold", 0.55))
build.put("guide_arrow", build.mesh(shape, "guide_arrow", floor=False, shadow=0.0))
build.save("land/guide_arrow.glb")
