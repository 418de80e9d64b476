"""Haircuts for all figures, built on the head of `parts.head` (chin at 1.60)."""
import math

import parts
from shapes import vec

SKULL = dict(centre=(0, 1.795, -0.008), radii=(.150, .163, .160))

# Hair colours: the lower layer, and the locks on top. The first of a figure is the default.
DYES = {'brown': ('#713c22', '#8f4f2a'), 'blond': ('#c9853a', '#e3a94e'), 'black': ('#2b2730', '#453d48'), 'red': ('#a8431f', '#cf6630'),
        'silver': ('#a4a7b4', '#d0d2da'), 'sand': ('#a88454', '#cfae74'), 'dark': ('#43281f', '#5e3a2a'), 'plum': ('#5e2c4a', '#84466a')}


def dyes(first, bow='#000000'):
    """The colours of one picture: all lower layers, then all top layers. So an offset in the picture changes the hair colour. The bow
    has one colour, which is repeated for each."""
    order = [first] + [name for name in DYES if name != first]
    return {**{'hair' if i == 0 else 'deep ' + name: DYES[name][0] for i, name in enumerate(order)},
            **{'hair2' if i == 0 else 'light ' + name: DYES[name][1] for i, name in enumerate(order)},
            **{'sash' if i == 0 else 'bow ' + name: bow for i, name in enumerate(order)}}


# Adds locks, each as rows of (azimuth from the front to the left, elevation, lift) from root to tip. Mirrors them unless they lie in the
# middle.

def locks(body, rows, both=True):
    lock = parts.Locks(body, **SKULL)
    for path, wide, thick, colour in rows:
        lock(path, wide, thick, colour)
        if both and abs(path[1][0]) not in (0, 180):
            lock([(-a, e, l) for a, e, l in path], wide, thick, 'hair' if colour == 'hair2' else 'hair2')


def bald(body, wild=1.0):
    """Bald on top, with a ring of hair at the back. It stands off if it is `wild`."""
    parts.hair_cap(body, 'skin', front=1.855, side=1.80, nape=1.72, grow=.003)
    locks(body, [([(78, 14, .004 * wild), (86, 2, .020 * wild), (90, -12, .018 * wild), (92, -30, .010 * wild)], .075, .022, 'hair'),
                 ([(112, 16, .004 * wild), (118, 0, .026 * wild), (122, -18, .022 * wild), (124, -38, .014 * wild)], .10, .026, 'hair2'),
                 ([(150, 14, .004 * wild), (153, -4, .028 * wild), (155, -22, .024 * wild), (157, -44, .014 * wild)], .11, .026, 'hair'),
                 ([(180, 12, .004 * wild), (180, -6, .028 * wild), (180, -24, .024 * wild), (180, -46, .014 * wild)], .10, .026, 'hair2')])


def cropped(body, front=1.868, grow=.020):
    parts.hair_cap(body, 'hair', front=front, side=1.750, nape=1.655, grow=grow)


def swept(body):
    """Short, combed to the side."""
    cropped(body)
    locks(body, [([(-28, 64, .02), (0, 52, .044), (24, 40, .040), (44, 26, .020)], .10, .026, 'hair2'),
                 ([(-30, 70, .02), (-44, 46, .040), (-60, 26, .030), (-66, 6, .014)], .09, .024, 'hair'),
                 ([(20, 74, .02), (60, 56, .040), (84, 28, .034), (92, -6, .016)], .11, .026, 'hair')], both=False)


def fringe(body, colour='hair2'):
    parts.hair_cap(body, 'hair', front=1.868, side=1.740, nape=1.665, grow=.012)
    locks(body, [([(-20, 60, .016), (2, 48, .034), (22, 32, .030), (38, 12, .016)], .09, .022, colour), ([(-22, 64, .016), (-36, 44, .034), (-48, 22, .028), (-56, 0, .014)], .085, .022, 'hair')],
          both=False)


def shaggy(body):
    cropped(body, grow=.022)
    locks(body, [([(0, 70, .02), (-6, 44, .060), (4, 26, .058), (12, 12, .040)], .10, .032, 'hair2'),
                 ([(20, 70, .02), (36, 42, .060), (40, 20, .060), (34, 0, .036)], .10, .032, 'hair2'),
                 ([(50, 70, .02), (76, 40, .064), (88, 12, .070), (96, -10, .080)], .11, .034, 'hair'),
                 ([(95, 66, .02), (118, 36, .064), (128, 4, .070), (134, -24, .090)], .12, .034, 'hair2'),
                 ([(150, 62, .02), (162, 30, .066), (168, -4, .070), (172, -34, .090)], .12, .034, 'hair'),
                 ([(10, 76, .03), (60, 84, .070), (150, 74, .085), (160, 56, .120)], .12, .036, 'hair')])


