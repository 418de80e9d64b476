"""The heroine: a quick fighter in a rose coat, golden hair tied high."""
import math
from functools import partial

import numpy as np

import parts
from clips import WOMAN
from figure import Frame
from hair import curtains, under_hat
from picture import Face
from shapes import Body, hoop, oval, vec

FRAME = Frame(hips=(0, 0.95, 0), spine=(0, 1.05, 0), chest=(0, 1.20, -0.005), neck=(0, 1.395, -0.02), head=(0, 1.45, -0.005),
              shoulder=(0.178, 1.345, -0.015), thigh=(0.088, 0.90, 0), knee=(0.094, 0.51, 0.012), ankle=(0.098, 0.120, -0.018),
              toe=(0.108, 0.033, 0.110), upper=0.240, fore=0.228, hand=0.185, boot=0.95,
              tail=[(0, 1.785, -0.205), (0, 1.65, -0.290), (0, 1.45, -0.305), (0, 1.20, -0.280)],
              scarf=[(0, 1.04, -0.125), (0.01, 0.86, -0.205), (0.02, 0.66, -0.235)], belt=(1.00, 0.10, -0.11))

CLIPS = ('W_', WOMAN)

COLOURS = {'skin': '#f0bd98', 'hair': '#c9853a', 'hair2': '#e3a94e', 'coat': '#b93a58', 'coat2': '#8a2848', 'trim': '#f0c465',
           'shirt': '#f6ead8', 'stocking': '#4a3c54', 'leather': '#7d4a30', 'dark': '#4e2c2a', 'sole': '#38262a', 'gold': '#f2bd48',
           'strap': '#643a2a', 'sash': '#3aa39a', 'gem': '#5fe0d8', 'steel': '#b6bfd0'}

HEAD = 1.12
CHIN = 1.452
FACE = Face(chin=CHIN, scale=HEAD, iris='#3d9c7c', brow='#9a5c28', lips='#d0605c', woman=True)

TORSO = [(0.95, .162, .108, -.122), (1.01, .132, .094, -.098), (1.06, .116, .088, -.086), (1.13, .130, .100, -.094),
         (1.215, .152, .122, -.112), (1.29, .162, .106, -.116), (1.355, .138, .076, -.098), (1.40, .072, .050, -.074)]


def build():
    body = Body()
    dressed(body)
    return body


def head(body):
    since = body.mark()
    parts.head(body, jaw=.90, nose=.70)
    body.move(since, HEAD, (0, 1.60, 0), (0, CHIN - 1.60, -.002))
    parts.neck(body, 0.055, 1.36, 1.58)


def worn(cut):
    """The haircut for this figure. Use it after the head, whose place it needs."""
    def wear(body):
        since = body.mark()
        cut(body)
        body.move(since, HEAD, (0, 1.60, 0), (0, CHIN - 1.60, -.002))
    return wear


def tied(body):
    worn(hair)(body)
    ponytail(body)
    bow(body)


def loose(body):
    worn(partial(curtains, long=.20))(body)
    bow(body)


def knotted(body):
    """Pinned up, a knot under the bow."""
    worn(hair)(body)
    hair_knot = FRAME.tails['hair'][0] + (0, -.045, -.03)
    body.loft([oval(math.sin(e) * .070, math.cos(e) * .085, math.cos(e) * .080, -math.cos(e) * .080, 8) + hair_knot for e in (-1.3, -.7, 0, .7, 1.3)], 'hair2', 'head', 'ab', (.35, .9))
    bow(body)


def dressed(body):
    head(body)
    parts.torso(body, FRAME, TORSO, ('trim', 'coat', 'coat2', 'shirt'), square=1.05, bust=.026, neckline=1.27)
    parts.skirt(body, FRAME, [(0.99, .140, .100, -.108), (0.91, .200, .152, -.160), (0.80, .238, .176, -.198),
                              (0.755, .252, .184, -.212)],
                ('shirt', 'coat', 'coat2', 'trim'), wave=.045,
                split=lambda a: .06 * math.exp(-(a / 30) ** 2) - .03 * abs(math.sin(math.radians(a))))
    parts.belt(body, .985, 1.055, .136, .098, -.101, 'leather', 'gold', pouch=False)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.035, .056, .060), (.02, .066, .068), (.075, .077, .076), (.118, .058, .058),
                               (.135, .046, .046)], 'shirt')
    parts.forearm(body, FRAME, .041, .033, start=.10)
    parts.bracer(body, FRAME, .272, .462, .046, .036, 'leather', 'trim')
    parts.hand(body, FRAME, 'skin', scale=1.04)
    parts.leg(body, FRAME, [(.88, .082), (.71, .083), (.58, .068), (.51, .060), (.44, .062), (.34, .056)], 'stocking')
    parts.boot(body, FRAME, top=.455, wide=.078, colour='leather', cuff='coat2', sole='sole')
    parts.pauldron(body, FRAME, .095, 'coat', 'gold', plates=1)
    body.mirror(since)
    collar(body)
    ribbon(body)


