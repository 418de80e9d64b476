"""Makes the model files.  blender -b -noaudio --python build.py [-- man woman sword ...]"""
import importlib
import os
import sys
from functools import partial

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
sys.dont_write_bytecode = True

import clips  # noqa: E402
import gear  # noqa: E402
import hair  # noqa: E402
import weapons  # noqa: E402
from figure import arrays, quaternion  # noqa: E402
from glb import Writer  # noqa: E402
from picture import Picture  # noqa: E402
from shapes import Body  # noqa: E402

FIGURES = ['man', 'man_leather', 'man_plate', 'man_shell', 'woman', 'woman_leather', 'woman_plate', 'woman_robe', 'woman_shell']


def figure(name, design, folder=HERE, base=None):
    """Writes the model file of a figure. `design` is a module with FRAME, COLOURS, FACE and `build()`, and with CLIPS if it has its own
    animation. `base` is the module with the haircuts."""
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
    if base:
        cuts = {f'cut_{i}': cut for i, cut in enumerate(base.CUTS)}
        add_meshes(file, frame, 'hair', Picture(hair.dyes(base.DYE, design.COLOURS.get('sash', '#000000')), None), {**cuts, 'cut_hat': base.UNDER_HAT}, shown='cut_0')
        hats = {name: base.worn(hat) for name, hat in gear.HATS.items()}
        add_meshes(file, frame, 'gear', Picture(gear.COLOURS, None), {**hats, **{name: partial(wear, frame=frame, suit=body) for name, wear in gear.OTHERS.items()}})
    if hasattr(design, 'CLIPS'):
        clips.write(file, nodes, frame, *design.CLIPS, mesh)
    path = os.path.join(folder, name + '.glb')
    file.save(path)
    print(f'{name}: {body.triangles()} triangles, {len(frame.bones)} bones')


def add_meshes(file, frame, material, picture, meshes, shown=None):
    """Adds meshes that share a picture. Each is built by a function that gets an empty body. Meshes whose names are not in `shown` are
    hidden."""
    for i, (name, make) in enumerate(meshes.items()):
        worn = Body()
        make(worn)
        number = file.mesh(name, arrays(worn, picture, bones=frame.bones), None if i else picture.png(), material)
        file.node(0, name=name, mesh=number, skin=0, **({} if name == shown else {'extras': {'hidden': True}}))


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
