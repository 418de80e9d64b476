"""Body parts and clothes of the figures. They are modelled on the left side and then mirrored."""
import math

import numpy as np

from shapes import along_chain, hoop, oval, ring, turn, unit, vec

FACE_COLUMNS = (0, 11, 27, 46, 66, 88, 112)


def head(body, width=0.150, chin=1.60, jaw=1.0, nose=1.0):
    """The face and the sides of the skull. Hair covers the rest. Rows: height above the chin at the front, lift at the back, half width,
    front, back."""
    rows = [(-.002, .035, .046 * jaw, .122, -.02), (.022, .038, .082 * jaw, .144, -.075), (.052, .030, .110 * jaw, .146, -.115),
            (.086, .020, .133 * (jaw + 1) / 2, .148, -.135), (.104, .016, .140, .149, -.142), (.142, .010, .148, .146, -.155),
            (.182, .006, .151, .152, -.16), (.235, 0, .147, .146, -.16), (.300, 0, .110, .106, -.12)]
    columns = [-c for c in FACE_COLUMNS[:0:-1]] + list(FACE_COLUMNS)
    scale = width / 0.150
    rings = []
    for r, (y, lift, wide, front, back) in enumerate(rows):
        ring = []
        for c in columns:
            s, k = math.sin(math.radians(c)), math.cos(math.radians(c))
            s, k = math.copysign(abs(s) ** .9, s), math.copysign(abs(k) ** .9, k)
            middle = (front + back) / 2
            z = middle + (front - middle) * k
            p = vec(wide * s * scale, chin + y + lift * (front - z) / (front - back), z)
            if c == 0:
                p[2] += {3: .010, 4: .032, 5: .010}.get(r, 0) * nose
                p[1] += {4: -.004}.get(r, 0)
            elif abs(c) == 11:
                p[2] += {4: .008, 5: -.004}.get(r, 0) * nose
            elif abs(c) == 27 and r == 5:
                p[2] -= .006
            ring.append(p)
        rings.append(np.array(ring))
    first = len(body.faces)
    body.loft(rings, 'face', 'head', closed=False, out=vec(0, chin + .17, -.02))
    # Leaves out the faces that are always covered by hair.
    body.faces[first:] = [f for f in body.faces[first:] if min(body.points[c][1] for c in f[0]) < chin + .17
                          or max(body.points[c][2] for c in f[0]) > .03]
    base = [rings[0][i] for i in range(len(columns))]
    throat = np.array([vec(p[0] * .8, chin + .03, min(p[2], .06) * .8 - .03) for p in base])
    body.loft([throat, rings[0]], 'skin', 'head', closed=False, shade=(.3, .45), out=vec(0, chin + .2, 0))
    for sign in (1, -1):
        at = vec(sign * .146 * scale, chin + .125, -.012)
        points = [at + vec(sign * x, y, z) for x, y, z in ((0, -.035, .012), (0, .03, .018), (.026, .042, -.014),
                                                           (.020, -.010, -.018), (-.01, 0, -.03))]
        body.add(points, [(0, 1, 2, 3), (1, 4, 2), (2, 4, 3), (3, 4, 0)], 'skin', 'head', (.45, .62),
                 out=at - vec(sign * .05, 0, 0))


def neck(body, radius, low, high):
    rings = [oval(low, radius * 1.25, radius * .95, -radius * 1.25, 9), oval((low + high) / 2, radius, radius * .85, -radius * 1.1, 9),
             oval(high, radius * .98, radius * .8, -radius * 1.1, 9)]
    body.loft(rings, 'skin', ['chest', {'neck': 1}, {'neck': .4, 'head': .6}], shade=(.4, .55))


