"""The villagers. Outline and colours tell them apart from above.

`down` is the height of the hand above the ground while standing, and so the length of things that stand on the ground."""
import math
import os
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "characters"))

import numpy as np  # noqa: E402

import dress  # noqa: E402
import man  # noqa: E402
import man_plate  # noqa: E402
import moves  # noqa: E402
import parts  # noqa: E402
import woman  # noqa: E402
from motion import Poser, between, channels, hang, rest_of, sided  # noqa: E402
from moves import HIP, RELAXED, pose  # noqa: E402
from picture import Face  # noqa: E402
from shapes import Body, oval, vec  # noqa: E402

BASIC = {'skin': '#e0a37c', 'hair': '#713c22', 'hair2': '#8f4f2a', 'dark': '#4b3028', 'sole': '#3a2a26', 'leather': '#8a552f', 'strap': '#6d3f28', 'gold': '#f2bd48',
         'steel': '#a9b6c8', 'steel2': '#6f7c90', 'wood': '#a8743f', 'paper': '#f3e8cb', 'cloth': '#2f6ea6', 'cloth2': '#224f80', 'shirt': '#efe3cc', 'trousers': '#564a52'}
HAIR = {'white': ('#d9d6d0', '#f3f0e8'), 'grey': ('#7d7f88', '#a3a5aa'), 'black': ('#2b2730', '#453d48'), 'red': ('#a8431f', '#cf6630'), 'sand': ('#b08a4e', '#d2ae6c')}

PLANTED = {'hand_r': (.34, -.26, .46), 'elbow_r': (.7, -.7, -.4), 'blade_r': (0, 1, 0), 'fist_r': 1}


def idle(base, seconds=3.0, **held):
    """A breathing loop; `held` sets the poses of hands and tools."""
    calm = pose(base, **held)
    look = calm['look']
    breath = pose(calm, chest=tuple(a + b for a, b in zip(calm['chest'], (-3, 1, 0))), look=(look[0] - 1.5, look[1] + 7, look[2]),
                  hips=tuple(a + b for a, b in zip(calm['hips'], (.005, -.005, 0))), shrug=2.5)
    return calm, lambda: between([(0, calm), (seconds * .45, breath), (seconds, calm)], seconds, loop=True)


def gesture(calm, seconds, *keys):
    """A gesture that starts and ends in the idle pose: (seconds, changes)."""
    return lambda: between([(0, calm), *((t, pose(calm, **change)) for t, change in keys), (seconds, calm)], seconds, start=calm)


class Person:
    def __init__(self, fig, colours, hair, wear, calm, stand, relax, iris='#4a6f8f', lips=None, brow=None, tools=()):
        dark, light = HAIR.get(hair, (BASIC['hair'], BASIC['hair2']))
        self.FRAME = fig.FRAME
        self.COLOURS = {**BASIC, 'hair': dark, 'hair2': light, **colours}
        self.FACE = Face(chin=fig.CHIN, scale=fig.HEAD, iris=iris, brow=brow or dark, lips=lips or ('#b4604e' if fig is man else '#cc6258'), woman=fig is woman)
        self.CLIPS = ('', {'Stand': (True, 0, stand), 'Relax': (False, 0, relax)})
        self.fig, self.wear, self.calm, self.tools = fig, wear, calm, tools

    def build(self):
        body = Body()
        self.wear(body)
        turns, places = Poser(self.FRAME).solve({c: np.array(self.calm.get(c, rest_of(c)), float) for c in channels()})
        for side, tool in self.tools:
            _, place, _ = self.FRAME.hang_points()['youshou' if side == '_r' else 'zuoshou']
            hand = places['hand' + side] + turns['hand' + side] @ (place - self.FRAME.at('hand' + side))
            dress.hold(body, self.fig, side, tool, hand[1] - .005)
        return body


