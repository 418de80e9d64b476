"""Low-polygon shapes with bone weights and shades, collected in one body.

Coordinates are those of the model file: x to the figure's left, y up, z forward, in metres.
The shade of a point (0 dark, 1 light) is its place on the gradient of its colour."""
import math

import numpy as np


def vec(*p):
    return np.array(p, float)


def unit(v):
    v = np.asarray(v, float)
    return v / max(np.linalg.norm(v), 1e-9)


def turn(axis, degrees):
    """Rotation matrix about an axis ('x', 'y', 'z' or a vector)."""
    a = {'x': (1, 0, 0), 'y': (0, 1, 0), 'z': (0, 0, 1)}[axis] if isinstance(axis, str) else unit(axis)
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    x, y, z = a
    return np.array([[c + x * x * (1 - c), x * y * (1 - c) - z * s, x * z * (1 - c) + y * s],
                     [y * x * (1 - c) + z * s, c + y * y * (1 - c), y * z * (1 - c) - x * s],
                     [z * x * (1 - c) - y * s, z * y * (1 - c) + x * s, c + z * z * (1 - c)]])


def oval(y, wide, front, back, n=14, x=0.0, square=1.0, tilt=0.0, start=0.0):
    """A horizontal ring: half width, extent to the front and to the back. `tilt` raises its back."""
    points = []
    for k in range(n):
        a = 2 * math.pi * (k + start) / n
        s, c = math.sin(a), math.cos(a)
        s, c = math.copysign(abs(s) ** (1 / square), s), math.copysign(abs(c) ** (1 / square), c)
        middle, deep = (front + back) / 2, (front - back) / 2
        z = middle + deep * c
        points.append((x + wide * s, y + tilt * (front - z) / max(front - back, 1e-6), z))
    return np.array(points)


def ring(y, wide, front, back, columns, square=1.0):
    """A horizontal ring with a point at each azimuth of `columns` (degrees from the front to the left)."""
    points = []
    for a in columns:
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        s, c = math.copysign(abs(s) ** (1 / square), s), math.copysign(abs(c) ** (1 / square), c)
        points.append((wide * s, y, (front + back) / 2 + (front - back) / 2 * c))
    return np.array(points)


def hoop(centre, along, across, wide, thick, n=8, start=0.5):
    """A ring around the direction `along`. `across` is the direction of its width."""
    along = unit(along)
    side = unit(np.asarray(across, float) - along * np.dot(across, along))
    up = np.cross(along, side)
    a = 2 * math.pi * (np.arange(n) + start) / n
    return np.asarray(centre, float) + np.outer(np.cos(a) * wide, side) + np.outer(np.sin(a) * thick, up)


def along_chain(joints, at, blend=0.05):
    """Bone weights of a point on a limb. `joints` are (place, bone) in order, `at` is the place of the point."""
    weights = {joints[0][1]: 1.0}
    for place, bone in joints[1:]:
        share = min(1, max(0, (at - place) / (2 * blend) + 0.5))
        share = share * share * (3 - 2 * share)
        weights = {name: w * (1 - share) for name, w in weights.items()}
        weights[bone] = share
    return weights


