"""Weapons. The grip is the origin; the blade points up (+y), its edge forward (+z)."""
import math

import numpy as np

from shapes import Body, hoop, oval, turn, unit, vec

COLOURS = {'skin': '#e8ac84', 'steel': '#b4c1d4', 'edge': '#e6eef6', 'dark': '#4a3230', 'gold': '#f0bb48', 'leather': '#7d4a30',
           'wood': '#8c5a34',
           'wood2': '#b07a44', 'gem': '#52d6e6', 'fire': '#ff9a3c', 'red': '#c43a3c', 'blue': '#2f6ea6', 'string': '#f4ecd8',
           'jade': '#46b48c', 'silver': '#d6dde8', 'sun': '#ffd97a', 'night': '#3b4a78', 'pale': '#c9f4ff', 'oak': '#5f4426', 'violet': '#8a6ad0'}
HELD = 'weapon'


def rod(body, points, radii, colour, n=6, bands=None, ends='ab', shade=(.4, .85)):
    rings = []
    for i, p in enumerate(points):
        along = np.subtract(points[min(i + 1, len(points) - 1)], points[max(i - 1, 0)])
        rings.append(hoop(p, along, (1, 0, 0) if abs(unit(along)[0]) < .9 else (0, 0, 1), radii[i], radii[i], n))
    body.loft(rings, colour, HELD, ends, shade, bands=bands)


def blade(body, rows, thick, shade=(.55, .95), colour='steel', edge='edge', bend=0.0):
    """Rows: (height, half width). With a ridge in the middle, bright edges and a point."""
    points, faces = [], []
    for y, w in rows[:-1]:
        z = bend * y * y
        points += [(0, y, z + w), (thick, y, z + w * .45), (thick, y, z - w * .45), (0, y, z - w), (-thick, y, z - w * .45),
                   (-thick, y, z + w * .45)]
    points.append((0, rows[-1][0], bend * rows[-1][0] ** 2 + rows[-1][1]))
    m, colours = len(rows) - 1, []
    for r in range(m):
        for k in range(6):
            a, b = r * 6 + k, r * 6 + (k + 1) % 6
            faces.append((a, b, b + 6, a + 6) if r < m - 1 else (a, b, m * 6))
            colours.append(colour if k in (1, 4) else edge)
    start = len(body.faces)
    body.add(points, faces, colour, HELD, shade, smooth=False)
    for i, c in enumerate(colours):
        body.faces[start + i] = (body.faces[start + i][0], c, False)


def sword(steel='steel', edge='edge', metal='gold', gem='gem', grip='leather', wide=1.0, wing=1.0, rays=0):
    """More valuable swords are wider, of other metals and have larger guards. `rays` adds spikes to the blade."""
    body = Body()
    rod(body, [(0, -.105, 0), (0, -.06, 0), (0, .03, 0), (0, .075, 0)], [.017, .019, .019, .017], grip)
    body.loft([oval(y, r, r, -r, 6) for y, r in ((-.150, .012), (-.135, .030), (-.112, .030), (-.100, .014))], metal, HELD, 'ab',
              (.5, .95))
    # Guard: two wings that point towards the blade.
    for side in (1, -1):
        rod(body, [(0, .085, 0), (0, .088, side * .07 * wing), (0, .120 * wing, side * .125 * wing), (0, .150 * wing * wing, side * .135 * wing)],
            [.026, .020 * wing, .017 * wing, .006], metal, 5)
    body.box((0, .092, 0), (.048, .050, .070), metal, HELD, shade=(.5, .95))
    body.box((0, .094, 0), (.056, .026 * wing, .026 * wing), gem, HELD, turn('x', 45), shade=(.5, .95))
    blade(body, [(y, w * wide) for y, w in ((.105, .036), (.16, .043), (.60, .036), (.84, .042), (1.00, 0))], .010 * wide, colour=steel, edge=edge)
    for k in range(rays):
        for side in (1, -1):
            blade(body, [(.20 + k * .14, .012), (.24 + k * .14, .016), (.34 + k * .14, 0)], .006, colour=metal, edge=edge)
            for i in range(-13, 0):
                body.points[i] = body.points[i] + (0, 0, side * (.050 * wide + (body.points[i][1] - .20 - k * .14) * .30))
    return body


def dagger(metal='gold', ribbon='red', steel='steel', wide=1.0, bend=.35):
    body = Body()
    rod(body, [(0, -.075, 0), (0, 0, 0), (0, .055, 0)], [.015, .018, .016], 'leather')
    rod(body, [(0, -.105, 0), (0, -.095, 0), (0, -.075, 0)], [.012, .022, .014], metal)
    rod(body, [(0, .075, -.065), (0, .062, -.03), (0, .062, .03), (0, .075, .065)], [.008, .015, .015, .008], metal, 5)
    blade(body, [(y, w * wide) for y, w in ((.068, .024), (.12, .032), (.26, .027), (.42, .012))], .008, colour=steel, bend=bend)
    body.strand([(0, -.095, -.01), (0, -.14, -.03), (0, -.20, -.035), (0, -.25, -.03)],
                [.018, .026, .022], .008, vec(0, 0, -1), ribbon, HELD)
    return body


