"""Clothes, hair, beards, hats and tools of villagers.

Heads use the place of `parts.head` (chin at 1.60) and are moved with it. The origin of a tool is its grip; it points up."""
import math

import numpy as np

import man
import parts
import woman
from hair import bald, cropped, fall, fringe, locks, parted, shaggy, swept  # noqa: F401
from hats import brimmed  # noqa: F401
from shapes import Body, hoop, oval, turn, unit, vec

SIZES = {
    man: dict(square=1.15, bust=0, waist=(1.02, .158, .120), belt=(1.015, 1.075, .162, .124, -.122), hand=1.25,
              long=[(-.03, .074, .080), (.06, .086, .088), (.16, .078, .080), (.28, .068, .068), (.42, .060, .060), (.495, .056, .056)],
              short=[(-.03, .074, .080), (.06, .088, .090), (.15, .084, .084), (.19, .066, .066)], bare=(.12, .062, .046),
              legs=[(.90, .086), (.72, .091), (.58, .078), (.52, .072), (.45, .070), (.16, .056)], boot=(.41, .092), neck=(.076, 1.44, 1.665)),
    woman: dict(square=1.05, bust=.026, waist=(0.99, .140, .100), belt=(.985, 1.050, .136, .098, -.101), hand=1.04,
                long=[(-.035, .056, .060), (.02, .066, .068), (.10, .064, .064), (.24, .056, .056), (.38, .050, .050), (.455, .046, .046)],
                short=[(-.035, .056, .060), (.02, .068, .070), (.10, .074, .074), (.14, .050, .050)], bare=(.08, .044, .034),
                legs=[(.88, .082), (.71, .083), (.58, .068), (.51, .060), (.44, .062), (.16, .050)], boot=(.40, .078), neck=(.055, 1.36, 1.58)),
}


def clothe(body, fig, torso, skirt, hem, sleeve, sleeves='long', legs='trousers', boots=('leather', 'dark'), belt=('leather', 'gold'), neckline=9.0, flare=1.0,
           wave=.035, pouch=True, stout=1.0, arms=1.0):
    """Torso and skirt as in `parts`, with the skirt down to the height `hem`. Without `boots` the feet are bare."""
    size, frame = SIZES[fig], fig.FRAME
    rows = [(y, w * (1 + (stout - 1) * (y < 1.3)), f * (1 + (stout - 1) * 1.6 * (y < 1.3)), b * (1 + (stout - 1) * (y < 1.3))) for y, w, f, b in fig.TORSO]
    parts.torso(body, frame, rows, torso, square=size['square'], bust=size['bust'], neckline=neckline)
    top, wide, deep = size['waist']
    wide, deep = wide * stout, deep * (1 + (stout - 1) * 1.6)
    heights = [top, top - .09] + list(np.linspace(top - .22, hem + .045, max(1, round((top - .22 - hem) / .2)))) * (hem < top - .28) + [hem + .04, hem]
    spread = [.085 * min(1, (top - y) / .2) * flare + .07 * max(0, top - y - .2) * flare for y in heights]
    parts.skirt(body, frame, [(y, wide + s, deep + s * .85, -deep - s * .85) for y, s in zip(heights, spread)], skirt, wave=wave)
    if belt:
        low, high, w, f, b = size['belt']
        parts.belt(body, low, high, w * stout, f * (1 + (stout - 1) * 1.6), b * stout, *belt, pouch=pouch)
    since = body.mark()
    parts.sleeve(body, frame, [(x, high * arms, deep * arms) for x, high, deep in size[sleeves]], sleeve)
    if sleeves == 'short':
        start, elbow, wrist = size['bare']
        parts.forearm(body, frame, elbow * (1 + arms) / 2, wrist * (1 + arms) / 2, start=start)
    parts.hand(body, frame, 'skin', scale=size['hand'])
    parts.leg(body, frame, size['legs'], legs)
    high, w = size['boot']
    if boots:
        parts.boot(body, frame, top=high, wide=w, colour=boots[0], cuff=boots[1], sole='sole')
    else:
        parts.boot(body, frame, top=.17, wide=w * .72, colour='skin', cuff='skin', sole='skin')
    body.mirror(since)


