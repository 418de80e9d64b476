"""The hero in plate: a steel breast, great shoulders and a red cloak."""
import man
import parts
from man import FACE, FRAME  # noqa: F401
from shapes import Body, oval

COLOURS = {**man.COLOURS, 'steel': '#9fb0c8', 'steel2': '#6f7f9a', 'padding': '#4a3440', 'tunic': '#a83238', 'tunic2': '#7d2430'}

BREAST = [(y, w * (1.05 if y > 1.08 else 1.0), f * (1.14 if y > 1.08 else 1.02), b * 1.04) for y, w, f, b in man.TORSO]


def build():
    body = Body()
    man.head(body)
    parts.torso(body, FRAME, BREAST, ('gold', 'steel', 'steel2', 'steel'), square=1.15)
    collar = [oval(1.415, .145, .112, -.138, 10), oval(1.465, .118, .092, -.118, 10), oval(1.535, .108, .096, -.112, 10,
                                                            tilt=.02), oval(1.530, .094, .082, -.098, 10, tilt=.02)]
    body.loft(collar, None, {'chest': .75, 'neck': .25}, shade=(.45, .9), bands=['steel', 'steel', 'gold'])
    parts.skirt(body, FRAME, [(1.02, .160, .124, -.122), (0.93, .218, .164, -.160), (0.82, .244, .196, -.190),
                              (0.78, .250, .202, -.197)],
                ('gold', 'steel', 'tunic', 'gold'), wave=.03, split=lambda a: .05 * (abs(a) > 60 and abs(a) < 125))
    parts.belt(body, 1.015, 1.075, .166, .130, -.124, 'leather', 'gold', pouch=False)
    since = body.mark()
    parts.sleeve(body, FRAME, [(-.03, .068, .074), (.08, .076, .078), (.22, .066, .066), (.30, .060, .060),
                               (.37, .050, .050)], 'padding')
    parts.bracer(body, FRAME, .330, .510, .066, .054, 'steel', 'gold')
    parts.hand(body, FRAME, 'steel2', scale=1.30)
    parts.leg(body, FRAME, [(.90, .086), (.72, .091), (.58, .078), (.52, .072), (.45, .070), (.36, .064)], 'padding')
    parts.kneecap(body, FRAME, .066, 'gold')
    parts.boot(body, FRAME, top=.44, wide=.096, colour='steel', cuff='steel2', sole='sole')
    parts.pauldron(body, FRAME, .152, 'steel', 'gold', plates=2)
    body.mirror(since)
    parts.cape(body, [(1.46, .150, -.150, -.105), (1.34, .200, -.190, -.130), (1.16, .235, -.215, -.160), (.92, .280, -.240, -.185),
                      (.62, .330, -.275, -.215), (.57, .338, -.280, -.220)],
               'scarf', 'tunic2', 'gold')
    return body