def hair_cap(body, colour, front, side, nape, grow=.014, centre=(0, 1.795, -0.008), radii=(.150, .163, .160)):
    """The layer of short hair below the locks, from the hairline up."""
    n, rings = 13, []
    for step in range(4):
        t, ring = step / 3, []
        for k in range(n):
            a = 2 * math.pi * k / n
            c = math.cos(a)
            line = side + (front - side) * max(0, c) ** 1.2 + (nape - side) * max(0, -c)
            low = math.asin(np.clip((line - centre[1]) / radii[1], -.95, .95))
            e = low + (math.pi / 2 - low) * t * .94
            r = math.cos(e)
            ring.append(vec(centre[0] + math.sin(a) * r * (radii[0] + grow), centre[1] + math.sin(e) * (radii[1] + grow), centre[2] + c * r * (radii[2] + grow)))
        rings.append(np.array(ring))
    body.loft(rings, colour, 'head', 'b', shade=(.25, .7), out=centre)


class Locks:
    """Adds locks of hair on the skull. A path has rows of (azimuth, elevation, lift), root first."""

    def __init__(self, body, centre, radii):
        self.body, self.centre, self.radii = body, np.array(centre), np.array(radii)

    def point(self, azimuth, elevation, lift):
        a, e = math.radians(azimuth), math.radians(elevation)
        d = vec(math.sin(a) * math.cos(e), math.sin(e), math.cos(a) * math.cos(e))
        return self.centre + d * (self.radii + lift)

    def __call__(self, path, wide, thick, colour, weights='head'):
        points = [self.point(*p) for p in path]
        widths = [wide * w for w in ((.75, 1, .72) if len(path) == 4 else np.linspace(.8, .6, len(path) - 1))]
        self.body.strand(points, widths, thick, lambda p: p - self.centre, colour, weights, shade=(.32, .92))


def trunk(frame):
    """Bone weights of the torso by height. They blend into the shoulders at the sides."""
    heights = [(-9, 'hips'), (frame.at('spine')[1], 'spine'), (frame.at('chest')[1], 'chest')]

    def weigh(p):
        weights = along_chain(heights, p[1], .07)
        side = min(1, max(0, (abs(p[0]) - .12) / .10)) * min(1, max(0, (p[1] - frame.at('chest')[1] - .04) / .10))
        if side > 0:
            bone = 'shoulder_l' if p[0] > 0 else 'shoulder_r'
            weights = {b: w * (1 - .7 * side) for b, w in weights.items()}
            weights[bone] = weights.get(bone, 0) + .7 * side
        return weights
    return weigh


# Angles of the columns of a dressed torso: a narrow strip in the middle of the chest, panels beside it, sides and back.
TRUNK = (-7, 7, 32, 60, 90, 122, 152, 180, -152, -122, -90, -60, -32)


def torso(body, frame, rows, colours, square=1.0, bust=0.0, neckline=9.0):
    """Colours: (strip, panels, sides, neckline)."""
    strip, panel, side, under = colours
    rings = []
    for y, w, f, b in rows:
        points = ring(y, w, f, b, TRUNK, square)
        if bust:
            swell = bust * math.exp(-((y - frame.at('chest')[1] - .015) / .055) ** 2)
            for k in (2, 12):
                points[k] += (0, 0, swell)
            for k in (3, 11, 0, 1):
                points[k] += (0, 0, swell * .45)
        rings.append(points)

    def colour(p):
        a = abs(math.degrees(math.atan2(p[0], p[2])))
        if p[2] > 0 and p[1] > neckline + abs(p[0]) * .9:
            return under
        return strip if a < 8 and p[2] > 0 else side if 60 < a < 122 else panel
    body.loft(rings, colour, trunk(frame), 'b', (.35, .85))


