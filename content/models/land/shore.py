"""The 3D background of the login: a road, a gate, and behind it a round terrace above the lake, where heroes are chosen.

Also makes the moving parts: the wings of the gate, the turntable and a pillar."""
import math
import os
import random
import sys

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "kit"))
import build
import building
import plants
from ground import Land, Way, colour, mix, ripple, smooth
from shape import Shape, ball, box, tube

TERRACE, GATE, LEVEL, ISLAND = (32.0, 30.0), 16.0, 9.0, (52.0, 104.0)
ROAD = Way((30, -60), (31, -20), (32, 2), (32, GATE), (32, 24))
dice = random.Random(11)


def ring(x, z):
    return math.hypot(x - TERRACE[0], z - TERRACE[1])


def paved(x, z):
    """Distance to the edge of the paving, below zero on the paving."""
    return min(ring(x, z) - 7.2, ROAD.far(x, z) - 1.9 + 0.3 * ripple(x, z, 2))


def lake(x, z):
    """Distance from the shore, below zero in the water."""
    return 41.5 + 3 * ripple(x, 7, 18, 3) - 0.012 * (x - 32) ** 2 * smooth(20, 60, abs(x - 32)) - z


def height(x, z):
    y = 10.6 + (0.35 * ripple(x, z, 15) + 1.4 * smooth(9, 26, abs(x - 32)) * (0.5 + ripple(x, z, 11, 2))) * smooth(0, 5, paved(x, z))
    bank = lake(x, z)
    return y + (LEVEL - 1.6 - y) * smooth(4.0, -3.5, bank)


GRASS, LUSH, DRY, SAND = colour("#7f9c4a"), colour("#5a7f42"), colour("#b8aa62"), colour("#d3b67f")
EARTH, STONE, WARM, MUD = colour("#b08a60"), colour("#b3a288"), colour("#d6bc90"), colour("#5f6a4a")


def paint(x, z):
    green = mix(mix(GRASS, LUSH, 0.5 + 1.3 * ripple(x, z, 8, 7)), DRY, smooth(0.1, 0.6, ripple(x, z, 11, 6)) * 0.7)
    return mix(mix(MUD, SAND, smooth(-1.5, 0.3, lake(x, z))), green, smooth(0.4, 2.6, lake(x, z)))


def earth(x, z):
    return mix(EARTH, SAND, 0.3 + 0.6 * ripple(x, z, 5, 4))


def stone(x, z):
    return mix(mix(STONE, WARM, 0.5 + ripple(x, z, 4, 3)), colour("#8f7468"), 0.7 * (1 - smooth(0.2, 0.6, abs(ring(x, z) - 5.6))))


