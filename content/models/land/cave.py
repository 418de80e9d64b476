"""The crystal cave: rooms and passages, a black pool, crystals, and a sealed door.

The walls are open at the top, so that the camera can look in."""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building
import plants
from cavern import Cavern, crystals, remains, stalagmites, torch
from ground import Land, Way, colour, mix, ripple, smooth
from shape import box, tube

ROOMS = [(11, 10, 7.0), (32, 14, 8.0), (52, 24, 7.5), (33, 37, 9.5), (12, 40, 7.5), (48, 52, 8.5), (18, 56, 5.0)]
HALLS = [Way((11, 10), (20, 9), (32, 14)), Way((32, 14), (44, 15), (52, 24)), Way((32, 14), (31, 26), (33, 37)), Way((52, 24), (50, 36), (33, 37)), Way((33, 37), (22, 42), (12, 40)),
         Way((33, 37), (42, 43), (48, 52)), Way((12, 40), (11, 49), (18, 56)), Way((11, 10), (6, 5), (3, 1))]
POOL, LEVEL = (13.0, 40.5), 9.7
DOOR = (50.6, 59.4)
dice = random.Random(4)


cavern = Cavern(64, ROOMS, HALLS, day="#8c8a94")
rock, LIGHTS = cavern.rock, cavern.lights


def pool(x, z):
    return math.hypot(x - POOL[0], (z - POOL[1]) * 1.2) - 3.6 + 0.8 * ripple(x, z, 3, 5)


def height(x, z):
    y = 10.3 + 0.22 * ripple(x, z, 6) + 0.10 * ripple(x, z, 2, 3)
    shore = pool(x, z)
    y += (LEVEL + 0.2 - y) * (1 - smooth(0.2, 2.5, shore))
    return y - 0.6 * smooth(0.3, -1.6, shore) if shore < 0.3 else y


FLOOR, DARK, WARM, GLOW, MOSS = colour("#68676e"), colour("#42465a"), colour("#857870"), colour("#4f98a0"), colour("#5a7264")


def paint(x, z):
    floor = mix(mix(FLOOR, DARK, 0.5 + 1.2 * ripple(x, z, 5, 7)), WARM, 0.25 + 0.7 * ripple(x, z, 3, 8))
    floor = mix(floor, MOSS, smooth(0.2, 0.6, ripple(x, z, 7, 9)) * 0.5)
    floor = mix(floor, DARK, smooth(-1.8, 0.2, rock(x, z)) * 0.8)
    shore = pool(x, z)
    if shore < 2:
        floor = mix(mix(GLOW, floor, 0.45 + 0.55 * smooth(0.0, 2.0, shore)), colour("#20405a"), smooth(0, -1.5, shore))
    return cavern.lit(floor, x, z)


build.start()
land = Land(height, paint, height, paint)
land.tile = "earth"
land.layers = [(lambda x, z: min(math.hypot(x - 33, z - 37) - 7.6, math.hypot(x - 49, z - 54) - 5) - ripple(x, z, 2), paint, "paving")]
prop = lambda shape, name: build.mesh(shape, name)


def pillar():
    made = box((0, 0, 0.2), (1.3, 1.3, 0.5), "golem", 0.92, lift=-0.06).add(tube([(0, 0, 0.4, 0.48), (0, 0, 2.9, 0.42)], "golem", 8, smooth=False, lift=-0.06), box((0, 0, 3.05), (1.15, 1.15, 0.35), "golem", 1.08, lift=-0.06))
    return made.add(box((0, -0.46, 1.7), (0.10, 0.10, 0.9), "rune", lift=0.3), box((0.12, -0.45, 2.0), (0.30, 0.10, 0.09), "rune", lift=0.3).turn(y=35, about=(0, 0, 2.0)),
                    box((0.12, -0.45, 1.62), (0.30, 0.10, 0.09), "rune", lift=0.3).turn(y=35, about=(0, 0, 1.62)))


def door():
    """A stone door with two leaves and a seal."""
    made = box((0, 0.25, 1.9), (4.4, 0.8, 4.2), "cave", lift=0.05)
    for x in (-0.86, 0.86):
        made.add(box((x, -0.18, 1.55), (1.66, 0.26, 3.1), "rock", tint=0.3, lift=0.05), box((x, -0.32, 1.55), (1.2, 0.06, 2.5), "rock", tint=0.6, lift=0.0))
    for x in (-2.0, 2.0):
        made.add(box((x, -0.2, 1.8), (0.6, 0.7, 3.7), "sandstone", lift=-0.1))
    made.add(box((0, -0.25, 3.5), (4.7, 0.8, 0.65), "sandstone", lift=0.0))
    seal = tube([(0, -0.40, 1.75, 0.62), (0, -0.50, 1.75, 0.55)], "gold", 10, smooth=False, lift=0.05).add(tube([(0, -0.48, 1.75, 0.36), (0, -0.56, 1.75, 0.30), (0, -0.62, 1.75, 0)], "rune", 6, smooth=False, lift=0.25))
    return made.add(seal)


