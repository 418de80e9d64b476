"""Clips with hand-made keys: idle gestures, attacks and spells. Times are in seconds, channels as in motion.py.

An attack has three parts: the body turns away, the hips start the movement, arm and blade come last and swing out."""
from motion import between, hang, sided, spread


def pose(base, **changes):
    return {**spread(base), **{k: v for k, v in spread(changes).items()}}


# The weapon points forward and up, clear of the ground. For blades and staffs.
CARRY = (.14, .60, .66)

RELAXED = {'foot_l': (.01, 0, .03), 'foot_r': (.02, 0, -.05), 'sole_l': (0, 10, 0), 'sole_r': (0, 24, 0), 'knee_l': 5,
           'knee_r': 14, 'fist': .55, 'hips': (.020, -.012, 0), 'hips_turn': (0, -4, 2.2), 'spine': (1, 2, -2.2),
           'chest': (-1, 2, -1), 'look': (1, 2, 0), **sided(hang(0, 14, 36, 16), '_l'), **sided(hang(-8, 17, 54, 12), '_r'),
           'blade_l': CARRY, 'blade_r': CARRY, 'shrug': 0}

# Out of combat: the weapon leans on the shoulder and does not point at anyone.
EASE = {'hand_r': (.20, -.50, .46), 'elbow_r': (.8, -.3, -.6), 'blade_r': (.10, .88, -.46), 'fist_r': 1}

# Combat stance: left foot in front, knees bent, the right hand forward.
FIGHT = {'foot_l': (.05, 0, .20), 'foot_r': (.07, 0, -.21), 'sole_l': (0, 6, 0), 'sole_r': (0, 42, 0), 'knee_l': 10,
         'knee_r': 8, 'fist': 1, 'hips': (0, -.085, 0), 'hips_turn': (5, -26, 0), 'spine': (5, 6, 0), 'chest': (5, 8, 0),
         'look': (2, 2, 0), 'hand_r': (.16, -.42, .52), 'elbow_r': (.7, -.6, -.5), 'blade_r': (-.25, .80, .62),
         'hand_l': (.06, -.34, .58), 'elbow_l': (.7, -.7, -.2), 'blade_l': (-.3, .9, .2), 'shrug': 2}

HERS = {**FIGHT, 'foot_l': (.0, 0, .17), 'foot_r': (.03, 0, -.20), 'knee_l': 4, 'knee_r': 4, 'hips': (0, -.060, -.01),
        'hips_turn': (3, -36, -2), 'spine': (2, 10, 2), 'chest': (0, 12, 0), 'sole_l': (0, 2, 0), 'sole_r': (14, 40, 0),
        'hand_r': (.30, -.52, .36), 'blade_r': (-.15, .55, .85), 'hand_l': (.20, -.06, .70), 'elbow_l': (.7, -.7, -.2)}


def stand(calm, breath, length=2.8):
    return between([(0, calm), (length * .45, breath), (length, calm)], length, loop=True)


def man_stand():
    calm = pose(RELAXED, **EASE)
    breath = pose(calm, hips=(.026, -.017, .002), hips_turn=(0, -4, 2.6), spine=(0, 2, -2.4), chest=(-3.5, 3, -1.4), look=(-.5, -1, 0), shrug=2.5,
                  **sided(hang(1, 16, 38, 16), '_l'))
    return stand(calm, breath)


# The weight on one leg, the left hand on the hip.
HIP = {**RELAXED, 'hips': (.042, -.014, .004), 'hips_turn': (0, 6, 5.5), 'spine': (0, -4, -5), 'chest': (-2, -4, -2.5),
       'look': (0, 2, 3), 'foot_l': (-.025, 0, .0), 'foot_r': (.045, 0, .07), 'sole_l': (0, 10, 0), 'sole_r': (0, 20, 0),
       'knee_l': 2, 'knee_r': 6, 'hand_l': (.09, -.64, .0), 'elbow_l': (1, 0, -.45), 'blade_l': (.2, .4, .5), 'fist_l': .5,
       **sided(hang(-6, 14, 50, 6), '_r')}


def woman_stand():
    calm = pose(HIP, **EASE)
    breath = pose(calm, hips=(.046, -.019, .005), chest=(-5, -3, -2.5), look=(-1, -1, 4), shrug=2.5, hips_turn=(0, 6, 6.2))
    return stand(calm, breath, 2.6)


