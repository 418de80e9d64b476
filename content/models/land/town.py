"""The town: a paved square with a fountain, six houses, a market and the south gate."""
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

SQUARE = (32.0, 31.0)
ROADS = [Way((32, -30), (32, -3), (32, 8), (32, 20)), Way((32, 40), (29, 48), (27.5, 58), (27, 70), (30, 100)), Way((42, 31), (52, 33.5), (66, 34), (100, 40)), Way((21, 33), (12, 34), (4, 32), (-4, 31), (-30, 28))]
dice = random.Random(6)


@functools.cache
def paved(x, z):
    """Distance to the edge of the paving, below zero on the paving."""
    square = math.hypot(x - SQUARE[0], z - SQUARE[1]) - 11.5 - 0.4 * ripple(x, z, 3)
    return min(square, min(way.far(x, z) for way in ROADS) - 1.9 + 0.3 * ripple(x, z, 2))


def height(x, z):
    rim = max(abs(x - 32), abs(z - 32))
    return 10.4 + (0.25 * ripple(x, z, 15) + 0.9 * smooth(25, 34, rim) * (0.3 + ripple(x, z, 11, 2))) * smooth(0, 5, paved(x, z))


GRASS, LUSH, DRY = colour("#86a04a"), colour("#5f8642"), colour("#b8aa62")
EARTH, STONE, WARM = colour("#b08a60"), colour("#b3a288"), colour("#cdb48a")


def lawn(x, z):
    green = mix(mix(GRASS, LUSH, 0.5 + 1.3 * ripple(x, z, 8, 7)), DRY, smooth(0.1, 0.6, ripple(x, z, 11, 6)) * 0.7)
    return mix(mix(green, LUSH, 0.6), green, smooth(0.5, 2.0, paved(x, z)))


def stone(x, z):
    """Earth between the stones, more of it towards the edge of the paving."""
    return mix(mix(STONE, EARTH, 0.55), mix(STONE, WARM, 0.5 + ripple(x, z, 4, 3)), smooth(0.0, -0.9, paved(x, z)))


def earth(x, z):
    return mix(EARTH, WARM, 0.3 + 0.7 * ripple(x, z, 3, 8))


def ring(x, z):
    """The round floor around the fountain. A ring of earth separates it from the square, because a mere change of colour looked like a
    shadow."""
    return math.hypot(x - SQUARE[0], z - SQUARE[1]) - 8.3


def floor(x, z):
    return mix(mix(STONE, EARTH, 0.55), mix(WARM, colour("#dcc7a0"), 0.4 + ripple(x, z, 3, 5)), smooth(0.0, -0.9, ring(x, z)))


def is_town(x, z):
    """Below the gates the paving changes to earth, with an irregular edge."""
    return max(abs(x - 32), abs(z - 32)) - 28.5 - 2 * ripple(x, z, 1.6, 4)


def paint(x, z):
    """The colours without the edges of layers, for the surroundings."""
    return mix(earth(x, z), lawn(x, z), smooth(0.2, 0.8, paved(x, z)))