def elder():
    """The elder: a bald man with a long beard, a cape and a lantern on his staff."""
    def top(body):
        dress.bald(body, 2.4)
        dress.beard(body, .40, 1.05, 'hair2')

    def wear(body):
        dress.head(body, man, top, jaw=.98, nose=1.6)
        dress.clothe(body, man, ('trim', 'cloth', 'cloth2', 'shirt'), ('shirt', 'cloth', 'cloth2', 'trim'), .10, 'cloth', neckline=1.40, belt=('leather', 'gold'), pouch=False, stout=1.06, wave=.06)
        since = body.mark()
        parts.bell_sleeve(body, man.FRAME, [(.12, .086), (.26, .088), (.38, .108), (.475, .140), (.50, .146)], 'cloth', 'trim', 'cloth2')
        body.mirror(since)
        dress.mantle(body, 'cape', 'trim')
    calm, stand = idle(RELAXED, 3.4, **{**PLANTED, 'hand_r': (.30, -.14, .54)}, spine=(12, 2, -1), chest=(8, 0, 0), look=(2, 4, 2), **sided(hang(6, 12, 30, 16), '_l'))
    stroke = dict(hand_l=(-.34, -.10, .50), elbow_l=(1, -.5, 0), blade_l=(-.6, .6, 0), fist_l=.7, look=(8, 10, 6))
    relax = gesture(calm, 4.0, (.7, stroke), (1.1, {**stroke, 'hand_l': (-.30, -.30, .52)}), (1.4, stroke), (1.8, {**stroke, 'hand_l': (-.30, -.30, .52)}), (2.6, dict(look=(-10, -8, 0), chest=(0, 0, 0))),
                    (3.2, dict(look=(6, 6, 0))))
    return Person(man, {'cloth': '#4f7a4a', 'cloth2': '#34573f', 'cape': '#2f7478', 'trim': '#d8a63c', 'shirt': '#efe2c4', 'light': '#ffd24a', 'skin': '#d69a74'}, 'white', wear, calm,
                  stand, relax, tools=[('_r', dress.lantern_staff)])


def grocer():
    """The grocer: a broad woman with a headscarf, golden earrings, an apron and apples."""
    def top(body):
        dress.fringe(body)
        dress.kerchief(body, 'scarf')
        for side in (1, -1):
            dress.globe(body, (side * .168, 1.685, .005), .016, 'gold')

    def wear(body):
        dress.head(body, woman, top, jaw=1.22, nose=.9)
        dress.clothe(body, woman, ('cloth', 'cloth', 'cloth2', 'shirt'), ('skirt', 'skirt', 'skirt2', 'gold'), .12, 'shirt', sleeves='short', neckline=1.25, belt=('apron', 'gold'), pouch=False,
                     stout=1.55, arms=1.35, wave=.05)
        dress.apron(body, woman, 'apron', 'apron', low=.26, wide=.20, bib=1.22, out=.110)
        dress.apples(body)
    calm, stand = idle(HIP, 3.0, hand_l=(.36, -.62, .30), elbow_l=(1, -.1, -.5), blade_l=(0, .3, .9), fist_l=.3, hand_r=(.20, -.66, .10), elbow_r=(1, 0, -.5), blade_r=(.2, .4, .5), look=(0, -6, 3))
    call = dict(hand_r=(.34, .46, .40), elbow_r=(.8, -.5, -.3), blade_r=(0, 1, 0), fist_r=0, look=(-4, -10, 8), chest=(-4, -4, 0))
    relax = gesture(calm, 3.2, (.45, call), (.65, {**call, 'hand_r': (.22, .50, .42)}), (.85, call), (1.05, {**call, 'hand_r': (.22, .50, .42)}), (1.6, dict(look=(-14, 0, 0), chest=(-10, 0, 0), shrug=5)),
                    (1.75, dict(look=(-8, 0, 0), chest=(-2, 0, 0))), (1.9, dict(look=(-14, 0, 0), chest=(-10, 0, 0), shrug=5)), (2.4, dict(look=(14, 14, 0))))
    return Person(woman, {'cloth': '#2f8078', 'cloth2': '#225e5c', 'skirt': '#8f2f42', 'skirt2': '#6d2236', 'apron': '#f3e6c8', 'scarf': '#d8533c', 'wicker': '#c0924e', 'wicker2': '#e0bc7a', 'apple': '#d93a34',
                          'apple2': '#8fc23c', 'skin': '#f0b18c'}, None, wear, calm, stand, relax, iris='#3a8a86')


def smith():
    """The smith: bald, with a black beard, a leather apron and a hammer."""
    def top(body):
        dress.bald(body)
        dress.beard(body, .17, 1.15)

    def wear(body):
        dress.head(body, man, top, jaw=1.18, nose=1.2)
        dress.clothe(body, man, ('shirt', 'shirt', 'shirt', 'skin'), ('trousers', 'trousers', 'trousers', 'dark'), .80, 'shirt', sleeves='short', neckline=1.38, stout=1.10, pouch=False)
        dress.apron(body, man, 'leather', 'strap', low=.44, wide=.19, out=.042)
        since = body.mark()
        parts.bracer(body, man.FRAME, .36, .505, .062, .054, 'dark', 'steel2')
        body.mirror(since)
    calm, stand = idle(RELAXED, hand_r=(.30, -.50, .62), elbow_r=(.8, -.4, -.6), blade_r=(.35, .85, -.2), fist=1, hand_l=(.09, -.64, .0), elbow_l=(1, 0, -.45), blade_l=(.2, .4, .5),
                       foot_l=(.05, 0, .04), foot_r=(.06, 0, -.04))
    up, down = dict(hand_r=(.30, .42, .30), blade_r=(.1, .7, -.7), chest=(-6, -10, 0)), dict(hand_r=(.02, -.38, .80), blade_r=(0, .15, 1), chest=(10, 8, 0), look=(12, 0, 0))
    relax = gesture(calm, 3.0, (.5, up), (.72, down), (1.05, up), (1.27, down), (1.7, dict(look=(6, 0, 0))), (2.2, dict(look=(-4, 14, 0), chest=(-5, 0, 0))))
    return Person(man, {'skin': '#c98862', 'shirt': '#a39a8c', 'trousers': '#4a4450', 'leather': '#7b4a2c'}, 'black', wear, calm, stand, relax, tools=[('_r', dress.hammer)])