def man_show():
    """For the character window: chest out, fists at the hips, then a look into the distance."""
    proud = pose(RELAXED, foot_l=(.06, 0, .02), foot_r=(.07, 0, -.03), hips=(0, -.012, 0), hips_turn=(0, 0, 0),
                 spine=(-2, 0, 0), chest=(-5, 0, 0), look=(-2, 0, 0), hand=(.03, -.66, .02), elbow=(1, 0, -.45),
                 blade=(.2, .4, .5), fist=.9, shrug=1)
    return between([
        (0, proud),
        (.9, pose(proud, chest=(-8, 3, 0), look=(-4, 16, 0), shrug=4, hips=(.010, -.016, 0))),
        (1.7, pose(proud, chest=(-5, -2, 0), look=(-3, 12, 0))),
        (2.4, pose(proud, chest=(-8, -2, 0), look=(-2, -6, 0), shrug=4, hips=(-.008, -.016, 0))),
        (3.0, proud)
    ], 3.0, loop=True)


def woman_show():
    """For the character window: she sways and plays with the end of her hair."""
    play = pose(HIP, hand_r=(-.12, .34, .40), elbow_r=(.7, -1, .1), blade_r=(-.3, .9, .1), fist_r=.6, look=(3, -6, -7))
    return between([
        (0, play),
        (.8, pose(play, hand_r=(-.06, .14, .46), look=(5, -10, -9), chest=(-4, -6, -3))),
        (1.5, pose(play, hips=(.030, -.016, .004), look=(0, 4, -3), hand_r=(-.12, .32, .41), chest=(-4, 0, -2))),
        (2.2, pose(play, look=(-2, 8, 2), hand_r=(-.06, .14, .46))),
        (3.0, play)
    ], 3.0, loop=True)


def ready(base):
    low = pose(base, hips=tuple(a + b for a, b in zip(base['hips'], (.006, -.030, .012))),
               chest=(base['chest'][0] + 3, base['chest'][1], 0),
               hand_r=tuple(a + b for a, b in zip(base['hand_r'], (.02, -.05, .02))),
               hand_l=tuple(a + b for a, b in zip(base['hand_l'], (0, -.04, -.02))))
    return between([(0, base), (.55, low), (1.2, base)], 1.2, loop=True)


# Riding pose: the feet hang beside the mount, the left hand holds the reins.
RIDE = {'foot': (.25, .30, .06), 'sole': (-6, 14, 0), 'knee': 34, 'hips': (0, 0, 0), 'hips_turn': (2, 0, 0), 'spine': (2, 0, 0), 'chest': (0, 0, 0), 'look': (2, 0, 0), 'shrug': 0,
        'hand_l': (-.28, -.55, .58), 'elbow_l': (.7, -.5, -.5), 'blade_l': (-.3, .5, .6), 'fist': 1, **sided(hang(4, 22, 52, 14), '_r'), 'blade_r': (.30, .45, -.70)}


def ride_stand():
    return stand(RIDE, pose(RIDE, chest=(-4, 3, 0), look=(-1, 9, 0), hips=(0, -.008, 0), shrug=2.5))


def ride_run():
    """Moves up and down with the mount, with a short delay."""
    low = pose(RIDE, hips=(0, -.015, .02), hips_turn=(14, 0, 0), spine=(10, 0, 0), chest=(8, 0, 0), look=(4, 0, 0), hand_l=(-.24, -.48, .68), foot=(.25, .32, -.04))
    high = pose(low, hips=(0, .060, .03), spine=(4, 0, 0), chest=(2, 0, 0), hand_l=(-.24, -.56, .62), shrug=5)
    return between([(0, low), (.20, high), (.46, low)], .46, loop=True)


def hit(base):
    return between([
        (0, base),
        (.09, pose(base, hips=(0, -.10, -.14), hips_turn=(-12, -12, 0), spine=(-16, 8, 6), chest=(-20, 14, 8), look=(20, 14, 8),
                   hand_r=(.62, -.30, .30), hand_l=(.66, -.05, .40), elbow=(.9, -.4, -.3), shrug=14, foot_l=(.05, .03, .14),
                   sole_l=(-10, 8, 0))),
        (.23, pose(base, hips=(0, -.14, -.08), spine=(6, 4, 0), chest=(12, 6, 0), look=(10, 4, 0), foot_l=(.05, 0, .12))),
        (.45, base)
    ], .45, start=base)