def fall(body, azimuth, long, wide, colour, out=.030, top=62):
    """Adds a strand that lies on the skull down to the ear and then hangs."""
    lock = parts.Locks(body, **SKULL)
    way = vec(math.sin(math.radians(azimuth)), 0, math.cos(math.radians(azimuth)))
    side = lock.point(azimuth, -4, out + .016)
    path = [lock.point(azimuth, top, .016), lock.point(azimuth, top / 2, out + .012), side, side + way * .012 - (0, long * .55, 0), side + way * .020 - (0, long, 0)]
    body.strand(path, [wide * .8, wide, wide, wide * .75], .028, lambda p: (p - lock.centre) * (1, .5, 1) + (0, .02, 0), colour, 'head', (.35, .92))


def combed(body):
    """Thick and short, combed over from one side."""
    cropped(body)
    # A larger cap than usual, because the locks stand off and gaps would be visible from the side.
    parts.hair_cap(body, 'hair', front=1.900, side=1.790, nape=1.730, grow=.042)
    locks(body, [([(-32, 62, .02), (-16, 44, .048), (6, 30, .046), (28, 13, .030)], .100, .030, 'hair2'),
                 ([(-34, 70, .02), (-4, 56, .052), (26, 40, .050), (50, 14, .030)], .115, .032, 'hair'),
                 ([(-34, 78, .02), (10, 72, .054), (52, 52, .052), (76, 18, .034)], .125, .034, 'hair2'),
                 ([(-34, 60, .02), (-44, 42, .044), (-54, 20, .036), (-62, -4, .020)], .095, .028, 'hair'),
                 ([(-40, 66, .026), (-100, 76, .044), (-150, 62, .040), (-156, 36, .046)], .130, .036, 'hair2'),
                 ([(-36, 60, .020), (-36, 82, .036), (172, 80, .038), (172, 54, .040)], .180, .036, 'hair'),
                 ([(60, 66, .02), (88, 46, .050), (98, 14, .036), (100, -18, .018)], .120, .030, 'hair'),
                 ([(-66, 64, .02), (-92, 44, .050), (-101, 12, .036), (-102, -18, .018)], .120, .030, 'hair'),
                 ([(104, 62, .02), (124, 36, .050), (131, 4, .040), (133, -30, .026)], .125, .032, 'hair2'),
                 ([(-104, 62, .02), (-124, 36, .050), (-131, 4, .040), (-133, -30, .026)], .125, .032, 'hair2'),
                 ([(156, 60, .02), (162, 30, .052), (164, -4, .040), (165, -38, .030)], .125, .034, 'hair'),
                 ([(-150, 60, .02), (-160, 28, .052), (-164, -6, .040), (-166, -40, .030)], .125, .034, 'hair')], both=False)


def curtains(body, long=0.0):
    """Parted in the middle and thick down to the jaw. `long`: additional metres below the ears."""
    cropped(body)
    locks(body, [([(0, 70, .020), (13, 48, .048), (28, 28, .044), (44, 4, .026)], .105, .030, 'hair2'),
                 ([(4, 80, .026), (36, 58, .042), (58, 30, .046), (68, -14, .028)], .125, .032, 'hair'),
                 ([(40, 76, .026), (88, 52, .042), (100, 18, .044), (100, -34, .030)], .130, .034, 'hair2'),
                 ([(84, 72, .026), (120, 44, .046), (128, 6, .046), (128, -42, .036)], .130, .034, 'hair'),
                 ([(132, 70, .026), (152, 38, .054), (157, 0, .046), (158, -50, .040)], .130, .036, 'hair2'),
                 ([(180, 72, .026), (180, 38, .054), (180, 0, .046), (180, -52, .042)], .125, .036, 'hair')])
    if long:
        for i, azimuth in enumerate((92, 108, 126, 144, 162, 180, -162, -144, -126, -108, -92)):
            fall(body, azimuth, long, .135, 'hair2' if i % 2 else 'hair', out=.012, top=14)


def under_hat(body, long):
    """The hair that is visible below a hat. It hangs `long` metres below the ears."""
    parts.hair_cap(body, 'hair', front=1.855, side=1.735, nape=1.665, grow=.008)
    for i, azimuth in enumerate((78, 104, 130, 156, 180, -156, -130, -104, -78)):
        fall(body, azimuth, long, .095, 'hair' if i % 2 else 'hair2', out=-.006, top=-2)


def parted(body, long=.14, hat=False):
    """Long hair on both sides of a middle parting, `long` metres below the ears. With `hat` there is none on top."""
    parts.hair_cap(body, 'hair', front=1.868, side=1.735, nape=1.665, grow=.020)
    top = 14 if hat else 62
    if not hat:
        locks(body, [([(4, 70, .018), (24, 52, .044), (44, 30, .038), (60, 2, .020)], .10, .026, 'hair2')])
    for i, azimuth in enumerate((70, 97, 124, 152)):
        for side in (1, -1):
            fall(body, azimuth * side, long * (1 if i else .8), .105, 'hair2' if (i + (side < 0)) % 2 else 'hair', top=top)
    fall(body, 180, long, .11, 'hair2', top=top)
