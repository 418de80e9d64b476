"""Hats for heroes and villagers, built on the head of `parts.head` (chin at 1.60)."""
import math

from shapes import oval, turn, vec


def brimmed(body, colour, under, band, brim=.33, crown=.15, high=.15, tilt=0.0, droop=.03, bend=None, back=12, n=14):
    """A hat with a brim. `tilt`: degrees to the side. `back`: degrees away from the face. `bend(angle)` moves the edge of the brim up
    and down."""
    since = body.mark()
    edge = oval(1.868 - droop, brim, brim, -brim, n)
    if bend:
        edge[:, 1] += [bend(2 * math.pi * k / n) for k in range(n)]
    rings = [oval(1.862, .150, .152, -.166, n), edge, edge + (0, .014, 0), oval(1.890, .172, .174, -.186, n), oval(1.918, .168, .170, -.182, n),
             oval(1.868 + high, crown, crown, -crown - .010, n), oval(1.868 + high + .022, crown * .6, crown * .6, -crown * .6, n)]
    body.loft(rings, None, 'head', 'b', (.42, .95), bands=[under, colour, colour, band, colour, colour])
    lean = turn('z', tilt) @ turn('x', -back)
    for i in range(since[0], len(body.points)):
        body.points[i] = lean @ (body.points[i] - (0, 1.87, 0)) + (0, 1.87, 0)


def plume(body, path, wide, colour):
    """A feather along a path, root first."""
    sizes = [wide * s for s in (.45, .9, 1, .8)]
    body.strand(path, (sizes + sizes[-1:])[:len(path) - 1], wide * .4, lambda p: (p[0] * 3, p[1] - 1.80, p[2] + .05), colour, 'head', (.45, .95))