def die(base):
    lying = {'hips': (.02, -.815, -.42), 'hips_turn': (-88, 12, -4), 'spine': (4, 0, 0), 'chest': (7, 0, 3),
             'look': (17, 20, 4), 'free': 1, 'foot_l': (.12, 0, .41), 'sole_l': (-52, 34, 0), 'knee_l': 34,
             'foot_r': (.06, 0, .46), 'sole_r': (-66, 26, 0), 'knee_r': 20, 'hand_r': (.72, -.50, -.10),
             'elbow_r': (.6, .5, -.5), 'hand_l': (.70, .28, -.12), 'elbow_l': (.7, -.5, -.4), 'fist': .3, 'blade': (0, 0, 0),
             'shrug': 0}
    return between([
        (0, pose(base, free=0)),
        (.16, pose(base, hips=(0, -.07, -.10), hips_turn=(-8, -10, 0), spine=(-16, 6, 0), chest=(-18, 8, 4), look=(-20, 8, 6),
                   free=.3, hand_r=(.55, -.25, .35), hand_l=(.60, -.10, .30), blade=(0, .01, 0), shrug=14)),
        (.48, {'hips': (.03, -.34, -.12), 'hips_turn': (6, 4, 4), 'spine': (16, 2, 0), 'chest': (16, 4, 0), 'look': (34, 8, 8),
               'free': .2, 'foot_l': (.09, 0, .20), 'foot_r': (.07, 0, .02), 'knee_l': 18, 'knee_r': 18, 'sole_r': (24, 34, 0),
               'hand_r': (.30, -.80, .25), 'hand_l': (.30, -.78, .25), 'fist': .4, 'shrug': 0}),
        (.86, {'hips': (.03, -.76, -.34), 'hips_turn': (-42, 9, 2), 'spine': (-2, 2, 0), 'chest': (4, 2, 2),
               'look': (10, 10, 4), 'free': .8, 'hand_r': (.62, -.55, .20), 'hand_l': (.70, -.05, .25), 'foot_r': (.06, 0, .34),
               'sole_r': (-35, 32, 0)}),
        (1.08, lying),
        (1.18, pose(lying, hips=(.02, -.795, -.42), chest=(11, 0, 3), look=(22, 20, 4))),
        (1.32, lying), (1.6, lying)
    ], 1.6, start=base)


def born(base):
    """Rises from one knee, looks up, is ready."""
    kneel = {'hips': (0, -.47, -.06), 'hips_turn': (14, 0, 0), 'spine': (14, 0, 0), 'chest': (12, 0, 0), 'look': (48, 0, 0),
             'free': 0, 'foot_l': (.05, 0, .26), 'foot_r': (.03, 0, -.26), 'sole_l': (0, 6, 0), 'sole_r': (52, 10, 0),
             'knee_l': 14, 'knee_r': 14, 'hand_r': (.10, -.88, .42), 'hand_l': (-.05, -.48, .62), 'elbow': (.8, .1, -.4),
             'fist': 1, 'blade': (0, 0, 0), 'shrug': 0}
    return between([
        (0, kneel),
        (.25, pose(kneel, look=(40, 0, 0))),
        (.50, pose(kneel, look=(-4, 0, 0), hips=(0, -.44, -.05))),
        (.85, pose(RELAXED, hips=(0, -.01, 0), chest=(-12, 0, 0), look=(-8, 0, 0), hand=(.62, -.62, -.12), elbow=(.5, -.2, -.9),
                   foot_r=(.05, 0, -.06), foot_l=(.05, 0, .06), blade=(.4, -.3, .6))),
        (1.3, pose(RELAXED))
    ], 1.3, start=kneel)


def man_relax():
    """Looks around and scratches his head."""
    scratch = pose(RELAXED, hand_r=(.02, .62, -.10), elbow_r=(1, .2, .3), blade_r=(0, 0, 0), fist_r=.7, look=(10, 10, -8),
                   chest=(-3, 4, 3), hips=(.034, -.016, 0), shrug_r=6)
    return between([
        (0, RELAXED),
        (.45, pose(RELAXED, look=(0, 26, 0), chest=(-2, 8, 0))),
        (.95, pose(RELAXED, look=(0, -20, 0), chest=(-2, -6, 0))),
        (1.45, scratch),
        (1.65, pose(scratch, hand_r=(.06, .56, -.10))),
        (1.85, pose(scratch, look=(12, 12, -8))),
        (2.05, pose(scratch, hand_r=(.06, .56, -.10))),
        (2.25, scratch),
        (2.85, pose(RELAXED, chest=(-4, 2, 0))),
        (3.2, RELAXED)
    ], 3.2, start=RELAXED)