def head(body, fig, cover, jaw=1.0, nose=1.0):
    """Face and neck. `cover(body)` adds hair, beard and hat."""
    since = body.mark()
    parts.head(body, jaw=jaw, nose=nose)
    cover(body)
    body.move(since, fig.HEAD, (0, 1.60, 0), (0, fig.CHIN - 1.60, -.003))
    parts.neck(body, *SIZES[fig]['neck'])


def beard(body, long=.12, wide=1.0, colour='hair', moustache=True):
    """A beard that reaches `long` metres below the chin."""
    for x, reach, w in ((0, 1, .105), (.058, .86, .095), (-.058, .86, .095), (.104, .55, .075), (-.104, .55, .075)):
        root = vec(x * 1.02, 1.655 + abs(x) * .55, .118 - abs(x) * .85)
        tip = vec(x * .55 * wide, 1.60 - long * reach, .135 - abs(x) * .4)
        body.strand([root, root * (1, 0, 1) + (0, 1.615, .028), (root * (1, 0, 1) + tip * (1, 0, 1)) / 2 + (0, (1.60 + tip[1]) / 2, .022), tip],
                    [w * .8 * wide, w * wide, w * .75 * wide], .030, vec(0, 0, 1), colour, 'head', (.40, .92))
    if moustache:
        for side in (1, -1):
            body.strand([(side * .002, 1.688, .162), (side * .030, 1.684, .166), (side * .062, 1.668, .150), (side * .092, 1.642, .120)],
                        [.020, .032, .026], .016, vec(0, .3, 1), colour, 'head', (.6, .95))


def globe(body, at, radius, colour, bone='head', n=7, shade=(.35, .9), flat=1.0):
    rings = [oval(math.sin(e) * radius * flat, math.cos(e) * radius, math.cos(e) * radius, -math.cos(e) * radius, n) + np.asarray(at)
             for e in (-1.25, -.6, 0, .6, 1.25)]
    body.loft(rings, colour, bone, 'ab', shade)


def kerchief(body, colour, knot=True):
    parts.hair_cap(body, colour, front=1.865, side=1.775, nape=1.700, grow=.034)
    if knot:
        for side in (1, -1):
            body.strand([(0, 1.74, -.19), (side * .05, 1.72, -.225), (side * .08, 1.66, -.235), (side * .10, 1.59, -.225)], [.035, .060, .045], .012,
                        vec(0, 0, -1), colour, 'head', (.4, .8))


def hood(body, colour, lining):
    """A hood around the face with a pointed end at the back."""
    rings = []
    for z, wide, high, low in ((.085, .150, .158, -.10), (.110, .176, .186, -.13), (.095, .192, .202, -.15), (.0, .200, .206, -.17), (-.10, .182, .180, -.18), (-.185, .110, .110, -.14),
                               (-.25, .045, .050, -.06)):
        ring = []
        for k in range(11):
            a = math.radians(-142 + 284 * k / 10)
            up = math.cos(a)
            ring.append(vec(math.sin(a) * wide, 1.795 + up * (high if up > 0 else -low * 1.15), z))
        rings.append(np.array(ring))
    body.loft(rings, None, 'head', 'b', (.35, .95), closed=False, bands=[lining, colour, colour, colour, colour, colour], out=vec(0, 1.78, -.02))