def sash(body, rows, path, wide, colour, weights, square=1.0, lift=.012):
    """A strap on the torso along (azimuth, height)."""
    heights = [r[0] for r in rows]

    def on(azimuth, y, out):
        w, f, b = (np.interp(y, heights, [r[i] for r in rows]) for i in (1, 2, 3))
        return ring(y, w + out, f + out, b - out, [azimuth], square)[0]
    rings = []
    for i, (a, y) in enumerate(path):
        before, after = path[max(i - 1, 0)], path[min(i + 1, len(path) - 1)]
        along = unit(on(*after, 0) - on(*before, 0))
        middle = on(a, y, lift)
        out = unit(middle * (1, 0, 1))
        side = unit(np.cross(along, out)) * wide / 2
        rings.append(np.array([middle - side - out * lift, middle - side * .85, middle + side * .85, middle + side - out * lift]))
    body.loft(rings, colour, weights, shade=(.45, .8), closed=False)


def skirt(body, frame, rows, colours, wave=0.0, columns=TRUNK, lining='dark', split=None):
    """The lower part of a tunic. The front and back panels use the cloth bones, the sides follow the legs.
    Colours: (strip, panels, sides, hem); the last gap between rows is the hem."""
    low, high = rows[-1][0], rows[0][0]
    strip, panel, side, hem = colours

    def weigh(p):
        down = min(1, max(0, (high - p[1]) / (high - low) * 1.5))
        azimuth = abs(math.degrees(math.atan2(p[0], p[2])))
        beside = min(1, max(0, (1 - abs(azimuth - 90) / 90) * 1.5 - .15))
        flap, leg = ('cloth_f' if azimuth < 90 else 'cloth_b'), ('thigh_l' if p[0] > 0 else 'thigh_r')
        return {'hips': 1 - down + .12 * beside * down, flap: down * (1 - beside), leg: down * beside * .88}

    def colour(p):
        a = abs(math.degrees(math.atan2(p[0], p[2])))
        return strip if a < 8 else side if 60 < a < 122 else panel
    rings = [ring(y, w, f, b, columns) for y, w, f, b in rows]
    n = len(columns)
    for i, points in enumerate(rings[1:], 1):
        for k, azimuth in enumerate(columns):
            fold = wave * math.cos(math.radians(azimuth * 3)) * i / len(rings)
            points[k] *= (1 + fold, 1, 1 + fold)
            if split:
                points[k][1] += split(azimuth) * i / (len(rings) - 1)
    body.loft(rings[:-1], colour, weigh, shade=(.38, .8))
    body.loft(rings[-2:], hem, weigh, shade=(.55, .75))
    # The lining is visible from below and when the cloth moves.
    edge = rings[-1]
    body.loft([edge, rings[0] * (.94, 1, .94)], lining, weigh, shade=(.34, .08))
    for i in range(len(body.faces) - n, len(body.faces)):
        corners, c, s = body.faces[i]
        body.faces[i] = (corners[::-1], c, s)


def belt(body, low, high, wide, front, back, colour, buckle, pouch=True):
    weights = {'hips': .6, 'spine': .4}
    middle = (low + high) / 2
    rows = [(low, .96), (low + .005, 1.05), (high - .005, 1.05), (high, .95)]
    body.loft([ring(y, wide * s, front * s, back * s, TRUNK) for y, s in rows], colour, weights, shade=(.45, .75))
    body.box((0, middle, front * 1.05 + .004), (high - low + .022, high - low + .014, .022), buckle, weights, shade=(.5, .95))
    body.box((0, middle, front * 1.05 + .013), (.040, (high - low) * .55, .014), 'dark', weights, shade=(.3, .5))
    if pouch:
        side = turn('y', 55)
        place = side @ vec(0, 0, wide * 1.02)
        body.box(place + (0, low - .020, 0), (.092, .090, .055), colour, {'hips': 1}, side, .9, (.35, .7))
        body.box(place * 1.04 + (0, low + .010, 0), (.102, .036, .060), 'strap', {'hips': 1}, side, .95, (.4, .75))


def limb(frame, extra=0.0):
    joints = [(-9, 'upperarm_l'), (frame.upper, 'forearm_l'), (frame.upper + frame.fore, 'hand_l')]
    return lambda x: along_chain(joints, x, .035)


