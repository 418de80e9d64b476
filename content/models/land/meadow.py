"""The meadow, the first map with monsters: open space in the middle, a cottage and a well, a pond, and an old gate in the west."""
import functools
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building
import harbour
import plants
from ground import Land, Way, colour, mix, ripple, smooth

POND, LEVEL, FIELD = (14.0, 50.0), 9.72, (19.5, 13.8)
PATHS = [Way((30, -30), (31, -3), (30, 8), (33, 19), (38, 30), (43, 40), (46.5, 46)), Way((33, 19), (24, 25), (14, 29), (5, 31), (-4, 33), (-30, 36)), Way((43, 40), (40, 46), (39, 49))]
dice = random.Random(2)


@functools.cache
def path(x, z):
    return min(way.far(x, z) for way in PATHS) + 0.35 * ripple(x, z, 1.6)


@functools.cache
def pond(x, z):
    """Distance from the shore: below zero in the water."""
    a = math.atan2(z - POND[1], x - POND[0])
    return math.hypot(x - POND[0], (z - POND[1]) * 1.15) - 6.4 - 0.9 * math.sin(a * 3 + 1) - 0.5 * math.sin(a * 5)


def field(x, z):
    """Distance from the edge of the wheat field, below zero inside. The field is slightly rotated."""
    u, v = (x - FIELD[0]) * 0.95 + (z - FIELD[1]) * 0.31, (z - FIELD[1]) * 0.95 - (x - FIELD[0]) * 0.31
    return max(abs(u) - 6.3, abs(v) - 5.0) + 0.25 * ripple(x, z, 1.3, 5)


@functools.cache
def height(x, z):
    rim = max(abs(x - 32), abs(z - 32))
    y = 10.35 + 0.55 * ripple(x, z, 19) + 0.18 * ripple(x, z, 7, 2)
    y += 1.5 * smooth(20, 32, z * 0.6 + x * 0.55 - 22) + 0.9 * smooth(24, 34, rim) * (0.6 + ripple(x, z, 12, 3))
    flat = 1 - smooth(4.5, 7.5, math.hypot(x - 49, z - 50.5))   # level ground for the cottage
    y += (11.15 - y) * flat
    y -= 0.07 * (1 - smooth(0.5, 1.6, path(x, z)))
    shore = pond(x, z)
    bank = LEVEL + 0.12 + 0.16 * max(0, shore)
    y = y + (bank - y) * (1 - smooth(0.2, 4.5, shore))
    return y - 0.82 * smooth(0.3, -2.8, shore) if shore < 0.3 else y


GRASS, LUSH, DRY, SUN = colour("#7d9c44"), colour("#587f3f"), colour("#b5ab58"), colour("#a3b552")
PATH, SHORE = 1.15, 1.0   # half the width of a path, and of the sand round the pond
EARTH, SAND, MUD, STONE = colour("#b98f62"), colour("#d3b67f"), colour("#5f6a4a"), colour("#9c8f76")


def lawn(x, z):
    green = mix(mix(GRASS, LUSH, 0.5 + 1.3 * ripple(x, z, 9, 7)), SUN, 0.25 + 1.1 * ripple(x, z, 5, 4))
    green = mix(green, DRY, smooth(0.15, 0.6, ripple(x, z, 13, 6)) * 0.7)
    green = mix(green, LUSH, max(0, ripple(x, z, 2.2, 10)) * 0.55)
    steep = abs(height(x + 0.6, z) - height(x - 0.6, z)) + abs(height(x, z + 0.6) - height(x, z - 0.6))
    green = mix(green, STONE, smooth(0.5, 1.0, steep) * 0.7)
    # Grass is thicker where it is not walked on.
    return mix(mix(green, LUSH, 0.6), green, smooth(0.1, 1.5, min(path(x, z) - PATH, pond(x, z) - SHORE)))


def worn(x, z):
    return mix(mix(EARTH, SAND, 0.45 + 0.8 * ripple(x, z, 3, 8)), mix(EARTH, MUD, 0.25), smooth(PATH - 0.75, PATH, path(x, z)) * 0.8)