def woman_relax():
    """Stretches both arms over her head, then shakes her hair out."""
    high = pose(HIP, hips=(0, .0, .01), hips_turn=(0, 0, 0), spine=(-6, 0, 0), chest=(-12, 0, 0), look=(-14, 0, 0),
                hand=(.22, .95, .04), elbow=(1, 0, .1), blade=(0, 0, 0), fist=.8, shrug=10, foot_l=(0, 0, .02),
                foot_r=(.02, 0, -.02), sole_l=(14, 8, 0), sole_r=(14, 12, 0))
    return between([
        (0, HIP),
        (.35, pose(HIP, hips=(.01, -.04, 0), hand=(.62, -.15, .45), elbow=(.7, -.8, -.3), blade=(0, 0, 0), chest=(6, 0, 0))),
        (.95, high),
        (1.45, pose(high, chest=(-14, 0, 8), spine=(-6, 0, 5), look=(-10, 0, 8))),
        (2.0, pose(HIP, look=(8, 22, 4), chest=(2, 4, 0), hand_l=(.30, -.75, .10))),
        (2.2, pose(HIP, look=(2, -24, -4))),
        (2.45, pose(HIP, look=(0, 8, 4))),
        (3.0, HIP)
    ], 3.0, start=HIP)


def man_greet():
    """Fist into palm before the chest, and a bow."""
    meet = pose(RELAXED, foot_l=(0, 0, 0), foot_r=(0, 0, 0), hips=(0, -.008, 0), hips_turn=(0, 0, 0), spine=(0, 0, 0),
                chest=(0, 0, 0), look=(0, 0, 0), hand_r=(-.37, -.16, .60), hand_l=(-.37, -.13, .68), elbow=(1, -.35, -.1),
                blade_r=(0, 1, 0), blade_l=(0, 1, .1), fist_r=1, fist_l=.25)
    bow = pose(meet, hips=(0, -.014, -.06), hips_turn=(18, 0, 0), spine=(12, 0, 0), chest=(10, 0, 0), look=(34, 0, 0))
    return between([
        (0, RELAXED), (.45, meet), (.60, meet), (1.0, bow), (1.3, bow), (1.75, meet), (2.2, RELAXED)
    ], 2.2, start=RELAXED)


def woman_greet():
    """A curtsy: one foot behind, the right hand at the heart, the left one holding the skirt."""
    start = pose(HIP, hips=(0, -.01, 0), hips_turn=(0, 0, 0), spine=(0, 0, 0), chest=(0, 0, 0), look=(0, 0, 0),
                 hand_r=(-.20, -.30, .44), elbow_r=(1, -.5, -.1), blade_r=(-.6, .8, 0), fist_r=.1, hand_l=(.42, -.72, .10),
                 elbow_l=(.6, .1, -.8), blade_l=(0, 0, 0))
    deep = pose(start, hips=(0, -.13, -.03), hips_turn=(10, 0, 0), spine=(8, 0, 0), chest=(8, 0, 0), look=(24, 0, 8),
                foot_l=(0, 0, .06), foot_r=(-.16, 0, -.22), sole_r=(40, 8, 0), hand_l=(.62, -.58, .10), knee_l=14, knee_r=14)
    return between([(0, HIP), (.45, start), (.95, deep), (1.3, deep), (1.7, start), (2.2, HIP)], 2.2, start=HIP)


def cheer(base, spread_arms=.0):
    """Two leaps with the fist in the air."""
    crouch = pose(base, hips=(0, -.16, -.02), hips_turn=(8, 0, 0), spine=(10, 0, 0), chest=(8, 0, 0), look=(4, 0, 0),
                  hand=(.15, -.55, .40), elbow=(.8, -.3, -.6), fist=1, blade=(0, 0, 0), foot_l=(.03, 0, .03),
                  foot_r=(.03, 0, -.03))
    leap = pose(crouch, hips=(0, .20, 0), hips_turn=(-2, 0, 0), spine=(-6, 0, 0), chest=(-12, 0, 0), look=(-16, 0, 0),
                hand_r=(.42, .89, .10), hand_l=(.62 + spread_arms, .62, .20), elbow=(.8, -.4, -.4), blade=(.2, .9, .2),
                foot_l=(.04, .20, -.06), foot_r=(.04, .16, .08), sole_l=(38, 6, 0), sole_r=(30, 10, 0), shrug=14)
    land = pose(crouch, hips=(0, -.12, 0), hand=(.42, -.10, .42), elbow=(.7, -.9, -.2), chest=(0, 0, 0), look=(-4, 0, 0),
                blade=(.1, .9, .2))
    return between([
        (0, base), (.25, crouch), (.48, leap), (.70, land),
        (.94, pose(leap, hand_l=(.42, .89, .10), hand_r=(.62, .62, .20))),
        (1.16, land),
        (1.45, pose(base, hips=(0, -.03, 0), hand_r=(.40, .86, .15), elbow_r=(.8, -.4, -.4), blade_r=(.2, .9, .2),
                    look=(-6, 0, 0))),
        (1.9, base)
    ], 1.9, start=base)


