"""The dry lake, and the same ground with water: two maps.

In the north are quay and beaches, with a jetty on high piles. On the lake bed, the marks of the old channel lead to the wreck,
the sunken tower, the lighthouse on its island, and the lowest hollow."""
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

SIZE, SHORE, LEVEL = 128, 13.0, 12.5
QUAY, STEPS, JETTY = (44, 84), (53, 60), (61, 67, 58)   # from x to x; the jetty ends at z = 58
ISLAND, HOLLOW, MINT = (64, 29.5), (108, 12), (24, 84)
CHANNEL = [Way((56.5, 105), (57, 96), (64, 84), (75, 73), (83, 62), (96, 59)), Way((83, 62), (76, 48), (66, 39), (64, 34)), Way((66, 39), (82, 30), (96, 22), (107, 13)),
           Way((57, 96), (44, 92), (30, 86), (23, 82)), Way((64, 36), (46, 36), (30, 42), (18, 41)), Way((104, 112), (99, 102), (90, 88), (75, 73))]
ROADS = [Way((64, 170), (64, 128), (64, 114)), Way((104, 170), (104, 128), (104, 112)), Way((64, 121), (86, 119), (104, 119)), Way((64, 121), (42, 119), (20, 114))]


@functools.cache
def trail(x, z):
    return min(way.far(x, z) for way in CHANNEL) + 0.5 * ripple(x, z, 2.2)


@functools.cache
def road(x, z):
    return min(way.far(x, z) for way in ROADS) + 0.4 * ripple(x, z, 1.8)


def at_quay(x):
    """1 where the shore is a wall, 0 where it is a beach."""
    return smooth(QUAY[0] - 3, QUAY[0], x) * smooth(QUAY[1] + 3, QUAY[1], x)


def rim(x, z):
    """Distance from the bank around the lake in the west, south and east."""
    return min(x, SIZE - x, z + 1) - 3.2 + 1.4 * ripple(x, z, 7, 3)


@functools.cache
def height(x, z):
    bed = 10.1 + 0.34 * ripple(x, z, 15) + 0.13 * ripple(x, z, 4, 2) - 0.10 * (1 - smooth(0.6, 2.0, trail(x, z)))
    bed -= 0.85 * (1 - smooth(2, 12, math.hypot(x - HOLLOW[0], z - HOLLOW[1])))
    bed += (13.1 - bed) * (1 - smooth(5.5, 11.5, math.hypot(x - ISLAND[0], z - ISLAND[1]) + 0.8 * ripple(x, z, 4, 6)))
    bed += (13.3 - bed) * (1 - smooth(-2.5, 1.5, rim(x, z))) * (1 - smooth(100, 106, z))
    land = SHORE + 0.15 * ripple(x, z, 9, 4) + 0.9 * smooth(2.5, 6, road(x, z)) * smooth(121, 127, z)
    beach = bed + (land - bed) * smooth(88, 106, z + 1.5 * ripple(x, z, 8, 5))
    wall = land if z >= 110 else bed
    if STEPS[0] <= x <= STEPS[1] and 104 < z < 110:
        wall = bed + (SHORE - bed) * (z - 104) / 6
    return beach + (wall - beach) * at_quay(x)


CLAY, PALE, DAMP, CRUST = colour("#c79c78"), colour("#dcbd96"), colour("#8d6657"), colour("#efe0c4")
SAND, GRASS, DRY, LUSH = colour("#dcc08c"), colour("#8fa04c"), colour("#c0b060"), colour("#5f9068")
TRAIL, ROAD = 1.15, 1.2   # half of their width
STONE, EARTH, MUD, DEEP = colour("#b9a68c"), colour("#b98f62"), colour("#5c5a52"), colour("#4b8a86")


RUST, WEED, LILAC = colour("#b3795a"), colour("#a9a06e"), colour("#a98a92")


def clay(x, z):
    """The colour of the clay varies: iron, dead plants, shells."""
    bed = mix(mix(CLAY, PALE, 0.5 + 1.2 * ripple(x, z, 9, 7)), RUST, smooth(0.08, 0.42, ripple(x, z, 15, 21)) * 0.75)
    bed = mix(mix(bed, WEED, smooth(0.10, 0.42, ripple(x, z, 11, 23)) * 0.8), LILAC, smooth(0.12, 0.45, ripple(x, z, 13, 27)) * 0.7)
    return mix(bed, DAMP, smooth(1.0, 0.0, trail(x, z) - TRAIL) * 0.35)