def sleeve(body, frame, rows, colour, n=8):
    """Rows: (place along the arm, half height, half depth)."""
    rings, weigh = [], limb(frame)
    for x, high, deep in rows:
        rings.append(frame.arm(hoop((x, 0, 0), (1, 0, 0), (0, 0, 1), deep, high, n)))
    weights = [({'shoulder_l': .5, 'upperarm_l': .5} if x < .02 else weigh(x)) for x, _, _ in rows]
    body.loft(rings, colour, weights, 'ab', (.4, .85))


def forearm(body, frame, elbow, wrist, n=8, start=None):
    weigh, end = limb(frame), frame.upper + frame.fore
    rows = [(frame.upper - .02, elbow), (frame.upper + .07, elbow * .98), (end, wrist)]
    if start is not None:
        rows = [(start, elbow), (frame.upper - .03, elbow * .96), (frame.upper + .03, elbow), (end, wrist)]
    first = len(body.points)
    body.loft([frame.arm(hoop((x, 0, 0), (1, 0, 0), (0, 0, 1), r, r * .92, n)) for x, r in rows], 'skin',
              [weigh(x) for x, _ in rows], shade=(.48, .60))
    body.hidden.update(range(first, len(body.points)))


def bracer(body, frame, start, end, wide, narrow, colour, trim, n=8):
    rows = [(start, wide * .9), (start + .006, wide * 1.14), (start + .026, wide * 1.08), (end, narrow * 1.10),
            (end + .004, narrow * .8)]
    body.suit['bracer'] = start, end, wide, narrow
    body.loft([frame.arm(hoop((x, 0, 0), (1, 0, 0), (0, 0, 1), r, r * .95, n)) for x, r in rows], None, 'forearm_l',
              shade=(.45, .75), bands=[trim, trim, colour, colour], ends='a')


def hand(body, frame, colour, scale=1.0):
    """A broad palm, four half-bent fingers and a thumb."""
    w, s, first = frame.upper + frame.fore, scale, len(body.faces)

    def at(*p):
        return (w + p[0] * s, p[1] * s, p[2] * s)
    rows = [(-.012, .030, .024, 0), (.030, .042, .025, .002), (.078, .047, .021, 0), (.088, .044, .015, -.002)]
    body.loft([frame.arm(hoop(at(x, -.002, z), (1, 0, 0), (0, 0, 1), deep * s, high * s, 7)) for x, deep, high, z in rows], colour,
              [{'forearm_l': .5, 'hand_l': .5}, 'hand_l', 'hand_l', 'hand_l'], 'b', (.45, .7))
    for i, z in enumerate((.0335, .0115, -.0105, -.0315)):
        long, r = (.92, 1, .95, .8)[i], (.0125, .0128, .0122, .0108)[i]
        path = [(.070, .002), (.070 + .050 * long, -.004), (.070 + .078 * long, -.048)]
        rings = []
        for k, (x, y) in enumerate(path):
            ahead, before = path[min(k + 1, 2)], path[max(k - 1, 0)]
            rings.append(frame.arm(hoop(at(x, y, z), (ahead[0] - before[0], ahead[1] - before[1], 0),
                                        (0, 0, 1), r * s * (1, 1.05, .8)[k], r * s * (1, 1.05, .8)[k], 4)))
        body.loft(rings, colour, ['hand_l', 'fingers_l', 'fingers_l'], 'b', (.45, .72))
    path = [(.012, -.004, .030), (.050, -.015, .057), (.094, -.034, .050)]
    rings = []
    for k, p in enumerate(path):
        ahead, before = path[min(k + 1, 2)], path[max(k - 1, 0)]
        r = (.017, .0155, .010)[k] * s
        rings.append(frame.arm(hoop(at(*p), np.subtract(ahead, before), (0, 1, 0), r, r, 4)))
    body.loft(rings, colour, 'hand_l', 'b', (.45, .72))
    body.suit['hand'] = first, len(body.faces)


