"""Simplifies a mesh: collapses edges where that changes the outline least. The results are triangle lists for the same vertices,
so each level of detail costs nothing but its list."""
import heapq

import numpy as np

SEAM = 0.02    # vertices further apart in the picture have different colours


class Corners:
    """The vertices of a mesh: place, bones, normal and place in the picture. New ones are added at the end."""

    def __init__(self, mesh):
        self.mesh = {name: list(rows) for name, rows in mesh.items()}
        where = {}
        self.spot = [where.setdefault(tuple(np.round(p, 5)), len(where)) for p in mesh['POSITION']]
        self.at = [[] for _ in where]
        for corner, spot in enumerate(self.spot):
            self.at[spot].append(corner)

    def place(self, spot):
        return self.mesh['POSITION'][self.at[spot][0]]

    def moved(self, corner, spot):
        """Returns the vertex at `spot` that looks like `corner`. Adds one if there is none."""
        uv, normal = self.mesh['TEXCOORD_0'], self.mesh['NORMAL']
        near = [c for c in self.at[spot] if np.abs(uv[c] - uv[corner]).max() < SEAM]
        if near:
            return max(near, key=lambda c: float(np.dot(normal[c], normal[corner])))
        twin = self.at[spot][0]
        for name, rows in self.mesh.items():
            rows.append(rows[corner if name in ('NORMAL', 'TEXCOORD_0') else twin])
        self.spot.append(spot)
        self.at[spot].append(len(self.spot) - 1)
        return len(self.spot) - 1


def lighter(mesh, triangles, shares=(0.3, 0.15)):
    """`mesh`: arrays by their glTF names. Returns the mesh with additional vertices, and a triangle list for each share."""
    size = float(np.ptp(mesh['POSITION'], 0).max())
    corners = Corners({**mesh, 'POSITION': mesh['POSITION'] / size})
    faces = [list(t) for t in triangles]
    around = [set() for _ in corners.at]
    quadrics = np.zeros((len(corners.at), 4, 4))
    sides = {}
    for i, face in enumerate(faces):
        a, b, c = (corners.place(corners.spot[k]) for k in face)
        normal = np.cross(b - a, c - a)
        area = np.linalg.norm(normal)
        if area < 1e-12:
            continue
        plane = np.append(normal / area, -np.dot(normal / area, a))
        for k, corner in enumerate(face):
            around[corners.spot[corner]].add(i)
            quadrics[corners.spot[corner]] += np.outer(plane, plane) * area
            sides.setdefault(frozenset((corners.spot[corner], corners.spot[face[(k + 1) % 3]])), []).append((i, plane, area, corner))
    # Open edges and edges between two colours keep their shape.
    for edge, users in sides.items():
        if len(edge) < 2 or len(users) == 2 and same_colour(corners, *users):
            continue
        a, b = edge
        along = corners.place(b) - corners.place(a)
        for _, plane, area, _ in users:
            across = np.cross(along, plane[:3])
            across = across / max(np.linalg.norm(across), 1e-9)
            held = np.append(across, -np.dot(across, corners.place(a)))
            for spot in edge:
                quadrics[spot] += np.outer(held, held) * np.dot(along, along) * 0.6
    bones = bone_rows(mesh, corners)

    def cost(u, v):
        p = np.append(corners.place(v), 1)
        long = np.linalg.norm(corners.place(u) - corners.place(v))
        return float(p @ quadrics[u] @ p) + 1e-7 * long + 0.02 * long ** 4 * (1 + 20 * np.abs(bones[u] - bones[v]).sum())

    def neighbours(u):
        return {corners.spot[c] for i in around[u] for c in faces[i]} - {u}

    piece, held = pieces(corners, faces)
    heap = [(cost(u, v), u, v, 0) for u in range(len(around)) for v in neighbours(u)]
    heapq.heapify(heap)
    age = [0] * len(around)
    alive, lists = sum(1 for i, f in enumerate(faces) if i in around[corners.spot[f[0]]]), []
    full = alive
    for share in shares:
        while alive > full * share and heap:
            _, u, v, then = heapq.heappop(heap)
            if then != age[u] + age[v] or not around[u] or not around[v] or flips(corners, faces, around, u, v):
                continue
            if piece[u] in held:
                if held[piece[u]] <= 6:
                    continue
                held[piece[u]] -= len(around[u] & around[v])
            for i in list(around[u]):
                spots = [corners.spot[c] for c in faces[i]]
                if v in spots:
                    alive -= 1
                    for spot in spots:
                        around[spot].discard(i)
                    faces[i] = None
                else:
                    faces[i] = [corners.moved(c, v) if s == u else c for c, s in zip(faces[i], spots)]
                    around[v].add(i)
            around[u] = set()
            quadrics[v] += quadrics[u]
            age[v] += 1
            for w in neighbours(v):
                heapq.heappush(heap, (cost(v, w), v, w, age[v] + age[w]))
                heapq.heappush(heap, (cost(w, v), w, v, age[v] + age[w]))
        lists.append(np.array([f for i, f in enumerate(faces) if f and i in around[corners.spot[f[0]]]]))
    return {name: np.array(rows) * (size if name == 'POSITION' else 1) for name, rows in corners.mesh.items()}, lists


def pieces(corners, faces):
    """The connected piece of each place, and the minimum of triangles for long ones, so that thin handles do not disappear."""
    piece = list(range(len(corners.at)))

    def root(i):
        while piece[i] != i:
            piece[i] = i = piece[piece[i]]
        return i
    for face in faces:
        a, b, c = (root(corners.spot[k]) for k in face)
        piece[b] = a
        piece[root(c)] = a
    piece = [root(i) for i in range(len(piece))]
    places = np.array([corners.place(i) for i in range(len(piece))])
    count = {}
    for face in faces:
        count[piece[corners.spot[face[0]]]] = count.get(piece[corners.spot[face[0]]], 0) + 1
    return piece, {p: n for p, n in count.items() if np.ptp(places[np.array(piece) == p], 0).max() > .12}


def same_colour(corners, first, second):
    uv = corners.mesh['TEXCOORD_0']
    return np.abs(uv[first[3]] - uv[second[3]]).max() < SEAM * 3


def bone_rows(mesh, corners):
    if 'JOINTS_0' not in mesh:
        return np.zeros((len(corners.at), 1))
    rows = np.zeros((len(corners.at), int(np.max(mesh['JOINTS_0'])) + 1))
    for spot, at in enumerate(corners.at):
        for bone, weight in zip(mesh['JOINTS_0'][at[0]], mesh['WEIGHTS_0'][at[0]]):
            rows[spot, int(bone)] += weight
    return rows


def flips(corners, faces, around, u, v):
    """Whether the change would turn a triangle around."""
    to = corners.place(v)
    for i in around[u]:
        spots = [corners.spot[c] for c in faces[i]]
        if v in spots:
            continue
        before = [corners.place(s) for s in spots]
        after = [to if s == u else p for s, p in zip(spots, before)]
        n, m = (np.cross(p[1] - p[0], p[2] - p[0]) for p in (before, after))
        if np.dot(n, m) < 0.15 * np.linalg.norm(n) * np.linalg.norm(m):
            return True
    return False
