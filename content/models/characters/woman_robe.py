"""The heroine as a mage: a long white and violet robe with wide sleeves."""
import math

import parts
import woman
from shapes import Body
from woman import FACE, FRAME  # noqa: F401

COLOURS = {**woman.COLOURS, 'coat': '#7a5fb0', 'coat2': '#4f3f86', 'white': '#f3ecf6', 'white2': '#d5c8e6', 'sash': '#5fb4d8',
           'leather': '#5a4a80', 'stocking': '#e6dcef'}


def build():
    body = Body()
    woman.head(body)
    parts.torso(body, FRAME, woman.TORSO, ('trim', 'white', 'coat', 'coat'), square=1.05, bust=.024, neckline=1.27)
    parts.skirt(body, FRAME, [(0.99, .138, .100, -.108), (0.86, .206, .164, -.176), (0.66, .246, .210, -.224),
                              (0.44, .282, .246, -.262), (0.39, .290, .254, -.270)],
                ('coat', 'white', 'white2', 'trim'), wave=.05, lining='coat2', split=lambda a: .10 * math.exp(-(a / 34) ** 2))
    parts.belt(body, .975, 1.065, .137, .100, -.102, 'coat2', 'gold', pouch=False)
    since = body.mark()
    parts.bell_sleeve(body, FRAME, [(-.035, .056), (.06, .064), (.20, .058), (.33, .080), (.43, .122),
                                    (.455, .130)], 'white', 'trim', 'coat2')
    parts.forearm(body, FRAME, .034, .031)
    parts.hand(body, FRAME, 'skin', scale=1.04)
    parts.leg(body, FRAME, [(.88, .080), (.71, .081), (.58, .066), (.51, .060), (.44, .060), (.30, .056)], 'stocking')
    parts.boot(body, FRAME, top=.34, wide=.074, colour='leather', cuff='trim', sole='sole')
    parts.pauldron(body, FRAME, .098, 'coat', 'gold', plates=1)
    body.mirror(since)
    woman.collar(body, 'coat', 'coat2')
    woman.ribbon(body)
    return body