class Body:
    def __init__(self):
        self.points, self.weights, self.shades = [], [], []
        self.hidden = set()  # points below clothes, which must not darken the points around them
        self.faces = []  # (corners, colour, smooth)
        self.suit = {}  # ranges of faces for hands and boots, with their measures, for gloves and boots over them

    def add(self, points, faces, colour, weights, shade=(0.35, 0.8), smooth=True, out=None):
        """Adds a shape and turns its faces outward. Weights: a bone, a dict, a list, or a function of the point.
        Shade: (at the lowest point, at the highest) or one value for each point. Colour: a name, or a function of a face's centre."""
        points = np.asarray(points, float)
        first = len(self.points)
        low, high = points[:, 1].min(), points[:, 1].max()
        middle = points.mean(axis=0) if out is None else np.asarray(out, float)
        flux = 0
        for f in faces:
            p = points[list(f)]
            normal = sum(np.cross(p[i] - p[0], p[i + 1] - p[0]) for i in range(1, len(p) - 1))
            flux += np.dot(normal, p.mean(axis=0) - middle)
        for i, p in enumerate(points):
            w = weights[i] if isinstance(weights, list) else weights(p) if callable(weights) else weights
            self.weights.append({w: 1.0} if isinstance(w, str) else dict(w))
            self.shades.append(shade[0] + (shade[1] - shade[0]) * (p[1] - low) / max(high - low, 1e-6)
                               if isinstance(shade, tuple) else shade[i])
            self.points.append(p)
        for f in faces:
            name = colour(points[list(f)].mean(axis=0)) if callable(colour) else colour
            self.faces.append((tuple(first + i for i in (f if flux >= 0 else f[::-1])), name, smooth))
        return first

    def loft(self, rings, colour, weights, ends='', shade=(0.35, 0.8), smooth=True, closed=True, bands=None, out=None):
        """A surface through rings with equal numbers of points. `ends`: 'a' closes the first ring, 'b' the last. `bands`: a colour for
        each gap."""
        n, m = len(rings[0]), len(rings)
        points = np.concatenate(rings)
        if isinstance(weights, list) and len(weights) == m:
            weights = [w for w in weights for _ in range(n)]
        faces, colours = [], []
        for r in range(m - 1):
            for k in range(n if closed else n - 1):
                a, b = r * n + k, r * n + (k + 1) % n
                faces.append((a, b, b + n, a + n))
                colours.append(bands[r] if bands else colour)
        if 'a' in ends:
            faces.append(tuple(range(n))[::-1])
            colours.append(bands[0] if bands else colour)
        if 'b' in ends:
            faces.append(tuple(range((m - 1) * n, m * n)))
            colours.append(bands[-1] if bands else colour)
        start = len(self.faces)
        self.add(points, faces, colour, weights, shade, smooth, out)
        if bands:
            for i, c in enumerate(colours):
                self.faces[start + i] = (self.faces[start + i][0], c, smooth)

    def box(self, centre, size, colour, weights, rotation=None, taper=1.0, shade=(0.4, 0.85)):
        """A box with hard edges. `taper` makes its top narrower."""
        rotation = np.eye(3) if rotation is None else rotation
        corners = []
        for y in (-0.5, 0.5):
            t = taper if y > 0 else 1
            corners += [(x * t, y, z * t) for x, z in ((-0.5, -0.5), (0.5, -0.5), (0.5, 0.5), (-0.5, 0.5))]
        points = np.asarray(centre) + (np.array(corners) * size) @ rotation.T
        self.add(points, [(0, 1, 2, 3), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)],
                 colour, weights, shade, smooth=False)

    def strand(self, path, widths, thick, outward, colour, weights, shade=(0.4, 0.9)):
        """A lock of hair or a ribbon: three-sided, with a ridge outside and a pointed end."""
        path = np.asarray(path, float)
        points = []
        for i, p in enumerate(path[:-1]):
            along = unit(path[i + 1] - path[max(i - 1, 0)])
            up = outward(p) if callable(outward) else outward
            up = unit(np.asarray(up) - along * np.dot(up, along))
            side = np.cross(along, up)
            points += [p - side * widths[i] / 2, p + up * thick * widths[i] / widths[0], p + side * widths[i] / 2]
        points.append(path[-1])
        m, faces = len(path) - 1, []
        for r in range(m - 1):
            for k in range(3):
                a, b = r * 3 + k, r * 3 + (k + 1) % 3
                faces.append((a, b, b + 3, a + 3))
        for k in range(3):
            faces.append(((m - 1) * 3 + k, (m - 1) * 3 + (k + 1) % 3, m * 3))
        if isinstance(weights, list):
            weights = [w for w in weights[:-1] for _ in range(3)] + [weights[-1]]
        self.add(points, faces, colour, weights, shade)

    def mark(self):
        return len(self.points), len(self.faces)

    def mirror(self, since):
        """Mirrors everything that was added after `since` to the other side."""
        first, face = since
        offset = len(self.points) - first
        for i in range(first, len(self.points)):
            self.points.append(self.points[i] * (-1, 1, 1))
            self.weights.append({other(b): w for b, w in self.weights[i].items()})
            self.shades.append(self.shades[i])
            if i in self.hidden:
                self.hidden.add(i + offset)
        for corners, colour, smooth in self.faces[face:]:
            self.faces.append((tuple(c + offset for c in corners[::-1]), colour, smooth))

    def move(self, since, scale, about, shift=(0, 0, 0)):
        """Scales and moves everything that was added after `since`."""
        for i in range(since[0], len(self.points)):
            self.points[i] = (self.points[i] - about) * scale + about + shift

    def triangles(self):
        return sum(len(f[0]) - 2 for f in self.faces)


def other(bone):
    return bone[:-2] + {'_l': '_r', '_r': '_l'}.get(bone[-2:], bone[-2:])
