"""Makes the villagers that use the skeletons of the heroes.  blender -b -noaudio --python folk_build.py [-- smith guard ...]"""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.join(HERE, "..", "characters")]
sys.dont_write_bytecode = True

import build  # noqa: E402
from folk import FOLK  # noqa: E402

wanted = sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else []
for name in wanted or FOLK:
    build.figure(name, FOLK[name](), HERE)
