"""The parts that all figures share: the skeleton with its measures, hang points, and the conversion of a Body to mesh arrays."""
import math

import bpy
import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

from shapes import turn, unit, vec

REST_ARM = 50  # degrees that the arms hang below horizontal in the modelled pose


class Frame:
    """Joints of a male or female figure, and helpers to place points along the limbs."""

    def __init__(self, hips, spine, chest, neck, head, shoulder, thigh, knee, ankle, toe, upper, fore, hand, boot, tail, scarf, belt):
        self.upper, self.fore, self.hand, self.boot = upper, fore, hand, boot
        # Corners of the sole, relative to the point under the ankle.
        self.heel, self.toes = [vec(x, 0, -.092) for x in (-.042, .042)], [vec(x, 0, z * boot) for x, z in ((-.07, .13), (.07, .13),
                                                            (-.04, .222), (.04, .222))]
        drop = turn('z', -REST_ARM)
        self.arm_turn, self.shoulder = drop, vec(*shoulder)
        elbow, wrist = (self.arm_point((d, 0, 0)) for d in (upper, upper + fore))
        knuckles = self.arm_point((upper + fore + hand * 0.46, -0.004, 0))
        side = [('shoulder', 'chest', (0.05, shoulder[1] - 0.015, shoulder[2])), ('upperarm', 'shoulder', shoulder),
                ('forearm', 'upperarm', elbow), ('hand', 'forearm', wrist), ('fingers', 'hand', knuckles),
                ('thigh', 'hips', thigh), ('shin', 'thigh', knee), ('foot', 'shin', ankle), ('toe', 'foot', toe)]
        self.bones = {'hips': (None, vec(*hips)), 'spine': ('hips', vec(*spine)), 'chest': ('spine', vec(*chest)),
                      'neck': ('chest', vec(*neck)), 'head': ('neck', vec(*head))}
        for end, sign in (('_l', 1), ('_r', -1)):
            for name, parent, place in side:
                self.bones[name + end] = (parent + end if parent + end in self.bones else parent, vec(*place) * (sign, 1, 1))
        for name, parent, places in (('hair', 'head', tail), ('scarf', 'chest' if scarf[0][1] > chest[1] else 'hips', scarf)):
            for i, place in enumerate(places[:-1]):
                self.bones[f'{name}_{i + 1}'] = (parent if i == 0 else f'{name}_{i}', vec(*place))
        self.tails = {'hair': [vec(*p) for p in tail], 'scarf': [vec(*p) for p in scarf]}
        self.back = -min(p[2] for p in scarf[:1]) + .01   # distance behind the chest joint that hair and cloth must keep, so that they do not enter the back
        self.bones['cloth_f'] = ('hips', vec(0, belt[0], belt[1]))
        self.bones['cloth_b'] = ('hips', vec(0, belt[0], belt[2]))

    def at(self, bone):
        return self.bones[bone][1]

    def arm_point(self, p):
        """Converts a point on a horizontal left arm (x outward from the shoulder, palm down) to the modelled pose."""
        return self.shoulder + self.arm_turn @ np.asarray(p, float)

    def arm(self, points):
        return self.shoulder + np.asarray(points, float) @ self.arm_turn.T

    def hang_points(self):
        """name -> (bone, place, rotation). A weapon's +y leaves the fist at the thumb and leans towards the knuckles; its +z is the
        edge."""
        reach = self.upper + self.fore + self.hand * 0.40
        lean = np.array([unit((0, 1, 0)), unit((0.42, 0, 1)), unit((1, 0, -0.42))]).T   # columns: x, y and z of the weapon on a horizontal left arm
        hangs = {}
        for name, bone, flip in (('zuoshou', 'hand_l', False), ('youshou', 'hand_r', True)):
            place, rotation = self.arm_point((reach, -0.035, 0.0)), self.arm_turn @ lean
            if flip:
                mirror = np.diag((-1.0, 1, 1))
                place, rotation = place * (-1, 1, 1), mirror @ rotation @ np.diag((-1.0, 1, 1))
            hangs[name] = (bone, place, rotation)
        shield = np.array([(1, 0, 0), (0, 0, 1), (0, 1, 0)], float).T * (-1, 1, 1)
        hangs['dun'] = ('forearm_l', self.arm_point((self.upper + self.fore * 0.62, 0.055, 0)), self.arm_turn @ shield)
        chest = self.at('chest')
        hangs['wing'] = ('chest', chest + (0, 0.10, -0.15), np.eye(3))
        hangs['buff'] = ('head', vec(0, 2.25, 0), np.eye(3))
        hangs['mingzhong'] = ('chest', vec(0, chest[1] + 0.04, 0.10), np.eye(3))
        return hangs


