"""Two caves of three round rooms each: one under the well, with roots and drops, and the bell tower that sank into the mud upside down."""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building
import harbour
import plants
from cavern import Cavern, remains, stalagmites, torch
from ground import Land, Way, colour, mix, ripple, smooth
from shape import Shape, box, spike, tube

SIZE = 48
ROOMS = [(24, 14, 7.6), (24, 26.5, 7.2), (24, 39.5, 7.4)]
HALLS = [Way((24, 1.5), (24, 8), (24, 20), (24, 33))]
COURT = (22.3, 5.2, 4.6)   # a room for arriving heroes, with open ground towards the camera
WARM, COOL, DAY, TEAL = colour("#f0a352"), colour("#7fb4d8"), colour("#f4ecc4"), colour("#6fc4bc")


def root(seed, high, deep):
    """A root that comes over the edge of a wall of the height `high`, out of rock of the depth `deep`, and continues on the floor."""
    dice = random.Random(seed)
    made, long = Shape(), high * 0.8
    for i in range(4):
        x, out = (i - 1.5) * 0.35 + dice.uniform(-0.1, 0.1), dice.uniform(0.5, 1.5)
        wide = dice.uniform(0.09, 0.18)
        made.add(tube([(x * 1.4, 0.7 + deep, high - 0.4, 0.05), (x * 1.2, 0.7 + deep / 2, high + 0.3, wide), (x, 0.7, high + 0.15, wide * 1.3), (x + dice.uniform(-0.2, 0.2), 0.1, long * 0.6, wide), (x + dice.uniform(-0.3, 0.3), -0.15, 0.5, wide * 0.8),
                       (x + dice.uniform(-0.5, 0.5), -out, 0.03, wide * 0.5), (x + dice.uniform(-0.8, 0.8), -out - 0.7, -0.06, 0.02)], "bark", 6, tint=dice.random(), lift=[0.0, 0.05, 0.1, 0.05, 0.0, 0.05, 0.1]))
    return made


def candle(seed):
    """An upside-down candle: the flame is at its lower end."""
    dice = random.Random(seed)
    made = tube([(0, 0, -0.1, 0.30), (0, 0, 0.14, 0.34), (0, 0, 0.20, 0.28)], "iron", 8, smooth=False)
    for i in range(4):
        x, y, tall = dice.uniform(-0.2, 0.2), dice.uniform(-0.2, 0.2), dice.uniform(0.6, 1.5)
        made.add(tube([(x, y, 0.75, 0.035), (x, y, 0.8, 0.09), (x, y, 0.8 + tall, 0.10), (x, y, 0.95 + tall, 0.0)], "canvas cream", 7, lift=[0.2, 0.2, 0.05, 0.0]))
        made.add(spike((x, y, 0.76), (x, y, 0.36), 0.09, "flame", 5, lift=(0.3, 0.0), smooth=True), tube([(x, y, 0.8 + tall, 0.02), (x * 1.5, y * 1.5, 2.6, 0.02)], "rope", 4))
    return made


def stair(seed=2):
    """An upside-down staircase that comes over the edge of a wall and ends in the air."""
    made = Shape()
    for i in range(5):
        made.add(box((0, 0.3 - i * 0.42, 0.9 - i * 0.30), (1.7, 0.44, 0.34), "rock", tint=(i * seed * 0.37) % 1, lift=0.04 * (i % 2) - 0.2))
    for x in (-0.8, 0.8):
        made.add(building.beam((x, 0.6, 0.8), (x, -1.65, -0.8), 0.14, "timber"), building.beam((x, -1.0, -0.35), (x, 0.3, -2.1), 0.14, "timber"))
        for i in (1, 4):
            made.add(building.beam((x, 0.3 - i * 0.42, 0.8 - i * 0.3), (x, 0.3 - i * 0.42, -0.1 - i * 0.3), 0.07, "iron"))
    return made


