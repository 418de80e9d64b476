"""The bell of the sunken tower. Its beam sticks out of the roof, so that it is visible from above."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import harbour
from building import beam

made = beam((0, 1.9, 0.1), (0, -0.5, 0.1), 0.26).add(beam((0, 1.3, -0.75), (0, 0.3, 0.02), 0.16), beam((0, 0, 0.0), (0, 0, -0.3), 0.07, "rope"), harbour.bell().move(z=-0.3))
build.start()
build.put("bell", build.mesh(made, "bell", floor=False))
build.save("land/bell.glb")