def wave(base):
    """The free hand high beside the head, three times to and fro."""
    high = pose(base, hand_l=(.46, .72, .16), elbow_l=(.8, -.5, -.3), blade_l=(.1, 1, .1), fist_l=.05, look=(-4, 4, 0), chest=(-4, 4, -2), shrug_l=8)
    inward = pose(high, hand_l=(.14, .80, .22), chest=(-4, 2, 1))
    return between([(0, base), (.35, high), (.55, inward), (.78, high), (1.0, inward), (1.22, high), (1.44, inward), (1.66, high), (2.1, base)], 2.1, start=base)


def clap(base):
    """Five claps before the chest."""
    apart = pose(base, hand_r=(-.05, -.22, .62), hand_l=(-.05, -.18, .66), elbow=(1, -.5, -.1), blade_r=(.5, .8, .3), blade_l=(.3, 1, .2), fist_l=.05,
                 chest=(-3, 0, 0), look=(-2, 0, 0))
    together = pose(apart, hand_r=(-.35, -.18, .60), hand_l=(-.35, -.14, .66), blade_r=(0, 1, .2), shrug=3)
    claps = [(.40 + .30 * i, apart) for i in range(5)] + [(.54 + .30 * i, together) for i in range(5)]
    return between([(0, base), *sorted(claps, key=lambda key: key[0]), (1.95, apart), (2.4, base)], 2.4, start=base)


def sit(base):
    """Down onto the grass, and a look around with the arms around the knees. There the figure stays."""
    crouch = pose(base, hips=(0, -.42, -.10), hips_turn=(22, 0, 0), spine=(14, 0, 0), chest=(8, 0, 0), look=(14, 0, 0), foot=(.04, 0, .10), sole=(0, 8, 0), knee=12,
                  hand_l=(.20, -.70, .40), hand_r=(.30, -.50, .45))
    calm = pose(crouch, hips=(0, -.72, -.26), hips_turn=(-8, 0, 0), spine=(8, 0, 0), chest=(8, 0, 0), look=(0, 0, 0), foot=(.05, 0, .26), knee=8,
                hand_l=(-.10, -.42, .74), hand_r=(.10, -.44, .74), elbow=(.9, -.4, -.2), blade_r=(.75, .55, .35), fist_l=.4, shrug=0)
    breath = pose(calm, chest=(4, 0, 0), look=(-6, 14, 0), shrug=2)
    return between([(0, base), (.5, crouch), (1.0, calm), (2.6, breath), (4.2, calm), (5.8, pose(breath, look=(-4, -16, 0))), (7.4, calm)], 7.4, start=base)


def collect():
    """Kneeling at a plant or a stone, both hands busy near the ground."""
    kneel = {'hips': (0, -.50, -.10), 'hips_turn': (20, 0, 0), 'spine': (18, 0, 0), 'chest': (14, 0, 0), 'look': (42, 0, 0),
             'foot_l': (.06, 0, .22), 'foot_r': (.03, 0, -.30), 'sole_l': (0, 8, 0), 'sole_r': (54, 8, 0), 'knee_l': 16,
             'knee_r': 10, 'hand_r': (-.12, -.62, .66), 'hand_l': (-.16, -.58, .70), 'elbow': (.9, .1, -.2), 'blade': (0, 0, 0),
             'fist': .6, 'shrug': 0}
    return between([
        (0, kneel),
        (.35, pose(kneel, hand_r=(-.04, -.66, .56), hand_l=(-.20, -.64, .66), spine=(21, 3, 0), fist_r=1, look=(46, -3, 0))),
        (.60, pose(kneel, hand_r=(.0, -.46, .60), spine=(15, -3, 0), fist_r=1)),
        (.95, pose(kneel, hand_l=(-.06, -.66, .56), hand_r=(-.20, -.64, .66), spine=(21, -3, 0), fist_l=1, look=(46, 4, 0))),
        (1.2, pose(kneel, hand_l=(0, -.46, .60), spine=(15, 3, 0), fist_l=1)),
        (1.6, kneel)
    ], 1.6, loop=True)