def hollow(name, seed, tones, paving, furnish):
    """Makes a map. `tones` are two colours of the floor, `paving(x, z)` is below zero where it has stones, `furnish(land, cavern, dice)`
    places the objects and returns the distance to the water."""
    dice = random.Random(seed)
    build.start()
    cavern = Cavern(SIZE, [*ROOMS, COURT], HALLS, wide=2.1, rough=0.7)
    water = lambda x, z: 9.0   # distance from the shore; replaced if there is water

    def height(x, z):
        y = 10.3 + 0.16 * ripple(x, z, 6, seed) + 0.06 * ripple(x, z, 2, 3)
        # The basin is wider than the puddle by a cell, otherwise the coarse ground would cut its shore.
        basin = smooth(2.2, 1.2, water(x, z))
        # Shallow, so that heroes and dropped items in it are hardly covered by water.
        return y + (10.0 - y) * basin - 0.4 * smooth(-0.4, -1.4, water(x, z))

    def paint(x, z):
        floor = mix(mix(*tones, 0.5 + 1.2 * ripple(x, z, 5, 7)), colour("#3a3850"), smooth(-1.8, 0.2, cavern.rock(x, z)) * 0.8)
        return mix(colour("#1f4a5c"), cavern.lit(floor, x, z), smooth(-0.9, 0.5, water(x, z)))

    land = Land(height, paint, height, paint, SIZE)
    land.tile = "earth"
    land.layers = [(paving, paint, "paving")]
    water = furnish(land, cavern, dice) or water
    prop = lambda shape, label: build.mesh(shape, label)
    spikes, stones, bones = [prop(stalagmites(s), f"stalagmites {s}") for s in (1, 2)], [prop(plants.rocks(2, "cave", None), "rubble")], [prop(remains(), "remains")]
    for kind, things, count, block, low, high in (("rock_stalagmites", spikes, 14, 0.7, -1.5, -0.5), ("rock", stones, 8, 0.9, -1.4, -0.5), ("prop_remains", bones, 5, 0, -4, -1.2)):
        for _ in range(2500):
            x, z = dice.uniform(2, 46), dice.uniform(5, 46)
            if land.counts.get(kind, 0) < count and low < cavern.rock(x, z) < high and water(x, z) > 0.6 and land.is_free(x, z, 0.9) and HALLS[0].far(x, z) > 2.2:
                land.put(kind, dice.choice(things), x, z, dice.uniform(0, 360), dice.uniform(0.6, 1.1), shade=1.2 if block else 0, block=block)
    cavern.walls(dice, height, is_dry=lambda x, z: water(x, z) > 0.3)
    if water(24, 26) < 9 or water(20, 26) < 9:
        land.water(8, 4, 40, 46, 10.08, 0.25, shown=lambda x, z: water(x, z) < 0.3, shallow="#7fc4c0", deep="#1c5a70", depth=lambda x, z: -0.7 * water(x, z))
    land.ground(skip=lambda x, z: cavern.rock(x, z) > 1.3)
    land.map(f"land/{name}.txt", lambda x, z: cavern.rock(x, z) < -0.45 and water(x, z) > -0.4 and z > 1, room=3)
    build.save(f"land/{name}.glb")


def around(cavern, number, count, start):
    """Places at the walls of a room, away from its doors, with the direction to the rock."""
    x, z, _ = ROOMS[number]
    for k in range(count):
        way = start + k * math.tau / count
        px, pz = cavern.wall_near(x, z, way)
        # Leaves out places at low rock, where a tall object would stand in front of the camera.
        if HALLS[0].far(px, pz) > 3 and cavern.tall(px + math.sin(way), pz + math.cos(way)) > cavern.high * 0.7:
            yield px, pz, math.degrees(way)