def shore(x, z):
    return mix(mix(SAND, MUD, 0.35), mix(SAND, MUD, smooth(0.2, -1.6, pond(x, z))), smooth(SHORE, SHORE - 0.7, pond(x, z)))


def furrows(x, z):
    return mix(colour("#9a7344"), colour("#c79c58"), 0.5 + 0.9 * ripple(x, z, 2.5, 3))


def paint(x, z):
    """The colours without the edges of layers, for the surroundings."""
    return mix(worn(x, z), lawn(x, z), smooth(PATH - 0.3, PATH + 0.3, path(x, z)))


def far_height(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    near = height(min(64, max(0, x)), min(64, max(0, z)))
    north = 0.55 + 0.45 * smooth(-40, 90, x + z)   # low on the side of the camera, high on the other one
    hill = 17 * smooth(6, 90, out) * (0.65 + 0.8 * ripple(x, z, 37, 1)) * north + 2.2 * smooth(0, 16, out) * (0.5 + ripple(x, z, 14, 2))
    return near + hill


def far_paint(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    if out < 14:
        close = paint(x, z)
    else:
        close = mix(GRASS, LUSH, 0.5 + ripple(x, z, 15, 7))
    return mix(close, mix(colour("#6f9152"), colour("#a8ac5c"), 0.5 + 1.2 * ripple(x, z, 22, 3)), smooth(8, 40, out))


build.start()
land = Land(height, lawn, far_height, far_paint)
land.layers = [(lambda x, z: path(x, z) - PATH, worn, "earth"), (lambda x, z: pond(x, z) - SHORE - 0.4 * ripple(x, z, 2, 9), shore, "earth"), (field, furrows, "earth")]
land.is_wild = lambda x, z: path(x, z) > 4
tree = lambda shape, name: build.mesh(shape, name, sharp=80)
oaks = [tree(plants.oak(1), "oak 1"), tree(plants.oak(3), "oak 2"), tree(plants.oak(2, "gold leaf"), "oak gold")]
birches = [tree(plants.birch(1), "birch 1"), tree(plants.birch(4), "birch 2")]
pines = [tree(plants.pine(1), "pine 1"), tree(plants.pine(2, tall=8.6, layers=6), "pine 2")]
bushes = [tree(plants.bush(1), "bush 1"), tree(plants.bush(2, "oak leaf", "petal red"), "bush 2")]
stones = [build.mesh(plants.rocks(1), "rocks 1"), build.mesh(plants.rocks(4), "rocks 2")]
prop = lambda shape, name: build.mesh(shape, name)

# the cottage and its yard; the house is hidden while the hero is inside, and the room stays visible
HOME, TURN = (49, 50.5), 215
land.put("house_inside", build.mesh(building.house_inside(), "house inside"), *HOME, TURN, shade=5.5)
build.put("house_hide", build.mesh(building.house(1), "house"), (-HOME[0], -HOME[1], height(*HOME) - 0.05), -TURN)
home = [(49 + dx, 50.5 + dz, r) for dx, dz, r in ((0, 0, 2.9), (-2, 1.3, 2.3), (2, -1.3, 2.3), (-1.7, -2.4, 1.7), (-0.2, -3.3, 1.2), (-2.6, -1.4, 1.2))]
land.blocks += home
land.put("prop_well", prop(building.well(), "well"), 38.2, 51, 200, shade=2.2, block=1.25)
land.put("prop_logs", prop(building.log_pile(), "logs"), 54.6, 47.2, 120, shade=1.4, block=0.9)
barrel, crate = prop(building.barrel(), "barrel"), prop(building.crate("petal red"), "crate")
for x, z, thing, name in ((44.5, 53.2, barrel, "barrel"), (45.0, 54.1, barrel, "barrel"), (43.7, 54.0, crate, "crate")):
    land.put("prop_" + name, thing, x, z, 30 * x, shade=0.8, block=0.45)
fences = [prop(building.fence(1), "fence 1"), prop(building.fence(5), "fence 2")]
land.row("prop_fence", fences, [(56, 40.5), (58.5, 47), (58.5, 56), (52, 60.5), (44, 60)], 2.4)
land.row("prop_fence", fences, [(36.5, 15), (40, 22.5)], 2.4)
# the wheat field and the scarecrow; boars have left a gap in the fence
corner = lambda u, v: (FIELD[0] + u * 0.95 - v * 0.31, FIELD[1] + u * 0.31 + v * 0.95)
land.row("prop_fence", fences, [corner(7.4, -3.0), corner(7.4, -6.1), corner(0, -6.1)], 2.4)
land.row("prop_fence", fences, [corner(-3.6, -6.1), corner(-7.4, -6.1), corner(-7.4, 2.0)], 2.4)
land.put("prop_scarecrow", prop(building.scarecrow(), "scarecrow"), *corner(0.4, 0.6), 205, shade=1.0, block=0.3)
hay = prop(building.hay_bale(), "hay")
for u, v, turn in ((8.6, 3.2, 20), (9.7, 2.0, 100), (-5.2, 7.0, 60)):
    land.put("prop_hay", hay, *corner(u, v), turn, shade=1.3, block=0.75)

# The mill at the road. Its sails are in the scene, because they turn.
MILL = (18.2, 32.6)
land.put("prop_mill", prop(building.mill(), "mill"), *MILL, 225, shade=3.6, block=2.2)
print("the mill's ground:", height(*MILL))
land.put("prop_hay", hay, 21.6, 33.6, 40, shade=1.3, block=0.75)
land.put("prop_tent", prop(building.tent(), "tent"), 55.6, 25.9, 262, shade=2.0, block=1.3)

# the old gate, the signpost and a campfire
land.put("prop_arch", prop(building.arch(), "arch"), 4.6, 31.2, 100, up=-0.1)
land.blocks += [(4.6 - 0.4, 31.2 + 2.2, 0.85), (4.6 + 0.4, 31.2 - 2.2, 0.85)]
land.put("prop_sign", prop(building.signpost(), "signpost"), 35.3, 17.6, 190, shade=0.7, block=0.3)
land.put("prop_fire", prop(building.campfire(), "campfire"), 52.5, 24, shade=1.0, block=0.75)
log = prop(plants.log(), "log")
land.put("prop_log", log, 50.6, 25.0, 65, 0.8, shade=1.1, block=0.7)
land.put("prop_log", log, 53.1, 26.2, -10, 0.8, shade=1.1, block=0.7)
lamp = prop(building.lamp_post(), "lamp")
land.put("prop_lamp", lamp, 41.2, 38.6, 20, shade=0.7, block=0.3)
land.put("prop_lamp", lamp, 28.2, 12.2, 200, shade=0.7, block=0.3)

# the pond
land.water(5, 41, 23, 59, LEVEL)
land.put("prop_jetty", prop(building.jetty(3), "jetty"), 19.6, 46.2, -50, up=-0.25, shade=1.6, block=0.0)
reed, lily = prop(plants.reeds(1), "reeds"), prop(plants.lily(1), "lilies")
for i in range(60):
    a = dice.uniform(0, math.tau)
    r = dice.uniform(4.5, 8.5)
    x, z = POND[0] + math.cos(a) * r, POND[1] + math.sin(a) * r
    if -0.9 < pond(x, z) < 0.1 and math.hypot(x - 18.5, z - 47) > 2.5 and land.counts.get("grass_reeds", 0) < 16:
        land.put("grass_reeds", reed, x, z, dice.uniform(0, 360), dice.uniform(0.7, 1.15))
for x, z in ((11.5, 53), (13.5, 46.5), (9.6, 49)):
    thing = land.put("grass_lilies", lily, x, z, 50 * x)
    thing.location.z = LEVEL + 0.01

# groups of trees at the edge; only few in the south and west, where the camera is
groups = [((59, 60), 6, 6), ((34, 61), 6, 4), ((24, 60.5), 4, 3), ((61, 34), 4, 5), ((60, 14), 5, 5), ((3.5, 60), 4, 4), ((4, 41), 3, 3), ((47, 4), 4, 3), ((5, 16), 4, 3), ((14, 4), 4, 2)]
for number, ((cx, cz), spread, count) in enumerate(groups):
    kinds = (pines + oaks[:1], oaks[:2] + birches, birches, pines, oaks + pines + pines)[number % 5]
    done = 0
    for _ in range(count * 12):
        x, z = dice.gauss(cx, spread * 0.6), dice.gauss(cz, spread * 0.6)
        if done == count or not (0.8 < x < 63.2 and 0.8 < z < 63.2) or path(x, z) < 2.6 or pond(x, z) < 1.6 or field(x, z) < 1.5 or not land.is_free(x, z, 1.9):
            continue
        kind = dice.choice(kinds)
        land.put("tree_" + kind.name.split()[0], kind, x, z, dice.uniform(0, 360), dice.uniform(0.82, 1.2), shade=3.0, block=0.5)
        done += 1
for x, z, kind in ((20.5, 38.5, oaks[2]), (56.2, 36.5, birches[0]), (42, 56.5, birches[1])):
    land.put("tree_" + kind.name.split()[0], kind, x, z, x * 31, 1.05, shade=3.0, block=0.5)

for name, kinds, count, block in (("rock", stones, 11, 0.9), ("tree_bush", bushes, 12, 0.6)):
    for _ in range(400):
        x, z = dice.uniform(1, 63), dice.uniform(1, 63)
        middle = math.hypot(x - 32, z - 30)
        if middle < 17 or path(x, z) < 2 or pond(x, z) < 0.8 or field(x, z) < 0.8 or not land.is_free(x, z, 1.2) or land.counts.get(name, 0) >= count:
            continue
        size = dice.uniform(0.5, 1.1)
        land.put(name, dice.choice(kinds), x, z, dice.uniform(0, 360), size, shade=1.6, block=block)
shroom = prop(plants.mushrooms(1), "mushrooms")
for x, z in ((57.5, 57), (33.2, 58.7), (59, 17.4)):
    land.put("grass_mushrooms", shroom, x, z, 40 * x, 1.2)


def growth(x, z):
    way, shore = path(x, z) - PATH, pond(x, z) - SHORE
    if field(x, z) < -0.2:   # in rows, with gaps where boars have been
        return ("wheat", 0.62, None) if ripple(x, z, 3.4, 15) < 0.34 and way > 0 else None
    if way < 0.05 or shore < 0.1 or field(x, z) < 0.3:
        return None
    if min(way, shore) < 0.35:
        return "grass", 0.26, None
    meadow = ripple(x, z, 8, 11)
    if dice.random() > 0.35 + 0.9 * meadow + (0.35 if way < 1.2 else 0) + (0.3 if shore < 2 else 0):
        return None
    if meadow > 0.12 and dice.random() < 0.30:
        return "grass", 0.3, ("petal white", "petal yellow", "petal violet", "petal red")[int(2 + 3.9 * ripple(x, z, 11, 12)) % 4]
    return ("grass" if ripple(x, z, 13, 6) < 0.3 else "hay"), 0.36 + 0.2 * meadow, None


land.grass(dice, 1.0, growth, dense=lambda x, z: field(x, z) < 0 or min(path(x, z) - PATH, pond(x, z) - SHORE) < 0.4)
land.ground()
land.hills()
land.far_trees(random.Random(5), 350)


def at_home(side, front):
    a = math.radians(TURN)
    return HOME[0] + side * math.cos(a) + front * math.sin(a), HOME[1] - side * math.sin(a) + front * math.cos(a)


# The cottage can be entered, so only its walls, furniture and railing block the way.
land.blocks = [block for block in land.blocks if block not in home]
land.blocks += [(*at_home(side, -2.3), 0.45) for side in (-3, -2.2, -1.4, -0.6, 0.2, 1, 1.8, 2.6, 3)] + [(*at_home(side, front), 0.45) for side in (-3, 3) for front in (-1.5, -0.7, 0.1, 0.9, 1.7, 2.3)]
land.blocks += [(*at_home(side, 2.3), 0.3) for side in (-2.5, -2, -1.5, -1, -0.6, 2.05, 2.5)] + [(*at_home(side, 3.9), 0.25) for side in (-0.8, -0.3, 1.75, 2.2)]
land.blocks += [(*at_home(2.1, -0.9), 0.7), (*at_home(-1.7, 0.55), 0.6), (*at_home(-1.8, -1.9), 0.6)]
land.map("land/meadow.txt", lambda x, z: pond(x, z) > 0.15)
build.save("land/meadow.glb")