def chest():
    made = box((0, 0, 0.27), (0.95, 0.6, 0.5), "plank", lift=0.0).add(tube([(-0.475, 0, 0.52, 0.30, 0.24, 0.02), (0.475, 0, 0.52, 0.30, 0.24, 0.02)], "plank", 8, right=(0, 1, 0), smooth=False, lift=0.1))
    for x in (-0.40, 0.40, 0):
        made.add(box((x, 0, 0.28), (0.08, 0.64, 0.54), "gold", lift=0.0))
    return made.add(box((0, -0.33, 0.48), (0.17, 0.06, 0.2), "gold", lift=0.2))


EMBER, VIOLET, TEAL = colour("#f0a352"), colour("#8f84d8"), colour("#6fc4bc")
torch_, violet, teal = prop(torch(), "torch"), prop(crystals(2), "crystals"), prop(crystals(5, "rune"), "crystals of the pool")


for number, (cx, cz, r) in enumerate(ROOMS):
    for k in range(3 if r > 6 else 2):
        way = number * 1.3 + k * math.tau / 3
        x, z = cavern.wall_near(cx, cz, way)
        if math.dist((x, z), DOOR) < 2.5:   # not in front of the door
            x, z = cavern.wall_near(cx, cz, way - 0.35)
        if min(hall.far(x, z) for hall in HALLS) < 2.2:
            continue
        if number in (4, 6):
            land.put("prop_crystals", teal, x, z, k * 90, dice.uniform(0.8, 1.2), shade=0, block=0.75)
            LIGHTS.append((x, z, 4.5, TEAL))
        elif k == 2 or number == 2:
            land.put("prop_crystals", violet, x, z, k * 90, dice.uniform(0.8, 1.2), shade=0, block=0.75)
            LIGHTS.append((x, z, 4.5, VIOLET))
        else:
            land.put("prop_torch", torch_, x, z, 0, shade=0, block=0.35)
            LIGHTS.append((x, z, 5.5, EMBER))

column = prop(pillar(), "pillar")
for k in range(6):   # the great hall
    a = math.tau * (k + 0.5) / 6
    land.put("prop_pillar", column, 33 + 6.0 * math.sin(a), 37 + 6.0 * math.cos(a), math.degrees(a) + 180, shade=1.8, block=0.8)
land.put("prop_door", prop(door(), "sealed door"), *DOOR, 196, up=-0.1, shade=2.5)
land.blocks += [(DOOR[0] + k * 0.96, DOOR[1] - k * 0.28, 0.8) for k in (-2, -1, 0, 1, 2)]
LIGHTS.append((50, 57.5, 4.5, TEAL))
land.put("prop_chest", prop(chest(), "chest"), 18.5, 58.4, 190, shade=1.0, block=0.65)
barrel, crate = prop(building.barrel(), "barrel"), prop(building.crate(), "crate")
for x, z, data, name in ((14.8, 14.6, barrel, "barrel"), (15.7, 13.9, crate, "crate"), (7.0, 14.2, crate, "crate")):
    land.put("prop_" + name, data, x, z, x * 33, shade=0.8, block=0.5)
land.put("prop_fire", prop(building.campfire(), "campfire"), 11.5, 10.5, shade=0, block=0.75)
LIGHTS.append((11.5, 10.5, 5.0, EMBER))
spikes, bones, stones = [prop(stalagmites(s), f"stalagmites {s}") for s in (1, 2)], prop(remains(), "remains"), prop(plants.rocks(2, "cave", None), "rubble")
shroom = prop(plants.mushrooms(3, "rune"), "glowing mushrooms")
for name, kinds, count, block, low, high in (("rock_stalagmites", spikes, 22, 0.7, -1.6, -0.5), ("rock", [stones], 14, 0.9, -1.5, -0.5), ("prop_remains", [bones], 7, 0, -4, -1.2), ("grass_mushrooms", [shroom], 7, 0, -1.8, -0.6)):
    for _ in range(3000):
        x, z = dice.uniform(2, 62), dice.uniform(2, 62)
        if land.counts.get(name, 0) < count and low < rock(x, z) < high and pool(x, z) > 0.6 and land.is_free(x, z, 1.0) and min(way.far(x, z) for way in HALLS) > 1.5:
            land.put(name, dice.choice(kinds), x, z, dice.uniform(0, 360), dice.uniform(0.6, 1.2), shade=1.2 if block else 0, block=block)

HEIGHTS = []   # crystals on the top of the rock, out of reach, and where they do not hide the floor from the camera in the south-west
for _ in range(2000):
    x, z = dice.uniform(0, 64), dice.uniform(0, 64)
    if 0.9 < rock(x, z) < 2.0 and rock(x + 1.6, z + 1.6) > 1.0 and all(math.hypot(x - a, z - b) > 9 for a, b, *_ in HEIGHTS):
        HEIGHTS.append((x, z, 3.6, TEAL if x < 22 and z > 34 else VIOLET))
cavern.walls(dice, height, HEIGHTS, lambda number, light: crystals(number + 20, "rune" if light[3] == TEAL else "crystal").scale(0.9), lambda x, z: pool(x, z) > 0.3)

land.water(7, 35, 20, 46, LEVEL, 0.5, shown=lambda x, z: pool(x, z) < 1.6, shallow="#5fb0b4", deep="#0e2f4c")
lines_open = lambda x, z: rock(x, z) > 1.3
land.ground(skip=lines_open)
land.map("land/cave.txt", lambda x, z: rock(x, z) < -0.45 and pool(x, z) > 0.1 and 1 < x < 63 and 1 < z < 63)
build.save("land/cave.glb")
