"""Hats, gloves and boots that heroes can wear. Each is a mesh of its own, with the name of its icon in `../../pictures/icons`.

Gloves and boots are slightly larger copies of the hands and boots of the outfit below them, so they fit every outfit. Hats are built
on the head of `parts.head` (chin at 1.60) and moved with it."""
import math

import numpy as np

import parts
from hats import brimmed, plume
from shapes import hoop, oval, unit, vec

COLOURS = {'linen': '#e4d3ac', 'linen2': '#b59d6e', 'hide': '#9a6236', 'hide2': '#6b4024', 'iron': '#a9b8cc', 'iron2': '#75859e', 'gilt': '#f2bd48', 'red': '#cf3c34',
           'navy': '#34506e', 'navy2': '#22384f', 'weed': '#5f9a4a', 'black': '#34303c', 'black2': '#57415f', 'glow': '#ffe9a0', 'glow2': '#ffd05a', 'straw': '#dcb65a',
           'straw2': '#a67f34', 'teal': '#3f8280', 'teal2': '#2a5c60', 'wine': '#8c3440', 'plum': '#6c4a94', 'sole': '#3a2a26'}


def over(body, suit, part, colour, by=.005):
    """Copies a part of an outfit, `by` metres further out. `colour` is a name, or a function of a face's centre and its own colour."""
    faces = suit.faces[slice(*suit.suit[part])]
    out = {}
    for corners, _, _ in faces:
        p = [suit.points[c] for c in corners]
        normal = sum(np.cross(p[i] - p[0], p[i + 1] - p[0]) for i in range(1, len(p) - 1))
        for c in corners:
            out[c] = out.get(c, 0) + normal
    place = {}
    for c, normal in out.items():
        place[c] = len(body.points)
        point = suit.points[c] + unit(normal) * by
        body.points.append(vec(point[0], max(point[1], 0), point[2]))
        body.weights.append(suit.weights[c])
        body.shades.append(suit.shades[c])
    for corners, own, smooth in faces:
        middle = np.mean([suit.points[c] for c in corners], axis=0)
        body.faces.append((tuple(place[c] for c in corners), colour(middle, own) if callable(colour) else colour, smooth))


# Gloves

def cuff(body, frame, suit, colour, trim, long=.10, flare=.016):
    """A cuff over the bracer of the outfit, wider towards the elbow."""
    wrist = frame.upper + frame.fore
    start, end, wide, narrow = suit.suit.get('bracer') or (wrist - .2, wrist, .05, .045)

    def radius(x):
        return (narrow * 1.10 + (wide * 1.08 - narrow * 1.10) * min(1, max(0, (end - x) / (end - start)))) + .006
    rows = [(wrist - long, radius(wrist - long) + flare - .010), (wrist - long - .004, radius(wrist - long) + flare), (wrist - long + .022, radius(wrist - long) + flare * .8),
            (wrist - .014, radius(wrist)), (wrist + .012, radius(wrist) * .86)]
    body.loft([frame.arm(hoop((x, 0, 0), (1, 0, 0), (0, 0, 1), r, r * .95, 8)) for x, r in rows], None, 'forearm_l', shade=(.5, .9), bands=[trim, trim, colour, colour])


def gloves(colour, trim, by=.005, **cut):
    def wear(body, frame, suit):
        since = body.mark()
        over(body, suit, 'hand', colour, by)
        cuff(body, frame, suit, colour, trim, **cut)
        body.mirror(since)
    return wear


def eight_fingers(body, frame, suit):
    """Gloves with eight fingers: three of them are empty."""
    since = body.mark()
    over(body, suit, 'hand', 'teal')
    wrist = frame.upper + frame.fore
    for z, long in ((-.056, .10), (-.074, .085), (.068, .075)):
        path = [(.050, 0, z * .75), (.050 + long * .6, .006, z), (.050 + long, -.012, z * 1.06)]
        body.loft([frame.arm(hoop((wrist + x, y, w), (1, -.1, 0), (0, 0, 1), r, r, 4)) for (x, y, w), r in zip(path, (.014, .016, .010))], 'teal', 'hand_l', 'b', (.45, .8))
    cuff(body, frame, suit, 'teal', 'linen', long=.12)
    body.mirror(since)


# Boots

def boots(colour, top, sole='sole', by=.006, foot=None, buckles=None):
    """`buckles` is a list of (side, colour); side 1 is the left one."""
    def wear(body, frame, suit):
        since = body.mark()
        over(body, suit, 'boot', lambda middle, own: sole if own == 'sole' else foot if foot and middle[1] < .15 else top if own == suit.suit['cuff'] else colour, by)
        body.mirror(since)
        if buckles:
            side, metal = buckles
            ankle, knee = frame.at('foot_l'), frame.at('shin_l')
            for foot_side, end in ((1, '_l'), (-1, '_r')):
                for high in (.20, .28):
                    middle = ankle + (knee - ankle) * (high - ankle[1]) / (knee[1] - ankle[1])
                    body.box((middle[0] * foot_side + side * (suit.suit['shaft'] * .82 + .008), high, middle[2]), (.022, .046, .060), metal, 'shin' + end, shade=(.6, 1))
    return wear


# Hats

