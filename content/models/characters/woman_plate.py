"""The heroine in plate: a steel breast over a red skirt, and a short cloak."""
import math

import parts
import woman
from shapes import Body, oval
from woman import FACE, FRAME  # noqa: F401

COLOURS = {**woman.COLOURS, 'coat': '#9fb0c8', 'coat2': '#6f7f9a', 'padding': '#4a3440', 'tunic': '#a83238', 'tunic2': '#7d2430', 'sash': '#cf3c34'}

BREAST = [(y, w * 1.04, f * (1.10 if y > 1.05 else 1.02), b * 1.05) for y, w, f, b in woman.TORSO]


def build():
    body = Body()
    woman.head(body)
    parts.torso(body, FRAME, BREAST, ('gold', 'coat', 'coat2', 'coat'), square=1.08, bust=.028)
    gorget = [oval(y, w, f, b, 10, tilt=t) for y, w, f, b, t in ((1.345, .108, .086, -.108, 0), (1.385, .088, .074, -.094, 0), (1.440, .082, .078, -.090, .02), (1.436, .070, .066, -.078, .02))]
    body.loft(gorget, None, {'chest': .75, 'neck': .25}, shade=(.45, .9), bands=['coat', 'coat', 'gold'])
    parts.skirt(body, FRAME, [(0.99, .142, .102, -.110), (0.91, .204, .154, -.162), (0.78, .246, .184, -.204), (0.735, .254, .190, -.212)],
                ('gold', 'coat', 'tunic', 'gold'), wave=.035, split=lambda a: .05 * math.exp(-(a / 30) ** 2))
    parts.belt(body, .985, 1.050, .140, .102, -.105, 'leather', 'gold', pouch=False)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.035, .054, .058), (.04, .060, .062), (.16, .050, .050), (.30, .044, .044)], 'padding')
    parts.bracer(body, FRAME, .272, .462, .054, .042, 'coat', 'gold')
    parts.hand(body, FRAME, 'coat2', scale=1.10)
    parts.leg(body, FRAME, [(.88, .082), (.71, .083), (.58, .068), (.51, .062), (.44, .062), (.34, .056)], 'padding')
    parts.kneecap(body, FRAME, .056, 'gold')
    parts.boot(body, FRAME, top=.44, wide=.080, colour='coat', cuff='coat2', sole='sole')
    parts.pauldron(body, FRAME, .122, 'coat', 'gold', plates=2)
    body.mirror(since)
    woman.ribbon(body)
    return body
