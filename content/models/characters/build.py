"""Makes the model files.  blender -b -noaudio --python build.py [-- man woman sword ...]"""
import importlib
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
sys.dont_write_bytecode = True

import clips  # noqa: E402
import hair  # noqa: E402
import weapons  # noqa: E402
from figure import arrays, quaternion  # noqa: E402
from glb import Writer  # noqa: E402
from picture import Picture  # noqa: E402
from shapes import Body  # noqa: E402

FIGURES = ['man', 'man_leather', 'man_plate', 'woman', 'woman_leather', 'woman_robe']


def figure(name, design, folder=HERE, base=None):
    """A design has FRAME, COLOURS, FACE, `build()`, and CLIPS if it moves by itself; its base has the cuts of its hair."""
    body, frame = design.build(), design.FRAME
    picture = Picture(design.COLOURS, design.FACE)
    file = Writer(name.split('_')[0] if folder == HERE else name)
    mesh = arrays(body, picture, bones=frame.bones)
    file.mesh(name, mesh, picture.png())
    nodes = file.skeleton(frame.bones)
    for hang, (bone, place, rotation) in frame.hang_points().items():
        offset = place - frame.at(bone)
        file.node(nodes[bone], name=hang, translation=[round(float(v), 5) for v in offset],
                  rotation=[round(float(v), 6) for v in quaternion(rotation)])
    file.node(0, name=name + '_mesh', mesh=0, skin=0)
    dyes = Picture(hair.dyes(base.DYE), None) if base else None
    for i, cut in enumerate(base.CUTS if base else ()):
        worn = Body()
        cut(worn)
        number = file.mesh(f'cut_{i}', arrays(worn, dyes, bones=frame.bones), dyes.png() if i == 0 else None, 'hair')
        file.node(0, name=f'cut_{i}', mesh=number, skin=0, **({'extras': {'hidden': True}} if i else {}))
    if hasattr(design, 'CLIPS'):
        clips.write(file, nodes, frame, *design.CLIPS, mesh)
    path = os.path.join(folder, name + '.glb')
    file.save(path)
    print(f'{name}: {body.triangles()} triangles, {len(frame.bones)} bones')


def weapon(name):
    body, picture = weapons.ALL[name](), Picture(weapons.COLOURS, None)
    file = Writer(name)
    file.mesh(name, arrays(body, picture, angle=38), picture.png())
    file.node(0, name=name + '_mesh', mesh=0)
    file.save(os.path.join(HERE, name + '.glb'))
    print(f'{name}: {body.triangles()} triangles')


if __name__ == '__main__':
    wanted = sys.argv[sys.argv.index('--') + 1:] if '--' in sys.argv else []
    for name in wanted or FIGURES + list(weapons.ALL):
        weapon(name) if name in weapons.ALL else figure(name, importlib.import_module(name), base=importlib.import_module(name.split('_')[0]))
