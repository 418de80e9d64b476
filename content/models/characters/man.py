"""The hero: a young wanderer in a blue tunic with a red scarf."""
import math

import numpy as np

import parts
from clips import MAN
from figure import Frame
from picture import Face
from shapes import Body, along_chain, hoop, oval, turn, unit, vec

FRAME = Frame(hips=(0, 0.99, 0), spine=(0, 1.10, 0), chest=(0, 1.27, -0.005), neck=(0, 1.50, -0.02), head=(0, 1.585, 0),
              shoulder=(0.225, 1.435, -0.015), thigh=(0.105, 0.94, 0), knee=(0.115, 0.53, 0.012), ankle=(0.122, 0.125, -0.02),
              toe=(0.135, 0.035, 0.125), upper=0.265, fore=0.25, hand=0.20,
              tail=[(0, 1.74, -0.17), (0, 1.66, -0.215), (0, 1.56, -0.235), (0, 1.45, -0.24)],
              scarf=[(0.06, 1.47, -0.13), (0.075, 1.33, -0.185), (0.085, 1.17, -0.20)], belt=(1.04, 0.12, -0.12))

CLIPS = ('M', MAN)

COLOURS = {'skin': '#e8ac84', 'hair': '#7a4426', 'hair2': '#95552c', 'tunic': '#2f6ea6', 'tunic2': '#24527f', 'trim': '#e3b552',
           'shirt': '#efe3cc', 'trousers': '#5a4a4a', 'leather': '#8a552f', 'dark': '#563524', 'sole': '#3a2a26', 'steel': '#a9b4c2',
           'scarf': '#c93a34', 'gold': '#f0bd4a', 'strap': '#74452a', 'gem': '#4fd0d8'}

FACE = Face(chin=1.60, iris='#3f86b4', brow='#4f2b18', lips='#b4604e')

TORSO = [(0.99, .148, .110, -.110), (1.06, .140, .104, -.100), (1.14, .147, .108, -.100), (1.24, .175, .125, -.115),
         (1.33, .200, .135, -.130), (1.41, .205, .118, -.128), (1.465, .165, .082, -.105), (1.50, .095, .058, -.080)]


def build():
    body = Body()
    parts.head(body, FRAME, width=0.150)
    hair(body)
    parts.neck(body, 0.066, 1.47, 1.63)
    parts.torso(body, TORSO, 'tunic', FRAME, square=1.15)
    parts.skirt(body, FRAME, [(1.03, .150, .112, -.112), (0.93, .178, .138, -.140), (0.82, .198, .158, -.165), (0.775, .204, .164, -.172)],
                ['tunic', 'tunic', 'trim'], split=0.035)
    parts.belt(body, FRAME, 1.03, 1.085, .156, .120, -.116, 'leather', 'gold')
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.03, .070, .078), (.05, .080, .082), (.13, .072, .074), (.21, .070, .070), (.262, .066, .066), (.285, .058, .058)], 'shirt')
    parts.forearm(body, FRAME, .052, .036)
    parts.bracer(body, FRAME, .375, .505, .049, .044, 'leather', 'strap')
    parts.hand(body, FRAME, 'skin', scale=1.12)
    parts.leg(body, FRAME, [(.97, .100), (.88, .102), (.76, .092), (.62, .078), (.54, .070), (.46, .070), (.36, .064)], 'trousers')
    parts.boot(body, FRAME, top=.42, wide=.088, colour='leather', cuff='dark', sole='sole')
    body.mirror(since)
    since = body.mark()
    parts.pauldron(body, FRAME, .118, 'steel', 'gold')
    body.mirror(since)
    scarf(body)
    return body


def hair(body):
    parts.hair_cap(body, FRAME, 'hair', front=1.872, side=1.745, nape=1.655)
    lock = parts.Locks(body, FRAME, centre=(0, 1.795, -0.008), radii=(.158, .165, .165))
    # (azimuth from the front to the left, elevation, lift) from root to tip
    for path, wide, thick, colour in [
            ([(-25, 62, .02), (5, 48, .045), (28, 30, .035), (42, 12, .02)], .085, .030, 'hair2'),
            ([(-30, 58, .02), (-18, 45, .045), (-2, 28, .035), (4, 14, .022)], .075, .028, 'hair'),
            ([(-40, 58, .02), (-42, 40, .04), (-40, 22, .03), (-32, 6, .022)], .080, .028, 'hair2'),
            ([(20, 70, .02), (48, 45, .045), (62, 22, .035), (68, -2, .02)], .085, .030, 'hair'),
            ([(-60, 62, .02), (-66, 38, .04), (-70, 14, .03), (-68, -8, .018)], .085, .030, 'hair'),
            ([(70, 60, .02), (88, 35, .045), (98, 8, .035), (100, -22, .03)], .095, .032, 'hair2'),
            ([(-80, 60, .02), (-94, 35, .045), (-102, 8, .035), (-102, -22, .03)], .095, .032, 'hair2'),
            ([(110, 55, .02), (125, 25, .05), (132, -5, .045), (135, -38, .05)], .105, .034, 'hair'),
            ([(-110, 55, .02), (-125, 25, .05), (-132, -5, .045), (-135, -38, .05)], .105, .034, 'hair'),
            ([(165, 60, .02), (160, 25, .055), (162, -8, .05), (165, -42, .06)], .110, .036, 'hair2'),
            ([(-165, 60, .02), (-165, 20, .055), (-170, -12, .05), (-172, -46, .05)], .110, .036, 'hair'),
            ([(10, 72, .02), (60, 80, .06), (120, 72, .075), (140, 52, .105)], .095, .040, 'hair2'),
            ([(-25, 70, .02), (-60, 80, .06), (-130, 72, .075), (-150, 50, .11)], .095, .040, 'hair'),
            ([(0, 62, .02), (0, 80, .055), (180, 82, .08), (178, 62, .12)], .100, .042, 'hair2')]:
        lock(path, wide, thick, colour)
    tail = FRAME.tails['hair']
    body.strand([tail[0] + (0, .02, .01), tail[1], tail[2], tail[3] + (0, .03, 0)], [.05, .055, .04], .03, vec(0, 0, -1), 'hair2',
                ['head', 'hair_1', 'hair_2', 'hair_3'])


def scarf(body):
    rings = []
    for k in range(12):
        a = 2 * math.pi * k / 12
        centre = vec(math.sin(a) * .098, 1.495 - .018 * math.cos(a), math.cos(a) * .092 - .012)
        rings.append(hoop(centre, (math.cos(a), 0, -math.sin(a)), (0, 1, 0), .040, .030, 6))
    body.loft(rings + [rings[0]], 'scarf', lambda p: {'chest': .6, 'neck': .4}, shade=(.35, .85))
    tail = FRAME.tails['scarf']
    body.strand([tail[0] + (-.01, .03, .03), tail[0] + (0, -.03, -.02), tail[1], tail[2] + (0, .05, 0), tail[2] + (.01, -.04, -.01)],
                [.07, .08, .085, .07], .014, vec(0, 0, -1), 'scarf', ['chest', 'scarf_1', {'scarf_1': .5, 'scarf_2': .5}, 'scarf_2', 'scarf_2'])
