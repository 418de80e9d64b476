"""The forest: dense and dark, with a creek, clearings for fights, and standing stones."""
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
from shape import boulder, box

CREEK = Way((-30, 44), (-6, 46), (6, 43), (16, 39), (25, 40), (34, 35), (42, 26), (52, 23), (60, 17), (72, 14), (95, 12))
LEVEL = 9.75
TRAIL = [Way((10, -30), (12, -4), (14, 8), (20, 18), (27, 27), (31.5, 33), (35.5, 39.5), (43, 46), (52, 52), (66, 56), (95, 62)), Way((20, 18), (34, 13), (45, 10)), Way((35.5, 39.5), (26, 50), (17.5, 54), (15.6, 59), (15, 66), (12, 90))]
CLEARINGS = [(20, 17, 6.5), (46, 9.5, 6.0), (45, 46, 7.5), (15, 55.5, 5.5), (9, 31, 4.0), (57.5, 34, 4.5)]
dice = random.Random(9)


@functools.cache
def creek(x, z):
    """Distance from the water's edge."""
    return CREEK.far(x, z) - 1.55 - 0.5 * ripple(x, z, 4, 5)


@functools.cache
def trail(x, z):
    return min(way.far(x, z) for way in TRAIL) + 0.35 * ripple(x, z, 1.7)


@functools.cache
def clearing(x, z):
    return min(math.hypot(x - cx, z - cz) - r for cx, cz, r in CLEARINGS) + 0.8 * ripple(x, z, 3, 4)


def height(x, z):
    y = 10.75 + 0.85 * ripple(x, z, 14) + 0.25 * ripple(x, z, 5, 2) + 0.8 * smooth(24, 36, max(abs(x - 32), abs(z - 32)))
    y += (10.6 - y) * 0.65 * (1 - smooth(-1, 4, clearing(x, z)))
    shore = creek(x, z)
    y += (LEVEL + 0.15 + 0.12 * max(0, shore) - y) * (1 - smooth(0.1, 3.5, shore))
    return y - 0.6 * smooth(0.3, -1.3, shore) if shore < 0.3 else y - 0.06 * (1 - smooth(0.4, 1.4, trail(x, z)))


MOSS, DEEP, LIGHT, LITTER = colour("#5d7a42"), colour("#3d5d3e"), colour("#93a850"), colour("#8a6a46")
PATH, SHORE = 0.95, 0.65   # half the width of a trail, and of the pebbles along the creek
EARTH, PEBBLE, BED = colour("#8f7150"), colour("#a79c84"), colour("#56604e")


def floor(x, z):
    ground = mix(mix(MOSS, DEEP, 0.5 + 1.2 * ripple(x, z, 6, 7)), LITTER, smooth(0.0, 0.5, ripple(x, z, 5, 8)) * 0.65)
    ground = mix(mix(LIGHT, MOSS, 0.3 + ripple(x, z, 4, 3)), ground, smooth(-2.5, 1.5, clearing(x, z)))
    return mix(mix(ground, DEEP, 0.5), ground, smooth(0, 1.4, min(trail(x, z) - PATH, creek(x, z) - SHORE)))


def worn(x, z):
    return mix(mix(EARTH, PEBBLE, 0.3 + ripple(x, z, 3, 6)), mix(EARTH, DEEP, 0.3), smooth(PATH - 0.7, PATH, trail(x, z)) * 0.8)


def pebbles(x, z):
    return mix(mix(PEBBLE, EARTH, 0.4 + ripple(x, z, 1.5, 9)), BED, smooth(0.1, -0.9, creek(x, z)))


def paint(x, z):
    """The colours without the edges of layers, for the surroundings."""
    return mix(worn(x, z), mix(pebbles(x, z), floor(x, z), smooth(0.2, 1.0, creek(x, z))), smooth(PATH - 0.3, PATH + 0.3, trail(x, z)))