def staff(stone='fire', wood='wood', horn='wood2', metal='gold', cloth='red', horns=3, size=1.0, shards=0):
    """More valuable staffs have a larger stone, more horns and floating shards."""
    body = Body()
    rod(body, [(0, -.72, 0), (0, -.70, 0), (0, -.35, .006), (.004, 0, 0), (0, .35, -.008), (.004, .66, 0)],
        [.012, .021, .018, .019, .019, .025], wood, 7)
    rod(body, [(0, -.74, 0), (0, -.70, 0), (0, -.62, 0)], [.008, .026, .024], metal, 7)
    rod(body, [(0, -.085, 0), (0, -.075, 0), (0, .075, 0), (0, .085, 0)], [.018, .024, .024, .018], cloth, 7)
    rod(body, [(0, .62, 0), (0, .64, 0), (0, .68, 0), (0, .70, 0)], [.022, .036, .036, .024], metal, 7)
    for k in range(horns):
        a = math.radians(360 * k / horns + 90)
        out = vec(math.cos(a), 0, math.sin(a))
        path = [out * r * size + (0, .68 + (y - .68) * size, 0) for r, y in ((.012, .68), (.085, .74), (.100, .84), (.045, .955))]
        rod(body, path, [.020, .020, .016, .004], horn, 5, ends='b')
    middle = .68 + .15 * size
    rings = [oval(middle + y * size, r * size, r * size, -r * size, 6) for y, r in ((-.075, .005), (-.03, .050), (.03, .050), (.085, .004))]
    body.loft(rings, stone, HELD, 'ab', (.55, 1.0), smooth=False)
    for k in range(shards):
        a = 2 * math.pi * k / shards
        at = vec(math.cos(a) * .16 * size, middle + .10 * size, math.sin(a) * .16 * size)
        body.loft([oval(y, r, r, -r, 4) + at for y, r in ((-.05, .002), (0, .020), (.07, .002))], stone, HELD, 'ab', (.6, 1.0), smooth=False)
    return body


def bow(wood='wood', light='wood2', metal='gold', cloth='red', thick=1.0, fins=0):
    """The bow's belly points at the archer (-z). The game draws the string, so its ends must stay at these places."""
    body = Body()
    rod(body, [(0, -.075, 0), (0, 0, .004), (0, .075, 0)], [.020, .023, .020], cloth, 6)
    for side in (1, -1):
        path = [(0, side * y, z) for y, z in ((.060, 0), (.16, .020), (.34, -.010), (.52, -.095), (.60, -.150), (.655, -.135))]
        rod(body, path, [r * thick for r in (.021, .024, .021, .016, .012, .004)], None, 6, bands=[metal, wood, wood, light, metal])
        for k in range(fins):
            y, z = .15 + k * .12, .022 - k * k * .012
            rod(body, [(0, side * y, z), (0, side * (y + .05), z + .055), (0, side * (y + .13), z + .060)], [.012, .011, .002], metal, 4)
    return body


def shield(rim='steel', field='wood2', boss='steel', tall=1.0):
    """Held on the forearm: its front faces +z, its top +y."""
    body = Body()
    outline = [(0, .30), (.115, .285), (.215, .25), (.225, .06), (.165, -.14), (.0, -.33), (-.165, -.14), (-.225, .06),
               (-.215, .25), (-.115, .285)]

    def layer(scale, bulge):
        return np.array([(x * scale, y * scale, .045 + bulge - (x * scale) ** 2 * 1.1 - (y * scale) ** 2 * .25) for x, y in outline]) * (1, tall, 1)
    body.loft([layer(.97, -.022), layer(1.0, 0), layer(.99, .016), layer(.86, .020), layer(.84, .012), layer(.42, .040)], None, HELD, '',
              (.4, .85), bands=[rim, rim, rim, rim, field], out=vec(0, 0, -.15))
    inner = layer(.42, .040)
    body.add(np.vstack([inner, (0, 0, .100)]), [(k, (k + 1) % 10, 10) for k in range(10)], boss, HELD, [.6] * 10 + [.95],
             out=vec(0, 0, -.2))
    back = layer(.97, -.022)
    body.add(np.vstack([back, (0, 0, .020)]), [((k + 1) % 10, k, 10) for k in range(10)], 'dark', HELD, [.35] * 10 + [.5],
             out=vec(0, 0, .3))
    for y in (-.07, .08):
        body.box((0, y, .004), (.11, .030, .012), 'leather', HELD)
    return body


ALL = {'sword': sword, 'staff': staff, 'bow': bow, 'dagger': dagger, 'shield': shield,
       'sword_2': lambda: sword(metal='silver', gem='red', wide=1.15),
       'sword_3': lambda: sword(steel='night', edge='silver', gem='violet', grip='red', wide=1.3, wing=1.2),
       'sword_4': lambda: sword(steel='sun', edge='edge', gem='fire', grip='blue', wide=1.35, wing=1.45, rays=3),
       'dagger_2': lambda: dagger(metal='silver', ribbon='jade', steel='night', wide=1.5, bend=.0),
       'staff_2': lambda: staff(stone='jade', wood='oak', horn='oak', cloth='jade', horns=4, size=1.15),
       'staff_3': lambda: staff(stone='pale', wood='night', horn='silver', metal='silver', cloth='violet', size=1.35, shards=3),
       'staff_4': lambda: staff(stone='sun', wood='wood2', horn='gold', cloth='blue', horns=6, size=1.5, shards=6),
       'bow_2': lambda: bow(wood='oak', light='wood', cloth='jade', thick=1.25),
       'bow_3': lambda: bow(wood='jade', light='pale', metal='silver', cloth='blue', thick=1.25, fins=2),
       'bow_4': lambda: bow(wood='sun', light='gold', cloth='blue', thick=1.4, fins=3),
       'shield_2': lambda: shield(rim='gold', field='blue', boss='sun', tall=1.35)}