def drift(x, z):
    """Above zero where sand covers the clay."""
    return ripple(x, z, 9, 8) + 0.35 * ripple(x, z, 3, 12) - 0.22


def silt(x, z):
    """Wet ground along the old channel."""
    return mix(mix(DAMP, PALE, 0.38 + 0.4 * ripple(x, z, 3, 5)), DAMP, smooth(TRAIL - 0.7, TRAIL, trail(x, z)))


def to_mint(x, z):
    return math.hypot(x - MINT[0], z - MINT[1]) + 2.2 * ripple(x, z, 4, 9) - 9


def to_hollow(x, z):
    return math.hypot(x - HOLLOW[0], z - HOLLOW[1]) + 1.6 * ripple(x, z, 3, 9) - 9


def lawn(x, z):
    green = mix(mix(GRASS, DRY, 0.5 + 1.3 * ripple(x, z, 7, 6)), LUSH, max(0, ripple(x, z, 3, 4)) * 0.5)
    return mix(mix(green, LUSH, 0.5), green, smooth(0, 1.4, min(road(x, z) - ROAD, to_paving(x, z) - 0.5)))


def worn(x, z):
    return mix(EARTH, SAND, 0.4 + 0.8 * ripple(x, z, 3, 8))


def paved(x, z):
    return mix(mix(STONE, EARTH, 0.55), mix(STONE, EARTH, 0.15 + 0.6 * ripple(x, z, 4, 3)), smooth(0.0, -0.9, to_paving(x, z)))


def to_paving(x, z):
    return max(QUAY[0] + 0.4 - x, x - QUAY[1] + 0.4, 109.9 - z, z - 117.5 - 0.7 * ripple(x, z, 2, 8))


def is_paved(x, z):
    return to_paving(x, z) < 0


def above(level):
    """Distance function for a layer: below zero where the ground is lower than `level`, except at the wall of the quay."""
    return lambda x, z: height(x, z) + 0.22 * ripple(x, z, 3, 9) - level


def to_beach(x, z):
    """Distance to the sand of the beaches."""
    return min(above(12.75)(x, z), (z - 113.5 - 2.2 * ripple(x, z, 6, 3)) if at_quay(x) == 0 else 9)


def sand(x, z):
    return mix(mix(SAND, PALE, 0.5 + ripple(x, z, 4, 4)), EARTH, 0.35 * smooth(-0.25, 0.0, to_beach(x, z)))


SHORES = [(to_paving, paved, "paving"), (lambda x, z: to_paving(x, z) - 0.5 if z > 110 else 1, worn, "earth"), (lambda x, z: road(x, z) - ROAD if z > 108 else 1, worn, "earth")]
DRIED = [(lambda x, z: to_hollow(x, z) + 4.5, lambda x, z: mix(MUD, colour("#3c4044"), 0.5 + ripple(x, z, 3, 4)), "earth"), (to_hollow, lambda x, z: mix(MUD, DAMP, 0.4 + ripple(x, z, 3, 4)), "clay"),
         (to_mint, lambda x, z: mix(LUSH, colour("#7c8a58"), 0.4 + ripple(x, z, 3, 4)), "detail"), (lambda x, z: trail(x, z) - TRAIL if z < 106 and height(x, z) < 11.6 else 1, silt, "earth"),
         (lambda x, z: -drift(x, z) if height(x, z) < 11.9 else 1, lambda x, z: mix(PALE, CRUST, smooth(0.0, 0.25, drift(x, z))), "earth"), (above(11.7), clay, "clay"), (to_beach, sand, "earth")]
FLOODED = [(to_beach, lambda x, z: mix(mix(sand(x, z), EARTH, 0.45 * smooth(12.8, 12.5, height(x, z))), DEEP, smooth(12.3, 10.8, height(x, z))), "earth")]


@functools.cache
def paint_far(x, z):
    """The colours without the edges of layers, for the surroundings."""
    return mix(worn(x, z), lawn(x, z), smooth(ROAD - 0.3, ROAD + 0.3, road(x, z))) if z > 108 else mix(clay(x, z), lawn(x, z), smooth(12.2, 12.9, height(min(SIZE, max(0, x)), min(SIZE, max(0, z)))))