def apothecary():
    """The apothecary: a hat, a potion in her hand and more on her back."""
    def top(body):
        dress.parted(body, .17, hat=True)
        dress.brimmed(body, 'cloth2', 'dark', 'potion', brim=.275, crown=.115, high=.19, tilt=-7, bend=lambda a: .02 * math.cos(2 * a))

    def wear(body):
        dress.head(body, woman, top, jaw=.92, nose=.8)
        dress.clothe(body, woman, ('shirt', 'cloth', 'cloth2', 'shirt'), ('shirt', 'cloth', 'cloth2', 'trim'), .30, 'shirt', neckline=1.24)
        dress.apron(body, woman, 'shirt', 'strap', low=.48, wide=.13, bib=1.20, out=.032)
        dress.bottles(body, woman)
        woman.collar(body, 'cloth', 'cloth2', jewel=False)
    calm, stand = idle(HIP, hand_r=(.16, -.16, .72), elbow_r=(.8, -.7, -.1), blade_r=(0, 1, .1), fist_r=.9, look=(4, -4, 3))
    relax = gesture(calm, 3.4, (.5, dict(hand_r=(.0, .16, .62), look=(-4, -10, 6))), (.75, dict(hand_r=(.06, .18, .62), blade_r=(.5, .9, 0), look=(-4, -10, 6))),
                    (1.0, dict(hand_r=(-.04, .18, .62), blade_r=(-.5, .9, 0), look=(-4, -10, 6))), (1.3, dict(hand_r=(.06, .18, .62), blade_r=(.5, .9, 0), look=(-4, -10, 6))),
                    (1.9, dict(hand_r=(-.16, .20, .44), blade_r=(-.4, .9, 0), look=(14, -8, 0))), (2.5, dict(look=(-6, 12, 6), chest=(-6, 4, 0))))
    return Person(woman, {'cloth': '#4f8f4a', 'cloth2': '#2f6244', 'trim': '#e6c05a', 'potion': '#e2344c', 'blue': '#3d8fe8', 'green': '#62d24a', 'glass': '#cfeee8'}, 'red', wear, calm,
                  stand, relax, iris='#4c9a4a', tools=[('_r', dress.flask)])


def guard():
    """The guard: plate armour and a halberd."""
    def top(body):
        dress.cropped(body)
        helmet = [(1.700, .176, .100), (1.78, .182, .060), (1.845, .180, .176), (1.875, .176, .176), (1.93, .140, .140), (1.975, .070, .070), (1.99, .012, .012)]
        body.loft([oval(y, w, front, -w - .012, 11) for y, w, front in helmet], None, 'head', 'b', (.4, 1), bands=['steel2', 'steel', 'gold', 'steel', 'steel', 'steel'])
        body.strand([(0, 1.96, .07), (0, 2.07, .0), (0, 2.07, -.12), (0, 1.96, -.25), (0, 1.80, -.31)], [.05, .085, .09, .07], .07, vec(0, 1, -.5), 'cloak', 'head', (.5, .95))

    def wear(body):
        dress.head(body, man, top, jaw=1.10, nose=1.1)
        parts.torso(body, man.FRAME, man_plate.BREAST, ('gold', 'cloth', 'steel2', 'steel'), square=1.15)
        parts.skirt(body, man.FRAME, [(1.02, .160, .124, -.122), (0.93, .218, .164, -.160), (0.76, .246, .198, -.192), (0.72, .250, .204, -.199)], ('gold', 'cloth', 'cloth2', 'gold'),
                    wave=.03)
        parts.belt(body, 1.015, 1.075, .166, .130, -.124, 'leather', 'gold', pouch=False)
        since = body.mark()
        parts.sleeve(body, man.FRAME, [(-.03, .068, .074), (.08, .076, .078), (.22, .066, .066), (.37, .050, .050)], 'dark')
        parts.bracer(body, man.FRAME, .330, .510, .066, .054, 'steel', 'gold')
        parts.hand(body, man.FRAME, 'steel2', scale=1.25)
        parts.leg(body, man.FRAME, dress.SIZES[man]['legs'], 'trousers')
        parts.boot(body, man.FRAME, top=.44, wide=.096, colour='steel', cuff='steel2', sole='sole')
        parts.pauldron(body, man.FRAME, .150, 'steel', 'gold', plates=2)
        body.mirror(since)
    calm, stand = idle(RELAXED, **PLANTED, hips=(0, -.006, 0), hips_turn=(0, 0, 0), spine=(-1, 0, 0), chest=(-4, 0, 0), foot_l=(.03, 0, 0), foot_r=(.03, 0, 0), look=(-2, 0, 0),
                       **sided(hang(0, 12, 16, 6), '_l'))
    salute = dict(hand_l=(-.42, .02, .38), elbow_l=(1, -.2, -.2), blade_l=(-.8, .2, 0), fist_l=1, look=(-5, 0, 0), chest=(-8, 0, 0))
    relax = gesture(calm, 3.4, (.5, dict(look=(-2, 34, 0))), (1.1, dict(look=(-2, -34, 0))), (1.7, salute), (2.5, salute))
    return Person(man, {'cloak': '#d8432f', 'cloth': '#2f62a8', 'cloth2': '#20447c', 'trousers': '#413a48'}, 'sand', wear, calm, stand, relax, tools=[('_r', dress.halberd)])


