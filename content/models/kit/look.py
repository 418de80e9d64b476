"""Renders a model file for a check: blender -b -noaudio --python look.py -- MODEL.glb OUT.png [VIEW ...]

Views: near (three quarters), side, front, back, top, player (the game's camera), or CLIP@0.3 for a frame of a clip
in the view near, CLIP@0.3@side in another view. All are in one picture, side by side. Options: size=400 at=x,z,y far=20."""
import math
import os
import sys
import tempfile

import bpy
import numpy
from mathutils import Vector

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import palette

numpy.bool = bool   # the importer of this Blender version uses a name that numpy has removed
VIEWS = {"near": (40, 18), "side": (90, 6), "front": (0, 8), "back": (215, 25), "top": (30, 60), "rear": (140, 18), "player": (45, 45)}
FOG = (0.83, 0.72, 0.56)


def light(fog):
    scene = bpy.context.scene
    scene.render.engine = "BLENDER_EEVEE"
    scene.eevee.taa_render_samples = 8
    scene.eevee.use_soft_shadows = True
    scene.eevee.shadow_cascade_size = "2048"
    scene.view_settings.view_transform = "Standard"
    world = bpy.data.worlds.new("sky")
    scene.world = world
    world.use_nodes = True
    world.node_tree.nodes["Background"].inputs[0].default_value = (0.62, 0.64, 0.78, 1)
    world.node_tree.nodes["Background"].inputs[1].default_value = 0.75
    sun = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    sun.data.energy, sun.data.color, sun.data.angle = 2.9, (1, 0.84, 0.62), 0.05
    sun.rotation_euler = (math.radians(42), 0, math.radians(-20))
    scene.collection.objects.link(sun)
    for material in bpy.data.materials:
        for node in material.node_tree.nodes if material.node_tree else ():
            if node.type == "BSDF_PRINCIPLED":
                node.inputs["Specular"].default_value, node.inputs["Roughness"].default_value = 0, 1
    if fog:
        for material in bpy.data.materials:
            if not material.node_tree:
                continue
            nodes, links = material.node_tree.nodes, material.node_tree.links
            out = next(n for n in nodes if n.type == "OUTPUT_MATERIAL")
            if not out.inputs[0].links:
                continue
            surface = out.inputs[0].links[0].from_socket
            far, ramp, haze, mix = (nodes.new("ShaderNode" + n) for n in ("CameraData", "MapRange", "Emission", "MixShader"))
            ramp.inputs[1].default_value, ramp.inputs[2].default_value, ramp.inputs[4].default_value = 22, 150, 0.92
            haze.inputs[0].default_value = (*FOG, 1)
            links.new(far.outputs["View Distance"], ramp.inputs[0])
            links.new(ramp.outputs[0], mix.inputs[0])
            links.new(surface, mix.inputs[1])
            links.new(haze.outputs[0], mix.inputs[2])
            links.new(mix.outputs[0], out.inputs[0])


def sheet(shots, columns, out):
    """Joins several pictures to one, row by row."""
    pictures = []
    for shot in shots:
        picture = bpy.data.images.load(shot)
        width, height = picture.size
        pixels = numpy.empty(width * height * 4, numpy.float32)
        picture.pixels.foreach_get(pixels)
        pictures.append((pixels.reshape(height, width, 4)[::-1, :, :3] * 255).round().astype(numpy.uint8))
    while len(pictures) % columns:
        pictures.append(numpy.zeros_like(pictures[0]))
    rows = [numpy.concatenate(pictures[i:i + columns], axis=1) for i in range(0, len(pictures), columns)]
    palette.write_png(out, [row.tobytes() for row in numpy.concatenate(rows)])


def main():
    model, out, *words = sys.argv[sys.argv.index("--") + 1:]
    options = dict(w.split("=") for w in words if "=" in w)
    views = [w for w in words if "=" not in w] or ["near"]
    size = int(options.get("size", 480))
    bpy.ops.wm.read_factory_settings(use_empty=True)
    bpy.context.scene.render.fps = 30
    bpy.ops.import_scene.gltf(filepath=model)
    scene = bpy.context.scene
    meshes = [o for o in scene.objects if o.type == "MESH"]
    for o in scene.objects:
        if o.type == "ARMATURE":
            o.data.display_type = "STICK"
    bound = [o.matrix_world @ Vector(c) for o in meshes for c in o.bound_box]
    low = Vector([min(p[i] for p in bound) for i in range(3)])
    high = Vector([max(p[i] for p in bound) for i in range(3)])
    land = (high - low).length > 40
    if not land:
        bpy.ops.mesh.primitive_plane_add(size=40)
        ground = bpy.data.materials.new("ground")
        ground.use_nodes = True
        ground.node_tree.nodes["Principled BSDF"].inputs[0].default_value = (0.16, 0.22, 0.09, 1)
        ground.node_tree.nodes["Principled BSDF"].inputs["Specular"].default_value = 0
        bpy.context.object.data.materials.append(ground)
    light(land)
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.clip_end = 900
    scene.collection.objects.link(camera)
    scene.camera = camera
    scene.render.resolution_x = int(size * (16 / 9 if land else 1))
    scene.render.resolution_y = size
    frame = next((o for o in scene.objects if o.type == "ARMATURE"), None)
    shots = []
    folder = tempfile.mkdtemp()
    for i, view in enumerate(views):
        clip, _, rest = view.partition("@")
        moment, _, angle = rest.partition("@")
        if rest:
            action = next(a for a in bpy.data.actions if a.name == clip or a.name.startswith(clip + "_"))
            for track in frame.animation_data.nla_tracks:
                track.mute = True
            frame.animation_data.action = action
            scene.frame_set(round(action.frame_range[0] + float(moment) * (action.frame_range[1] - action.frame_range[0])))
        around, down = VIEWS[(angle or "near") if rest else view]
        target = (low + high) / 2
        far = max(high - low) * 2.1
        if "at" in options:   # in the game's coordinates: x, z, height
            x, z, y = (float(v) for v in options["at"].split(","))
            target = Vector((-x, -z, y))
        far = float(options.get("far", 20 if land else far))
        camera.data.sensor_fit = "VERTICAL"
        camera.data.angle = math.radians(45 if land or view == "player" else 32)
        a, d = math.radians(around + float(options.get("yaw", 0))), math.radians(float(options.get("down", down)))
        way = Vector((math.sin(a) * math.cos(d), -math.cos(a) * math.cos(d), math.sin(d)))
        camera.location = target + way * far
        camera.rotation_euler = (-way).to_track_quat("-Z", "Y").to_euler()
        scene.render.filepath = os.path.join(folder, f"{i}.png")
        bpy.ops.render.render(write_still=True)
        shots.append(scene.render.filepath)
    columns = options.get("columns", min(len(shots), 4 if size < 500 else 3))
    sheet(shots, int(columns), out)


main()