def cap(body):
    """Soft cloth with a turned-up brim and a feather."""
    rings = [oval(1.872, .166, .164, -.176, 12), oval(1.862, .196, .196, -.204, 12), oval(1.905, .206, .204, -.214, 12), oval(1.912, .186, .182, -.194, 12), oval(1.945, .182, .170, -.196, 12),
             oval(1.995, .132, .110, -.168, 12), oval(2.012, .060, .030, -.100, 12)]
    body.loft(rings, None, 'head', 'b', (.4, .95), bands=['linen2', 'linen2', 'linen2', 'linen', 'linen', 'linen'])
    plume(body, [(.185, 1.90, .02), (.205, 1.98, -.03), (.200, 2.06, -.10), (.165, 2.10, -.19)], .050, 'red')


def shell(body, colour, grow=.030, front=1.862, side=1.735, nape=1.650):
    parts.hair_cap(body, colour, front=front, side=side, nape=nape, grow=grow)


def ridge(body, colour, wide=.030, lift=.036, start=24, end=176):
    """A band over the crown from the brow to the nape."""
    lock = parts.Locks(body, centre=(0, 1.795, -.008), radii=(.150, .163, .160))
    path = [lock.point(0, e, lift) if e <= 90 else lock.point(180, 180 - e, lift) for e in np.linspace(start, end, 8)]
    rings = []
    for i, p in enumerate(path):
        along = unit(path[min(i + 1, 7)] - path[max(i - 1, 0)])
        rings.append(hoop(p, along, (1, 0, 0), wide, .010, 4, start=.5))
    body.loft(rings, colour, 'head', 'ab', (.55, .95))


def rim(body, colour, grow=.034, front=1.862, side=1.735, nape=1.650, thick=.012):
    """A rim along the edge of a `shell`."""
    rings = []
    for k in range(14):
        a = 2 * math.pi * k / 14
        c = math.cos(a)
        line = side + (front - side) * max(0, c) ** 1.2 + (nape - side) * max(0, -c)
        r = math.cos(math.asin(np.clip((line - 1.795) / .163, -.95, .95)))
        at = vec(math.sin(a) * r * (.150 + grow), line, -.008 + c * r * (.160 + grow))
        rings.append(hoop(at, (c, 0, -math.sin(a)), (0, 1, 0), thick * 1.3, thick, 4, start=.5))
    body.loft(rings + [rings[0]], colour, 'head', shade=(.5, .9))


def leather_helmet(body):
    shell(body, 'hide')
    rim(body, 'hide2')
    ridge(body, 'hide2')
    lock = parts.Locks(body, centre=(0, 1.795, -.008), radii=(.150, .163, .160))
    for azimuth in (-62, -30, 30, 62):
        body.box(lock.point(azimuth, 34, .034), (.026, .026, .026), 'gilt', 'head', shade=(.6, 1))


def knights_helmet(body):
    shell(body, 'iron', grow=.034, side=1.700, nape=1.640)
    rim(body, 'gilt', grow=.038, side=1.700, nape=1.640, thick=.010)
    # A knight's helmet with an open visor.
    lock = parts.Locks(body, centre=(0, 1.795, -.008), radii=(.150, .163, .160))
    rows = [[lock.point(a, e - abs(a) * .12, lift) for a in np.linspace(-78, 78, 9)] for e, lift in ((34, .040), (38, .062), (62, .060), (66, .040))]
    body.loft([np.array(row) for row in rows], 'iron2', 'head', shade=(.4, .85), closed=False, out=lock.centre)
    ridge(body, 'gilt', wide=.018, lift=.040, start=70)
    plume(body, [(0, 1.975, .04), (0, 2.075, -.04), (0, 2.085, -.17), (0, 1.98, -.29), (0, 1.83, -.33)], .120, 'red')


def stranded_hat(body):
    """A three-cornered hat with wet seaweed."""
    brimmed(body, 'navy', 'navy2', 'gilt', brim=.300, crown=.150, high=.12, droop=.0, bend=lambda a: .075 * (1 - math.cos(3 * a)) - .02, back=8, n=18)
    for x, y, z, long in ((.17, 1.93, .13, .16), (.21, 1.93, .04, .22), (-.16, 1.93, -.17, .20), (.05, 1.95, -.24, .24)):
        body.strand([(x, y, z), (x * 1.18, y + .012, z * 1.18), (x * 1.30, y - long * .5, z * 1.30), (x * 1.26, y - long, z * 1.26)], [.040, .052, .040], .010, vec(x, .3, z), 'weed', 'head', (.45, .9))


def tall_hat(body):
    brimmed(body, 'black', 'black', 'black2', brim=.245, crown=.172, high=.30, droop=.004, bend=lambda a: .022 * math.cos(2 * a + math.pi), back=6, n=14)
    body.box((.06, 1.945, .180), (.034, .050, .016), 'gilt', 'head', shade=(.6, 1))


HATS = {'helmet_1': cap, 'helmet_2': leather_helmet, 'helmet_3': knights_helmet, 'helmet_4': stranded_hat, 'helmet_5': tall_hat}

OTHERS = {'gloves_1': gloves('linen', 'linen2', long=.06, flare=.004), 'gloves_2': gloves('hide', 'hide2', long=.12, flare=.022), 'gloves_3': gloves('glow', 'glow2', by=.010, long=.09, flare=.010),
          'gloves_4': eight_fingers,
          'boots_1': boots('linen', 'straw', sole='straw2', foot='straw'), 'boots_2': boots('hide', 'hide2'), 'boots_3': boots('teal', 'weed', sole='teal2', by=.010),
          'boots_4': boots('wine', 'black', buckles=(1, 'gilt')), 'boots_5': boots('plum', 'gilt', buckles=(-1, 'iron'))}