def slash(base):
    """A sword attack from the right shoulder down to the left, with the weight on the front foot."""
    back = pose(base, hips=(-.02, -.08, -.07), hips_turn=(-2, -44, 0), spine=(-4, -10, 0), chest=(-6, -20, 0), look=(0, 6, 0),
                hand_r=(.42, .50, -.10), elbow_r=(1, .1, -.2), blade_r=(.35, .55, -.75), hand_l=(.70, -.02, .46),
                elbow_l=(.2, -1, -.2), foot_l=(.05, .05, .16), sole_l=(-8, 6, 0), shrug_r=8)
    strike = pose(base, hips=(.02, -.15, .14), hips_turn=(10, 10, 0), spine=(10, 14, 0), chest=(12, 20, 0), look=(8, 0, 0),
                  hand_r=(-.12, -.10, .92), elbow_r=(.9, -.5, .1), blade_r=(.10, .25, 1), hand_l=(.40, -.45, -.05),
                  elbow_l=(.6, -.1, -.9), foot_l=(.06, 0, .34), sole_r=(30, 34, 0))
    through = pose(strike, hips=(.03, -.17, .15), hips_turn=(12, 24, 0), chest=(14, 26, 0), hand_r=(-.55, -.62, .45),
                   elbow_r=(.9, -.2, .5), blade_r=(-.85, -.45, .25), hand_l=(.50, -.50, -.20), sole_r=(40, 30, 0))
    return between([
        (0, base), (.20, back), (.25, back), (.36, strike), (.44, through), (.56, through), (.80, base)
    ], .80, start=base)


def fire_ball(base):
    """The staff gathers fire behind the head and hurls it forward."""
    back = pose(base, hips=(0, -.06, -.10), hips_turn=(-4, -50, 0), spine=(-6, -8, 0), chest=(-8, -14, 0), look=(-2, 6, 0),
                hand_r=(.50, .32, .02), elbow_r=(1, -.2, -.3), blade_r=(.25, .95, -.30), hand_l=(.78, .08, .48),
                elbow_l=(.2, -1, -.2), fist_l=.1, blade_l=(0, 1, 0), foot_l=(.05, .04, .18), shrug_r=6)
    throw = pose(base, hips=(.01, -.14, .13), hips_turn=(8, 6, 0), spine=(10, 12, 0), chest=(10, 14, 0), look=(4, 0, 0),
                 hand_r=(-.06, .04, .96), elbow_r=(.9, -.6, 0), blade_r=(-.05, .42, 1), hand_l=(.52, -.40, -.10),
                 elbow_l=(.6, -.1, -.9), fist_l=.5, foot_l=(.06, 0, .32), sole_r=(30, 34, 0))
    return between([
        (0, base), (.28, back),
        (.38, pose(back, hand_r=(.52, .38, -.02), look=(-3, 6, 0))),
        (.50, throw),
        (.66, pose(throw, hand_r=(-.08, -.04, .97), hips=(.01, -.15, .14), blade_r=(-.05, .30, 1))),
        (.92, base)
    ], .92, start=base)


def talisman(base):
    """Throws a paper talisman with the back of the hand."""
    back = pose(base, hips=(.02, -.11, -.03), hips_turn=(4, 16, 0), spine=(4, 12, 0), chest=(6, 18, 0), look=(2, -2, 0),
                hand_r=(-.62, .02, .42), elbow_r=(.9, .2, .6), blade_r=(-.8, .6, -.1), hand_l=(.25, -.50, .25),
                elbow_l=(.7, -.3, -.7))
    flick = pose(base, hips=(-.02, -.13, .10), hips_turn=(6, -34, 0), spine=(6, -12, 0), chest=(4, -18, 0), look=(2, 0, 0),
                 hand_r=(-.42, .08, .88), elbow_r=(.7, -.7, .2), blade_r=(.10, .30, .95), hand_l=(.20, -.10, -.30),
                 elbow_l=(.9, -.2, -.6), foot_l=(.05, 0, .30), sole_r=(26, 38, 0))
    return between([
        (0, base), (.15, back), (.19, back), (.28, flick),
        (.40, pose(flick, hand_r=(-.22, .05, .94), blade_r=(.55, .10, .8))),
        (.62, base)
    ], .62, start=base)