def storekeeper():
    """The storekeeper: glasses, keys, a list and a quill."""
    def top(body):
        dress.bald(body)
        dress.spectacles(body)
        for side in (1, -1):
            body.strand([(side * .003, 1.690, .164), (side * .04, 1.690, .168), (side * .085, 1.690, .145), (side * .125, 1.72, .12)], [.026, .036, .022], .018, vec(0, .3, 1), 'hair2', 'head',
                        (.6, 1))

    def wear(body):
        dress.head(body, man, top, jaw=.98, nose=1.5)
        dress.clothe(body, man, ('gold', 'cloth', 'cloth2', 'shirt'), ('cloth2', 'cloth', 'cloth', 'cloth2'), .84, 'shirt', neckline=1.30, stout=1.20, pouch=False, boots=('dark', 'dark'))
        dress.keys(body, man)
    calm, stand = idle(RELAXED, hand_l=(-.10, -.34, .66), elbow_l=(.9, -.5, -.3), blade_l=(.1, .25, 1), fist_l=.8, hand_r=(-.16, -.26, .60), elbow_r=(1, -.4, -.2), blade_r=(.3, .8, -.2),
                       fist_r=1, look=(16, 6, 0), foot_l=(.01, 0, 0), foot_r=(.02, 0, 0))
    write = [(.4 + .22 * i, dict(hand_r=(-.16 + (.05 if i % 2 else -.05), -.26 - .012 * i, .62), look=(22, 6, 0))) for i in range(5)]
    relax = gesture(calm, 3.4, *write, (1.9, dict(look=(-4, -6, 0), hand_r=(.10, .10, .60), blade_r=(0, 1, .2))), (2.5, dict(look=(-4, 10, 0), hand_r=(.12, .12, .60), blade_r=(0, 1, .4))))
    return Person(man, {'cloth': '#7a4a86', 'cloth2': '#54305f', 'trousers': '#4c4a58', 'cover': '#9a2f2f'}, 'grey', wear, calm, stand, relax,
                  tools=[('_l', dress.ledger), ('_r', dress.quill)])