def well(land, cavern, dice):
    prop = lambda shape, label: build.mesh(shape, label)
    mushrooms, fire = prop(plants.mushrooms(3, "rune"), "glowing mushrooms"), prop(torch(), "torch")
    for number in range(3):
        for k, (x, z, way) in enumerate(around(cavern, number, 7, 0.5 + number)):
            if k % 3 == 1:
                land.put("prop_torch", fire, x, z, 0, block=0.35)
                cavern.lights.append((x, z, 5.0, WARM))
            else:
                side, far = math.sin(math.radians(way)), math.cos(math.radians(way))
                wide = dice.uniform(0.9, 1.2)
                high, is_thin = cavern.tall(x + 1.5 * side, z + 1.5 * far), cavern.rock(x + 2.5 * side, z + 2.5 * far) < 1.5
                land.put("rock_roots", prop(root(k % 3 + 1, high - 0.6 * is_thin, 0.1 if is_thin else 1.2), f"roots {number} {k}"), x + 0.5 * side, z + 0.5 * far, way + 180, (wide, 1, 1), block=0.6 * wide)
                cavern.lights.append((x + side, z + far, 4.0, TEAL))
                spot = x - 1.2 * math.sin(math.radians(way)), z - 1.2 * math.cos(math.radians(way))
                land.put("grass_mushrooms", mushrooms, *spot, k * 50, 1.3)
                cavern.lights.append((*spot, 3.0, TEAL))
    # Objects that fell into the well, and a bucket in the daylight.
    land.put("prop_bucket", prop(tube([(0, 0, 0, 0.22), (0, 0, 0.42, 0.30)], "plank", 9, smooth=False).add(tube([(0, 0, 0.1, 0.255), (0, 0, 0.16, 0.27)], "iron", 9, smooth=False)), "bucket"), 21.6, 43.0, 30, 1.2, shade=0.7, block=0.4)
    land.put("prop_barrel", prop(building.barrel(), "barrel"), 29.5, 11.2, 20, shade=0.8, block=0.5)
    land.put("prop_boat", prop(harbour.boat(1, "canvas blue").turn(y=35), "boat"), 19.2, 23.0, 40, up=-0.1, shade=1.8, block=1.2)
    cavern.lights.append((24, 40, 8.5, DAY))
    puddles = [(20.4, 27.5, 1.7), (28.2, 24.6, 1.3), (27.8, 14.8, 1.2), (19.6, 11.6, 1.0), (28.4, 41.2, 1.5)]
    return lambda x, z: min(math.hypot(x - px, z - pz) - r for px, pz, r in puddles) + 0.4 * ripple(x, z, 1.5, 2)


def belfry(land, cavern, dice):
    prop = lambda shape, label: build.mesh(shape, label)
    candles, pieces, beams = [prop(candle(s), f"candles {s}") for s in (1, 2, 3)], prop(stair(), "stairs"), prop(building.beam((0, 0, -0.2), (0.5, 0, 5.2), 0.34, "timber"), "beam")
    for number in range(3):
        for k, (x, z, way) in enumerate(around(cavern, number, 8, 0.4 + number * 0.8)):
            if k % 2:
                land.put("prop_candles", candles[k % 3], x, z, k * 70, dice.uniform(0.9, 1.15), block=0.45)
                cavern.lights.append((x, z, 4.6, COOL if number < 2 else WARM))
            elif k % 4 == 0:
                out = 0.9
                if math.hypot(x - ROOMS[number][0], z - ROOMS[number][1]) > ROOMS[number][2] + 1:
                    continue   # it would be in a passage
                land.put("rock_stairs", pieces, x + out * math.sin(math.radians(way)), z + out * math.cos(math.radians(way)), way + 180, up=3.3)
                cavern.lights.append((x + math.sin(math.radians(way)), z + math.cos(math.radians(way)), 5.5, COOL if number < 2 else WARM))
            else:
                land.put("rock_beam", beams, x + 0.3 * math.sin(math.radians(way)), z + 0.3 * math.cos(math.radians(way)), way, block=0.5)
    # The bell stands upside down.
    great = harbour.bell(1.9).turn(x=180).move(0, 0, 0.1)
    land.put("prop_bell", prop(great, "great bell"), 24, 44.2, 0, shade=2.6, block=1.6)
    for x, z in ((21.2, 43.6), (26.8, 43.6)):
        land.put("prop_candles", candles[0], x, z, 0, block=0.45)
        cavern.lights.append((x, z, 4.2, WARM))
    for x, z, thing, label in ((29.6, 12.0, building.crate(None), "crate"), (18.6, 28.9, building.crate(None), "crate"), (19.4, 29.6, building.barrel(), "barrel")):
        land.put("prop_" + label, prop(thing, f"{label} {x}"), x, z, x * 30, shade=0.8, block=0.5)


hollow("well", 3, (colour("#6d7068"), colour("#57705e")), lambda x, z: 1, well)
hollow("belfry", 6, (colour("#8a7c80"), colour("#6c6680")), lambda x, z: min(math.hypot(x - a, z - b) - r for a, b, r in ROOMS) + 0.8 - ripple(x, z, 2), belfry)