def shot(base):
    """Turns sideways to the target, draws the string to the cheek and releases it."""
    aim = {'foot_l': (.08, 0, .22), 'foot_r': (.08, 0, -.22), 'sole_l': (0, -10, 0), 'sole_r': (0, 66, 0), 'hips': (0, -.06, 0),
           'hips_turn': (0, -56, 0), 'spine': (0, -10, 0), 'chest': (0, -12, 0), 'look': (0, -4, 0), 'hand_l': (.98, .06, .20),
           'elbow_l': (0, -1, -.3), 'blade_l': (.12, 1, .05), 'fist': 1, 'hand_r': (-.70, .04, .62), 'elbow_r': (.9, .3, .2),
           'blade_r': (0, .9, .3), 'knee_l': 4, 'knee_r': 4, 'shrug': 2}
    drawn = pose(aim, hand_r=(-.02, .17, .30), elbow_r=(1, .25, -.25), chest=(-2, -16, 0), hips=(0, -.065, -.02), shrug_r=5)
    loose = pose(drawn, hand_r=(.42, .20, .02), elbow_r=(.8, .1, -.8), fist_r=.2, chest=(-4, -22, 0), blade_l=(.12, .85, .50))
    return between([
        (0, base), (.22, aim), (.50, drawn), (.60, drawn), (.66, loose),
        (.78, pose(loose, blade_l=(.12, .95, .25))),
        (1.0, base)
    ], 1.0, start=base)


def whirl(base):
    """A full turn with the blade horizontal."""
    wind = pose(base, hips=(0, -.14, 0), hips_turn=(6, -30, 0), spine=(6, -14, 0), chest=(4, -22, 0), hand_r=(.62, -.10, .10),
                elbow_r=(.5, -.3, -.8), blade_r=(.9, .1, -.4), hand_l=(-.1, -.15, .65), free=.6, spin=0)
    open_arms = pose(base, foot_l=(.05, .02, .10), foot_r=(.05, .02, -.10), sole_l=(30, 6, 0), sole_r=(30, 20, 0),
                     hips=(0, -.04, 0), hips_turn=(4, 0, 0), spine=(2, 8, 0), chest=(0, 10, 0), look=(0, 16, 0), free=.6,
                     hand_r=(.92, -.06, .30), elbow_r=(.2, -.6, -.7), blade_r=(.95, .05, .35), hand_l=(.88, .02, .05),
                     elbow_l=(.2, -.6, -.7), blade_l=(0, 0, 0), fist_l=.3)
    return between([
        (0, pose(base, spin=0, free=0)),
        (.20, pose(wind, spin=-14)),
        (.38, pose(open_arms, spin=130)),
        (.54, pose(open_arms, spin=300)),
        (.66, pose(base, hips=(0, -.16, 0), spin=360, free=0, hand_r=(-.30, -.20, .75), blade_r=(-.9, .05, .4),
                   hand_l=(.60, -.30, -.20), chest=(8, 20, 0))),
        (.95, pose(base, spin=360, free=0))
    ], .95, start=base)


def smash(base):
    """A leap, the blade high over the head with both hands, and down into a deep crouch."""
    crouch = pose(base, hips=(0, -.22, -.03), hips_turn=(12, -14, 0), spine=(12, 4, 0), chest=(10, 4, 0),
                  hand_r=(.05, -.60, .45), hand_l=(-.20, -.58, .50), blade_r=(-.2, .1, 1))
    high = pose(base, hips=(0, .24, .04), hips_turn=(-8, 0, 0), spine=(-12, 0, 0), chest=(-16, 0, 0), look=(8, 0, 0),
                hand_r=(-.34, .88, -.02), hand_l=(-.40, .84, -.05), elbow=(1, .1, .35), blade_r=(-.05, .30, -1),
                blade_l=(0, 0, 0), shrug=10, foot_l=(.05, .30, .02), foot_r=(.05, .22, -.16), sole_l=(30, 6, 0),
                sole_r=(52, 14, 0))
    down = pose(base, hips=(0, -.30, .06), hips_turn=(20, 0, 0), spine=(18, 0, 0), chest=(14, 0, 0), look=(16, 0, 0),
                hand_r=(-.36, -.40, .80), hand_l=(-.44, -.50, .72), elbow=(1, .1, 0), blade_r=(-.05, -.18, 1),
                blade_l=(0, 0, 0), foot_l=(.08, 0, .34), foot_r=(.08, 0, -.22), sole_l=(0, 8, 0), sole_r=(42, 24, 0), knee_l=18,
                knee_r=16)
    return between([
        (0, base), (.18, crouch), (.40, high), (.46, high), (.56, down),
        (.74, pose(down, hips=(0, -.28, .05))),
        (1.0, base)
    ], 1.0, start=base)