def spectacles(body, colour='gold'):
    for side in (1, -1):
        body.loft([hoop((side * .068, 1.745, .158), (side * .2, 0, 1), (1, 0, 0), r, r, 8) + (0, 0, d) for r, d in ((.040, 0), (.042, .008), (.033, .008), (.033, 0))],
                  colour, 'head', shade=(.6, .98))
        body.box((side * .126, 1.752, .085), (.006, .007, .120), colour, 'head', turn('y', side * 12), shade=(.6, .9))
    body.box((0, 1.752, .166), (.044, .008, .008), colour, 'head', shade=(.7, .95))


def apron(body, fig, colour, strap, low=.50, wide=.17, bib=1.33, out=0.0):
    """An apron in front of skirt and chest, with a strap around the neck."""
    deep, chest = SIZES[fig]['waist'][2] + out, (.150 if fig is man else .140) + out
    rows = [(bib, wide * .58, chest), (1.17, wide * .70, chest), (1.045, wide * .95, deep + .020), (.90, wide * 1.05, deep + .088), (low, wide * 1.2, deep + .125)]
    rings = [np.array([(x * w, y, z - .055 * x * x) for x in (-1, -.5, 0, .5, 1)]) for y, w, z in rows]
    weights = ['chest', {'chest': .4, 'spine': .6}, 'hips', {'hips': .3, 'cloth_f': .7}, 'cloth_f']
    body.loft(rings, colour, weights, shade=(.42, .80), closed=False, out=vec(0, .9, -1))
    for side in (1, -1):
        body.strand([(side * wide * .52, bib - .01, chest - .010), (side * .11, bib + .07, chest - .035), (side * .10, bib + .14, .03), (side * .07, bib + .15, -.06)],
                    [.022, .022, .022], .008, vec(0, .4, 1), strap, 'chest', (.5, .8))


# Tools. The origin is the grip, +y points up.

def rod(body, points, radii, colour, n=6, bands=None, shade=(.4, .85), ends='ab'):
    rings = []
    for i, p in enumerate(points):
        along = np.subtract(points[min(i + 1, len(points) - 1)], points[max(i - 1, 0)])
        rings.append(hoop(p, along, (1, 0, 0) if abs(unit(along)[0]) < .9 else (0, 0, 1), radii[i], radii[i], n))
    body.loft(rings, colour, 'tool', ends, shade, bands=bands)


def pole(body, down, up, thick=.016, colour='wood'):
    rod(body, [(0, -down, 0), (0, 0, 0), (0, up, 0)], [thick, thick * 1.1, thick], colour)


def hammer(body, down):
    rod(body, [(0, -.12, 0), (0, .42, 0)], [.016, .019], 'wood')
    body.box((0, .44, 0), (.105, .125, .230), 'steel', 'tool', shade=(.35, .95))
    body.box((0, .44, .118), (.118, .138, .030), 'steel2', 'tool', shade=(.4, .9))


def halberd(body, down):
    pole(body, down, 1.05, .017)
    body.strand([(0, 1.02, 0), (0, 1.12, 0), (0, 1.24, 0), (0, 1.46, 0)], [.040, .062, .045], .014, vec(1, 0, 0), 'steel', 'tool', (.6, 1))
    for x in (.011, -.011):
        points = [(0, .86, .02), (0, 1.10, .02), (0, 1.17, .20), (0, 1.02, .235), (0, .84, .19), (x, .98, .05)]
        body.add(points, [(0, 1, 5), (1, 2, 5), (2, 3, 5), (3, 4, 5), (4, 0, 5)], 'steel', 'tool', (.55, 1), smooth=False, out=vec(-x * 30, 1, .1))
    body.strand([(0, 1.03, -.01), (0, 1.02, -.08), (0, .98, -.14), (0, .92, -.17)], [.055, .045, .03], .012, vec(1, 0, 0), 'steel', 'tool', (.6, .95))
    body.strand([(.0, .80, .02), (.02, .74, .04), (.02, .64, .05), (0, .54, .04)], [.05, .07, .05], .02, vec(1, 0, 0), 'cloak', 'tool', (.5, .9))