def far_height(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    near = height(min(64, max(0, x)), min(64, max(0, z)))
    return near + 15 * smooth(8, 95, out) * (0.6 + 0.8 * ripple(x, z, 35, 1)) * (0.5 + 0.5 * smooth(-40, 90, x + z)) + 1.8 * smooth(0, 16, out) * (0.4 + ripple(x, z, 14, 2))


def far_paint(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    return mix(paint(x, z), mix(colour("#789454"), colour("#b4ac60"), 0.5 + 1.2 * ripple(x, z, 22, 3)), smooth(8, 40, out))


build.start()
land = Land(height, lawn, far_height, far_paint)
land.layers = [(ring, floor, "paving"), (lambda x, z: ring(x, z) - 0.45, earth, "earth"), (lambda x, z: max(paved(x, z), is_town(x, z)), stone, "paving"), (lambda x, z: paved(x, z) - 0.5, earth, "earth")]
STORE, TURN = (48.0, 17.4), 225   # the storehouse has a floor
land.is_wild = lambda x, z: paved(x, z) > 4 and math.dist((x, z), STORE) > 4.4

homes = [   # x, z, rotation, width, depth, look
    (17.5, 50.5, 160, 6.0, 4.6, dict(seed=3, walls="plaster", cover="roof slate", gable="plank", flowers="petal yellow", shutters="canvas blue")),
    (36.5, 53.5, 186, 7.2, 5.0, dict(seed=4, wide=7.2, deep=5.0, walls="cobble", cover="roof red", upper=True, porch=False, shutters="wine cloth")),
    (49.5, 49.5, 222, 6.0, 4.6, dict(seed=1)),
    (55.0, 38.5, 262, 5.6, 4.4, dict(seed=6, wide=5.6, deep=4.4, cover="thatch", gable="plank", flowers="petal violet", shutters="moss robe")),
    (54.0, 23.0, 292, 6.4, 4.8, dict(seed=7, wide=6.4, deep=4.8, walls="plaster", cover="roof slate", upper=True, porch=False, flowers="petal white", shutters="teal cloth")),
    (8.5, 42.5, 118, 5.8, 4.4, dict(seed=8, wide=5.8, deep=4.4, walls="plaster", cover="roof red", flowers="petal red", shutters="wine cloth")),
]
for number, (x, z, turn, wide, deep, looks) in enumerate(homes):
    land.put("house", build.mesh(building.house(**looks), f"house {number + 1}"), x, z, turn, up=-0.05, shade=5.0)
    a = math.radians(turn)
    porch = 1.7 if looks.get("porch", True) else 0.3
    for i in range(-4, 5):
        for j in range(-3, 6):
            side, front = i / 4 * wide / 2, -deep / 2 + j / 5 * (deep + porch)
            land.blocks.append((x + side * math.cos(a) + front * math.sin(a), z - side * math.sin(a) + front * math.cos(a), 0.55))

prop = lambda shape, name: build.mesh(shape, name)
land.put("prop_fountain", prop(building.fountain(), "fountain"), *SQUARE, up=-0.02, shade=3.4, block=2.6)
land.water(SQUARE[0] - 2.1, SQUARE[1] - 2.1, SQUARE[0] + 2.1, SQUARE[1] + 2.1, height(*SQUARE) + 0.46, 0.35, shown=lambda x, z: math.hypot(x - SQUARE[0], z - SQUARE[1]) < 2.08, shallow="#7fd4d4", deep="#2a8fa0")
stalls = [prop(building.stall("canvas red", "petal red", 1), "stall 1"), prop(building.stall("canvas blue", "gold", 2), "stall 2")]
for i, (x, z) in enumerate(((22.2, 25.5), (21.0, 37.0), (25.0, 41.0), (42.5, 23.6), (25.8, 21.0))):
    turn = math.degrees(math.atan2(SQUARE[0] - x, SQUARE[1] - z))
    land.put("prop_stall", stalls[i % 2], x, z, turn, shade=2.0)
    for k in (-1, 0, 1):
        land.blocks.append((x + k * math.cos(math.radians(turn)), z - k * math.sin(math.radians(turn)), 0.95))
lamp, bench = prop(building.lamp_post(), "lamp"), prop(building.bench(), "bench")
for x, z, turn in ((39.6, 38.7, 225), (39.6, 23.2, 315), (24.6, 23.4, 45), (24.3, 38.5, 135), (34.8, 13.0, 180), (29.0, 17.8, 0), (29.6, 52.0, 0), (50.4, 35.6, 90)):
    land.put("prop_lamp", lamp, x, z, turn - 90, shade=0.8, block=0.3)
for turn in (20, 70, 110, 250, 340):
    a = math.radians(turn)
    land.put("prop_bench", bench, SQUARE[0] + 5.4 * math.sin(a), SQUARE[1] + 5.4 * math.cos(a), turn + 180, shade=1.2, block=0.7)
land.put("prop_board", prop(building.notice_board(), "notice board"), 36.6, 20.4, 190, shade=1.1, block=0.8)
land.put("prop_cart", prop(building.cart(), "cart"), 46.2, 28.4, 60, shade=1.8, block=1.3)
land.put("prop_well", prop(building.well(), "well"), 13.5, 37.8, 150, shade=2.2, block=1.25)
bollard, barrel, crate, planter = prop(harbour.bollard(), "bollard"), prop(building.barrel(), "barrel"), prop(building.crate("fruit green"), "crate"), prop(building.planter(), "planter")
for x, z in ((36.9, 11.2), (37.7, 10.7), (47.6, 26.6), (44.6, 25.0), (19.4, 35.0), (32.0, 49.9)):
    land.put("prop_barrel", barrel, x, z, x * 40, shade=0.8, block=0.45)
for x, z in ((36.6, 10.2), (45.2, 24.2), (20.0, 27.6), (23.2, 43.0)):
    land.put("prop_crate", crate, x, z, x * 40, shade=0.8, block=0.5)
for x, z, turn in ((40.4, 49.4, 186), (34.0, 48.9, 186), (29.0, 20.5, 0), (34.9, 19.7, 0), (50.6, 27.6, 290)):
    land.put("prop_planter", planter, x, z, turn, shade=1.0, block=0.6)

# The storehouse. Its roof is hidden while the hero is inside.
walls, top = building.store()
land.put("store_walls", prop(walls, "store walls"), *STORE, TURN, shade=4.6)
build.put("store_roof_hide", build.mesh(top, "store roof", floor=False), (-STORE[0], -STORE[1], height(*STORE)), -TURN)


def in_store(side, front):
    a = math.radians(TURN)
    return STORE[0] + side * math.cos(a) + front * math.sin(a), STORE[1] - side * math.sin(a) + front * math.cos(a)


land.blocks += [(*in_store(side, -2.5), 0.7) for side in (-3.5, -2.5, -1.5, -0.5, 0.5, 1.5, 2.5, 3.5)]
land.blocks += [(*in_store(side, front), 0.5) for side in (-3.5, 3.5) for front in (-2, -1.2, -0.4, 0.4, 1.2, 2, 2.7)] + [(*in_store(side, 2.7), 0.45) for side in (-2.9, -2.2, 2.2, 2.9)]
for side, front, thing in ((-2.8, -1.2, crate), (-2.7, -0.3, barrel), (2.8, -1.1, barrel), (2.75, -0.3, barrel), (2.7, 0.8, crate)):
    land.put("prop_" + thing.name, thing, *in_store(side, front), side * 30, block=0.4)

# Each NPC stands in front of a fitting place: the smith at the forge, the apothecary at the herbs, the trainer at the dummies.
land.put("prop_forge", prop(building.forge(), "forge"), 46.6, 35.4, 232, shade=1.9, block=1.1)
land.blocks.append((46.6 - 1.4, 35.4 - 1.1, 0.5))
land.put("prop_herbs", prop(building.herb_rack(), "herb rack"), 21.4, 31.9, 200, shade=1.4)
land.blocks += [(21.4 + k * 0.5, 31.9 - k * 0.2, 0.5) for k in (-1.5, 0, 1.5)]
for i, (x, z) in enumerate(((40.6, 45.4), (38.4, 46.6), (42.4, 47.2))):
    land.put("prop_dummy", prop(building.dummy(i), f"dummy {i}"), x, z, 205 + i * 20, shade=0.9, block=0.45)
land.put("prop_laundry", prop(building.laundry(), "laundry"), 23.2, 49.2, 200, shade=1.2)
land.blocks += [(23.2 + k * 0.94, 49.2 - k * 0.34, 0.35) for k in (-2, -1, 0, 1, 2)]
for i, (x, z, turn) in enumerate(((23.8, 53.6, 170), (24.2, 56.0, 170), (50.6, 56.2, 222), (58.3, 30.0, 262))):
    land.put("prop_garden", prop(building.garden_bed(i), f"garden {i}"), x, z, turn, shade=1.6)
    a = math.radians(turn)
    land.blocks += [(x + k * math.cos(a), z - k * math.sin(a), 0.85) for k in (-1.1, 0, 1.1)]

# pennants over the square, and lower ones where new heroes arrive
y = height(*SQUARE)
corners = (24.4, 23.4), (24.4, 38.5), (39.6, 38.6), (39.6, 23.2)
for number, (a, b, high) in enumerate((*((*pair, 4.1) for pair in zip(corners, corners[1:])), ((29.0, 17.8), (36.6, 20.4), 2.75))):
    build.put(f"prop_bunting_{number + 1:02}", prop(building.bunting((-a[0], -a[1], y + high), (-b[0], -b[1], y + high), 0.45, 15), f"bunting {number + 1}"))
pole = prop(building.flag_pole(2.6, 4.15), "flag pole")
for x, z in corners:
    land.put("prop_pole", pole, x, z)

# the south gate and its wall
tower, wall = prop(building.tower(), "tower"), prop(building.wall(), "wall")
land.put("prop_gate", prop(building.arch(7, inner=1.9, high=2.4), "gate"), 32, 5, 0, up=-0.05)
for side in (-1, 1):
    land.put("prop_tower", tower, 32 + side * 4.1, 5, 0, shade=2.4, block=1.5)
    land.blocks.append((32 + side * 2.45, 5, 0.8))
    # It extends to the edge of the map and ends in a tower, so that heroes cannot walk around it.
    land.put("prop_tower", tower, 32 + side * 32.6, 5, 0, shade=2.4)
    for i in range(7):
        x = 32 + side * (7.4 + i * 4)
        land.put("prop_wall", wall, x, 5, 0, up=-0.1, shade=2.2)
        for k in range(-2, 3):
            land.blocks.append((x + k * 0.9, 5, 0.6))

# New heroes arrive on the harbour road. It has boats and nets at its sides and is free in the direction of the first steps, up the screen.
land.put("prop_flower_boat", prop(harbour.flower_boat(), "flower boat"), 38.2, 14.2, 150, up=-0.1, shade=2.0)
land.blocks += [(38.2 - k * 0.42, 14.2 + k * 0.72, 0.7) for k in (-2, -1, 0, 1, 2)]
land.put("prop_nets", prop(harbour.nets(), "nets"), 27.0, 16.0, 135, shade=1.5)
land.blocks += [(27.0 + k * 0.6, 16.0 + k * 0.6, 0.6) for k in (-2, -1, 0, 1, 2)]
land.put("prop_bench", bench, 35.3, 14.7, 270, shade=1.2, block=0.7)
land.put("prop_cat", prop(building.cat(), "cat"), 35.3, 15.0, 285, up=0.49)
for x, z in ((29.3, 10.2), (34.7, 9.4), (29.4, 13.2)):
    land.put("prop_bollard", bollard, x, z, shade=0.6, block=0.35)

# The ferryman's boat, and the closed road to the west.
land.put("prop_boat", prop(harbour.tams_boat(), "Tam's boat"), 51.0, 3.2, 90, shade=2.2)
land.blocks += [(49.3 + k * 0.85, 3.2, 0.85) for k in range(5)]
land.put("prop_bar", prop(harbour.bar(4.4), "bar"), 5.2, 32.2, 262, shade=1.2)
land.blocks += [(5.2 + k * 0.09, 32.2 + k * 0.7, 0.5) for k in range(-4, 5)]

tree = lambda shape, name: build.mesh(shape, name, sharp=80)
oaks, birch, pine = [tree(plants.oak(1), "oak 1"), tree(plants.oak(2, "gold leaf"), "oak gold")], tree(plants.birch(1), "birch 1"), tree(plants.pine(1), "pine 1")
for x, z, kind in ((27.4, 45.8, oaks[1]), (44.0, 42.8, oaks[0]), (60.5, 58, pine), (57, 60.5, pine), (61, 50.5, birch), (57.5, 9.5, oaks[1]), (44, 60, birch), (10, 58, pine), (5, 55, pine), (4.5, 20, birch), (12, 24.5, oaks[0]),
                   (60.8, 13, pine), (58.5, 38.5, birch), (14, 12, birch), (53.5, 11, birch), (23, 59.5, birch), (3.5, 49.5, pine)):
    land.put("tree_" + kind.name.split()[0], kind, x, z, x * 37, dice.uniform(0.85, 1.1), shade=2.8, block=0.5)
bush = tree(plants.bush(1), "bush 1")
for _ in range(300):
    x, z = dice.uniform(1, 63), dice.uniform(7, 63)
    if land.counts.get("tree_bush", 0) < 14 and paved(x, z) > 1.5 and land.is_free(x, z, 1.1):
        land.put("tree_bush", bush, x, z, x * 50, dice.uniform(0.7, 1.1), shade=1.5, block=0.55)


def growth(x, z):
    edge, meadow = paved(x, z) - 0.5, ripple(x, z, 7, 11)
    if edge < 0.05 or math.dist((x, z), STORE) < 3.7:
        return None
    if edge < 0.35:
        return "grass", 0.25, None
    if dice.random() > 0.55 + 0.8 * meadow:
        return None
    if meadow > 0.1 and dice.random() < 0.3:
        return "grass", 0.3, ("petal white", "petal yellow", "petal violet", "petal red")[int(2 + 3.9 * ripple(x, z, 9, 12)) % 4]
    return "grass", 0.34 + 0.15 * meadow, None


land.blocks.append((*STORE, 3.7))   # no clover on the floor of the storehouse
land.grass(dice, 0.8, growth, dense=lambda x, z: paved(x, z) < 0.85)
land.blocks.pop()
land.ground()
land.hills()
land.far_trees(random.Random(5), 260)
land.map("land/town.txt", lambda x, z: True)
build.save("land/town.glb")
