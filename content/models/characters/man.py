"""The hero: a young wanderer in a blue tunic with a red scarf."""
import math
from functools import partial

import parts
from clips import MAN
from figure import Frame
from hair import combed, curtains, under_hat
from picture import Face
from shapes import Body, hoop, vec

FRAME = Frame(hips=(0, 0.97, 0), spine=(0, 1.08, 0), chest=(0, 1.25, -0.005), neck=(0, 1.47, -0.02), head=(0, 1.555, -0.005),
              shoulder=(0.235, 1.405, -0.015), thigh=(0.102, 0.92, 0), knee=(0.115, 0.52, 0.012), ankle=(0.124, 0.125, -0.02),
              toe=(0.138, 0.035, 0.130), upper=0.265, fore=0.25, hand=0.215, boot=1.12,
              tail=[(0, 1.63, -0.165), (0, 1.55, -0.205), (0, 1.47, -0.215), (0, 1.39, -0.21)],
              scarf=[(0, 1.44, -0.145), (0, 1.29, -0.195), (0, 1.10, -0.205)], belt=(1.02, 0.13, -0.13))

CLIPS = ('M_', MAN)

COLOURS = {'skin': '#e8ac84', 'hair': '#713c22', 'hair2': '#8f4f2a', 'tunic': '#2f6ea6', 'tunic2': '#224f80', 'trim': '#e6b24c',
           'shirt': '#efe3cc', 'trousers': '#564a52', 'leather': '#8a552f', 'dark': '#563524', 'sole': '#3a2a26',
           'steel': '#a3b1c4',
           'scarf': '#cf3c34', 'gold': '#f2bd48', 'strap': '#6d3f28'}

HEAD = 1.13
CHIN = 1.555
FACE = Face(chin=CHIN, scale=HEAD, iris='#3f86b4', brow='#4f2b18', lips='#b4604e')

TORSO = [(0.97, .160, .118, -.118), (1.04, .152, .112, -.110), (1.11, .156, .113, -.106), (1.21, .186, .130, -.122),
         (1.30, .212, .140, -.138), (1.38, .214, .122, -.134), (1.435, .170, .086, -.110), (1.47, .100, .060, -.085)]


def build():
    body = Body()
    dressed(body)
    return body


def head(body):
    since = body.mark()
    parts.head(body, jaw=1.10)
    body.move(since, HEAD, (0, 1.60, 0), (0, CHIN - 1.60, -.004))
    parts.neck(body, 0.076, 1.44, 1.665)


def worn(cut):
    """The haircut for this figure. Use it after the head, whose place it needs."""
    def wear(body):
        since = body.mark()
        cut(body)
        body.move(since, HEAD, (0, 1.60, 0), (0, CHIN - 1.60, -.004))
    return wear


def wild(body):
    worn(hair)(body)
    tail = FRAME.tails['hair']
    body.strand([tail[0] + (0, .03, .03), tail[0], tail[1], tail[2], tail[3]], [.05, .04, .065, .045], .035, vec(0, 0, -1), 'hair2',
                ['head', 'head', 'hair_1', 'hair_2', 'hair_3'])


def dressed(body):
    head(body)
    parts.torso(body, FRAME, TORSO, ('trim', 'tunic', 'tunic2', 'shirt'), square=1.15, neckline=1.37)
    parts.skirt(body, FRAME, [(1.02, .158, .120, -.120), (0.93, .214, .158, -.158), (0.81, .240, .190, -.190),
                              (0.77, .246, .197, -.197)],
                ('trim', 'tunic', 'tunic2', 'trim'), wave=.03, split=lambda a: -.03 * math.cos(math.radians(2 * a)))
    parts.belt(body, 1.015, 1.075, .162, .124, -.122, 'leather', 'gold')
    path = [(38, 1.43), (24, 1.36), (4, 1.28), (-22, 1.19), (-52, 1.10), (-80, 1.05), (-120, 1.09), (-155, 1.20), (170, 1.31),
            (146, 1.42)]
    parts.sash(body, TORSO, path, .052, 'strap', parts.trunk(FRAME), 1.15)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.03, .074, .080), (.06, .086, .088), (.16, .078, .080), (.245, .078, .078),
                               (.272, .058, .058)], 'shirt')
    parts.forearm(body, FRAME, .054, .040)
    parts.bracer(body, FRAME, .365, .505, .054, .049, 'leather', 'strap')
    parts.hand(body, FRAME, 'skin', scale=1.25)
    parts.leg(body, FRAME, [(.90, .086), (.72, .091), (.58, .078), (.52, .072), (.45, .070), (.36, .064)], 'trousers')
    parts.boot(body, FRAME, top=.41, wide=.092, colour='leather', cuff='dark', sole='sole')
    parts.pauldron(body, FRAME, .125, 'steel', 'gold', plates=1)
    body.mirror(since)
    scarf(body)