def trainer():
    """The trainer: with a wooden practice sword."""
    def top(body):
        dress.fringe(body)
        body.loft([oval(y, .166 + g, .166 + g, -.180 - g, 12, tilt=.02) for y, g in ((1.835, .006), (1.842, .014), (1.872, .014), (1.878, .004))], 'cloth', 'head', shade=(.5, .9))

    def wear(body):
        dress.head(body, woman, top, jaw=.94, nose=.9)
        woman.ponytail(body)
        woman.bow(body)
        dress.clothe(body, woman, ('cloth', 'shirt', 'shirt2', 'cloth2'), ('cloth', 'cloth', 'cloth2', 'trim'), .42, 'shirt', neckline=1.22, belt=('dark', 'gold'), pouch=False,
                     boots=('dark', 'cloth'))
        since = body.mark()
        parts.bracer(body, woman.FRAME, .275, .462, .052, .040, 'cloth2', 'gold')
        parts.pauldron(body, woman.FRAME, .100, 'cloth', 'gold', plates=1)
        body.mirror(since)
        woman.collar(body, 'shirt', 'shirt2', jewel=False)
    calm, stand = idle(HIP, hand_r=(.10, -.20, .44), elbow_r=(.9, -.6, -.4), blade_r=(.35, .75, -.75), fist_r=1, look=(-3, -4, 2))
    relax = gesture(calm, 2.8, (.45, dict(hand_r=(.40, .42, -.05), blade_r=(.3, .6, -.7), chest=(-4, -18, 0), foot_l=(.0, .03, .12))),
                    (.68, dict(hand_r=(-.10, .0, .94), blade_r=(0, .1, 1), chest=(8, 16, 0), foot_l=(.0, 0, .22), hips=(0, -.06, .08))),
                    (1.25, dict(hand_r=(-.10, .02, .94), blade_r=(0, .12, 1), chest=(7, 16, 0), foot_l=(.0, 0, .22), hips=(0, -.06, .08), look=(0, 6, 0))), (1.9, dict(look=(4, -8, 0))))
    return Person(woman, {'cloth': '#b5303c', 'cloth2': '#7c1f30', 'trim': '#f0c465', 'shirt': '#f0ece4', 'shirt2': '#cfc8c4', 'sash': '#b5303c'}, 'grey', wear, calm, stand, relax, iris='#6d7f96',
                  tools=[('_r', dress.practice_sword)])


def farmer():
    """The farmer: a straw hat and a fork."""
    def top(body):
        dress.cropped(body)
        dress.beard(body, .13, 1.05)
        dress.brimmed(body, 'straw', 'straw2', 'cloth', brim=.31, crown=.145, high=.12, droop=.035, back=20, bend=lambda a: .018 * math.sin(3 * a))

    def wear(body):
        dress.head(body, man, top, jaw=1.04, nose=1.4)
        dress.clothe(body, man, ('cloth', 'cloth', 'shirt', 'shirt'), ('cloth', 'cloth', 'cloth', 'cloth2'), .80, 'shirt', sleeves='short', legs='cloth', neckline=1.33, stout=1.12, pouch=False)
        for side in (1, -1):
            body.strand([(side * .09, 1.28, .148), (side * .10, 1.40, .120), (side * .10, 1.47, .02), (side * .09, 1.40, -.14), (side * .06, 1.2, -.15)], [.040] * 4, .010,
                        lambda p: p * (0, 1, 1) - (0, 1.25, 0), 'cloth2', 'chest', (.5, .8))
    calm, stand = idle(RELAXED, **PLANTED, spine=(9, 2, -2), chest=(5, 0, 0), look=(4, 4, 3), hand_l=(.06, -.60, -.16), elbow_l=(1, 0, -.6), blade_l=(.3, .4, -.4))
    ache = dict(spine=(-8, 0, 0), chest=(-12, 0, 0), look=(-10, 0, -6), hand_l=(-.02, -.62, -.26), hips=(0, -.01, .05))
    relax = gesture(calm, 3.4, (.7, ache), (1.2, ache), (1.9, dict(spine=(12, 0, 0), look=(10, -10, 0))), (2.4, dict(look=(4, 14, 8))))
    return Person(man, {'cloth': '#4a6c9c', 'cloth2': '#33507c', 'shirt': '#d9694a', 'straw': '#ecc862', 'straw2': '#b98a3e', 'skin': '#d6966c'}, 'white', wear, calm, stand, relax,
                  tools=[('_r', dress.fork)])


def hunter():
    """The hunter: a hood, a quiver and a longbow. Listens into the forest."""
    def top(body):
        dress.fringe(body)
        dress.hood(body, 'cloth', 'cloth2')

    def wear(body):
        dress.head(body, woman, top, jaw=.90, nose=.75)
        dress.clothe(body, woman, ('strap', 'leather', 'leather2', 'cloth'), ('leather2', 'cloth', 'leather', 'fur'), .76, 'cloth', legs='trousers', neckline=1.20, boots=('leather2', 'fur'))
        since = body.mark()
        parts.bracer(body, woman.FRAME, .275, .462, .050, .038, 'leather', 'fur')
        body.mirror(since)
        parts.cape(body, [(1.39, .120, -.130, -.080), (1.28, .165, -.165, -.110), (1.10, .200, -.185, -.140), (.86, .240, -.215, -.165), (.82, .246, -.220, -.170)], 'cloth', 'dark', 'cloth2')
        dress.quiver(body)
    calm, stand = idle(HIP, hand_l=(.30, -.42, .50), elbow_l=(.8, -.5, -.5), blade_l=(.10, 1, .2), fist_l=1, hand_r=(.22, -.90, .16), elbow_r=(.4, -.2, -1), look=(0, 8, 0))
    listen = dict(hand_r=(-.02, .38, .16), elbow_r=(1, -.2, 0), blade_r=(-.2, .8, -.4), fist_r=.2, look=(2, 30, 10), hips=(.01, -.05, .02), chest=(6, 4, 0))
    relax = gesture(calm, 3.4, (.6, listen), (1.6, {**listen, 'look': (2, 34, 12)}), (2.2, dict(look=(0, -24, 0))))
    return Person(woman, {'cloth': '#3f7a45', 'cloth2': '#27543a', 'leather2': '#633c26', 'fur': '#e0cda6', 'cloak': '#e06a3a', 'trousers': '#5a4638', 'red': '#c43a3c', 'wood2': '#b07a44',
                          'string': '#f4ecd8'}, 'black', wear, calm, stand, relax, iris='#6a8a3c', tools=[('_l', lambda body, down: longbow(body))])