def hair(body):
    parts.hair_cap(body, 'hair', front=1.868, side=1.735, nape=1.665, grow=.020)
    lock = parts.Locks(body, centre=(0, 1.795, -0.008), radii=(.150, .163, .160))
    for path, wide, thick, colour in [
            # the fringe falls from a parting on the left
            ([(20, 68, .018), (-6, 54, .046), (-24, 34, .040), (-33, 8, .024)], .095, .026, 'hair2'),
            ([(18, 64, .018), (6, 48, .044), (-5, 32, .040), (-11, 14, .026)], .080, .026, 'hair'),
            ([(24, 68, .018), (34, 48, .044), (38, 28, .038), (32, 8, .024)], .085, .026, 'hair2'),
            ([(-15, 72, .018), (-42, 50, .046), (-57, 24, .036), (-62, -4, .020)], .095, .028, 'hair'),
            ([(35, 68, .018), (54, 44, .044), (62, 20, .034), (62, -6, .018)], .090, .028, 'hair'),
            # long strands before the ears
            ([(64, 50, .018), (76, 16, .024), (70, -26, .016), (56, -58, .042)], .060, .026, 'hair2'),
            ([(-64, 50, .018), (-76, 16, .024), (-70, -26, .016), (-56, -58, .042)], .060, .026, 'hair2'),
            # combed up to the knot
            ([(88, -8, .016), (105, 14, .034), (130, 30, .036), (165, 34, .040)], .110, .024, 'hair'),
            ([(-88, -8, .016), (-105, 14, .034), (-130, 30, .036), (-165, 34, .040)], .110, .024, 'hair'),
            ([(135, -38, .014), (148, -12, .032), (160, 12, .034), (176, 32, .040)], .120, .024, 'hair2'),
            ([(-135, -38, .014), (-148, -12, .032), (-160, 12, .034), (-176, 32, .040)], .120, .024, 'hair2'),
            ([(30, 66, .020), (75, 70, .040), (140, 58, .040), (172, 40, .042)], .125, .026, 'hair2'),
            ([(-30, 66, .020), (-75, 70, .040), (-140, 58, .040), (-172, 40, .042)], .125, .026, 'hair')]:
        lock(path, wide, thick, colour)


def ponytail(body):
    a, b, c, d = FRAME.tails['hair']
    path = [a + (0, -.01, .05), a + (0, .015, -.02), (a + b) / 2 + (0, .02, -.025), b, (b + c) / 2, c, (c + d) / 2, d]
    sizes = [.030, .034, .058, .068, .066, .056, .036]
    weights = [{'head': 1}, {'head': .6, 'hair_1': .4}, {'hair_1': 1}, {'hair_1': .5, 'hair_2': .5}, {'hair_2': 1}, {'hair_2': .5,
                                                            'hair_3': .5}, {'hair_3': 1}]
    rings = [hoop(p, np.subtract(path[i + 1], path[max(i - 1, 0)]), (1, 0, 0), sizes[i], sizes[i] * .72, 6,
                  start=0) for i, p in enumerate(path[:-1])]
    body.loft(rings, 'hair2', weights, shade=(.35, .9))
    tip = np.vstack([rings[-1], d])
    body.add(tip, [(k, (k + 1) % 6, 6) for k in range(6)], 'hair2', [{'hair_3': 1}] * 7, (.25, .38))


def bow(body):
    """On the back of her head."""
    a = FRAME.tails['hair'][0]
    body.loft([hoop(a + (0, .008 - i * .004, .012 - i * .026), (0, -.15, -1),
                    (1, 0, 0), .043, .038, 6) for i in range(2)], 'sash', {'head': .8, 'hair_1': .2}, 'ab')
    for side in (1, -1):
        body.strand([a + (side * .02, .01, -.01), a + (side * .085, .05, -.02), a + (side * .12, .005, -.035), a + (side * .10, -.06, -.03)], [.03, .06, .05], .014, vec(0, .2, -1), 'sash', 'head')


def collar(body, colour='coat', inside='coat2', jewel=True):
    """A stand-up collar, open before the throat, with a jewel."""
    low, high = [], []
    for a in range(36, 325, 36):
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        low.append((s * .078, 1.378 - .014 * c, c * .070 - .016))
        high.append((s * .094, 1.438 - .020 * c, c * .088 - .022))
    low, high = np.array(low), np.array(high)
    body.loft([low, high], colour, {'chest': .7, 'neck': .3}, shade=(.45, .8), closed=False, out=vec(0, 1.40, -.016))
    body.loft([high * (.93, 1, .93), low * (.96, 1, .96)], inside, {'chest': .7, 'neck': .3}, shade=(.3, .5), closed=False,
              out=vec(0, 1.40, -.016))
    n = len(low)
    for i in range(len(body.faces) - n + 1, len(body.faces)):
        corners, c, s = body.faces[i]
        body.faces[i] = (corners[::-1], c, s)
    if not jewel:
        return
    body.box((0, 1.285, .112), (.034, .042, .020), 'gold', 'chest', shade=(.5, .95))
    body.box((0, 1.285, .121), (.020, .026, .014), 'gem', 'chest', shade=(.5, .95))


def ribbon(body):
    """A bow at the back of the waist with loose ends."""
    a, b, c = FRAME.tails['scarf']
    for side in (1, -1):
        body.strand([a + (0, -.01, 0), a + (side * .07, .045, -.03), a + (side * .135, .02, -.035), a + (side * .10, -.04, -.02)],
                    [.035, .08, .06], .02, vec(0, 0, -1), 'sash',
                    {'hips': .6, 'spine': .4})
        shift = vec(side * .035, 0, .004 * side)
        body.strand([a + (0, 0, .01), a + (0, -.05, -.03) + shift * .5, b + shift, c + shift + (0, .06, 0), c + shift * 1.6 + (0, -.05 * (1.6 + side), 0)], [.05, .07, .085, .08], .012,
                    vec(0, 0, -1), 'sash', ['scarf_1', 'scarf_1', {'scarf_1': .5, 'scarf_2': .5}, 'scarf_2', 'scarf_2'])
    body.box(a + (0, 0, -.022), (.05, .05, .035), 'sash', {'hips': .6, 'spine': .4}, shade=(.5, .8))


# The first haircut is the default.
CUTS, DYE = (tied, loose, knotted), 'blond'
UNDER_HAT = worn(partial(under_hat, long=.15))
