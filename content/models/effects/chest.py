"""The chest in the cave, with a lid that opens. The effect stands over the closed chest for a while, so its edge is high enough to hide
that one's lid."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Y, box, tube

made = box((0, 0, 0.43), (0.99, 0.66, 0.82), "plank").add(box((0, 0, 0.845), (0.87, 0.54, 0.02), "gold", lift=0.5))
for x in (-0.40, 0.40, 0):
    made.add(box((x, 0, 0.42), (0.08, 0.70, 0.82), "gold"))
made.add(box((0, -0.36, 0.72), (0.17, 0.06, 0.2), "gold", lift=0.2))
# It turns around its hinge.
lid = tube([(-0.495, -0.33, 0, 0.36, 0.24, 0.02), (0.495, -0.33, 0, 0.36, 0.24, 0.02)], "plank", 8, right=Y, smooth=False, lift=0.1)
build.start()
build.put("chest", build.mesh(made, "chest"))
build.put("lid", build.mesh(lid, "lid", floor=False), (0, 0.33, 0.85))
build.save("effects/chest.glb")
