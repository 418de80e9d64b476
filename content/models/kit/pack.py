"""Rewrites a model file at half its size, and adds simplified triangle lists for characters.  /usr/bin/python3 pack.py FILE.glb ...

Normals get one byte per number; places in the picture and rotations of bones get two. Clips keep only the keys that cannot be
interpolated.
The difference is not visible."""
import json
import os
import struct
import sys

import numpy as np

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import palette  # noqa: E402
from lighter import lighter  # noqa: E402

KINDS = {5120: 'i1', 5121: 'u1', 5122: 'i2', 5123: 'u2', 5125: 'u4', 5126: 'f4'}
WIDTHS = {'SCALAR': 1, 'VEC2': 2, 'VEC3': 3, 'VEC4': 4, 'MAT4': 16}
OFF = 0.0025   # maximum error of a rotation in radians, and of a movement in metres


class File:
    def __init__(self, path):
        data = open(path, 'rb').read()
        size = struct.unpack('<I', data[12:16])[0]
        self.json, self.data = json.loads(data[20:20 + size]), data[28 + size:]
        # The first view holds the data of all clips: thousands of small arrays, which need no view of their own.
        self.accessors, self.views, self.bytes, self.keys = [], [{}], bytearray(), bytearray()

    def read(self, number):
        accessor = self.json['accessors'][number]
        view, width = self.json['bufferViews'][accessor['bufferView']], WIDTHS[accessor['type']]
        kind = np.dtype(KINDS[accessor['componentType']])
        start = view.get('byteOffset', 0) + accessor.get('byteOffset', 0)
        stride = view.get('byteStride') or kind.itemsize * width
        rows = np.lib.stride_tricks.as_strided(np.frombuffer(self.data, kind, offset=start), (accessor['count'], width), (stride, kind.itemsize)).copy()
        if accessor.get('normalized'):
            rows = np.maximum(rows / np.iinfo(kind).max, -1)
        return rows if width > 1 else rows[:, 0]

    def view(self, data, **more):
        self.bytes += bytes(-len(self.bytes) % 4)
        self.views.append({'buffer': 0, 'byteOffset': len(self.bytes), 'byteLength': len(data), **more})
        self.bytes += data
        return len(self.views) - 1

    def add(self, rows, kind, normalized=False, bounds=False, target=None):
        """Adds rows of the type `kind`. Numbers from -1 to 1 can be stored as integers. Vertex data is aligned to four bytes."""
        width = 1 if rows.ndim == 1 else rows.shape[1]
        if normalized:
            rows = np.round(rows * np.iinfo(kind).max)
        rows = np.ascontiguousarray(rows.astype(kind))
        entry = {'componentType': next(k for k, v in KINDS.items() if v == kind), 'count': len(rows), 'type': next(k for k, v in WIDTHS.items() if v == width)}
        if bounds:
            flat = rows.reshape(len(rows), -1)
            entry['min'], entry['max'] = flat.min(0).tolist(), flat.max(0).tolist()
        if normalized:
            entry['normalized'] = True
        self.accessors.append(entry)
        if not target:
            self.keys += bytes(-len(self.keys) % 4)
            entry.update(bufferView=0, byteOffset=len(self.keys))
            self.keys += rows.tobytes()
            return len(self.accessors) - 1
        more = {'target': target}
        if target == 34962 and rows.itemsize * width % 4:
            wide = np.zeros((len(rows), width + 1), kind)
            wide[:, :width] = rows
            rows, more['byteStride'] = wide, wide.itemsize * (width + 1)
        entry['bufferView'] = self.view(rows.tobytes(), **more)
        return len(self.accessors) - 1

    def save(self, path):
        self.view(self.keys or bytes(4))
        self.views[0] = self.views.pop()
        self.bytes += bytes(-len(self.bytes) % 4)
        self.json.update(accessors=self.accessors, bufferViews=self.views, buffers=[{'byteLength': len(self.bytes)}])
        text = json.dumps(self.json, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        with open(path, 'wb') as out:
            out.write(struct.pack('<III', 0x46546C67, 2, 28 + len(text) + len(self.bytes)) + struct.pack('<II', len(text), 0x4E4F534A) + text)
            out.write(struct.pack('<II', len(self.bytes), 0x004E4942) + self.bytes)


def pack_mesh(file, mesh, is_body):
    for part in mesh['primitives']:
        arrays = {name: file.read(number) for name, number in part['attributes'].items() if name != 'TANGENT'}
        triangles = file.read(part['indices']).reshape(-1, 3)
        lists = []
        if is_body and len(triangles) > 200:
            arrays, lists = lighter(arrays, triangles)
        kinds = {'POSITION': ('f4', False), 'NORMAL': ('i1' if is_body else 'i2', True), 'JOINTS_0': ('u1', False), 'WEIGHTS_0': ('u1', True), 'COLOR_0': ('u2', True)}
        for name, rows in arrays.items():
            kind, whole = kinds.get(name) or (('u2', True) if rows.min() >= 0 and rows.max() <= 1 else ('f4', False))
            if name == 'WEIGHTS_0':   # bytes with an exact sum
                rows = np.round(rows * 255)
                rows[np.arange(len(rows)), rows.argmax(1)] += 255 - rows.sum(1)
                rows = rows / 255
            part['attributes'][name] = file.add(rows, kind, whole, bounds=name == 'POSITION', target=34962)
        part['attributes'].pop('TANGENT', None)
        kind = 'u2' if len(arrays['POSITION']) < 65535 else 'u4'
        part['indices'] = file.add(triangles.ravel(), kind, target=34963)
        if lists:
            part['extras'] = {'lighter': [file.add(rows.ravel(), kind, target=34963) for rows in lists]}


def thinned(times, rows, is_turn):
    """The smallest number of evenly spaced keys that gives the same motion."""
    last = len(rows) - 1
    for step in (8, 6, 4, 3, 2):
        keys = np.unique(np.append(np.arange(0, last + 1, step), last))
        line = np.stack([np.interp(np.arange(last + 1), keys, rows[keys, i]) for i in range(rows.shape[1])], 1)
        if is_turn:
            line /= np.linalg.norm(line, axis=1, keepdims=True)
        if np.abs(line - rows).max() * (2 if is_turn else 1) < OFF:
            return keys
    return np.arange(last + 1)


def pack_clip(file, clip):
    times, known = {}, {}
    for channel in clip['channels']:
        sampler = clip['samplers'][channel['sampler']]
        at, rows, is_turn = file.read(sampler['input']), file.read(sampler['output']), channel['target']['path'] == 'rotation'
        if len(rows) > 2:
            keys = thinned(at, rows, is_turn)
            at, rows = at[keys], rows[keys]
        key = at.tobytes()
        if key not in times:
            times[key] = file.add(at, 'f4', bounds=True)
        sampler['input'] = times[key]
        data = (is_turn, rows.tobytes())
        if data not in known:
            known[data] = file.add(rows, *(('i2', True) if is_turn else ('f4',)))
        sampler['output'] = known[data]


def pack(path):
    file = File(path)
    before = os.path.getsize(path)
    for mesh in file.json.get('meshes', []):
        if any('lighter' in part.get('extras', {}) for part in mesh['primitives']):
            return
        pack_mesh(file, mesh, 'skins' in file.json)
    for skin in file.json.get('skins', []):
        skin['inverseBindMatrices'] = file.add(file.read(skin['inverseBindMatrices']), 'f4')
    for clip in file.json.get('animations', []):
        pack_clip(file, clip)
    for image in file.json.get('images', []):
        view = file.json['bufferViews'][image['bufferView']]
        start = view.get('byteOffset', 0)
        picture = file.data[start:start + view['byteLength']]
        if image.get('name') == 'palette' and len(file.json['meshes']) == 1:
            with open(palette.SLIM, 'rb') as slim:
                picture = slim.read()
        image['bufferView'] = file.view(picture)
    file.json['extensionsUsed'] = file.json['extensionsRequired'] = ['KHR_mesh_quantization']
    file.save(path)
    print(f'{os.path.basename(path)}: {before // 1024} KB packed into {os.path.getsize(path) // 1024}')


if __name__ == '__main__':
    for path in sys.argv[1:]:
        pack(path)