def far_height(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    near = height(min(64, max(0, x)), min(64, max(0, z)))
    shore = near + 16 * smooth(8, 90, out) * (0.6 + 0.8 * ripple(x, z, 35, 1))
    wet = smooth(3, -6, lake(x, z)) * (1 - smooth(112, 150, z)) * (1 - smooth(95, 140, abs(x - 32)))
    hills = 10 + 30 * smooth(112, 200, z) * (0.75 + 0.8 * ripple(x, z, 44, 5)) + 12 * smooth(90, 170, abs(x - 32)) * (0.8 + 0.7 * ripple(x, z, 30, 8))
    y = (shore if z < 64 else hills) * (1 - wet) + (LEVEL - 2) * wet
    isle = math.hypot(x - ISLAND[0], (z - ISLAND[1]) * 1.3)
    return max(y, LEVEL - 2 + 4.2 * smooth(19, 9, isle))


def far_paint(x, z):
    out = max(-x, x - 64, -z, z - 64, 0)
    return mix(paint(x, min(z, 40)), mix(colour("#5f9456"), colour("#8fae58"), 0.5 + 1.2 * ripple(x, z, 22, 3)), smooth(4, 30, out))


build.start()
land = Land(height, paint, far_height, far_paint)
land.layers = [(lambda x, z: max(paved(x, z), 3 - z), stone, "paving"), (lambda x, z: paved(x, z) - 0.6 - 0.3 * ripple(x, z, 2, 5), earth, "earth")]
land.is_wild = lambda x, z: paved(x, z) > 4 and lake(x, z) > 3
prop = lambda shape, name: build.mesh(shape, name)

# the gate
tower, wall = prop(building.tower(), "tower"), prop(building.wall(), "wall")
land.put("prop_gate", prop(building.arch(7, inner=1.9, high=2.4), "gate"), 32, GATE, 0, up=-0.05)
for side in (-1, 1):
    land.put("prop_tower", tower, 32 + side * 4.1, GATE, 0, shade=2.4, block=1.5)
    for i in range(7):
        x = 32 + side * (7.4 + i * 4)
        land.put("prop_wall", wall, x, GATE, 0, up=-0.1, shade=2.2)
        land.blocks += [(x + k * 0.9, GATE, 0.6) for k in range(-2, 3)]

# the terrace: a stone railing above the water, lamps and flowers
post, rail = box((0, 0, 0.45), (0.34, 0.34, 1.0), "sandstone", 0.94).add(ball((0, 0, 1.08), 0.2, "rock", 8, 5)), box((0, 0, 0.78), (2.34, 0.2, 0.16), "sandstone", lift=0.1)
for k in (-0.8, -0.4, 0, 0.4, 0.8):
    rail.add(tube([(k, 0, 0, 0.09), (k, 0, 0.3, 0.12), (k, 0, 0.72, 0.07)], "sandstone", 7))
post, rail, lamp = prop(post, "post"), prop(rail, "rail"), prop(building.lamp_post(), "lamp")
for i in range(15):
    a = math.radians(-112 + i * 16)
    x, z = TERRACE[0] + 8.1 * math.sin(a), TERRACE[1] + 8.1 * math.cos(a)
    land.put("prop_post", post, x, z, math.degrees(a), shade=0.5, block=0.3)
    if i < 14:
        b = math.radians(-104 + i * 16)
        land.put("prop_rail", rail, TERRACE[0] + 8.05 * math.sin(b), TERRACE[1] + 8.05 * math.cos(b), math.degrees(b), size=(0.93, 1, 1), block=0.5)
for turn in (-52, 52, -128, 128):
    a = math.radians(turn)
    land.put("prop_lamp", lamp, TERRACE[0] + 7.3 * math.sin(a), TERRACE[1] + 7.3 * math.cos(a), turn + 90, shade=0.8, block=0.3)
land.put("prop_lamp", lamp, 29.2, 12.2, 0, shade=0.8, block=0.3)
land.put("prop_lamp", lamp, 34.8, 12.2, 180, shade=0.8, block=0.3)
for x, z, ramp in ((27.4, 24.2, "petal red"), (36.6, 24.2, "petal yellow"), (29.4, 14.6, "petal violet"), (34.6, 14.6, "petal white")):
    land.put("prop_planter", prop(building.planter(ramp), "planter " + ramp), x, z, 0, shade=1.0, block=0.6)

# the town on the other side of the lake
homes = [prop(building.house(seed=4, wide=7.2, deep=5.0, walls="cobble", cover="roof red", upper=True, porch=False), "home 1"),
         prop(building.house(seed=3, walls="plaster", cover="roof slate", gable="plank"), "home 2")]
for i, (dx, dz, turn) in enumerate(((-9, -3, 10), (-4, -6, -8), (3, -6, 4), (8, -2, -20), (-6, 3, 20), (5, 4, 0), (0, -1, 8))):
    x, z = ISLAND[0] + dx, ISLAND[1] + dz
    build.put(f"house_far_{i}", homes[i % 2], (-x, -z, far_height(x, z) - 0.2), turn, 1.0)
build.put("prop_far_tower", tower, (-ISLAND[0] - 1, -ISLAND[1] - 1, far_height(*ISLAND)), 0, 2.3)

# trees beside the road and at the shore
tree = lambda shape, name: build.mesh(shape, name, sharp=80)
oak, gold, birch, pine = tree(plants.oak(1), "oak 1"), tree(plants.oak(2, "gold leaf"), "oak gold"), tree(plants.birch(1), "birch 1"), tree(plants.pine(1), "pine 1")
for x, z, kind in ((25.0, 9.5, gold), (39.4, 9.0, birch), (22.0, 4.0, pine), (42.8, 4.6, oak), (18, 10, birch), (46.5, 11, pine), (19.5, 24, gold), (45.2, 24.5, oak), (16.0, 33, birch), (48.4, 34, pine),
                   (11, 28, pine), (54, 27, birch), (13, 20, oak), (52, 19, gold), (8, 36, oak), (57, 36, oak), (27, -4, birch), (37, -5, gold)):
    land.put("tree_" + kind.name.split()[0], kind, x, z, x * 37, dice.uniform(0.85, 1.1), shade=2.8, block=0.5)
bush, reed = tree(plants.bush(1), "bush 1"), prop(plants.reeds(1), "reeds")
for _ in range(400):
    x, z = dice.uniform(4, 60), dice.uniform(2, 40)
    if land.counts.get("tree_bush", 0) < 18 and paved(x, z) > 1.3 and land.is_free(x, z, 1.0) and lake(x, z) > 2:
        land.put("tree_bush", bush, x, z, x * 50, dice.uniform(0.7, 1.1), shade=1.5, block=0.55)
    elif land.counts.get("grass_reeds", 0) < 22 and -1.2 < lake(x, z) < 0.2 and abs(x - 32) > 9:
        land.put("grass_reeds", reed, x, z, x * 90, dice.uniform(0.7, 1.15))


def growth(x, z):
    edge, meadow = paved(x, z), ripple(x, z, 7, 11)
    if edge < 0.7 or lake(x, z) < 1.5 or dice.random() > 0.6 + 0.8 * meadow:
        return None
    if meadow > 0.05 and dice.random() < 0.35:
        return "grass", 0.3, ("petal white", "petal yellow", "petal violet", "petal red")[int(2 + 3.9 * ripple(x, z, 9, 12)) % 4]
    return "grass", 0.34 + 0.15 * meadow, None


land.grass(dice, 0.8, growth)
land.ground()
land.hills(92, 106, 122, 140, 162, 190)
land.water(-90, 34, 154, 150, LEVEL, 4.0)
land.far_trees(random.Random(5), 220)

# woods on the other shore, denser in the hollows
woods, chance = Shape(), random.Random(8)
for _ in range(2600):
    x, z = chance.uniform(-90, 154), 100 + 75 * chance.random() ** 1.3
    if far_height(x, z) > LEVEL + 0.7 and ripple(x, z, 26, 4) > chance.uniform(-0.1, 0.3) and math.hypot(x - ISLAND[0], z - ISLAND[1]) > 15:
        woods.add(plants.far_tree(chance, -x, -z, far_height(x, z) - 0.3, ramp="pine" if ripple(x, z, 18, 6) > -0.1 else None))
build.put("tree_far_shore", build.mesh(woods, "far shore", sharp=80))
build.save("land/shore.glb")

# a wing of the gate: the hinge is the origin, and it extends to the right
build.start()
wing = Shape()
for i in range(5):
    x = 0.19 + i * 0.375
    plank = box((x, 0, 1.2), (0.36, 0.11, 2.4), "plank", tint=dice.random(), lift=dice.uniform(-0.1, 0.06))
    for point in plank.points:
        if point.z > 1:   # cut to the shape of the arch
            point.z = 2.42 + math.sqrt(max(0, 1.9 ** 2 - (1.9 - point.x) ** 2))
    wing.add(plank)
for side in (-1, 1):
    for z in (0.45, 1.5, 2.55):
        wing.add(box((0.94, side * 0.08, z), (1.8, 0.07, 0.16), "black", lift=0.25), *(ball((x, side * 0.13, z), 0.05, "gold", 6, 4) for x in (0.2, 0.94, 1.68)))
    wing.add(tube([(1.62, side * 0.17, 1.2, 0.05), (1.62, side * 0.17, 1.02, 0.05)], "gold", 7))
build.put("wing", build.mesh(wing, "wing"))
build.save("land/gate_wing.glb")

# the turntable and a pillar, with darker stone than elsewhere, because it would be white in direct sunlight
def ring_of(low, high, ramp, up=0.115, sides=48):
    """A flat ring of inlaid stone."""
    band = Shape()
    for i in range(sides):
        a = math.tau * i / sides
        for r in (low, high):
            band.point((r * math.sin(a), r * math.cos(a), up))
    for i in range(sides):
        k, n = 2 * i, 2 * ((i + 1) % sides)
        band.face((n, n + 1, k + 1, k), ramp, False, dice.random())
    return band


build.start()
disc = tube([(0, 0, -0.2, 3.9), (0, 0, 0.07, 3.9), (0, 0, 0.1, 3.84)], "sandstone", 48, smooth=False, lift=-0.2)
disc.add(tube([(0, 0, 0.09, 1.3), (0, 0, 0.2, 1.2)], "rock", 24, smooth=False), tube([(0, 0, 0.2, 0.62), (0, 0, 0.34, 0.5)], "sandstone", 18, smooth=False), ball((0, 0, 0.34), (0.42, 0.42, 0.13), "dawn", 10, 7, lift=-0.15))
for low, high, ramp in ((1.5, 1.62, "rock"), (3.28, 3.4, "rock"), (1.62, 3.28, "plaster")):   # the pattern of a rising sun
    disc.add(ring_of(low, high, ramp).lift(-0.28 if ramp == "plaster" else 0))
for i in range(12):
    ray = Shape()
    for x, y in ((-0.34, -1.66), (0.34, -1.66), (0, -3.16 if i % 2 else -2.6)):
        ray.point((x, y, 0.125))
    ray.face((0, 2, 1), "dawn" if i % 2 else "wine cloth", False, 0.4)
    disc.add(ray.turn(z=15 + i * 30))
for i in range(24):
    disc.add(box((0, -3.62, 0.1), (0.5 if i % 2 else 0.16, 0.13, 0.05), "gold" if i % 4 == 0 else "rock", lift=0.15).turn(z=i * 15))
build.put("turntable", build.mesh(disc, "turntable", floor=False))
build.save("land/turntable.glb")

build.start()
pillar = tube([(0, 0, 0, 0.86), (0, 0, 0.1, 0.86), (0, 0, 0.14, 0.76), (0, 0, 0.3, 0.72), (0, 0, 0.34, 0.8), (0, 0, 0.42, 0.8)], "sandstone", 24, smooth=False, lift=-0.15)
pillar.add(tube([(0, 0, 0.415, 0.66), (0, 0, 0.43, 0.66)], "rock", 24, smooth=False))
for i in range(12):
    pillar.add(ball((0, -0.745, 0.22), (0.045, 0.03, 0.045), "gold", 6, 4).turn(z=i * 30))
build.put("pillar", build.mesh(pillar, "pillar", floor=False))
build.save("land/pillar.glb")
