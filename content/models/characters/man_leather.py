"""The hero as a ranger: brown leather over forest green, a hood on his shoulders."""
import man
import parts
from man import FACE, FRAME  # noqa: F401
from shapes import Body

COLOURS = {**man.COLOURS, 'scarf': '#4f7a3c', 'green': '#5d8a46', 'green2': '#3c6136', 'vest': '#8f5c34', 'vest2': '#6a4128',
           'fur': '#d9c4a0', 'trousers': '#6b5b46'}


def build():
    body = Body()
    man.head(body)
    parts.torso(body, FRAME, man.TORSO, ('green', 'vest', 'vest2', 'green'), square=1.15, neckline=1.33)
    parts.skirt(body, FRAME, [(1.02, .158, .120, -.120), (0.94, .210, .154, -.154), (0.86, .232, .182, -.182),
                              (0.82, .238, .188, -.188)],
                ('vest2', 'green', 'vest', 'green2'), wave=.05, split=lambda a: -.05 * (abs(a) > 60 and abs(a) < 125))
    parts.belt(body, 1.015, 1.075, .162, .124, -.122, 'dark', 'steel')
    path = [(-38, 1.43), (-24, 1.36), (-4, 1.28), (22, 1.19), (52, 1.10), (80, 1.05), (120, 1.09), (155, 1.20), (-170, 1.31),
            (-146, 1.42)]
    parts.sash(body, man.TORSO, path, .060, 'dark', parts.trunk(FRAME), 1.15)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.03, .070, .076), (.10, .078, .080), (.27, .064, .064), (.40, .050, .050)], 'green')
    parts.bracer(body, FRAME, .345, .508, .060, .050, 'vest', 'vest2')
    parts.hand(body, FRAME, 'skin', scale=1.25)
    parts.leg(body, FRAME, [(.90, .086), (.72, .091), (.58, .078), (.52, .072), (.45, .070), (.36, .064)], 'trousers')
    parts.boot(body, FRAME, top=.46, wide=.094, colour='vest2', cuff='fur', sole='sole')
    body.mirror(since)
    since = body.mark()
    parts.pauldron(body, FRAME, .130, 'vest', 'fur', plates=2)
    body.mirror(since)
    man.scarf(body, tails=False, size=1.12)
    parts.cape(body, [(1.47, .140, -.150, -.105), (1.36, .190, -.190, -.130), (1.20, .225, -.212, -.160),
                      (1.02, .255, -.232, -.180), (.98, .262, -.238, -.185)],
               'green2', 'dark', 'green')
    return body