def leg(body, frame, rows, colour, n=8):
    joints = [(-9, 'thigh_l'), (-frame.at('shin_l')[1], 'shin_l')]
    rings, weights = [], []
    hip, knee, ankle = frame.at('thigh_l'), frame.at('shin_l'), frame.at('foot_l')
    for y, r in rows:
        centre = knee + (hip - knee) * (y - knee[1]) / (hip[1] - knee[1]) if y > knee[1] else ankle + (knee - ankle) * (y - ankle[1]) / (knee[1] - ankle[1])
        rings.append(oval(y, r, r, -r * 1.02, n, start=.5) + (centre[0], 0, centre[2]))
        weights.append({'hips': .35, 'thigh_l': .65} if y > hip[1] else along_chain(joints, -y, .05))
    body.loft(rings, colour, weights, shade=(.3, .75))


def boot(body, frame, top, wide, colour, cuff, sole, n=8):
    knee, ankle, toe, first = frame.at('shin_l'), frame.at('foot_l'), frame.at('toe_l'), len(body.faces)

    def shaft(y, r, front=1.0):
        c = ankle + (knee - ankle) * (y - ankle[1]) / (knee[1] - ankle[1])
        return oval(y, r, r * front, -r, n, start=.5) + (c[0], 0, c[2])
    joints = [(-9, 'shin_l'), (-ankle[1], 'foot_l')]
    rows = [(top - .005, wide * .86), (top + .008, wide * 1.12), (top - .066, wide * 1.04), (top - .070, wide * .88),
            (.22, wide * .82), (.10, wide * .82)]
    body.loft([shaft(*r) for r in rows], None, [along_chain(joints, -y, .04) for y, _ in rows], shade=(.3, .8),
              bands=[cuff] * 3 + [colour] * 2)
    # The foot: sections from heel to toe, flat below.
    turned = turn('y', math.degrees(math.atan2(toe[0] - ankle[0], toe[2] - ankle[2])))
    sections = [(-.088, .040, .085), (-.070, .056, .120), (.0, .060, .150), (.070, .067, .122), (.145, .071, .090),
                (.215, .040, .058)]
    size = frame.boot
    sections = [(z * (size if z > 0 else 1), w * size, high * (1 + size) / 2) for z, w, high in sections]
    uppers, soles, weights = [], [], []
    for z, w, high in sections:
        flat = [(-w * 1.0, .028), (-w * .92, high * .62), (-w * .5, high * .95), (w * .5, high * .95), (w * .92, high * .62),
                (w * 1.0, .028)]
        uppers.append(np.array([turned @ vec(x, y, z) + (ankle[0], 0, ankle[2]) for x, y in flat]))
        w *= 1.06
        soles.append(np.array([turned @ vec(x, y, z * 1.03) + (ankle[0], 0, ankle[2]) for x, y in ((-w, .034), (-w * .96, 0),
                                                            (w * .96, 0), (w, .034))]))
        weights.append(along_chain([(-9, 'foot_l'), (toe[2] - ankle[2], 'toe_l')], z, .03))
    inside = vec(ankle[0], .04, ankle[2] + .05)
    body.loft(uppers, colour, weights, 'ab', (.3, .75), closed=False, out=inside)
    body.loft(soles, sole, weights, 'ab', (.2, .6), closed=False, out=inside)
    body.suit.update(boot=(first, len(body.faces)), shaft=wide, cuff=cuff)