def fork(body, down):
    pole(body, down, .66)
    body.box((0, .67, 0), (.26, .026, .026), 'steel2', 'tool', shade=(.5, .9))
    for x in (-.12, -.04, .04, .12):
        rod(body, [(x, .67, 0), (x, .82, .03), (x, .99, .02)], [.011, .010, .002], 'steel', 4, shade=(.6, 1))


def spade(body, down):
    """A spade that stands on its blade."""
    pole(body, down - .26, .42, .017)
    body.box((0, .43, 0), (.15, .030, .030), 'wood', 'tool', shade=(.5, .9))
    y = -down
    points = [(-.10, y + .30, 0), (.10, y + .30, 0), (.105, y + .10, .012), (0, y, .02), (-.105, y + .10, .012), (0, y + .20, .035)]
    for z in (0, -.012):
        body.add([(px, py, pz + z) for px, py, pz in points], [(0, 1, 5), (1, 2, 5), (2, 3, 5), (3, 4, 5), (4, 0, 5)], 'steel', 'tool', (.35, .9), smooth=False,
                 out=vec(0, y + .2, 1 if z else -1))


def oar(body, down):
    pole(body, down, .62, .019)
    rows = [(.60, .020), (.68, .075), (.98, .088), (1.06, .060)]
    body.loft([np.array([(x * w, y, z) for x, z in ((-1, 0), (0, .014), (1, 0), (0, -.014))]) for y, w in rows], None, 'tool', 'ab', (.45, .95), bands=['wood', 'wood', 'stripe'])


def lantern_staff(body, down):
    """A staff with a bent top and a lantern."""
    rod(body, [(0, -down, 0), (.01, -.2, 0), (0, .30, 0), (-.01, .62, 0), (.03, .80, 0), (-.04, .92, 0), (-.15, .92, 0), (-.20, .84, 0)], [.018, .020, .021, .022, .024, .023, .019, .010], 'wood', 6)
    rod(body, [(-.20, .84, 0), (-.20, .76, 0)], [.005, .005], 'steel2', 4)
    body.loft([oval(y, r, r, -r, 6) + (-.20, 0, 0) for y, r in ((.50, .045), (.52, .070), (.535, .070), (.70, .060), (.715, .085), (.76, .020))], None, 'tool', 'ab', (.45, 1),
              bands=['steel2', 'steel2', 'light', 'steel2', 'steel2'], smooth=False)
    for k in range(6):
        a = math.tau * (k + .5) / 6
        rod(body, [(-.20 + math.cos(a) * .072, .53, math.sin(a) * .072), (-.20 + math.cos(a) * .064, .71, math.sin(a) * .064)], [.006, .006], 'steel2', 3)


def lamp_pole(body, down):
    """A lamplighter's pole with a hook and a small blue flame."""
    pole(body, down, .98, .013)
    rod(body, [(0, .97, 0), (0, 1.05, .02), (0, 1.07, .09), (0, 1.01, .12)], [.012, .011, .010, .006], 'gold', 5)
    body.loft([oval(1.00 + y, r, r, -r, 6) for y, r in ((0, .022), (.05, .040), (.11, .024), (.20, .002))], 'flame', 'tool', 'ab', (.72, 1.0))


def practice_sword(body, down):
    rod(body, [(0, -.13, 0), (0, .08, 0)], [.017, .018], 'dark')
    body.box((0, .09, 0), (.030, .030, .130), 'wood', 'tool', shade=(.5, .9))
    rod(body, [(0, .10, 0), (0, .50, .01), (0, .93, .045)], [.020, .020, .013], 'wood', 6)


def flask(body, down, liquid='potion'):
    """A round bottle held by its neck."""
    body.loft([oval(y, r, r, -r, 9) for y, r in ((.015, .020), (.05, .075), (.115, .105), (.17, .090), (.205, .045), (.22, .024), (.275, .022), (.285, .030), (.30, .030))],
              None, 'tool', 'ab', (.45, 1.0), bands=[liquid, liquid, liquid, 'glass', 'glass', 'glass', 'glass', 'glass'])
    rod(body, [(0, .295, 0), (0, .335, 0)], [.019, .022], 'wood', 6)