def longbow(body):
    for side in (1, -1):
        dress.rod(body, [(0, side * y, z) for y, z in ((0, .004), (.16, .020), (.34, -.010), (.52, -.095), (.655, -.135))], [.023, .024, .021, .016, .004], 'wood')
    dress.rod(body, [(0, -.60, -.125), (0, .60, -.125)], [.0035, .0035], 'string', 3, shade=(.8, .9))


def reader():
    """The reader: a bent hat, glasses, scrolls and a magnifying glass."""
    def top(body):
        dress.fringe(body)
        dress.beard(body, .05, .7, 'hair2')
        dress.spectacles(body)
        dress.brimmed(body, 'cloth', 'cloth2', 'gold', brim=.30, crown=.10, high=.20, tilt=11, droop=.02, back=20, bend=lambda a: .07 * math.sin(2 * a + .6) - .05 * (math.sin(5 * a) > .6))
        body.strand([(.05, 2.05, 0), (.10, 2.15, -.02), (.18, 2.19, -.04), (.25, 2.12, -.05)], [.19, .14, .08], .09, vec(0, 1, 0), 'cloth', 'head', (.6, .95))

    def wear(body):
        dress.head(body, man, top, jaw=.96, nose=1.3)
        dress.clothe(body, man, ('gold', 'cloth', 'cloth2', 'shirt'), ('cloth2', 'cloth', 'cloth2', 'gold'), .36, 'cloth', neckline=1.36, belt=('strap', 'gold'))
        dress.scrolls(body)
    calm, stand = idle(RELAXED, hand_r=(.02, -.04, .66), elbow_r=(.9, -.6, -.2), blade_r=(.1, .9, .3), fist_r=1, look=(6, -6, 5), hand_l=(.30, -.40, .50), elbow_l=(.8, -.5, -.4), fist_l=.2)
    stoop = dict(hips=(0, -.10, -.04), hips_turn=(16, 0, 0), spine=(16, 0, 0), chest=(10, 0, 0), look=(30, -6, 0), hand_r=(-.02, .02, .72))
    joy = dict(hand_r=(.42, .74, .20), hand_l=(.42, .74, .20), elbow=(.8, -.3, -.5), look=(-12, 0, 0), chest=(-10, 0, 0), blade_l=(-.6, .4, 0), blade_r=(.2, 1, 0))
    relax = gesture(calm, 3.4, (.7, stoop), (1.5, {**stoop, 'look': (30, 12, 0)}), (1.9, joy), (2.2, {**joy, 'hips': (0, -.05, 0)}), (2.5, joy))
    return Person(man, {'cloth': '#6a55b4', 'cloth2': '#43347e', 'glass': '#cfeef4', 'shirt': '#e8dcc0'}, 'sand', wear, calm, stand, relax, tools=[('_r', dress.lens)])