def far_height(x, z):
    out = max(-x, x - SIZE, -z, z - SIZE, 0)
    near = height(min(SIZE, max(0, x)), min(SIZE, max(0, z)))
    return near + 15 * smooth(5, 90, out) * (0.6 + 0.8 * ripple(x, z, 35, 1)) + 1.2 * smooth(0, 12, out) * (0.6 + ripple(x, z, 12, 2))


def is_open(x, z):
    """Whether the ground is flat enough to stand on."""
    return max(abs(height(x + 0.5, z) - height(x - 0.5, z)), abs(height(x, z + 0.5) - height(x, z - 0.5))) < 0.62


def made(is_wet):
    dice = random.Random(11)
    build.start()
    far_paint = lambda x, z: mix(paint_far(x, z), mix(colour("#8a9a58"), colour("#bca866"), 0.5 + 1.2 * ripple(x, z, 22, 3)), smooth(4, 24, max(-x, x - SIZE, -z, z - SIZE, 0)))
    land = Land(height, lawn, far_height, far_paint, SIZE)
    land.layers = SHORES + (FLOODED if is_wet else DRIED)
    land.is_wild = lambda x, z: road(x, z) > 4
    prop, tree = lambda shape, name: build.mesh(shape, name), lambda shape, name: build.mesh(shape, name, sharp=80)

    # the quay, its steps, and the jetty
    walls = [prop(harbour.quay(seed=s), f"quay {s}") for s in (1, 2, 3)]
    for i, x in enumerate([*range(QUAY[0], STEPS[0], 4), *range(STEPS[1], QUAY[1], 4)]):
        long = min(4, (STEPS[0] if x < STEPS[0] else QUAY[1]) - x)
        build.put(f"rock_quay_{i:02}", walls[i % 3], (-x, -109.6, SHORE), 180, (long / 4, 1, 1))
    is_gap = lambda x: STEPS[0] <= x < STEPS[1] or is_wet and JETTY[0] <= x < JETTY[1]
    land.blocks += [(x + 0.5, z, 0.4) for x in range(*QUAY) if not is_gap(x) for z in (109.4, 110.0)]
    build.put("ground_steps", prop(harbour.steps(7, 6, 2.75), "steps"), (-56.5, -110, SHORE + 0.04), 180)
    for side in STEPS:
        land.blocks += [(side, 104.5 + k * 0.7, 0.35) for k in range(9)]
    whole = [harbour.pier(seed=s) for s in (1, 2, 3)]
    worn = whole if is_wet else [harbour.pier(seed=s, torn=0.62) for s in (1, 2, 3)]
    decks, frames = [prop(deck, f"deck {i}") for i, (deck, _) in enumerate(worn)], prop(whole[0][1], "piles")
    for i in range(13):
        z = 110 - i * 4
        build.put(f"{'ground_jetty' if is_wet else 'prop_jetty'}_{i:02}", decks[i % 3], (-64, -z, SHORE + 0.06), 180)
        build.put(f"prop_piles_{i:02}", frames, (-64, -z, SHORE + 0.06), 180)
        land.blocks += [(64 + side * 2.6, z - 0.2, 0.3) for side in (-1, 1)]
    build.put("prop_piles_end", prop(harbour.pier(0.5)[1], "last piles"), (-64, -JETTY[2] - 0.5, SHORE + 0.06), 180)
    land.blocks += [(64 + side * 2.6, JETTY[2] + 0.3, 0.3) for side in (-1, 1)]
    bollard, lamp = prop(harbour.bollard(), "bollard"), prop(building.lamp_post(), "lamp")
    for x in (46, 50, 71, 76, 81):
        land.put("prop_bollard", bollard, x, 111.2, 0, shade=0.6, block=0.35)
    barrel, crate, bar = prop(building.barrel(), "barrel"), prop(building.crate("fruit green"), "crate"), prop(harbour.bar(5.4), "bar")
    if not is_wet:
        land.put("prop_bar", bar, 64, 110.9, 180, shade=1.2)
        land.blocks += [(61.5 + k, 110.9, 0.5) for k in range(6)]
    for x, z, thing, name in ((72.5, 115.6, barrel, "barrel"), (73.4, 115.2, barrel, "barrel"), (74.3, 116.0, crate, "crate"), (48.5, 115.8, crate, "crate"), (47.4, 116.2, crate, "crate"), (82.5, 113.4, barrel, "barrel")):
        land.put("prop_" + name, thing, x, z, 31 * x, shade=0.8, block=0.5)
    for x, z in ((60.2, 118.4), (90, 117), (38, 117), (101.6, 119)):
        land.put("prop_lamp", lamp, x, z, 200, shade=0.7, block=0.3)
    shed = build.mesh(building.house(5, 5.4, 4.2, walls="plank", cover="roof slate", porch=False, shutters="canvas blue", flowers="petal white"), "boat house")
    land.put("house", shed, 78, 121.5, 190, up=-0.05, shade=4.5)
    land.blocks += [(78 + dx, 121.5 + dz, 2.2) for dx in (-1.2, 1.2) for dz in (-0.6, 0.6)]

    # objects on the lake bed, or above the water
    tower = land.put("house_lighthouse", prop(harbour.lighthouse(), "lighthouse"), *ISLAND, 205, up=-0.05, shade=4, block=2.5)
    tower.location.z = height(*ISLAND) - 0.05
    land.put("prop_wreck", prop(harbour.wreck().turn(y=34), "wreck"), 72, 54.5, 118, up=-0.35, shade=4.2)
    land.blocks += [(72 + k * 0.9, 54.5 - k * 0.48, 2.0) for k in range(-6, 7, 2)]
    land.put("prop_tower", prop(harbour.sunken_roof(), "sunken tower"), 96.3, 67.6, 195, up=-0.2, shade=3.6, block=2.7)
    if not is_wet:
        on_the_bed(land, dice, prop, tree)
    else:
        for x, z, turn, paint_ in ((58.6, 97, 8, "canvas blue"), (69.3, 92, -6, "canvas red"), (69.4, 74, 4, "door"), (88.5, 101, 60, "canvas red"), (40, 102, 100, "canvas blue")):
            afloat = build.put(f"prop_boat_{x}_{z}", prop(harbour.boat(int(x), paint_), f"boat {x}"), (-x, -z, LEVEL + 0.04), -turn)
            afloat.name = f"prop_boat_{int(x)}"
        build.put("prop_tams_boat", prop(harbour.tams_boat(False), "Tam's boat"), (-59.4, -106.6, LEVEL + 0.04), 6)
        ashore(land, prop)
        lantern = prop(building.lantern(), "lantern")
        for i, z in enumerate((106, 98, 90, 82, 74, 66, JETTY[2] + 0.5)):   # lanterns on every second pair of piles; the last one stands alone, so that six lights are in view together with the lamp on the island
            for side in (-1,) if i == 6 else (-1, 1):
                build.put(f"prop_lantern_{i}_{side + 1}", lantern, (-(64 + side * 2.52), -(z - 0.2), SHORE + 0.78))

    # trees behind the quay
    kinds = [tree(plants.oak(1), "oak 1"), tree(plants.oak(2, "gold leaf"), "oak gold"), tree(plants.birch(1), "birch 1"), tree(plants.birch(4), "birch 2"), tree(plants.pine(1), "pine 1")]
    bushes, stones = [tree(plants.bush(1), "bush 1"), tree(plants.bush(2, "oak leaf", "petal red"), "bush 2")], [prop(plants.rocks(1), "rocks 1"), prop(plants.rocks(4, top=None), "rocks 2")]
    for name, things, count, room, block, low in (("tree", kinds, 30, 2.0, 0.5, 122.5), ("tree_bush", bushes, 22, 1.0, 0.6, 119.5), ("rock", stones, 12, 1.2, 0.9, 106)):
        for _ in range(1500):
            x, z = dice.uniform(2, 126), dice.uniform(low, 127)
            if land.counts.get(name, 0) < count and road(x, z) > 2.6 and not is_paved(x, z) and at_quay(x) in (0, 1) and (z > 119 or at_quay(x) == 0) and land.is_free(x, z, room):
                land.put(name, dice.choice(things), x, z, dice.uniform(0, 360), dice.uniform(0.7, 1.15), shade=2.6 if name == "tree" else 1.4, block=block)

    edge = lambda x, z: min(road(x, z) - ROAD, to_paving(x, z) - 0.5) if z > 108 else 1

    def growth(x, z):
        if z > 108 and road(x, z) > ROAD + 0.05 and to_paving(x, z) > 0.55 and to_beach(x, z) > 0:
            if edge(x, z) < 0.35:
                return "grass", 0.26, None
            if dice.random() > 0.5 + 0.9 * ripple(x, z, 6, 11):
                return None
            return "hay" if ripple(x, z, 9, 6) > 0.1 else "grass", 0.4, "petal white" if dice.random() < 0.12 else None
        if not is_wet and math.hypot(x - MINT[0], z - MINT[1]) < 11 and trail(x, z) > 1.2 and dice.random() < 0.8:
            return "fern", 0.4, "petal violet" if dice.random() < 0.15 else None
        if not is_wet and rim(x, z) < 2.2 and dice.random() < 0.55:
            return "reed", 0.7, None
        return None

    land.grass(dice, 0.6, growth, dense=lambda x, z: edge(x, z) < 0.35)
    if is_wet:
        land.water(0, 0, 128, 112, LEVEL, 2.0, shown=lambda x, z: min(height(x + a, z + b) for a in (-1, 1) for b in (-1, 1)) < LEVEL + 0.1, shallow="#a9cfc4", deep="#3a6a86")
    land.ground()
    land.hills()
    land.far_trees(random.Random(5), 420)
    name = "mere" if is_wet else "dry_mere"
    on_jetty = lambda x, z: JETTY[0] < x < JETTY[1] and JETTY[2] + 0.5 < z < 112
    behind = lambda x, z: z < 121.5 or road(x, z) < 2.4
    if is_wet:
        land.map(f"land/{name}.txt", lambda x, z: on_jetty(x, z) or z > 96 and height(x, z) > LEVEL + 0.12 and is_open(x, z) and behind(x, z) and 2 < x < 126)
    else:
        land.map(f"land/{name}.txt", lambda x, z: (is_open(x, z) or STEPS[0] < x < STEPS[1] and 103 < z < 111) and behind(x, z) and rim(x, z) > 0.4)
    build.save(f"land/{name}.glb")


