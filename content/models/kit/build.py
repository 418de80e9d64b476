"""Creates meshes, skeletons and clips in Blender from shapes, and writes the model file."""
import math
import os

import bpy
import numpy
from mathutils import Matrix, Vector
from mathutils.bvhtree import BVHTree

import palette
from pack import pack
from rig import RATE, Pose

STIFF = ("grass_mushrooms", "grass_lilies")
MODELS = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def start():
    """Creates an empty scene with the material of the palette."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    bpy.context.scene.render.fps = RATE
    for name in ("palette", "leaves", "grass"):   # all use one picture; the names tell the game to move leaves and grass in the wind
        picture_material(name, palette.PICTURE)


def picture_material(name, picture, colour=(1, 1, 1, 1)):
    material = bpy.data.materials.new(name)
    material.use_nodes = True
    material.use_backface_culling = True
    nodes, links = material.node_tree.nodes, material.node_tree.links
    shader = nodes["Principled BSDF"]
    shader.inputs["Roughness"].default_value = 1
    shader.inputs["Base Color"].default_value = colour
    if picture:
        image = nodes.new("ShaderNodeTexImage")
        image.image = bpy.data.images.load(picture, check_existing=True)
        links.new(image.outputs["Color"], shader.inputs["Base Color"])
    return material


def mesh(shape, name, material="palette", shadow=0.6, rise=0.3, reach=None, floor=True, sharp=50, light=0.68):
    """Makes the mesh with vertex colours: corners (`shadow`) and undersides are darker, tops lighter (`rise`)."""
    result = bpy.data.meshes.new(name)
    result.from_pydata(shape.points, [], [corners for corners, *_ in shape.faces])
    result.update()
    shades = _shades(shape, result, shadow, rise, reach, floor, light)
    uv = result.uv_layers.new(name="uv").data
    for polygon, (_, ramp, smooth, tint) in zip(result.polygons, shape.faces):
        polygon.use_smooth = smooth
        for loop in polygon.loop_indices:
            uv[loop].uv = palette.place(ramp, shades[result.loops[loop].vertex_index], tint)
    result.use_auto_smooth = True
    result.auto_smooth_angle = math.radians(sharp)
    if any(shape.normals):
        result.calc_normals_split()
        result.normals_split_custom_set([shape.normals[loop.vertex_index] or loop.normal.copy() for loop in result.loops])
    result.materials.append(bpy.data.materials[material])
    return result


def _shades(shape, made, shadow, rise, reach, floor, light):
    points = shape.points
    low, high = min(p.z for p in points), max(p.z for p in points)
    size = max(high - low, 1e-3)
    reach = reach or size * 0.3
    tree = BVHTree.FromPolygons(points, [corners for corners, *_ in shape.faces])
    rays = []
    for i in range(28):
        z = 1 - (i + 0.5) / 28 * 0.94
        r = math.sqrt(1 - z * z)
        rays.append(Vector((r * math.cos(i * 2.39996), r * math.sin(i * 2.39996), z)))
    occlusion = []
    for vertex, lit in zip(made.vertices, shape.normals):
        normal = lit or (vertex.normal if vertex.normal.length > 0.5 else Vector((0, 0, 1)))
        spin = Vector((0, 0, 1)).rotation_difference(normal)
        start = vertex.co + normal * (size * (0.02 if lit else 0.004))
        dark = total = 0.0
        for ray in rays:
            way, weight = spin @ ray, ray.z
            total += weight
            hit = tree.ray_cast(start, way, reach)[3]
            if floor and way.z < -0.05:
                below = (start.z - low) / -way.z
                hit = min(hit, below) if hit is not None else below
            if hit is not None and hit < reach:
                dark += weight * (1 - hit / reach)
        occlusion.append(dark / total)

    # Points inside another part get the light of their visible neighbours, otherwise dark spots would appear.
    near = [[] for _ in points]
    for edge in made.edges:
        a, b = edge.vertices
        near[a].append(b)
        near[b].append(a)
    open_air = [[occlusion[n] for n in around if occlusion[n] < 0.6] for around in near]
    shades = []
    for i, vertex in enumerate(made.vertices):
        dark = occlusion[i] if occlusion[i] < 0.6 else sum(open_air[i], 0.1) / (len(open_air[i]) + 0.2) + 0.1
        height = (vertex.co.z - low) / size - 0.5
        shades.append(light - shadow * dark + rise * height + 0.06 * vertex.normal.z + shape.lifts[i])
    return shades


def put(name, data, place=(0, 0, 0), turn=0.0, scale=1.0, parent=None):
    """Adds an object to the scene; `turn` in degrees around the vertical axis."""
    wind = "leaves" if name.startswith("tree") else "grass" if name.startswith("grass") and not name.startswith(STIFF) else None
    if wind:
        data.materials[0] = bpy.data.materials[wind]
    thing = bpy.data.objects.new(name, data)
    thing.location = place
    thing.rotation_euler = (0, 0, math.radians(turn))
    thing.scale = (scale,) * 3 if isinstance(scale, (int, float)) else scale
    thing.parent = parent
    bpy.context.scene.collection.objects.link(thing)
    return thing


def body(name, shape, rig, clips, **paint):
    """Adds a skinned model with its clips and hang points."""
    armature = bpy.data.armatures.new(name + " bones")
    frame = put(name, armature)
    bpy.context.view_layer.objects.active = frame
    bpy.ops.object.mode_set(mode="EDIT")
    for bone, (parent, head, tail) in rig.bones.items():
        made = armature.edit_bones.new(bone)
        made.head, made.tail = head, tail
        if parent:
            made.parent = armature.edit_bones[parent]
    bpy.ops.object.mode_set(mode="OBJECT")

    skin = put(name + " body", mesh(shape, name, **paint), parent=frame)
    groups = {bone: skin.vertex_groups.new(name=bone) for bone in rig.bones}
    for index, bones in enumerate(shape.bones):
        for bone, weight in bones.items():
            groups[bone].add([index], weight, "REPLACE")
    skin.modifiers.new("bones", "ARMATURE").object = frame

    for point, (bone, place) in rig.points.items():
        empty = put(point, None, parent=frame)
        empty.parent_type, empty.parent_bone = "BONE", bone
        empty.matrix_parent_inverse = Matrix()
        rest = armature.bones[bone]
        tip = rest.matrix_local @ Matrix.Translation((0, rest.length, 0))
        empty.matrix_basis = tip.inverted() @ Matrix.Translation(place)

    frame.animation_data_create()
    for bone in frame.pose.bones:
        bone.rotation_mode = "QUATERNION"
    print(f"{name}: {shape.triangles()} triangles, {len(rig.bones)} bones")
    for clip in clips:
        _record(frame, shape, rig, clip)
    return frame


def _record(frame, shape, rig, clip):
    names = list(rig.bones)
    points = numpy.array([(*p, 1) for p in shape.points])
    weights = numpy.array([[bones.get(name, 0) for name in names] for bones in shape.bones])
    weights /= numpy.maximum(weights.sum(axis=1, keepdims=True), 1e-9)
    root = names[0]
    rest = {name: frame.data.bones[name].matrix_local.to_3x3() for name in names}
    values = {name: ([], [], []) for name in names}
    lowest, missing = 9.0, 0.0
    for i in range(clip.frames + 1):
        pose = Pose(rig)
        clip.pose(pose, i / clip.frames)
        places = numpy.array([[list(row) for row in pose.place(name)] for name in names])
        bottom = float(numpy.einsum("vb,bj,vj->v", weights, places[:, 2, :], points).min())
        if clip.settle or bottom < 0 and not clip.buried:
            pose.moves[root] = pose.moves.get(root, Vector()) + Vector((0, 0, -bottom))
        lowest, missing = min(lowest, bottom), max(missing, pose.missing)
        for name in names:
            back = rest[name].inverted()
            turn = (back @ pose.turns[name].to_matrix() @ rest[name]).to_quaternion() if name in pose.turns else None
            spins, moves, sizes = values[name]
            turn = turn or Matrix().to_quaternion()
            if spins and spins[-1].dot(turn) < 0:
                turn = -turn
            spins.append(turn)
            moves.append(back @ pose.moves.get(name, Vector()))
            sizes.append([pose.sizes.get(name, 1.0)] * 3)
    action = bpy.data.actions.new(clip.name)
    action.id_root = "OBJECT"
    for name in names:
        for path, series, width in (("rotation_quaternion", values[name][0], 4), ("location", values[name][1], 3), ("scale", values[name][2], 3)):
            if path == "scale" and all(size[0] == 1 for size in series):
                continue
            for index in range(width):
                curve = action.fcurves.new(f'pose.bones["{name}"].{path}', index=index, action_group=name)
                curve.keyframe_points.add(len(series))
                flat = []
                for i, value in enumerate(series):
                    flat += (i, value[index])
                curve.keyframe_points.foreach_set("co", flat)
                for key in curve.keyframe_points:
                    key.interpolation = "LINEAR"
    track = frame.animation_data.nla_tracks.new()
    track.name = clip.name
    track.strips.new(clip.name, 0, action).name = clip.name
    note = "" if clip.settle or clip.buried or lowest > -0.02 else f"  (was lifted {-lowest:.2f} m out of the ground)"
    if missing > 0.01:
        note += f"  (a limb is {missing:.2f} m too short)"
    print(f"  {clip.name:9} {clip.frames / RATE:.2f} s{note}")


def save(path):
    """Writes the scene to content/models/PATH."""
    target = os.path.join(MODELS, path)
    bpy.ops.export_scene.gltf(
        filepath=target, export_format="GLB", export_apply=False, export_yup=True, export_extras=False,
        export_animations=True, export_nla_strips=True, export_force_sampling=True, export_optimize_animation_size=True,
        export_def_bones=False, export_morph=False, export_lights=False, export_cameras=False, export_frame_range=False)
    pack(target)