def boy():
    """The boy: shaggy hair and a spyglass. His head has a child's proportions; his row in npcs.xml scales him."""
    def top(body):
        dress.shaggy(body)

    def wear(body):
        since = body.mark()
        dress.head(body, man, top, jaw=.98, nose=.6)
        body.move(since, 1.30, (0, man.CHIN - .04, 0))
        dress.clothe(body, man, ('trim', 'cloth', 'cloth', 'skin'), ('trousers', 'trousers', 'trousers', 'trousers'), .80, 'cloth', sleeves='short', legs='skin', neckline=1.36, boots=None,
                     belt=('strap', 'gold'), pouch=True)
        since = body.mark()
        parts.leg(body, man.FRAME, [(.90, .100), (.72, .106), (.56, .100), (.50, .104)], 'trousers')
        body.mirror(since)
        man.scarf(body, tails=True)
    calm, stand = idle(RELAXED, 1.4, hand_r=(.20, -.30, .62), elbow_r=(.8, -.5, -.4), blade_r=(-.1, .5, 1), fist_r=1, look=(-8, 2, 0), spine=(6, 0, 0), shrug=4, **sided(hang(10, 18, 60, 10), '_l'))
    spy = dict(hand_r=(-.30, .44, .62), elbow_r=(1, -.3, 0), blade_r=(0, 0, 1), look=(-4, 0, 0), hand_l=(-.20, .42, .82), elbow_l=(1, -.3, 0), chest=(-6, 0, 0))
    point = dict(hand_l=(.20, .30, .92), elbow_l=(.8, -.6, 0), fist_l=.5, look=(-6, 10, 0), hips=(0, .05, 0), foot_l=(.01, .04, .03), foot_r=(.02, .04, -.05))
    relax = gesture(calm, 2.8, (.4, spy), (1.1, spy), (1.45, point), (1.65, {**point, 'hips': (0, -.06, 0), 'foot_l': (.01, 0, .03), 'foot_r': (.02, 0, -.05)}), (1.85, point), (2.2, dict(hips=(0, -.05, 0))))
    return Person(man, {'cloth': '#f0b63c', 'trim': '#d98a2c', 'trousers': '#5c7a4c', 'scarf': '#3f9ec4', 'skin': '#efb48c'}, 'red', wear, calm, stand, relax, iris='#4f9a5c',
                  tools=[('_r', dress.spyglass)])


def ferryman():
    """The ferryman: a sailor's shirt and an oar."""
    def top(body):
        dress.cropped(body)
        dress.beard(body, .08, 1.1, 'hair2', moustache=False)
        rings = [oval(y, w, f, -b, 12) for y, w, f, b in ((1.850, .168, .172, .182), (1.885, .172, .176, .186), (1.900, .200, .200, .212), (1.962, .196, .190, .214), (1.992, .13, .13, .15), (2.0, .03, .03, .04))]
        body.loft(rings, None, 'head', 'b', (.4, .74), bands=['gold', 'cloth2', 'cloth', 'cloth', 'cloth'])
        peak = [np.array([(.14 * s, 1.850 - .004 * i - .012 * abs(s), .10 + i * .055 * (1.35 - s * s)) for s in (-1, -.5, 0, .5, 1)]) for i in (0, 2)]
        body.loft([peak[0], peak[1], peak[1] + (0, .012, 0), peak[0] + (0, .022, 0)], 'dark', 'head', shade=(.4, .9), closed=False)

    def wear(body):
        dress.head(body, man, top, jaw=1.08, nose=1.3)
        dress.clothe(body, man, ('shirt', 'stripe', 'stripe', 'shirt'), ('trousers', 'trousers', 'trousers', 'trousers'), .82, 'stripe', sleeves='long', neckline=1.36, boots=('dark', 'dark'),
                     belt=('strap', 'steel'), pouch=False)
        for y in (1.13, 1.21, 1.29, 1.37):   # stripes of a sailor's shirt
            w, f, b = (np.interp(y, [r[0] for r in man.TORSO], [r[i] for r in man.TORSO]) for i in (1, 2, 3))
            body.loft([parts.ring(y + d, w + .006, f + .006, b - .006, parts.TRUNK, 1.15) for d in (-.016, .016)], 'shirt', parts.trunk(man.FRAME), shade=(.5, .9))
        since = body.mark()
        parts.boot(body, man.FRAME, top=.52, wide=.104, colour='dark', cuff='strap', sole='sole')
        body.mirror(since)
    calm, stand = idle(RELAXED, **PLANTED, look=(-4, 12, 0), hand_l=(.09, -.62, .08), elbow_l=(1, 0, -.45), blade_l=(.2, .4, .5))
    gaze = dict(hand_l=(-.20, .46, .38), elbow_l=(1, -.1, 0), blade_l=(-1, .1, 0), fist_l=.05, look=(-8, 20, 0), chest=(-5, 4, 0))
    relax = gesture(calm, 3.2, (.6, gaze), (1.6, {**gaze, 'look': (-8, -14, 0)}), (2.2, dict(look=(10, 0, 0), chest=(4, 0, 0))))
    return Person(man, {'cloth': '#2c5a8c', 'cloth2': '#1e3f68', 'stripe': '#2f6a9c', 'shirt': '#f4ecda', 'trousers': '#6b5f58', 'dark': '#3c3440', 'skin': '#cf9068'}, 'white', wear, calm,
                  stand, relax, tools=[('_r', dress.oar)])