def ashore(land, prop):
    """Adds objects to the beaches of the lake with water: boats, wet nets and a camp."""
    over = [prop(harbour.boat(s, ramp).turn(y=lean).move(0, 0, 0.1), f"beached {s}") for s, ramp, lean in ((4, "canvas red", 150), (6, "canvas blue", 34), (7, "door", -148))]
    for i, (x, z, turn) in enumerate(((25.5, 109.6, 70), (35.5, 107.4, 130), (13.5, 108.0, 30), (95.5, 108.4, 100), (113.5, 108.6, 50), (104.6, 106.6, 150))):
        land.put("prop_beached", over[i % 3], x, z, turn, up=0.45 if i % 3 != 1 else -0.28, shade=2.0, block=1.2)
    nets, log, bones, anchor, crate = prop(harbour.nets(), "nets"), prop(plants.log(), "log"), prop(harbour.fish_bones(), "fish bones"), prop(harbour.anchor(), "anchor"), prop(building.crate("crab"), "crab crate")
    for x, z, turn in ((30.8, 112.6, 200), (19.0, 111.2, 170), (99.2, 110.4, 215)):
        land.put("prop_nets", nets, x, z, turn, shade=1.5)
        a = math.radians(turn)
        land.blocks += [(x + k * math.cos(a), z - k * math.sin(a), 0.5) for k in (-1.2, 0, 1.2)]
    for x, z, turn in ((32.4, 109.8, 20), (21.6, 106.2, 80), (106.6, 109.2, 60), (91.6, 105.8, 60), (117, 105, 20)):
        land.put("prop_log", log, x, z, turn, 0.9, shade=1.1, block=0.8)
    for x, z in ((28.2, 106.4), (16.4, 105.2), (101.8, 105.0), (111.0, 105.4)):
        land.put("prop_bones", bones, x, z, x * 40)
    for x, z in ((33.0, 111.2), (31.8, 110.9), (98.0, 108.8)):
        land.put("prop_crate", crate, x, z, x * 33, 0.9, shade=0.8, block=0.5)
    land.put("prop_anchor", anchor, 38.4, 109.4, 170, 1.2, shade=1.2, block=0.7)
    land.put("prop_tent", prop(building.tent("canvas red"), "tent"), 111.6, 113.4, 220, shade=2.0, block=1.3)
    land.put("prop_fire", prop(building.campfire(), "campfire"), 109.0, 111.0, shade=1.0, block=0.75)
    reeds = prop(plants.reeds(1), "reeds")
    own = random.Random(3)
    for _ in range(900):
        x, z = own.uniform(4, 124), own.uniform(98, 110)
        if land.counts.get("grass_reeds", 0) < 46 and at_quay(x) == 0 and abs(height(x, z) - LEVEL) < 0.16 and ripple(x, z, 9, 21) > 0.05 and land.is_free(x, z, 0.5):
            land.put("grass_reeds", reeds, x, z, own.uniform(0, 360), own.uniform(0.7, 1.2))