def ledger(body, down):
    """An open book with its pages towards the reader."""
    for side in (1, -1):
        lean = turn('y', side * -14)
        body.box(vec(side * .115, .11, .006), (.235, .31, .016), 'cover', 'tool', lean, shade=(.4, .7))
        body.box(vec(side * .110, .11, -.014), (.215, .285, .028), 'paper', 'tool', lean, shade=(.75, 1))
        for i in range(4):
            body.box(vec(side * .110, .19 - i * .05, -.030), (.15, .010, .004), 'dark', 'tool', lean, shade=(.4, .5))


def quill(body, down):
    body.strand([(0, -.03, 0), (0, .05, .01), (.01, .17, .02), (.03, .30, .01)], [.010, .042, .040], .006, vec(1, 0, .2), 'paper', 'tool', (.7, 1))


def spyglass(body, down):
    rod(body, [(0, -.09, 0), (0, -.07, 0), (0, .07, 0), (0, .08, 0), (0, .22, 0), (0, .23, 0), (0, .36, 0), (0, .38, 0)],
        [.026, .030, .030, .036, .036, .044, .044, .050], None, 8, bands=['gold', 'leather', 'gold', 'gold', 'gold', 'leather', 'gold'], shade=(.45, 1))


def lens(body, down):
    rod(body, [(0, -.08, 0), (0, .06, 0)], [.012, .014], 'wood')
    body.loft([hoop((0, .155, 0), (0, 0, 1), (1, 0, 0), r, r, 10) + (0, 0, d) for r, d in ((.100, -.010), (.108, 0), (.100, .010), (.084, .004), (.084, -.004), (.100, -.010))],
              'gold', 'tool', shade=(.5, 1))
    body.loft([hoop((0, .155, 0), (0, 0, 1), (1, 0, 0), .086, .086, 10) + (0, 0, d) for d in (-.004, .004)], 'glass', 'tool', 'ab', (.8, 1))


def hold(body, fig, side, tool, down):
    """Puts a tool into the hand on this side ('_l' or '_r')."""
    held = Body()
    tool(held, down)
    _, place, rotation = fig.FRAME.hang_points()['youshou' if side == '_r' else 'zuoshou']
    first = len(body.points)
    for p, shade in zip(held.points, held.shades):
        body.points.append(place + rotation @ p)
        body.weights.append({'hand' + side: 1.0})
        body.shades.append(shade)
    body.faces += [(tuple(first + c for c in corners), colour, smooth) for corners, colour, smooth in held.faces]


# Things on the back or at the belt.

def bottles(body, fig):
    """A carrying frame full of potions."""
    z = -.245 if fig is woman else -.27
    body.box((0, 1.10, z), (.34, .46, .13), 'wood', 'chest', shade=(.35, .75))
    body.box((0, 1.345, z), (.37, .030, .16), 'dark', 'chest', shade=(.5, .8))
    for i, colour in enumerate(('potion', 'blue', 'green', 'potion')):
        x = -.126 + i * .084
        globe(body, (x, 1.405, z), .046, colour, 'chest', 7, (.5, 1))
        body.box((x, 1.462, z), (.026, .036, .026), 'glass', 'chest', shade=(.8, 1))
        body.box((x, 1.487, z), (.030, .018, .030), 'wood', 'chest', shade=(.6, .9))
    for y, row in ((1.20, ('green', 'potion', 'blue')), (1.01, ('blue', 'green', 'potion'))):
        for i, colour in enumerate(row):
            globe(body, (-.10 + i * .10, y, z - .066), .042, colour, 'chest', 6, (.5, 1))


