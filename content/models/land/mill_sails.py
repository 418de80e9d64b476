"""The sails of the mill. A separate model, because they turn."""
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building

build.start()
build.put("mill_sails", build.mesh(building.mill_sails(), "mill_sails", floor=False, shadow=0.2))
build.save("land/mill_sails.glb")
