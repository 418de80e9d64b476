"""Writes a model file: meshes, their pictures, a skeleton whose bones are not rotated at rest, hang points and clips."""
import json
import os
import struct
import sys

import numpy as np

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'kit'))
from pack import pack  # noqa: E402

RATE = 30


class Writer:
    def __init__(self, name):
        self.file = {'asset': {'version': '2.0', 'generator': 'Dawnmere models'}, 'scene': 0, 'scenes': [{'name': name,
                                                            'nodes': [0]}],
                     'nodes': [{'name': name, 'children': []}], 'accessors': [], 'bufferViews': []}
        self.bytes = bytearray()

    def view(self, data, target=None):
        while len(self.bytes) % 4:
            self.bytes.append(0)
        view = {'buffer': 0, 'byteOffset': len(self.bytes), 'byteLength': len(data)}
        if target:
            view['target'] = target
        self.bytes += data
        self.file['bufferViews'].append(view)
        return len(self.file['bufferViews']) - 1

    def accessor(self, values, kind, target=None, bounds=False):
        values = np.ascontiguousarray(values)
        code = {'float32': 5126, 'uint16': 5123, 'uint8': 5121}[str(values.dtype)]
        entry = {'bufferView': self.view(values.tobytes(), target), 'componentType': code, 'count': len(values), 'type': kind}
        if bounds:
            flat = values.reshape(len(values), -1)
            entry['min'], entry['max'] = flat.min(0).tolist(), flat.max(0).tolist()
        self.file['accessors'].append(entry)
        return len(self.file['accessors']) - 1

    def node(self, parent, **entry):
        nodes = self.file['nodes']
        nodes.append(entry)
        nodes[parent].setdefault('children', []).append(len(nodes) - 1)
        return len(nodes) - 1

    def mesh(self, name, mesh, png, material='body'):
        """Adds a mesh with the arrays 'position', 'normal', 'uv', 'triangles', and for skins 'bones' and 'weights'. Without a picture it
        shares the one of the mesh before. Returns its number."""
        parts = {'POSITION': self.accessor(mesh['position'].astype('f4'), 'VEC3', 34962, True),
                 'NORMAL': self.accessor(mesh['normal'].astype('f4'), 'VEC3', 34962),
                 'TEXCOORD_0': self.accessor(mesh['uv'].astype('f4'), 'VEC2', 34962)}
        if 'bones' in mesh:
            parts['JOINTS_0'] = self.accessor(mesh['bones'].astype('u1'), 'VEC4', 34962)
            parts['WEIGHTS_0'] = self.accessor(mesh['weights'].astype('f4'), 'VEC4', 34962)
        number = len(self.file.setdefault('materials', []))
        if png:
            self.picture(name, png, material)
        self.file.setdefault('meshes', []).append({'name': name, 'primitives': [{
            'attributes': parts, 'indices': self.accessor(mesh['triangles'].astype('u2').ravel(), 'SCALAR', 34963),
            'material': number if png else number - 1}]})
        return len(self.file['meshes']) - 1

    def picture(self, name, png, material):
        number = len(self.file.setdefault('images', []))
        self.file['images'].append({'name': name, 'mimeType': 'image/png', 'bufferView': self.view(png)})
        # Clamped, because half a face ends at the picture's edge. From afar, the middle of the face would otherwise get the colours of the
        # opposite edge.
        self.file['samplers'] = [{'magFilter': 9729, 'minFilter': 9987, 'wrapS': 33071, 'wrapT': 33071}]
        self.file.setdefault('textures', []).append({'source': number, 'sampler': 0})
        self.file['materials'].append({'name': material, 'pbrMetallicRoughness': {
            'baseColorTexture': {'index': number}, 'metallicFactor': 0, 'roughnessFactor': 0.9}})

    def skeleton(self, bones):
        """Adds bones: name -> (parent name or None, place), parents first. Returns their nodes by name."""
        nodes = {}
        for name, (parent, place) in bones.items():
            offset = np.asarray(place) - (bones[parent][1] if parent else 0)
            nodes[name] = self.node(nodes[parent] if parent else 0, name=name, translation=[round(float(v), 6) for v in offset])
        inverse = np.zeros((len(bones), 16), 'f4')
        for i, (_, place) in enumerate(bones.values()):
            inverse[i] = np.eye(4).ravel()
            inverse[i, 12:15] = -np.asarray(place)
        self.file['skins'] = [{'name': 'skeleton', 'joints': list(nodes.values()), 'skeleton': next(iter(nodes.values())),
                               'inverseBindMatrices': self.accessor(inverse, 'MAT4')}]
        return nodes

    def clip(self, name, nodes, turns, moves):
        """Adds a clip. `turns`: bone -> quaternions (x y z w), `moves`: bone -> places, one row per frame. Tracks without movement keep
        one key."""
        frames = len(next(iter(turns.values())))
        times = {n: self.accessor(np.linspace(0, (frames - 1) / RATE, n).astype('f4') if n > 1 else np.zeros(1, 'f4'), 'SCALAR',
                                  bounds=True)
                 for n in (1, frames)}
        samplers, channels = [], []
        for path, kind, tracks in (('rotation', 'VEC4', turns), ('translation', 'VEC3', moves)):
            for bone, rows in tracks.items():
                rows = np.asarray(rows, 'f4')
                if np.abs(rows - rows[0]).max() < 1e-4:
                    if path == 'rotation' and abs(rows[0, 3]) > 0.999999:
                        continue
                    rows = rows[:1]
                samplers.append({'input': times[len(rows)], 'output': self.accessor(rows, kind)})
                channels.append({'sampler': len(samplers) - 1, 'target': {'node': nodes[bone], 'path': path}})
        self.file.setdefault('animations', []).append({'name': name, 'samplers': samplers, 'channels': channels})

    def save(self, path):
        while len(self.bytes) % 4:
            self.bytes.append(0)
        self.file['buffers'] = [{'byteLength': len(self.bytes)}]
        text = json.dumps(self.file, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        with open(path, 'wb') as out:
            out.write(struct.pack('<III', 0x46546C67, 2, 28 + len(text) + len(self.bytes)))
            out.write(struct.pack('<II', len(text), 0x4E4F534A) + text)
            out.write(struct.pack('<II', len(self.bytes), 0x004E4942) + self.bytes)
        pack(path)