def digger():
    """The digger: a headscarf, a spade, and shoes from the lake bed."""
    def top(body):
        dress.kerchief(body, 'cloth')

    def wear(body):
        dress.head(body, woman, top, jaw=.96, nose=.9)
        dress.clothe(body, woman, ('trim', 'coat', 'coat2', 'shirt'), ('coat2', 'coat', 'coat', 'mud'), .72, 'shirt', sleeves='short', legs='trousers', neckline=1.22, boots=('mud', 'dark'), stout=1.06)
        dress.shoes(body)
        parts.sash(body, woman.TORSO, [(-34, 1.34), (-20, 1.27), (-2, 1.20), (22, 1.12), (50, 1.05), (80, 1.00), (120, 1.03), (155, 1.12), (-170, 1.22), (-146, 1.33)], .036, 'strap',
                   parts.trunk(woman.FRAME), 1.05, lift=.034)
    calm, stand = idle(HIP, **{**PLANTED, 'hand_r': (.30, -.34, .50)}, look=(6, -4, 0))
    dig = dict(hips=(0, -.12, -.04), hips_turn=(16, 0, 0), spine=(14, 0, 0), chest=(10, 0, 0), look=(30, 0, 0), hand_r=(.24, -.30, .62), hand_l=(-.26, .05, .62), elbow=(.9, -.4, -.2))
    wipe = dict(hand_l=(-.10, .42, .34), elbow_l=(1, -.1, 0), blade_l=(-1, .2, 0), look=(-8, 6, 0), chest=(-6, 0, 0))
    relax = gesture(calm, 3.2, (.5, dig), (.8, {**dig, 'hips': (0, -.16, 0)}), (1.1, dig), (1.8, wipe), (2.3, {**wipe, 'hand_l': (.08, .42, .34)}))
    return Person(woman, {'cloth': '#f0a43a', 'coat': '#9a7a54', 'coat2': '#6f5540', 'trim': '#cdae78', 'mud': '#6a5240', 'leather2': '#5c3a28', 'trousers': '#54606a', 'skin': '#cb8a62'}, None, wear,
                  calm, stand, relax, iris='#6a5436', tools=[('_r', dress.spade)])


def lamplighter(barefoot=False):
    """The last lamplighter: long hair and a pole with a small flame."""
    def top(body):
        dress.parted(body, .36)

    def wear(body):
        dress.head(body, woman, top, jaw=.92, nose=.85)
        dress.clothe(body, woman, ('trim', 'cloth', 'cloth2', 'trim'), ('trim', 'cloth', 'cloth2', 'flame'), .30 if barefoot else .14, 'cloth', neckline=1.27, belt=('trim', 'flame'), pouch=False,
                     boots=None if barefoot else ('cloth2', 'trim'), flare=1.1, wave=.06)
        since = body.mark()
        parts.bell_sleeve(body, woman.FRAME, [(.10, .066), (.22, .070), (.33, .092), (.42, .128), (.445, .136)], 'cloth', 'flame', 'cloth2')
        body.mirror(since)
        parts.cape(body, [(1.39, .120, -.130, -.080), (1.26, .165, -.170, -.110), (1.02, .210, -.200, -.150), (.52, .290, -.290, -.200), (.46, .300, -.300, -.205)], 'trim', 'cloth2', 'flame')
        woman.collar(body, 'cloth', 'cloth2', jewel=False)
    calm, stand = idle(RELAXED, 4.0, **{**PLANTED, 'hand_r': (.28, -.20, .48)}, **sided(hang(4, 10, 26, 20), '_l'), hips=(0, -.008, 0), look=(2, 6, 4), foot_l=(0, 0, 0), foot_r=(0, 0, 0))
    bless = dict(hand_l=(.10, .04, .72), elbow_l=(.7, -.8, 0), blade_l=(.8, .2, .2), fist_l=0, look=(8, 8, 0), chest=(2, 6, 0))
    relax = gesture(calm, 4.0, (.9, dict(look=(-16, 0, 0), chest=(-6, 0, 0))), (1.7, bless), (2.7, {**bless, 'look': (6, -6, 6)}))
    return Person(woman, {'cloth': '#e9eef2', 'cloth2': '#b3c3d4', 'trim': '#8fb6d4', 'flame': '#4fb4ff', 'skin': '#e8bfa2'}, 'white', wear, calm, stand, relax, iris='#5aa0d8', brow='#b9b6b0',
                  tools=[('_r', dress.lamp_pole)])


FOLK = {'elder': elder, 'grocer': grocer, 'smith': smith, 'apothecary': apothecary, 'guard': guard, 'storekeeper': storekeeper, 'trainer': trainer, 'farmer': farmer, 'hunter': hunter, 'reader': reader, 'boy': boy,
        'ferryman': ferryman, 'digger': digger, 'lamplighter': lamplighter, 'lamplighter_barefoot': lambda: lamplighter(barefoot=True)}