def pauldron(body, frame, radius, colour, trim, tilt=24, n=8, plates=2):
    """Shoulder plates. The lower one follows the arm."""
    place = frame.at('upperarm_l')
    for plate in range(plates):
        low = plate == 0 and plates > 1
        lean = turn('z', -tilt - 14 * low)
        centre = place + lean @ vec(.010, -.045 * low + .004, 0)
        r, rings = radius * (.88 if low else 1), []
        for angle, out in ((98, 1.0), (92, 1.09), (74, 1.0), (40, 1.0))[0 if not low else 1:]:
            a = math.radians(angle)
            points = oval(0, r * math.sin(a) * out, r * math.sin(a) * out, -r * math.sin(a) * out, n, start=.5)
            points[:, 1] += r * .82 * math.cos(a)
            rings.append(points @ lean.T + centre)
        bands = [trim, trim, colour] if not low else [trim, colour]
        body.loft(rings, None, {'upperarm_l': .7, 'shoulder_l': .3} if low else {'upperarm_l': .3, 'shoulder_l': .7}, '', (.4, .95),
                  bands=bands)
        top = rings[-1]
        body.add(np.vstack([top, top.mean(axis=0) + lean @ vec(0, r * .19, 0)]), [(k, (k + 1) % n, n) for k in range(n)], colour,
                 {'upperarm_l': .7, 'shoulder_l': .3} if low else {'upperarm_l': .3, 'shoulder_l': .7}, [.85] * n + [.98],
                 out=centre)


def cape(body, rows, colour, lining, trim, columns=7):
    """A cape on the scarf's bones. Rows: (height, half width, depth in the middle, depth at the edges)."""
    rings, weights = [], []
    for y, wide, middle, edge in rows:
        across = np.linspace(-1, 1, columns)
        folds = .012 * np.cos(across * math.pi * 3) * (rows[0][0] - y)
        rings.append(np.array([(x * wide, y - .03 * abs(x), middle + (edge - middle) * x * x + fold) for x, fold in zip(across, folds)]))
        down = (rows[0][0] - y) / .30
        weights.append({'chest': max(0, 1 - down * 2), 'scarf_1': max(0, 1 - abs(down * 2 - 1)) if down < 1 else 0,
                        'scarf_2': min(1, max(0, down * 2 - 1))})
    before = vec(0, 1.0, 1.0)
    body.loft(rings, None, weights, shade=(.35, .85), closed=False, bands=[colour] * (len(rows) - 2) + [trim], out=before)
    since = len(body.faces)
    body.loft([r + (0, 0, .006) for r in rings], lining, weights, shade=(.15, .4), closed=False, out=before)
    for i in range(since, len(body.faces)):
        corners, c, s = body.faces[i]
        body.faces[i] = (corners[::-1], c, s)


def kneecap(body, frame, radius, colour):
    knee = frame.at('shin_l')
    rings = [np.array([(math.cos(a) * r, math.sin(a) * r * 1.25, z) for a in np.arange(6) * math.pi / 3]) + knee + (0, .01, 0)
             for r, z in ((radius, radius * .70), (radius * .92, radius * 1.25), (radius * .35, radius * 1.55))]
    body.loft(rings, colour, {'thigh_l': .5, 'shin_l': .5}, 'b', (.45, .95), out=knee)


def bell_sleeve(body, frame, rows, colour, trim, lining, n=8):
    """A sleeve that widens towards an open end. Rows: (place along the arm, radius)."""
    weigh = limb(frame)
    rings = [frame.arm(hoop((x, -(r - rows[0][1]) * .6, 0), (1, 0, 0), (0, 0, 1), r * .8, r, n)) for x, r in rows]
    weights = [({'shoulder_l': .5, 'upperarm_l': .5} if x < .02 else weigh(min(x, frame.upper + frame.fore - .05))) for x, _ in rows]
    body.loft(rings, None, weights, 'a', (.4, .85), bands=[colour] * (len(rows) - 2) + [trim])
    end = rings[-1]
    middle = frame.arm([(rows[-1][0] - .10, 0, 0)])[0]
    inner = len(body.faces)
    body.add(np.vstack([end, middle]), [(k, (k + 1) % n, n) for k in range(n)], lining, weights[-1], (.1, .3))
    # The lining faces the hand.
    hand = frame.at('hand_l') - middle
    for i in range(inner, len(body.faces)):
        corners, c, s = body.faces[i]
        p = [body.points[k] for k in corners]
        if np.dot(np.cross(p[1] - p[0], p[2] - p[0]), hand) < 0:
            body.faces[i] = (corners[::-1], c, s)