def thrust(base):
    """A thrust with back foot, hip, shoulder and blade in one line."""
    back = pose(base, hips=(0, -.12, -.13), hips_turn=(0, -52, 0), spine=(0, -6, 0), chest=(-2, -14, 0), look=(2, 4, 0),
                hand_r=(.40, -.30, -.10), elbow_r=(.7, .2, -.9), blade_r=(.05, .05, 1), hand_l=(.76, .02, .46),
                elbow_l=(.2, -1, -.2))
    lunge = pose(base, hips=(0, -.26, .26), hips_turn=(14, 12, 0), spine=(10, 12, 0), chest=(8, 18, 0), look=(4, 0, 0),
                 hand_r=(-.18, .06, .98), elbow_r=(.6, -.8, 0), blade_r=(0, .02, 1), hand_l=(.55, -.25, -.45),
                 elbow_l=(.5, .1, -.9), foot_l=(.06, 0, .62), foot_r=(.07, 0, -.25), sole_r=(44, 34, 0), knee_l=8)
    step = pose(back, hips=(0, -.15, .06), foot_l=(.05, .10, .36), sole_l=(-14, 6, 0), hand_r=(.25, -.25, .25))
    return between([
        (0, base), (.20, back), (.27, step), (.36, lunge),
        (.54, pose(lunge, hips=(0, -.27, .27))),
        (.80, base)
    ], .80, start=base)


def cast(base):
    """Gathers power at the hip and releases it through both palms."""
    gather = pose(base, hips=(-.02, -.13, -.08), hips_turn=(4, -46, 0), spine=(4, -8, 0), chest=(6, -12, 0), look=(2, 6, 0),
                  hand_r=(.0, -.62, .32), hand_l=(-.62, -.50, .42), elbow=(1, 0, -.4), fist=.45, blade_r=(0, .6, .7),
                  blade_l=(0, 0, 0))
    push = pose(base, hips=(0, -.16, .14), hips_turn=(10, -4, 0), spine=(8, 2, 0), chest=(6, 2, 0), look=(2, 0, 0),
                hand_r=(.42, .12, .78), hand_l=(-.34, .06, .94), elbow=(1, -.5, 0), wrist_l=(-62, 0, 0), fist_l=.05,
                blade_r=(.12, .9, .30), blade_l=(0, 0, 0), foot_l=(.06, 0, .34), sole_r=(28, 34, 0))
    return between([
        (0, base), (.28, gather),
        (.42, pose(gather, hips=(-.02, -.15, -.09))),
        (.54, push),
        (.74, pose(push, hips=(0, -.165, .15))),
        (1.0, base)
    ], 1.0, start=base)


def summon(base):
    """Both arms rise, the face turned to the sky."""
    low = pose(base, foot_l=(.05, 0, .06), foot_r=(.06, 0, -.06), hips=(0, -.14, 0), hips_turn=(8, 0, 0), spine=(12, 0, 0),
               chest=(10, 0, 0), look=(22, 0, 0), hand=(-.20, -.72, .42), elbow=(1, .1, -.3), fist=.4, blade_r=(0, .4, .7),
               blade_l=(0, 0, 0))
    high = pose(low, hips=(0, .0, .02), hips_turn=(-3, 0, 0), spine=(-8, 0, 0), chest=(-14, 0, 0), look=(-26, 0, 0),
                hand=(.42, .84, .10), elbow=(.8, -.2, -.6), fist=.05, fist_r=1, blade_r=(.10, 1, 0), shrug=8, sole_l=(12, 8, 0),
                sole_r=(12, 26, 0))
    return between([
        (0, base), (.24, low), (.50, high),
        (.74, pose(high, hand=(.48, .82, .06), chest=(-16, 0, 0))),
        (1.0, base)
    ], 1.0, start=base)


def heal(base):
    """The left hand moves from the heart towards the target."""
    heart = pose(base, foot_l=(.02, 0, .08), foot_r=(.05, 0, -.08), hips=(0, -.05, -.01), hips_turn=(2, -12, 0),
                 spine=(4, 2, 0), chest=(6, 4, 0), look=(18, 4, 4), hand_l=(-.30, -.24, .42), elbow_l=(1, -.5, -.1),
                 blade_l=(-.7, .7, 0), fist_l=.1, hand_r=(.28, -.72, .25), blade_r=(.1, .2, 1))
    give = pose(heart, hips=(.01, -.03, .05), hips_turn=(0, 4, 0), spine=(-3, 4, 0), chest=(-8, 6, 0), look=(-8, 2, -2),
                hand_l=(.12, .32, .86), elbow_l=(.7, -.8, -.1), blade_l=(.7, .3, .1), fist_l=0, sole_r=(18, 34, 0))
    return between([
        (0, base), (.25, heart),
        (.35, pose(heart, chest=(8, 4, 0))),
        (.58, give),
        (.76, pose(give, hand_l=(.30, .30, .82))),
        (1.0, base)
    ], 1.0, start=base)