def far_height(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    return height(x, z) + 14 * smooth(6, 80, out) * (0.6 + 0.8 * ripple(x, z, 30, 1)) * smooth(1, 9, creek(x, z))


def far_paint(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    return mix(paint(x, z), mix(DEEP, MOSS, 0.5 + ripple(x, z, 20, 3)), smooth(6, 25, out))


def standing_stone(seed):
    """A grey standing stone with a glowing rune."""
    stone = boulder((0, 0, 1.15), (0.52, 0.34, 1.55), "rock", seed, 8, 0, top="moss")
    for x, z, w, h in ((0, 1.75, 0.07, 0.46), (0.09, 1.90, 0.18, 0.07), (0.09, 1.68, 0.18, 0.07)):
        stone.add(box((x, -0.30, z - 0.25), (w, 0.14, h), "rune", lift=0.3))
    return stone


build.start()
land = Land(height, floor, far_height, far_paint)
land.layers = [(lambda x, z: trail(x, z) - PATH, worn, "earth"), (lambda x, z: creek(x, z) - SHORE - 0.4 * ripple(x, z, 2, 3), pebbles, "earth")]
land.is_wild = lambda x, z: trail(x, z) > 3.5 and creek(x, z) > 2
tree = lambda shape, name: build.mesh(shape, name, sharp=80)
prop = lambda shape, name: build.mesh(shape, name)
pines = [tree(plants.pine(1), "pine 1"), tree(plants.pine(2, tall=9.2, layers=6), "pine 2"), tree(plants.pine(5, tall=5.4, layers=4), "pine 3")]
oaks = [tree(plants.oak(1), "oak 1"), tree(plants.oak(2, "gold leaf"), "oak gold"), tree(plants.oak(3, "fern"), "oak 2")]
birch = tree(plants.birch(1), "birch 1")

# the bridge over the creek
BRIDGE, TURN = (32.9, 35.4), 33
deck, rails = building.bridge(6.0, 2.6)
land.put("ground_bridge", prop(deck, "bridge"), *BRIDGE, TURN, up=0.30)
land.put("prop_rails", prop(rails, "rails"), *BRIDGE, TURN, up=0.30)


def crossing(x, z):
    x, z, a = x - BRIDGE[0], z - BRIDGE[1], math.radians(TURN)
    return abs(x * math.cos(a) - z * math.sin(a)) < 1.0 and abs(x * math.sin(a) + z * math.cos(a)) < 3.2


stones = [prop(standing_stone(s), f"standing stone {s}") for s in (3, 8)]
for i in range(6):   # a ring of stones in the largest clearing
    a = math.tau * i / 6 + 0.4
    land.put("rock_standing", stones[i % 2], 45 + 5.6 * math.sin(a), 46 + 5.6 * math.cos(a), math.degrees(a) + 180, dice.uniform(0.8, 1.15), shade=1.4, block=0.6)
land.put("prop_fire", prop(building.campfire(), "campfire"), 20.4, 14.8, shade=1.0, block=0.75)
log = prop(plants.log(), "log")
for x, z, turn, size in ((18.6, 13.6, 100, 0.8), (21.4, 12.8, 20, 0.8), (47.5, 12.4, 60, 1.3), (10.5, 33.2, 20, 1.2), (55.6, 36.4, 130, 1.2)):
    land.put("prop_log", log, x, z, turn, size, shade=1.2, block=0.75)
land.put("prop_sign", prop(building.signpost(), "signpost"), 22.4, 20.6, 200, shade=0.7, block=0.3)
land.put("prop_arch", prop(building.arch(5, "rock", inner=1.6, high=2.3), "ruined arch"), 15.5, 58.2, 170, up=-0.15)
land.blocks += [(15.5 + 2.05, 58.2 + 0.36, 0.8), (15.5 - 2.05, 58.2 - 0.36, 0.8)]

# A closed road to the east.
land.put("prop_bar", prop(harbour.bar(3.6), "bar"), 60.4, 54.5, 285, shade=1.0)
land.blocks += [(60.4 - k * 0.17, 54.5 + k * 0.62, 0.5) for k in range(-4, 5)]


STOOLS = []


def before_gate(x, z):
    """The area between the camera and heroes who arrive from the town. Only young trees grow there, so that they do not hide the heroes."""
    return x < 12 and z < 7 and 3 < x - z < 7


def before_bridge(x, z):
    """The area between the camera and the bridge, which players have to find."""
    x, z = x - BRIDGE[0], z - BRIDGE[1]
    return -20 < x + z < 0 and abs(x - z) < 12


for _ in range(6000):
    x, z = dice.uniform(0.6, 63.4), dice.uniform(0.6, 63.4)
    if trail(x, z) < 2.2 or creek(x, z) < 0.9 or clearing(x, z) < 0.6 or not land.is_free(x, z, 1.45):
        continue
    wood = ripple(x, z, 15, 13)   # firs grow in groups of their own
    kind = dice.choice(pines) if wood > -0.12 or dice.random() < 0.3 else dice.choice(oaks + [birch, birch])
    if land.counts.get("tree_oak", 0) >= 13 and kind in oaks or land.counts.get("tree_birch", 0) >= 9 and kind == birch:
        kind = dice.choice(pines)
    part = 0.4 if before_gate(x, z) else 0.55 if before_bridge(x, z) else 1
    land.put("tree_" + kind.name.split()[0], kind, x, z, dice.uniform(0, 360), dice.uniform(0.8, 1.2) * part, shade=2.6, block=0.5 / part)
    if sum(n for name, n in land.counts.items() if name.startswith("tree")) >= 112:
        break

# Mushrooms as high as a hero, as landmarks.
caps, own = [prop(plants.toadstools(2), "red toadstools"), prop(plants.toadstools(5, "teal cloth"), "blue toadstools")], random.Random(8)
for _ in range(3000):
    x, z = own.uniform(3, 61), own.uniform(5, 61)
    if land.counts.get("prop_toadstool", 0) < 9 and 3.1 < trail(x, z) < 7 and creek(x, z) > 2 and land.is_free(x, z, 1.7) and all(math.hypot(x - a, z - b) > 11 for a, b in STOOLS):
        STOOLS.append((x, z))
        land.put("prop_toadstool", caps[len(STOOLS) % 2], x, z, own.uniform(0, 360), own.uniform(0.85, 1.2), shade=2.2, block=1.5)

rocks, stump, shroom = prop(plants.rocks(1), "rocks"), prop(plants.stump(), "stump"), prop(plants.mushrooms(), "mushrooms")
bush, reed = tree(plants.bush(1), "bush"), prop(plants.reeds(), "reeds")
for name, data, count, block, fits in (
        ("rock", rocks, 16, 0.9, lambda x, z: -0.2 < creek(x, z) < 3 or clearing(x, z) > 0), ("tree_bush", bush, 14, 0.6, lambda x, z: 0.3 < clearing(x, z) < 4 and creek(x, z) > 0.8),
        ("prop_stump", stump, 6, 0.45, lambda x, z: -1.2 < clearing(x, z) < 1 and creek(x, z) > 0.8), ("grass_mushrooms", shroom, 5, 0, lambda x, z: clearing(x, z) > 0 and creek(x, z) > 0.8),
        ("grass_reeds", reed, 14, 0, lambda x, z: -0.5 < creek(x, z) < 0.15)):
    for _ in range(900):
        x, z = dice.uniform(1, 63), dice.uniform(1, 63)
        if land.counts.get(name, 0) < count and trail(x, z) > 1.9 and fits(x, z) and land.is_free(x, z, 0.9) and math.hypot(x - BRIDGE[0], z - BRIDGE[1]) > 4:
            land.put(name, data, x, z, dice.uniform(0, 360), dice.uniform(0.6, 1.1), shade=1.3 if block else 0, block=block)


def growth(x, z):
    edge = min(trail(x, z) - PATH, creek(x, z) - SHORE)
    if edge < 0.05:
        return None
    if edge < 0.3:
        return ("grass", 0.26, None) if dice.random() < 0.6 else None
    open_ = clearing(x, z) < 0.5
    thick = ripple(x, z, 5, 11)
    if dice.random() > (0.75 if open_ else 0.30 + 0.9 * thick):
        return None
    if open_ and dice.random() < 0.22:
        return "grass", 0.3, ("petal white", "petal violet", "petal yellow")[int(1.5 + 2.9 * ripple(x, z, 9, 12)) % 3]
    return ("grass" if open_ else "fern"), 0.36 if open_ else 0.46, None


land.grass(dice, 0.55, growth, dense=lambda x, z: min(trail(x, z) - PATH, creek(x, z) - SHORE) < 0.3)

# the creek: one surface of water, only where the ground is lower
land.water(-12, -12, 76, 76, LEVEL, shown=lambda x, z: creek(x, z) < 1.2)
land.ground()
land.hills()
land.far_trees(random.Random(5), 400, far=60)
land.blocks.append((7.5, 46.5, 0.2))   # the wolf cub's hole; its model is in maps/forest.scene
land.map("land/forest.txt", lambda x, z: creek(x, z) > 0.2 or crossing(x, z))
build.save("land/forest.glb")
