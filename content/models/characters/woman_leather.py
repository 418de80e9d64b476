"""The heroine as a scout: a laced leather bodice over teal, tall boots."""
import math

import parts
import woman
from shapes import Body
from woman import FACE, FRAME  # noqa: F401

COLOURS = {**woman.COLOURS, 'coat': '#8a5632', 'coat2': '#633c26', 'teal': '#3f8f8a', 'teal2': '#2b6468', 'fur': '#e8d8b8',
           'stocking': '#5a4638', 'sash': '#d9733a'}


def build():
    body = Body()
    woman.head(body)
    parts.torso(body, FRAME, woman.TORSO, ('fur', 'coat', 'coat2', 'teal'), square=1.05, bust=.026, neckline=1.20)
    parts.skirt(body, FRAME, [(0.99, .140, .100, -.108), (0.92, .196, .148, -.156), (0.83, .226, .172, -.186),
                              (0.79, .234, .178, -.194)],
                ('coat2', 'teal', 'coat', 'fur'), wave=.05, split=lambda a: .05 * math.cos(math.radians(2 * a)))
    parts.belt(body, .985, 1.050, .136, .098, -.101, 'coat2', 'gold')
    path = [(-34, 1.34), (-20, 1.27), (-2, 1.20), (22, 1.12), (50, 1.05), (80, 1.00), (120, 1.03), (155, 1.12), (-170, 1.22),
            (-146, 1.33)]
    parts.sash(body, woman.TORSO, path, .042, 'strap', parts.trunk(FRAME), 1.05, lift=.020)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.035, .054, .058), (.04, .060, .060), (.16, .050, .050), (.30, .044, .044)], 'teal')
    parts.bracer(body, FRAME, .275, .462, .050, .037, 'coat', 'fur')
    parts.hand(body, FRAME, 'skin', scale=1.04)
    parts.leg(body, FRAME, [(.88, .082), (.71, .083), (.58, .068), (.51, .060), (.44, .062), (.34, .056)], 'stocking')
    parts.boot(body, FRAME, top=.44, wide=.078, colour='coat2', cuff='fur', sole='sole')
    parts.pauldron(body, FRAME, .100, 'coat', 'fur', plates=2)
    body.mirror(since)
    woman.collar(body, 'teal', 'teal2', jewel=False)
    woman.ribbon(body)
    return body