def on_the_bed(land, dice, prop, tree):
    marks = [prop(harbour.channel_mark(s, ramp), f"mark {s}") for s, ramp in ((1, "canvas red"), (2, "canvas red"), (3, "canvas blue"))]
    for number, way in enumerate(CHANNEL):   # the next mark is always in view
        gone, side = 4.0, 1
        for (ax, az), (bx, bz) in zip(way.line, way.line[1:]):
            gone += math.hypot(bx - ax, bz - az)
            if gone > 8.5:
                long = math.hypot(bx - ax, bz - az) + 1e-6
                x, z = bx + (bz - az) / long * 2.1 * side, bz - (bx - ax) / long * 2.1 * side
                if land.is_free(x, z, 0.6) and trail(x, z) > 1.2 and z < 103:
                    land.put("prop_mark", marks[2 if number in (3, 4) else (side + 1) // 2], x, z, dice.uniform(150, 250), shade=0.7, block=0.3)
                gone, side = 0, -side
    boats = [prop(harbour.boat(s, ramp).turn(y=lean).move(0, 0, 0.1), f"boat {s}") for s, ramp, lean in ((1, "canvas red", 38), (2, "canvas blue", -42), (3, "door", 30))]
    for i, (x, z, turn) in enumerate(((51, 106, 80), (70.5, 105.5, 120), (77.5, 98.5, 20), (44.5, 94.5, 150), (60.5, 90.5, 60), (86, 78, 100), (35, 74, 40), (87.5, 46, 170), (48, 60, 100), (110, 88, 30), (52, 27, 60))):
        land.put("prop_boat", boats[i % 3], x, z, turn, up=-0.16, shade=2.0, block=1.2)
    anchor, bones, crate = prop(harbour.anchor(), "anchor"), prop(harbour.fish_bones(), "fish bones"), prop(building.barrel(), "barrel")
    for x, z in ((79.4, 56.5), (58, 71), (34, 56), (100.5, 76)):
        land.put("prop_anchor", anchor, x, z, x * 37, 1.2, shade=1.2, block=0.7)
    for x, z in ((81.5, 64.4), (82.3, 63.6), (67.5, 62)):
        land.put("prop_barrel", crate, x, z, x * 31, shade=0.8, block=0.5)
    fire = prop(building.campfire(), "campfire")
    land.put("prop_fire", fire, 78.2, 63.8, shade=1.0, block=0.75)
    reeds, stones = prop(plants.reeds(1), "reeds"), [prop(plants.rocks(s, top=None), f"bare rocks {s}") for s in (3, 6)]
    posts = prop(harbour.pier(2.0, 2.4, 1.6, 5, 0.8)[1], "old posts")
    fits = (("prop_bones", [bones], 22, 0, lambda x, z: True), ("rock_bare", stones, 46, 0.9, lambda x, z: ripple(x, z, 14, 4) > -0.1), ("prop_posts", [posts], 9, 0.9, lambda x, z: z > 66),
            ("grass_reeds", [reeds], 60, 0, lambda x, z: rim(x, z) < 2.5 or math.hypot(x - MINT[0], z - MINT[1]) < 12))
    for name, things, count, block, where in fits:
        for _ in range(4000):
            x, z = dice.uniform(2, 126), dice.uniform(3, 103)
            if land.counts.get(name, 0) < count and trail(x, z) > 2.4 and where(x, z) and height(x, z) < 12.6 and math.hypot(x - HOLLOW[0], z - HOLLOW[1]) > 7 and land.is_free(x, z, 1.3):
                land.put(name, dice.choice(things), x, z, dice.uniform(0, 360), dice.uniform(0.6, 1.2), up=1.2 if name == "prop_posts" else 0, shade=1.3 if block else 0, block=block)


for is_wet in (False, True):
    made(is_wet)
