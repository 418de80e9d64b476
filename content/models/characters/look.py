"""Renders a model for a check.  xvfb-run -a blender -b -noaudio --python look.py -- FILE.glb OUT.png [view|CLIP] ...

`turn` shows the figure from five sides, `face` the head, the name of a clip shows its frames side by side."""
import math
import os
import sys

import bpy
import numpy
from mathutils import Matrix, Vector

numpy.bool = bool  # the importer of this Blender version uses a name that numpy has removed

HERE = os.path.dirname(os.path.abspath(__file__))


def clear():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def load(path):
    before = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=path)
    return [o for o in bpy.data.objects if o not in before]


def still(thing, place, turned=0.0):
    """Returns a static copy of the visible meshes in their current pose."""
    graph = bpy.context.evaluated_depsgraph_get()
    for part in thing:
        if part.type != 'MESH' or part.name.startswith('Icosphere'):
            continue
        seen = part.evaluated_get(graph)
        copy = bpy.data.objects.new('still', bpy.data.meshes.new_from_object(seen, preserve_all_data_layers=True, depsgraph=graph))
        copy.matrix_world = Matrix.Translation(place) @ Matrix.Rotation(math.radians(turned), 4, 'Z') @ seen.matrix_world
        bpy.context.scene.collection.objects.link(copy)


def shoot(out, target, wide, high, pitch=8, size=(1600, 900), yaw=0):
    scene = bpy.context.scene
    camera = bpy.data.objects.new('camera', bpy.data.cameras.new('camera'))
    scene.collection.objects.link(camera)
    camera.data.type = 'ORTHO'
    camera.data.ortho_scale = max(wide, high * size[0] / size[1])
    look = Matrix.Rotation(math.radians(yaw), 4, 'Z') @ Matrix.Rotation(math.radians(90 - pitch), 4, 'X')
    camera.matrix_world = Matrix.Translation(Vector(target)) @ look @ Matrix.Translation((0, 0, 12))
    scene.camera = camera
    scene.render.engine = 'BLENDER_EEVEE'
    scene.eevee.taa_render_samples = 8
    scene.eevee.use_gtao = False
    scene.view_settings.view_transform = 'Standard'
    scene.world = bpy.data.worlds.new('sky')
    scene.world.use_nodes = True
    scene.world.node_tree.nodes['Background'].inputs[0].default_value = (.50, .56, .66, 1)
    scene.world.node_tree.nodes['Background'].inputs[1].default_value = 0.75
    sun = bpy.data.objects.new('sun', bpy.data.lights.new('sun', 'SUN'))
    sun.data.energy, sun.data.color, sun.data.angle = 2.6, (1, .93, .82), .1
    sun.rotation_euler = (math.radians(48), 0, math.radians(32 + yaw))
    scene.collection.objects.link(sun)
    ground = bpy.data.meshes.new('ground')
    ground.from_pydata([(-40, -40, 0), (40, -40, 0), (40, 40, 0), (-40, 40, 0)], [], [(0, 1, 2, 3)])
    floor = bpy.data.objects.new('ground', ground)
    material = bpy.data.materials.new('ground')
    material.use_nodes = True
    material.node_tree.nodes['Principled BSDF'].inputs['Base Color'].default_value = (.30, .34, .26, 1)
    material.node_tree.nodes['Principled BSDF'].inputs['Specular'].default_value = 0
    ground.materials.append(material)
    scene.collection.objects.link(floor)
    scene.render.resolution_x, scene.render.resolution_y = size
    scene.render.filepath = out
    bpy.ops.render.render(write_still=True)


def play(things, name, path):
    """Sets a pose of a clip. Outfits without clips use those of their figure."""
    def find():
        return next((a for a in bpy.data.actions if a.name.startswith(name + '_')), None)
    if not find():
        folder, file = os.path.split(path)
        for part in load(os.path.join(folder, file.split('.')[0].split('_')[0] + '.glb')):
            bpy.data.objects.remove(part)
    rig = next(o for o in things if o.type == 'ARMATURE')
    data = rig.animation_data or rig.animation_data_create()
    for track in data.nla_tracks:
        track.mute = True
    data.action = find()
    return data.action


def hold(things, pairs):
    """Puts weapons (file, hang point) into the figure's hands."""
    for path, point in pairs:
        hang = next(o for o in things if o.name.split('.')[0] == point)
        for part in load(path):
            if part.parent is None:
                part.parent = hang
                part.matrix_parent_inverse = Matrix()
            things.append(part)


def strip(path, name, out, weapons=(), count=9, side=35, gap=1.25, speed=0.0, pitch=10):
    clear()
    things = load(path)
    action = play(things, name, path)
    hold(things, weapons)
    first, last = action.frame_range
    scene = bpy.context.scene
    scene.render.fps = 30
    for i in range(count):
        frame = first + (last - first) * i / (count - 1)
        scene.frame_set(int(frame), subframe=frame % 1)
        still(things, (i * gap, 0, 0), side)
    for o in things:
        o.hide_render = True
    shoot(out, ((count - 1) * gap / 2, 0, 1.02), count * gap + .3, 2.7, pitch, (1900, 560))


def turnaround(path, out, weapons=(), clip=None, time=0):
    clear()
    things = load(path)
    if clip:
        play(things, clip, path)
        bpy.context.scene.frame_set(time)
    hold(things, weapons)
    bpy.context.view_layer.update()
    for i, angle in enumerate((0, 40, 90, 180, 230)):
        still(things, (i * 1.35, 0, 0), angle)
    for o in things:
        o.hide_render = True
    shoot(out, (2.7, 0, 1.03), 6.9, 2.35, 6, (1900, 680))


def portrait(path, out, clip=None, time=0):
    clear()
    things = load(path)
    if clip:
        play(things, clip, path)
        bpy.context.scene.frame_set(time)
    bpy.context.view_layer.update()
    for i, angle in enumerate((0, 35, 90, 180)):
        still(things, (i * .78, 0, 0), angle)
    for o in things:
        o.hide_render = True
    shoot(out, (1.17, 0, 1.66), 3.2, .9, 4, (1900, 560))


if __name__ == '__main__':
    path, out, *what = sys.argv[sys.argv.index('--') + 1:]
    weapons = [w.split('@') for w in what[1:]]
    weapons = [(os.path.join(os.path.dirname(os.path.abspath(path)), file + '.glb'), point) for file, point in weapons]
    kind = what[0] if what else 'turn'
    if kind == 'turn':
        turnaround(path, out, weapons)
    elif kind == 'face':
        portrait(path, out)
    else:
        strip(path, kind, out, weapons)
