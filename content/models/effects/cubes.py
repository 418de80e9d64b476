"""Cubes that show blocked cells of the grid to GMs, in two colours."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import box

for name, ramp in (("cube", "rune"), ("cube_red", "ember")):
    build.start()
    build.put(name, build.mesh(box((0, 0, 0), (0.5, 0.5, 0.5), ramp), name, floor=False, shadow=0.3))
    build.save(f"../resources/Test/{name}.glb")