def apples(body):
    """A basket of apples on her left hip."""
    at = vec(.335, .985, .135)
    rings = [(-.13, .105), (-.01, .150), (.030, .165), (.048, .155), (.012, .135)]
    body.loft([oval(y, r, r * .85, -r * .85, 10) + at for y, r in rings], None, 'hips', 'a', (.35, .9), bands=['wicker', 'wicker', 'wicker2', 'wicker'])
    for i, (x, y, z) in enumerate(((-.065, .045, .040), (.035, .045, .060), (.085, .045, -.015), (0, .045, -.045), (-.085, .045, -.035), (-.01, .105, .005), (.055, .095, .02))):
        globe(body, at + (x, y, z), .050, 'apple2' if i in (2, 4) else 'apple', 'hips', 6, (.45, 1))


def mantle(body, colour, trim):
    """A short cape all round the shoulders."""
    rings = [(1.19, .295, .190, -.205), (1.215, .290, .186, -.200), (1.36, .255, .165, -.180), (1.46, .150, .105, -.130), (1.50, .110, .085, -.105)]
    made = [oval(y, w, f, b, 14) for y, w, f, b in rings]
    for i, p in enumerate(made[0]):
        p[1] += .025 * (i % 2)
    body.loft(made, None, ['chest', 'chest', 'chest', 'chest', {'chest': .6, 'neck': .4}], '', (.4, .95), bands=[trim, colour, colour, colour])


def scrolls(body):
    """A basket of rolled papers."""
    rod2 = [oval(y, r, r, -r, 8) + (0, 0, -.27) for y, r in ((.98, .09), (1.32, .12))]
    body.loft(rod2, 'wood', 'chest', 'ab', (.35, .8))
    for x, z, lean, high in ((.05, -.25, 8, .30), (-.05, -.26, -10, .36), (0, -.32, 3, .25), (-.07, -.31, -16, .22), (.07, -.31, 18, .26)):
        tilt = turn('z', -lean)
        body.loft([np.array([tilt @ p for p in oval(y, .026, .026, -.026, 6)]) + (x, 1.26, z) for y in (0, high)], 'paper', 'chest', 'ab', (.6, 1))


def quiver(body):
    lean = turn('z', 24)
    body.loft([np.array([lean @ p for p in oval(y, r, r, -r, 7)]) + (0, 1.22, -.215) for y, r in ((-.26, .040), (.22, .058))], 'leather', 'chest', 'ab', (.35, .8))
    for x, z in ((.02, 0), (-.025, .015), (0, -.028), (.03, -.02)):
        foot = lean @ vec(x, .20, z) + (0, 1.22, -.215)
        body.strand([foot, foot + lean @ vec(0, .05, 0), foot + lean @ vec(0, .12, 0), foot + lean @ vec(0, .16, 0)], [.020, .046, .040], .014, vec(0, 0, -1), 'cloak', 'chest',
                    (.6, 1))


def shoes(body):
    """Left shoes, tied together, over her shoulder."""
    for x, y, z, lean in ((-.13, 1.12, -.20, 20), (.02, 1.05, -.22, -15), (-.05, 1.20, -.22, 50)):
        spin = turn('z', lean)
        body.box(vec(x, y, z), (.070, .070, .110), 'leather', 'chest', spin, .85, (.4, .8))
        body.box(vec(x, y, z) + spin @ vec(0, -.045, -.045), (.078, .048, .190), 'leather2', 'chest', spin, .9, (.35, .8))


def keys(body, fig):
    body.loft([hoop((.17, .93, .10), (1, 0, .4), (0, 1, 0), r, r, 8) for r in (.048, .040)], 'gold', 'hips', shade=(.6, 1))
    for i in range(3):
        body.box((.175 + i * .006, .845 - i * .01, .075 + i * .026), (.014, .10, .014), 'gold', 'hips', turn('x', i * 14 - 14), shade=(.5, 1))