def hair(body):
    parts.hair_cap(body, 'hair', front=1.868, side=1.750, nape=1.640, grow=.022)
    lock = parts.Locks(body, centre=(0, 1.795, -0.008), radii=(.150, .163, .160))
    # (azimuth from the front to the left, elevation, lift) from root to tip
    for path, wide, thick, colour in [
            # the fringe, swept from a parting on the right
            ([(-22, 66, .02), (4, 52, .050), (24, 33, .045), (36, 10, .030)], .095, .030, 'hair2'),
            ([(-20, 62, .02), (-8, 46, .048), (4, 30, .045), (13, 13, .030)], .080, .028, 'hair'),
            ([(-25, 66, .02), (-32, 46, .045), (-34, 26, .040), (-27, 8, .028)], .085, .028, 'hair2'),
            ([(12, 72, .02), (40, 50, .050), (57, 24, .042), (68, -6, .020)], .095, .030, 'hair'),
            ([(-45, 66, .02), (-60, 42, .045), (-68, 16, .036), (-69, -12, .020)], .095, .030, 'hair'),
            # sides and back, lying close, tips turned out
            ([(70, 64, .02), (88, 36, .046), (97, 6, .028), (99, -28, .030)], .105, .030, 'hair2'),
            ([(-75, 64, .02), (-94, 36, .046), (-101, 6, .028), (-102, -28, .030)], .105, .030, 'hair2'),
            ([(110, 58, .02), (122, 28, .046), (129, -6, .036), (130, -40, .060)], .115, .032, 'hair'),
            ([(-110, 58, .02), (-122, 28, .046), (-129, -6, .036), (-130, -40, .060)], .115, .032, 'hair'),
            ([(160, 60, .02), (158, 28, .048), (160, -8, .040), (163, -46, .055)], .120, .034, 'hair2'),
            ([(-150, 60, .02), (-158, 24, .048), (-164, -12, .040), (-168, -48, .050)], .120, .034, 'hair'),
            # the crown, brushed up and back
            ([(-10, 58, .028), (0, 76, .058), (180, 78, .062), (172, 50, .080)], .120, .036, 'hair2'),
            ([(28, 62, .026), (70, 72, .055), (125, 60, .058), (138, 34, .080)], .115, .034, 'hair'),
            ([(-45, 62, .026), (-85, 70, .055), (-130, 60, .058), (-143, 32, .080)], .115, .034, 'hair')]:
        lock(path, wide, thick, colour)


def scarf(body, tails=True, size=1.0):
    rings = []
    for k in range(9):
        a = 2 * math.pi * k / 9
        centre = vec(math.sin(a) * .112, 1.478 - .026 * math.cos(a) + .008 * math.cos(3 * a), math.cos(a) * .108 - .014)
        rings.append(hoop(centre, (math.cos(a), 0, -math.sin(a)), (0, 1, 0),
                          (.048 + .006 * math.cos(3 * a)) * size, .034 * size, 5))
    body.loft(rings + [rings[0]], 'scarf', lambda p: {'chest': .7, 'neck': .3}, shade=(.35, .85))
    if not tails:
        return
    tail = FRAME.tails['scarf']
    for shift, long in ((vec(.075, 0, 0), 1.0), (vec(-.010, .01, .006), .72)):
        points = [tail[0] + (-.01, .03, .03), tail[0] + (0, -.02, -.012), tail[1], tail[2] + (0, .05, 0), tail[2] + (.015, -.06, -.01)]
        points = [points[0] + shift + (p - points[0]) * (1, long, 1) for p in points]
        body.strand(points, [.07, .085, .095, .085], .012, vec(0, 0, -1), 'scarf',
                    ['chest', 'scarf_1', {'scarf_1': .5, 'scarf_2': .5}, 'scarf_2', 'scarf_2'])


# The first haircut is the default.
CUTS, DYE = (wild, worn(combed), worn(curtains)), 'brown'
UNDER_HAT = worn(partial(under_hat, long=.03))
