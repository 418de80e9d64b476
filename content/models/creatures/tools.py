"""Tools of the heroes: fishing rod, hoe and spade. The grip is the origin, the tool points up."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
from shape import Shape, ball, box, tube


def rod():
    made = tube([(0, 0, -0.28, 0.020), (0, 0, 0.25, 0.018), (0, -0.02, 1.0, 0.012), (0, -0.12, 1.75, 0.006), (0, -0.22, 2.05, 0.003)], "reed", 6, right=(0, 1, 0))
    made.add(tube([(0, 0, -0.12, 0.026), (0, 0, 0.12, 0.025)], "leather", 7, right=(0, 1, 0)), ball((0, -0.045, 0.2), (0.03, 0.035, 0.035), "iron", 7, 5))
    return made.add(tube([(0, -0.22, 2.05, 0.0025), (0, -0.42, 1.2, 0.0025), (0, -0.50, 0.35, 0.0025)], "linen", 3, right=(0, 1, 0)), ball((0, -0.50, 0.33), (0.022, 0.022, 0.03), "petal red", 7, 5))


def shaft(top):
    return tube([(0, 0, -0.55, 0.020), (0, 0, 0.1, 0.022), (0, 0, top, 0.019)], "timber", 7, right=(0, 1, 0))


def hoe():
    made = shaft(0.86).add(tube([(0, 0.02, 0.80, 0.030), (0, 0, 0.88, 0.030)], "iron", 7, right=(0, 1, 0)))
    return made.add(tube([(0, 0.02, 0.84, 0.028, 0.016), (0, -0.12, 0.86, 0.045, 0.010), (0, -0.26, 0.74, 0.085, 0.005)], "iron", 6, smooth=False))


def spade():
    made = shaft(0.55).add(tube([(-0.07, 0, -0.57, 0.020), (0.07, 0, -0.57, 0.020)], "timber", 6, right=(0, 1, 0)))
    return made.add(tube([(0, 0, 0.48, 0.028, 0.028), (0, 0, 0.58, 0.09, 0.014), (0, -0.01, 0.74, 0.105, 0.010), (0, -0.02, 0.90, 0.07, 0.006), (0, -0.02, 0.95, 0)], "iron", 8, smooth=False))


for make in (rod, hoe, spade):
    build.start()
    build.put(make.__name__, build.mesh(make(), make.__name__, floor=False))
    build.save(f"creatures/{make.__name__}.glb")