def quaternion(m):
    """Converts a rotation matrix to x y z w."""
    m = np.asarray(m)
    t = np.trace(m)
    if t > 0:
        s = math.sqrt(t + 1) * 2
        q = ((m[2, 1] - m[1, 2]) / s, (m[0, 2] - m[2, 0]) / s, (m[1, 0] - m[0, 1]) / s, s / 4)
    else:
        i = int(np.argmax(np.diag(m)))
        j, k = (i + 1) % 3, (i + 2) % 3
        s = math.sqrt(max(0, m[i, i] - m[j, j] - m[k, k] + 1)) * 2
        q = [0, 0, 0, (m[k, j] - m[j, k]) / s]
        q[i], q[j], q[k] = s / 4, (m[j, i] + m[i, j]) / s, (m[k, i] + m[i, k]) / s
    return unit(q)


def shaded(body, strength=0.75, reach=0.22):
    """Darkens vertices that are covered by others (ambient occlusion), so that folds, armpits and collars are visible without lights."""
    tree = BVHTree.FromPolygons([Vector(p) for p in body.points], [f[0] for f in body.faces])
    normals = np.zeros((len(body.points), 3))
    for corners, _, _ in body.faces:
        p = [body.points[c] for c in corners]
        n = sum(np.cross(p[i] - p[0], p[i + 1] - p[0]) for i in range(1, len(p) - 1))
        for c in corners:
            normals[c] += n
    dots = [(math.sqrt(1 - z * z) * math.cos(2.39996 * i), math.sqrt(1 - z * z) * math.sin(2.39996 * i), z)
            for i in range(40) for z in (1 - (i + 0.5) / 40,)]
    result = []
    for i, (point, normal, shade) in enumerate(zip(body.points, normals, body.shades)):
        if i in body.hidden:
            result.append(shade)
            continue
        n = unit(normal)
        side = unit(np.cross(n, (0, 1, 0) if abs(n[1]) < 0.9 else (1, 0, 0)))
        up = np.cross(n, side)
        start, hidden, total = Vector(point + n * 0.008), 0, 0
        for x, y, z in dots:
            hit = tree.ray_cast(start, Vector(side * x + up * y + n * z), reach)
            hidden += z * (1 - (hit[3] or 0) / reach) if hit[0] else 0
            total += z
        result.append(max(0.0, shade * (1 - strength * hidden / total)))
    return result


def arrays(body, picture, angle=50, bones=None):
    """Mesh arrays for the model file: normals are split at hard edges, colours become places in the picture."""
    mesh = bpy.data.meshes.new('figure')
    mesh.from_pydata([tuple(p) for p in body.points], [], [f[0] for f in body.faces])
    mesh.polygons.foreach_set('use_smooth', [f[2] for f in body.faces])
    mesh.use_auto_smooth, mesh.auto_smooth_angle = True, math.radians(angle)
    mesh.calc_normals_split()
    mesh.calc_loop_triangles()
    shades = shaded(body)
    seen, order, triangles = {}, [], []
    names = list(bones or ())
    for triangle in mesh.loop_triangles:
        colour = body.faces[triangle.polygon_index][1]
        row = []
        for loop in triangle.loops:
            v = mesh.loops[loop].vertex_index
            uv = picture.face_uv(body.points[v]) if colour == 'face' else picture.uv(colour, shades[v])
            normal = tuple(round(c, 3) for c in mesh.loops[loop].normal)
            key = (v, normal, tuple(round(c, 5) for c in uv))
            if key not in seen:
                seen[key] = len(order)
                order.append(key)
            row.append(seen[key])
        triangles.append(row)
    result = {'position': np.array([body.points[k[0]] for k in order]), 'normal': np.array([unit(k[1]) for k in order]),
              'uv': np.array([k[2] for k in order]), 'triangles': np.array(triangles)}
    if names:
        result['bones'], result['weights'] = np.zeros((len(order), 4), int), np.zeros((len(order), 4))
        for i, key in enumerate(order):
            strongest = sorted(body.weights[key[0]].items(), key=lambda item: -item[1])[:4]
            strongest = [(b, w) for b, w in strongest if w > 0.01]
            total = sum(w for _, w in strongest)
            for k, (bone, w) in enumerate(strongest):
                result['bones'][i, k], result['weights'][i, k] = names.index(bone), w / total
    return result
