"""Makes all sounds: /usr/bin/python3 content/sounds/make.py [NAME...]   (needs numpy and oggenc)"""

import sys
import zlib
from pathlib import Path

import numpy as np

import synth
from synth import *

sounds = {}


def sound(loudness, loop=False, **variants):
    """Registers a recipe under its function's name, or for each variant under the variant's name with its argument."""
    def register(recipe):
        for name, argument in (variants or {recipe.__name__: None}).items():
            sounds[name] = (lambda r=recipe, a=argument: r() if a is None else r(a)), loudness, loop
        return recipe
    return register


# Interface: short and soft sounds of wood, paper and a harp.

@sound(-21, ClickButton1=1.0, ClickButton2=.74, button_function=.88)
def click(pitch):
    knock = ring(.12, (1180 * pitch, 1, .016), (2430 * pitch, .5, .010), (4100 * pitch, .25, .006), (420 * pitch, .5, .02))
    return knock + .25 * band(noise(.12), 2500, 8000) * np.exp(-seconds(.12) / .003)


@sound(-24)
def button_tab():
    paper = band(noise(.14), 1800, 7500) * (swell(.14, .02) + .6 * np.roll(swell(.14, .015), 1900)) ** 1.5
    return paper + .5 * ring(.14, (900, 1, .012), (1900, .4, .008))


@sound(-22)
def ui_open():
    air = sweep(noise(.3), curve(.3, (0, 500), (.25, 3000)), .9) * swell(.3, .12)
    return room(together(.5, (0, .10, air), (.02, .6, pluck(523, .45, .45, .985)), (.09, .7, pluck(784, .4, .45, .985))), .4, .15)


@sound(-21)
def ui_error():
    def knock(pitch):
        return ring(.3, (pitch, 1, .06), (pitch * 3.9, .3, .02), (pitch * 9.2, .1, .008))
    return room(together(.5, (0, 1, knock(220)), (.13, 1, knock(196))), .25, .12)


@sound(-19)
def ui_reward():
    notes = [587, 740, 880, 1175]
    harp = [(i * .07, .8, pluck(p, 1.1, .6, .994)) for i, p in enumerate(notes)]
    glass = [(.28 + i * .05, .16, bell(p * 2, .9)) for i, p in enumerate([1175, 1480, 1760])]
    return room(together(1.4, *harp, *glass), .9, .3)


@sound(-17)
def LevUp():
    def horns(pitch, length):
        t = seconds(length)
        bright = np.minimum(1, t / .18)
        tones = sum(np.sin(2 * np.pi * pitch * (1 + .0016 * detune) * k * t) / k * np.exp(-(k - 1) * .55 * (1.25 - bright))
                    for k in range(1, 9) for detune in (-1, 1))
        return tones * np.minimum(1, t / .05) * np.clip((length - t) / (length * .55), 0, 1)
    run = [(i * .075, .8, pluck(p, 1.6, .7, .996)) for i, p in enumerate([294, 370, 440, 587, 740, 880, 1175])]
    chord = [(.52, .13, horns(p, 1.7)) for p in (147, 220, 294, 370, 440)]
    stars = [(.6 + .07 * i, .16, bell(p, 1.4)) for i, p in enumerate([1175, 1760, 1480, 2349, 1760, 2960])]
    air = sweep(noise(.8), curve(.8, (0, 400), (.6, 5000)), .8) * swell(.8, .55)
    return room(together(2.6, (0, .12, air), *run, *chord, *stars), 1.4, .35)


# Panels and events with their own sounds.

def chime(notes, step=.08, glass=0.0):
    """Plucked strings one after another, with an optional glass tone over the last one."""
    return together(1.3, *[(i * step, .8, pluck(p, .9, .55, .992)) for i, p in enumerate(notes)], (len(notes) * step, glass, bell(notes[-1] * 2, .9, .7)))


@sound(-22, ui_paper=1.0, ui_role=.86, ui_activity=1.12)
def page(size):
    turn = sweep(noise(.34), curve(.34, (0, 1100 * size), (.2, 4200 * size), (.34, 1600)), .6) * swell(.34, .2)
    crisp = grains(.3, 34, 2500, 8000, .0016, lambda c: c.beta(3, 2))
    return room(together(.5, (0, .8, turn), (0, .5, crisp), (.24, .4, ring(.1, (240 * size, 1, .02)))), .25, .1)


@sound(-20)
def ui_hecheng():
    """A small anvil: crafting."""
    def blow(loud):
        return ring(.7, (1924, 1, .14), (3731, .6, .1), (5629, .4, .06), (210, .8, .02)) * loud
    sparks = grains(.4, 40, 3000, 9000, .0014, lambda c: c.beta(1, 3))
    return room(together(1, (0, .5, blow(1)), (.19, .9, blow(1)), (.2, .35, sparks)), .5, .18)


@sound(-20, ui_mall=1.0, ui_lixianshouyi=.84)
def till(pitch):
    return room(together(.9, (0, .7, bell(1760 * pitch, .7)), *[(.1 + .045 * i, .5, coin(pitch)) for i in range(5)]), .4, .15)


@sound(-20)
def ui_dabao():
    """A lid opens, with a bright tone below it."""
    hinge = throat(curve(.4, (0, 190), (.4, 330)), [(700, 150, 1), (1600, 250, .5)], .2, .5) * swell(.4, .25)
    return room(together(1.3, (0, .2, hinge), (.36, .6, ring(.2, (140, 1, .04), (330, .5, .02))), *[(.42 + .06 * i, .25, bell(p, .9)) for i, p in enumerate((1319, 1760, 2217))]), .6, .25)


@sound(-20, ui_chengjiu=(587, 784, 988), ui_specialactivity=(523, 659, 988))
def honour(notes):
    return room(chime(notes, .09, .3), .9, .3)


@sound(-19)
def button_login():
    """Enters the server: a latch and a bright tone."""
    latch = together(.3, (0, 1, ring(.12, (520, 1, .016), (1340, .5, .01))), (.09, .8, ring(.16, (210, 1, .03), (690, .5, .014))))
    return room(together(1.3, (0, .7, latch), (.16, .9, chime((392, 587, 784), .07, .25))), .9, .3)


@sound(-22)
def DL_KM_voice():
    """The gate of the login opens: heavy wood and old iron."""
    creak = throat(curve(1.8, (0, 62), (.7, 96), (1.2, 80), (1.8, 110)), [(280, 90, 1), (760, 160, .7), (1700, 300, .3)], .2, .6) * swell(1.8, .8)
    roll = band(noise(2), 60, 420) * swell(2, .9)
    stop = tone(curve(.5, (0, 95), (.1, 50), (.5, 36))) * np.exp(-seconds(.5) / .13)
    return room(together(2.8, (0, .5, ring(.2, (330, 1, .03), (880, .5, .015))), (.12, .45, creak), (.1, .8, roll), (1.95, 1.1, stop)), 1.2, .3, 2600)


@sound(-21)
def CJ_HD_voice():
    """The turntable of the login moves on: stone on stone."""
    roll = band(noise(.6), 90, 900) * swell(.6, .3) * (.7 + .3 * np.sin(2 * np.pi * 17 * seconds(.6)))
    return room(together(.9, (0, 1, roll), (.56, .9, ring(.2, (130, 1, .04), (340, .5, .02)))), .4, .2, 3000)


@sound(-22)
def ShouHuExpup():
    """A bar fills up."""
    rise = tone(curve(.5, (0, 420), (.5, 880)), (2, .25)) * swell(.5, .4)
    return room(together(.7, (0, .4, rise), (.42, .4, bell(1760, .5))), .4, .2)


@sound(-18)
def texiao_levelup():
    """A skill is learned."""
    air = sweep(noise(.9), curve(.9, (0, 300), (.6, 3600), (.9, 900)), .7) * swell(.9, .6)
    return room(together(1.7, (0, .25, air), (.12, 1, chime((294, 440, 587, 880), .1, .35))), 1, .32)


@sound(-16)
def FB_Victory():
    """Horns over a drum."""
    notes = 294, 370, 440, 587

    def horn(pitch, length):
        t = seconds(length)
        return sum(np.sin(2 * np.pi * pitch * k * t) / k * np.exp(-(k - 1) * .5) for k in range(1, 8)) * np.minimum(1, t / .04) * np.clip((length - t) / (length * .5), 0, 1)
    drum = tone(curve(.6, (0, 110), (.1, 55), (.6, 38))) * np.exp(-seconds(.6) / .14)
    calls = [(.17 * i, .3, horn(p, .5 if i < 3 else 1.5)) for i, p in enumerate(notes)]
    chord = [(.51, .16, horn(notes[-1] * k, 1.6)) for k in (1, 1.26, 1.5)]
    return room(together(2.4, (0, .7, drum), (.51, 1, drum), *calls, *chord, *[(.6 + .06 * i, .12, bell(p, 1)) for i, p in enumerate((1175, 1480, 1760, 2349))]), 1.4, .3)


# Each class has its own sound in the character selection.

def brass(pitch, length):
    t = seconds(length)
    tones = sum(np.sin(2 * np.pi * pitch * (1 + .0014 * detune) * k * t) / k * np.exp(-.45 * (k - 1)) for k in range(1, 9) for detune in (-1, 1))
    return tones * np.minimum(1, t / .04) * np.clip((length - t) / (length * .6), 0, 1)


@sound(-19, Select_M_ZS=1.0, Select_W_ZS=1.335)
def warrior_sign(pitch):
    """The warrior: a call of two notes, and a blade."""
    blade = ring(1, (2350 * pitch, 1, .25), (3890 * pitch, .7, .18), (5640 * pitch, .4, .1)) * np.minimum(1, seconds(1) / .01)
    return room(together(1.3, (0, .3, brass(196 * pitch, .25)), (.2, .35, brass(294 * pitch, .9)), (.2, .2, brass(392 * pitch, .9)), (.05, .14, blade)), 1.1, .3)


@sound(-20, Select_M_FS=1.0, Select_W_FS=1.26)
def mage_sign(pitch):
    """The mage: glass and fire."""
    glass = [(.07 * i, .5 - .04 * i, bell(p * pitch, 1.1)) for i, p in enumerate([659, 988, 1319, 1245, 1661, 1976])]
    fire = sweep(noise(.9), curve(.9, (0, 300), (.5, 2600), (.9, 700)), .6) * swell(.9, .4)
    return room(together(1.5, *glass, (0, .22, fire)), 1.3, .4)


@sound(-19, Select_M_GS=1.0, Select_W_GS=1.26)
def ranger_sign(pitch):
    """The ranger: a bowstring and a bird."""
    strings = [(.09 * i, .8, pluck(p * pitch, 1, .55, .994)) for i, p in enumerate([220, 330, 440, 587])]
    bird = [(.55, .16, tone(curve(.12, (0, 2600), (.05, 3300), (.12, 2900))) * swell(.12, .05)), (.72, .13, tone(curve(.16, (0, 2900), (.16, 3700))) * swell(.16, .08))]
    return room(together(1.4, *strings, *bird), 1, .28)


# Bag and shops.

def coin(pitch=1.0):
    p = pitch * chance.uniform(.96, 1.05)
    return ring(.3, (3150 * p, .7, .05), (4870 * p, 1, .07), (7420 * p, .5, .04), (9800 * p, .25, .02))


@sound(-20)
def PickItem_Gold():
    return room(together(.5, *[(at, v, coin(p)) for at, v, p in [(0, 1, 1), (.045, .7, 1.12), (.1, .8, .94), (.17, .4, 1.05)]]), .25, .1)


@sound(-20, Trade_Buy=1.0, Trade_Sell=1.15)
def purse(pitch):
    fall = [(.05 + .5 * chance.random() ** 1.5, chance.uniform(.25, .8), coin(pitch)) for _ in range(16)]
    return room(together(.9, (0, .6, band(noise(.12), 300, 1500) * swell(.12, .02)), *fall), .3, .1)


@sound(-20)
def PickItem_Diamond():
    return room(together(.8, *[(i * .05, .8, bell(p, .7)) for i, p in enumerate([1760, 2637, 3520])]), .7, .3)


@sound(-21)
def PickItem_Cloth():
    return band(noise(.3), 500, 4200) * (swell(.3, .05) + .7 * np.roll(swell(.3, .06), 5200)) * (.6 + .4 * np.abs(band(noise(.3), 10, 60)) * 20)


@sound(-21)
def PickItem_Potion():
    return room(together(.5, (0, .8, ring(.3, (1720, 1, .05), (3980, .5, .03), (6100, .2, .02))), (.05, .5, bubble(420, .09)), (.13, .4, bubble(560, .08))), .25, .12)


@sound(-21, PickItem_CaiLiao=.7, PickItem_Other=1.0)
def pick(pitch):
    thud = ring(.2, (190 * pitch, 1, .035), (460 * pitch, .5, .02), (1050 * pitch, .3, .012))
    return thud + .35 * band(noise(.2), 700, 3800) * swell(.2, .03)


@sound(-20)
def drink():
    gulps = [(.05 + .24 * i + chance.uniform(0, .03), .9 - .1 * i, together(.2, (0, 1, bubble(p, .13, 1.9)), (.07, .6, bubble(p * 1.5, .07, 1.5)))) for i, p in enumerate([230, 250, 275])]
    cork = ring(.08, (640, 1, .012), (1500, .4, .008))
    return room(together(1, (0, .5, cork), (0, .06, band(noise(.8), 400, 1800) * swell(.8, .3)), *gulps), .2, .1)


# Steps. The client finds left and right ones by "run_L" and "run_R" in the names.

@sound(-27, grass_run_L1=1.0, grass_run_L2=1.08, grass_run_R1=.93, grass_run_R2=1.02)
def step(weight):
    heel = ring(.16, (82 * weight, 1, .022), (150 * weight, .5, .015)) * 1.3
    blades = grains(.24, 70, 1300, 6500, .003, lambda c: np.clip(c.beta(2, 5), 0, 1))
    soil = band(noise(.2), 250, 1100) * swell(.2, .025, 3)
    return together(.3, (0, .5, heel), (0, .9, blades), (.005, .22, soil))


@sound(-26, stone_run_L1=1.0, stone_run_L2=1.09, stone_run_R1=.92, stone_run_R2=1.03)
def stone_step(weight):
    heel = ring(.12, (310 * weight, .8, .012), (760 * weight, .5, .008), (1720 * weight, .35, .005), (95, .9, .018))
    grit = grains(.16, 26, 2200, 7800, .0018, lambda c: np.clip(c.beta(2, 6), 0, 1))
    return room(together(.2, (0, 1, heel), (.004, .35, grit)), .22, .1)


@sound(-25, wood_run_L1=1.0, wood_run_L2=1.12, wood_run_R1=.90, wood_run_R2=1.05)
def wood_step(weight):
    """A plank over a hollow space."""
    plank = ring(.26, (118 * weight, 1, .045), (236 * weight, .7, .03), (415 * weight, .4, .018), (980 * weight, .2, .008))
    creak = throat(curve(.12, (0, 230 * weight), (.12, 300 * weight)), [(700, 150, 1), (1500, 200, .4)], .1, .3) * swell(.12, .06)
    return room(together(.3, (0, 1, plank), (.05, .10 if weight > 1 else 0, creak)), .2, .12, 2500)


@sound(-27, sand_run_L1=1.0, sand_run_L2=1.07, sand_run_R1=.94, sand_run_R2=1.03)
def sand_step(weight):
    press = band(noise(.26), 320 * weight, 2400) * (swell(.26, .03, 2.5) + .55 * np.roll(swell(.26, .04), 4200))
    return together(.32, (0, 1, press), (0, .35, ring(.12, (74 * weight, 1, .025))), (.03, .4, grains(.22, 60, 2500, 7500, .0015, lambda c: np.clip(c.beta(2, 3), 0, 1))))


@sound(-22, ZuoQi_Run_hoof=1.0, ZuoQi_Run_boar=.6)
def gait(hard):
    """Four hooves of a mount. `hard` is 1 for a horse and less for the softer hooves of a boar."""
    def foot(size):
        knock = ring(.16, (105 * size, 1, .024), (270 * size, .6 * hard, .016), (640 * size, .35 * hard ** 2, .008))
        return together(.2, (0, 1, knock), (0, .4, grains(.14, 30, 900, 5200, .0025, lambda c: np.clip(c.beta(2, 6), 0, 1))))
    return together(.36, (0, 1, foot(1)), (.07, .7, foot(1.12)), (.17, .85, foot(.92)), (.24, .6, foot(1.05)))


# Weapons.

@sound(-19, sword_swing_1=1.0, sword_swing_2=.82)
def swing(pitch):
    length = .30 / pitch
    air = sweep(noise(length), curve(length, (0, 350 * pitch), (length * .45, 1900 * pitch), (length, 500 * pitch)), .45)
    edge = sweep(noise(length), curve(length, (0, 1800 * pitch), (length * .45, 5200 * pitch), (length, 2200 * pitch)), .25)
    return (air + .22 * edge) * swell(length, length * .42, 3)


@sound(-17, sword_hit_1=1.0, sword_hit_2=.86)
def hit(pitch):
    steel = ring(.5, *[(p * pitch, v, f) for p, v, f in [(1130, .6, .05), (1874, 1, .08), (2790, .7, .07), (3921, .6, .05), (5433, .4, .04), (7310, .25, .02)]])
    blow = band(noise(.3), 150, 2600) * np.exp(-seconds(.3) / .028)
    body = tone(curve(.2, (0, 170), (.12, 65))) * np.exp(-seconds(.2) / .045)
    return room(together(.5, (0, .28, steel), (0, 1.1, blow), (0, .9, body)), .25, .12)


@sound(-18)
def bow():
    string = pluck(132, .35, .8, .93) + .5 * pluck(267, .35, .9, .88)
    snap = band(noise(.05), 900, 5000) * np.exp(-seconds(.05) / .006)
    arrow = sweep(noise(.35), curve(.35, (0, 2600), (.35, 900)), .3) * swell(.35, .05, 2)
    return room(together(.5, (0, .9, string), (0, .8, snap), (.015, .28, arrow)), .2, .08)


@sound(-17, body_hit_1=1.0, body_hit_2=.88)
def body_hit(pitch):
    punch = tone(curve(.22, (0, 210 * pitch), (.1, 70 * pitch))) * np.exp(-seconds(.22) / .04)
    return together(.3, (0, 1, punch), (0, .8, band(noise(.2), 250, 2200) * np.exp(-seconds(.2) / .02)))


@sound(-18)
def arrow_hit():
    shaft = ring(.35, (176, .8, .07), (391, .6, .05), (812, .3, .025)) * (1 + .5 * np.sin(2 * np.pi * 31 * seconds(.35)))
    return room(together(.4, (0, 1, band(noise(.12), 500, 5200) * np.exp(-seconds(.12) / .009)), (.004, .9, shaft)), .15, .08)


@sound(-17)
def arrows():
    """Many bowstrings at once, then many arrows that hit."""
    strings = [(.035 * i, .55, pluck(chance.uniform(118, 165), .3, .8, .92)) for i in range(5)]
    falls = [(.45 + .06 * i, chance.uniform(.25, .5), sweep(noise(.28), curve(.28, (0, 4600), (.28, 1500)), .22) * swell(.28, .2)) for i in range(7)]
    thuds = [(.66 + .06 * i + chance.uniform(0, .03), chance.uniform(.4, .8), ring(.2, (chance.uniform(130, 210), 1, .04), (chance.uniform(500, 900), .5, .015))) for i in range(7)]
    return room(together(1.3, *strings, *falls, *thuds), .3, .12)


@sound(-17)
def cleave():
    """A long swing of a blade, and a hit on the ground."""
    air = sweep(noise(.5), curve(.5, (0, 200), (.34, 1300), (.5, 300)), .5) * swell(.5, .36, 2.5)
    slam = tone(curve(.5, (0, 150), (.1, 58), (.5, 38))) * np.exp(-seconds(.5) / .1)
    return room(together(1.1, (0, .9, air), (.42, 1.3, slam), (.42, .9, band(noise(.4), 200, 3200) * np.exp(-seconds(.4) / .035)), (.46, .5, rocks(.5, 40) * np.exp(-seconds(.5) / .14))), .4, .15, 3000)


@sound(-18)
def rush():
    feet = [(.06 * i, .6 + .08 * i, ring(.1, (92, 1, .02), (210, .5, .012))) for i in range(5)]
    wind = sweep(noise(.5), curve(.5, (0, 500), (.32, 3600), (.5, 900)), .6) * swell(.5, .32)
    return room(together(.8, *feet, (0, .8, wind), (.3, .9, tone(curve(.2, (0, 190), (.1, 70))) * np.exp(-seconds(.2) / .04))), .2, .1)


@sound(-18)
def whirl():
    """Two turns of a blade."""
    turns = .45 + .55 * np.maximum(0, np.sin(2 * np.pi * np.cumsum(curve(.85, (0, 2), (.4, 5.5), (.85, 3))) / RATE)) ** 2
    wind = sweep(noise(.85), curve(.85, (0, 400), (.4, 2100), (.85, 500)), .4)
    return room((wind + .2 * band(noise(.85), 3000, 8000)) * turns * swell(.85, .4), .3, .12)


@sound(-15)
def warcry():
    """A voice with a horn."""
    shout = throat(curve(.8, (0, 130), (.12, 215), (.5, 200), (.8, 140)), [(620, 130, 1), (1150, 200, .9), (2500, 400, .4)], .3, .35) * swell(.8, .14, 1.3)
    horn = sum(tone(curve(.9, (0, 98 * k), (.08, 110 * k), (.9, 108 * k)), (2, .7), (3, .5), (4, .35), (5, .2)) for k in (1, 1.5)) * swell(.9, .2)
    drum = tone(curve(.4, (0, 120), (.08, 60), (.4, 45))) * np.exp(-seconds(.4) / .1)
    return room(together(1.1, (0, 1, shout), (0, .22, horn), (0, .9, drum)), .8, .25, 3500)


# Characters. Each class and sex has a voice: its pitch, and the length of its throat.

VOICES = {'nan_ZS': (112, .94), 'nv_ZS': (205, 1.12), 'nan_FS': (138, 1.0), 'nv_FS': (238, 1.2),
          'nan_YX': (126, .98), 'nv_YX': (222, 1.16)}


def vowel(size, first, second):
    """A voice with a vowel between "oh" and "ah"."""
    return [(first * size, 110, 1), (second * size, 150, .7), (2600 * size, 320, .28), (3500 * size, 420, .12)]


@sound(-18, **{f'injured_{voice}0{number}': (voice, number) for voice in VOICES for number in (1, 2, 3)})
def injured(who):
    """Short and pressed: a character is hit."""
    pitch, size = VOICES[who[0]]
    length, top, first, second = [(.26, 1.5, 640, 1150), (.2, 1.28, 520, 960), (.32, 1.7, 720, 1280)][who[1] - 1]
    cry = throat(curve(length, (0, pitch * 1.1), (.05, pitch * top), (length, pitch * .82)), vowel(size, first, second), .3, .25) * swell(length, .035, 1.3)
    breath = band(noise(.12), 900 * size, 3800) * swell(.12, .02)
    return room(together(length + .1, (0, 1, cry), (length * .7, .05, breath)), .15, .08)


# NPCs hum when a player talks to them: pitch, throat, length, melody and roughness.
HUMS = {'hum_man': (118, .97, .42, (1.0, 1.22, .96), .1), 'hum_gruff': (82, .88, .34, (1.0, .94, .82), .45), 'hum_old': (104, .93, .62, (.92, 1.16, .84), .35),
        'hum_woman': (212, 1.14, .40, (1.0, 1.3, 1.08), .04), 'hum_old_woman': (184, 1.08, .66, (1.1, 1.02, .8), .22), 'hum_boy': (302, 1.3, .30, (.9, 1.36, 1.3), .02),
        'hum_stone': (58, .7, .8, (.9, 1.1, .8), .6), 'hum_lake': (250, 1.25, .46, (.8, 1.5, 1.1), 0)}


@sound(-21, **HUMS)
def hum(who):
    """With closed lips, so most of the sound comes through the nose."""
    pitch, size, length, bend, rough = who
    melody = curve(length, (0, pitch * bend[0]), (length * .45, pitch * bend[1]), (length, pitch * bend[2]))
    voice = throat(melody, [(270 * size, 70, 1), (980 * size, 160, .16), (2300 * size, 300, .06)], .06, rough) * swell(length, length * .3, 1.1)
    if who == HUMS['hum_lake']:   # with bubbles
        voice = together(length, (0, .8, voice), *[(length * at, .3, bubble(p)) for at, p in ((.1, 420), (.35, 560), (.6, 500))])
    return room(voice, .2, .1)


@sound(-17, **{f'death_{voice}': voice for voice in VOICES})
def death(who):
    """A cry that falls and ends in breath."""
    pitch, size = VOICES[who]
    cry = throat(curve(.9, (0, pitch * 1.2), (.1, pitch * 1.75), (.4, pitch * 1.4), (.9, pitch * .7)), vowel(size, 680, 1180), .3, .3) * swell(.9, .09, 1.2)
    sigh = band(noise(.5), 500 * size, 2600) * swell(.5, .1)
    return room(together(1.3, (0, 1, cry), (.7, .06, sigh)), .3, .12)

@sound(-17, qianggong_nan=VOICES['nan_ZS'], qianggong_nv=VOICES['nv_ZS'])
def effort(voice):
    """The warrior's voice during a strong attack."""
    pitch, size = voice
    cry = throat(curve(.34, (0, pitch), (.09, pitch * 1.6), (.34, pitch * 1.2)), vowel(size, 700, 1220), .2, .3) * swell(.34, .06, 1.2)
    return room(cry, .2, .1)


# Magic.

def crackle(length, count, spread=None):
    return grains(length, count, 900, 7500, .0022, spread)


@sound(-18)
def fire_cast():
    roar = sweep(noise(.9), curve(.9, (0, 250), (.5, 900), (.9, 400)), .8) * swell(.9, .38)
    low = band(noise(.9), 60, 260) * swell(.9, .4)
    return room(together(1, (0, .9, roar), (0, 1.2, low), (.1, .5, crackle(.8, 60))), .4, .15)


@sound(-15)
def fire_hit():
    boom = tone(curve(.7, (0, 150), (.12, 62), (.7, 36))) * np.exp(-seconds(.7) / .17)
    blast = band(noise(1.1), 90, 3400) * np.exp(-seconds(1.1) / .09) + .35 * band(noise(1.1), 90, 900) * np.exp(-seconds(1.1) / .3)
    return room(together(1.3, (0, 1.1, boom), (0, 1, blast), (.06, .6, crackle(1, 90, lambda c: c.beta(1, 3)))), .7, .2, 3000)


@sound(-18)
def ice():
    shards = [(.02 + .4 * chance.random() ** 1.6, chance.uniform(.15, .6), bell(chance.uniform(2100, 6200), chance.uniform(.15, .5))) for _ in range(22)]
    crack = band(noise(.2), 1500, 9000) * np.exp(-seconds(.2) / .012)
    frost = band(noise(.9), 4200, 11000) * swell(.9, .12) * .5
    return room(together(1.1, (0, 1.2, crack), (0, .35, frost), *shards), .8, .3, 8000)


@sound(-16.5)
def lightning():
    strike = band(noise(.25), 400, 11000) * np.exp(-seconds(.25) / .035)
    sizzle = grains(.5, 160, 1500, 10000, .0014, lambda c: c.beta(1, 2.5))
    buzz = tone(curve(.35, (0, 118), (.35, 95)), (2, .7), (3, .6), (5, .5), (7, .4), (11, .3)) * swell(.35, .02) * (chance.random(int(.35 * RATE) // 300 + 1) > .3).repeat(300)[:int(.35 * RATE)]
    thunder = band(noise(1.6), 45, 420) * np.exp(-seconds(1.6) / .42) * np.minimum(1, seconds(1.6) / .05)
    return room(together(1.7, (0, 1, strike), (.015, .9, sizzle), (0, .22, band(buzz, 300, 8000)), (.04, 1, thunder)), .9, .25, 3000)


@sound(-18)
def heal():
    def choir(pitch, length):
        t = seconds(length)
        shimmer = 1 + .004 * np.sin(2 * np.pi * 5.2 * t + pitch)
        return tone(pitch * shimmer, (2, .28), (3, .1)) * swell(length, length * .35)
    pad = [(.05 * i, .3, choir(p, 1.3)) for i, p in enumerate([392, 494, 587, 784])]
    stars = [(.15 + .1 * i, .2, bell(p, .9, .6)) for i, p in enumerate([1568, 1976, 2349, 3136, 2349])]
    return room(together(1.6, *pad, *stars), 1.1, .35)


@sound(-21)
def gate():
    t = seconds(1.7)
    rise = curve(1.7, (0, 110), (1.15, 440), (1.7, 880))
    hum = tone(rise, (1.5, .6), (2.01, .5), (3.02, .3)) * swell(1.7, 1.1) * (.7 + .3 * np.sin(2 * np.pi * np.cumsum(curve(1.7, (0, 6), (1.7, 22))) / RATE))
    air = sweep(noise(1.7), curve(1.7, (0, 300), (1.2, 4200), (1.7, 900)), .5) * swell(1.7, 1.15)
    stars = [(1.05 + .05 * i, .22, bell(p, .9)) for i, p in enumerate([1319, 1760, 2217, 2637, 3520])]
    return room(together(2.1, (0, .35, hum), (0, .5, air), *stars), 1.3, .4)


@sound(-18)
def spark():
    zip_ = tone(curve(.22, (0, 900), (.22, 2600)), (2.01, .4)) * swell(.22, .03)
    return room(together(.45, (0, .35, zip_), (0, .8, crackle(.3, 40, lambda c: c.beta(1, 3))), (0, .4, band(noise(.3), 500, 3500) * np.exp(-seconds(.3) / .05))), .25, .12)


@sound(-16.5)
def meteor():
    """Falls for half a second, then hits the ground."""
    fall = sweep(noise(.75), curve(.75, (0, 2600), (.75, 260)), .45) * swell(.75, .7, 1.5)
    howl = tone(curve(.75, (0, 620), (.75, 140)), (1.51, .5)) * swell(.75, .68)
    boom = tone(curve(1.4, (0, 120), (.1, 50), (1.4, 28))) * np.exp(-seconds(1.4) / .32)
    return room(together(2.2, (0, .6, fall), (0, .16, howl), (.7, 1.4, boom), (.7, 1, band(noise(1.2), 80, 3000) * np.exp(-seconds(1.2) / .11)), (.74, .7, rocks(1.2, 90) * np.exp(-seconds(1.2) / .4))), 1.1, .25, 2600)


@sound(-18)
def venom():
    hiss = band(noise(.6), 2600, 9000) * swell(.6, .05)
    drops = [(chance.uniform(.03, .5), chance.uniform(.4, 1), bubble(chance.uniform(210, 560), chance.uniform(.05, .1), 1.8)) for _ in range(11)]
    return room(together(.8, (0, .3, hiss), (0, .7, band(noise(.15), 300, 2200) * np.exp(-seconds(.15) / .02)), *drops), .25, .1)


@sound(-18)
def bless():
    """A small bell in a large room, with voices."""
    t = seconds(1.7)
    voices = sum(tone(p * (1 + .004 * np.sin(2 * np.pi * (4.6 + i * .3) * t)), (2, .25), (3, .12)) for i, p in enumerate((294, 440, 587, 740))) * swell(1.7, .55)
    bells = [(.12 * i, .35, bell(p, 1.4, .8)) for i, p in enumerate([880, 1175, 1480, 1760])]
    return room(together(1.9, (0, .16, voices), *bells), 1.6, .45, 7000)


# Lamps and gathering.

@sound(-17)
def lamp():
    """Steel on flint, a breath, and a flame that burns higher than others."""
    strike = [(at, v, band(noise(.06), 2500, 9500) * np.exp(-seconds(.06) / .008)) for at, v in ((0, .7), (.22, 1))]
    catch = sweep(noise(.7), curve(.7, (0, 250), (.16, 1700), (.7, 500)), .7) * swell(.7, .13)
    glow = [(.34 + .09 * i, .24, bell(p, 1.3, .6)) for i, p in enumerate([587, 880, 1319])]
    return room(together(1.8, *strike, (.30, 1, catch), (.40, .3, crackle(.8, 34)), *glow), 1, .3)


@sound(-17)
def bell_drowned():
    """A church bell under water."""
    t = seconds(3)
    strike = ring(3, (131, 1, 1.5), (262, .9, 1.1), (311, .8, .9), (392, .5, .7), (524, .55, .6), (786, .25, .3), (1180, .15, .15)) * (1 + .12 * np.sin(2 * np.pi * 2.1 * t))
    drops = [(chance.uniform(.4, 2.4), chance.uniform(.05, .12), bubble(chance.uniform(400, 900), .07)) for _ in range(7)]
    return room(together(3.1, (0, 1, strike), *drops), 1.6, .35, 2600)


@sound(-21)
def rustle():
    """Leaves rustle, and something is picked."""
    leaves = grains(.6, 110, 1400, 6800, .004, lambda c: np.clip(c.beta(2, 3), 0, 1))
    return together(.7, (0, 1, leaves), (.42, .5, ring(.1, (520, 1, .012), (1240, .5, .006))))


@sound(-17)
def gulp():
    """Something large swallows an object."""
    throat_ = together(.7, (0, 1, bubble(95, .26, 2.1)), (.14, .8, bubble(150, .2, 1.8)), (.3, .6, bubble(230, .12, 1.6)))
    wet = sweep(noise(.4), curve(.4, (0, 900), (.4, 180)), .25) * swell(.4, .08)
    return room(together(.9, (0, 1.2, throat_), (0, .35, wet)), .35, .18, 2200)


# Creatures. Each has a sound for its attack and one for its death.

BOAR = [(330, 130, 1), (850, 200, .6), (2100, 450, .22)]
WOLF = [(480, 160, 1), (1150, 260, .7), (2600, 600, .3)]


@sound(-17)
def boar_grunt():
    def grunt(pitch, length):
        return throat(curve(length, (0, pitch * .8), (length * .3, pitch * 1.15), (length, pitch * .7)), BOAR, .55, .7) * swell(length, length * .25)
    return room(together(.65, (0, 1, grunt(92, .24)), (.27, .85, grunt(80, .30))), .15, .08)


@sound(-16)
def boar_die():
    squeal = throat(curve(.85, (0, 330), (.12, 720), (.4, 610), (.85, 170)), [(900, 260, 1), (1900, 400, .8), (3100, 700, .4)], .35, .5) * swell(.85, .12, 1.2)
    low = throat(curve(.5, (0, 95), (.5, 52)), BOAR, .6, .7) * swell(.5, .08)
    fall = tone(curve(.2, (0, 120), (.2, 50))) * np.exp(-seconds(.2) / .05)
    return room(together(1.35, (0, .8, squeal), (.62, .9, low), (1.0, .12, fall)), .2, .1)


@sound(-17)
def wolf():
    growl = throat(curve(.55, (0, 78), (.4, 105), (.55, 120)), WOLF, .5, .8) * swell(.55, .42)
    bark = throat(curve(.2, (0, 190), (.05, 330), (.2, 150)), WOLF, .3, .3) * swell(.2, .03, 1.3)
    return room(together(.85, (0, .7, growl), (.52, 1.3, bark)), .25, .1)


@sound(-17)
def wolf_die():
    whine = throat(curve(.8, (0, 520), (.15, 760), (.8, 260)), [(800, 200, 1), (1700, 300, .5)], .18, .2) * swell(.8, .15)
    return room(together(1, (0, 1, whine), (.5, .5, throat(curve(.4, (0, 90), (.4, 55)), WOLF, .7, .8) * swell(.4, .1))), .3, .12)


@sound(-18, slime=1.0, slime_die=.7)
def slime_voice(pitch):
    wet = sweep(noise(.4), curve(.4, (0, 300 * pitch), (.12, 1100 * pitch), (.4, 240 * pitch)), .22) * swell(.4, .09, 2)
    drops = [(chance.uniform(0, .34 / pitch), chance.uniform(.3, .9), bubble(chance.uniform(170, 520) * pitch, chance.uniform(.05, .12), 1.9)) for _ in range(int(9 / pitch))]
    return room(together(.6 / pitch, (0, .5, wet), *drops), .15, .08)


def clack(pitch):
    return ring(.1, (pitch, 1, .012), (pitch * 2.71, .5, .008), (pitch * 5.1, .25, .004))


@sound(-18)
def skeleton():
    rattle = [(.02 + .032 * i + chance.uniform(0, .012), chance.uniform(.4, 1), clack(chance.uniform(700, 1500))) for i in range(13)]
    rasp = throat(curve(.5, (0, 105), (.5, 88)), [(620, 200, .8), (1500, 350, 1), (3000, 700, .6)], 1.6, .8) * swell(.5, .2)
    return room(together(.65, (0, .5, rasp), *rattle), .35, .15)


@sound(-17)
def skeleton_die():
    fall = [(.75 * chance.random() ** 1.4, chance.uniform(.3, 1), clack(chance.uniform(450, 1500))) for _ in range(34)]
    return room(together(1, *fall, (.1, .25, band(noise(.4), 300, 1500) * swell(.4, .05))), .4, .18)


@sound(-18, crab=1.0, crab_die=.8)
def crab_voice(pitch):
    """Clicks of a crab's claws."""
    def snap(p):
        return ring(.12, (p, 1, .010), (p * 2.3, .7, .007), (p * 4.1, .4, .004)) + .5 * band(noise(.12), 1500, 7000) * np.exp(-seconds(.12) / .004)
    snaps = [(0, .8, snap(820 * pitch)), (.09, 1, snap(960 * pitch)), (.26, 1.1, snap(700 * pitch))]
    froth = [(chance.uniform(.1, .5), .25, bubble(chance.uniform(700, 1500), .04)) for _ in range(12)] if pitch < 1 else []
    shell = [(.42, .9, ring(.3, (240, 1, .04), (610, .6, .02)))] if pitch < 1 else []
    return room(together(.7, *snaps, *froth, *shell), .2, .1)


@sound(-19, light=1, light_die=-1)
def light_voice(way):
    """High glass tones for stray lights."""
    notes = [1319, 1760, 2217, 1976][::way]
    sing = [(.07 * i, .5, bell(p, .9, .7)) for i, p in enumerate(notes)]
    breath = sweep(noise(.6), curve(.6, (0, 700 if way > 0 else 3600), (.6, 4200 if way > 0 else 300)), .6) * swell(.6, .2)
    return room(together(1, (0, .25, breath), *sing), .9, .35, 8000)


@sound(-22, spider=1.0, spider_die=.75)
def spider_voice(pitch):
    hiss = band(noise(.55), 1900 * pitch, 7800 * pitch) * swell(.55, .12) * (.7 + .3 * np.sin(2 * np.pi * 38 * seconds(.55)))
    ticks = [(.03 + .035 * i + chance.uniform(0, .012), chance.uniform(.3, .8), clack(chance.uniform(1500, 2900) * pitch)) for i in range(int(12 / pitch))]
    return room(together(.8, (0, .8, hiss), *ticks), .25, .12)


def rocks(length, count):
    return grains(length, count, 220, 1900, .009) + .9 * band(noise(length), 70, 420) * (.5 + 10 * np.abs(band(noise(length), 6, 26)))


@sound(-16)
def golem():
    grind = rocks(.8, 60) * swell(.8, .5, 1.5)
    voice = throat(curve(.8, (0, 42), (.5, 56), (.8, 38)), [(140, 60, 1), (360, 120, .8), (900, 250, .3)], .5, .6) * swell(.8, .45)
    return room(together(.95, (0, .6, grind), (0, .9, voice)), .5, .18, 2500)


@sound(-20)
def golem_die():
    blocks = []
    for at, size in [(0, 1), (.22, .7), (.38, .85), (.61, .5), (.78, .6), (1.02, .35)]:
        thump = tone(curve(.35, (0, 110 / size ** .5), (.1, 58), (.35, 40))) * np.exp(-seconds(.35) / .07)
        blocks += [(at, size, thump), (at, size * .9, band(noise(.3), 140, 1900) * np.exp(-seconds(.3) / .04))]
    return room(together(1.7, *blocks, (0, .4, rocks(1.5, 110) * np.exp(-seconds(1.5) / .5))), .7, .2, 2500)


# Ambience: loops, so the end continues in the start.

def breeze(length, low, high, turns=5):
    """Wind that rises and falls a whole number of times."""
    t = seconds(length) / length * 2 * np.pi
    return band(noise(length), low, high) * (1 + .45 * np.sin(turns * t) + .3 * np.sin((turns * 2 + 1) * t + 2))


@sound(-29, loop=True)
def ambience_birds():
    length = 28

    def note(length, shape, *overtones):
        return tone(curve(length, *[(at * length, pitch) for at, pitch in shape]), *overtones) * swell(length, length * .4, 1.2)

    def finch():
        base = chance.uniform(3300, 3900)
        return [(.085 * i, .8, note(.06, [(0, base * 1.25), (1, base * .8)])) for i in range(int(chance.integers(4, 8)))] + [(.085 * 7, 1, note(.2, [(0, base), (.3, base * 1.4), (1, base * .9)]))]

    def warbler():
        base = chance.uniform(2500, 3000)
        return [(.15 * i, .9, note(.12, [(0, base * s), (.5, base * s * 1.12), (1, base * s * .97)], (2, .08))) for i, s in enumerate(chance.permutation([1, 1.19, 1.33, 1.5, 1.12]))]

    def tit():
        return [(.2 * i, .7, note(.13, [(0, 4700 if i % 2 == 0 else 3700), (1, 4500 if i % 2 == 0 else 3600)])) for i in range(6)]

    def cuckoo():
        return [(0, 1, note(.2, [(0, 690), (1, 670)], (2, .1))), (.34, 1, note(.28, [(0, 560), (1, 545)], (2, .1)))]

    calls = []
    for at, singer, volume in [(1.0, warbler, .5), (3.1, finch, .25), (5.0, tit, .16), (7.2, warbler, .3), (9.4, cuckoo, .22), (10.5, cuckoo, .22), (12.3, finch, .4), (14.4, warbler, .18),
                               (16.2, tit, .3), (18.6, finch, .15), (20.4, warbler, .45), (22.5, cuckoo, .14), (23.6, cuckoo, .14), (25.2, finch, .3), (26.8, tit, .12)]:
        calls += [(at + start, volume * v, s) for start, v, s in singer()]
    leaves = breeze(length, 500, 3800, 6)
    return room(together(length, (0, .055 / np.std(leaves), leaves), *calls, loop=True), 1.3, .5, 6000, loop=True)


@sound(-31, loop=True)
def ambience_night():
    length = 26
    t = seconds(length)

    def cricket(pitch, chirps, volume, phase):
        """Three pulses for each chirp, and a whole number of chirps in the loop."""
        beat = (t * chirps / length + phase) % 1
        pulse = np.where(beat < .42, np.sin(np.pi * (beat / .14 % 1)) ** 2, 0)
        slow = .55 + .45 * np.sin(2 * np.pi * (2 * t / length + phase))
        return volume * np.sin(2 * np.pi * round(pitch * length) / length * t) * pulse * slow

    def hoot(size):
        return tone(curve(size, (0, 330), (size * .3, 365), (size, 340)), (2, .12), (3, .05)) * swell(size, size * .35)
    owl = [(at + d, v * volume, hoot(size)) for at, volume in [(5, .2), (17.5, .12)] for d, v, size in [(0, .8, .3), (.62, .5, .16), (.86, 1, .55)]]
    insects = cricket(4210, 52, .16, 0) + cricket(4480, 47, .10, .37) + cricket(3890, 58, .07, .7) + cricket(5230, 71, .035, .15)
    wind = breeze(length, 130, 900, 3)
    return room(together(length, (0, 1, insects), (0, .05 / np.std(wind), wind), *owl, loop=True), 1.2, .45, 5000, loop=True)


@sound(-29, loop=True)
def ambience_wind():
    """A dry plain: gusts with sand, and sometimes the creaking wood of a boat."""
    length = 26
    wind = breeze(length, 110, 700, 3) + .45 * breeze(length, 700, 2600, 5)
    sand = breeze(length, 3800, 9500, 5) * .16
    creaks = [(at, v, throat(curve(.7, (0, 120), (.4, 175), (.7, 130)), [(420, 120, 1), (1100, 200, .4)], .15, .5) * swell(.7, .4)) for at, v in ((6.3, .10), (15.8, .07), (22.4, .09))]
    return room(together(length, (0, 1 / np.std(wind), wind), (0, 1 / np.std(wind), sand), *creaks, loop=True), .8, .2, 3500, loop=True)


@sound(-29, loop=True)
def ambience_waves():
    """Small waves on a beach with foam, and a gull."""
    length = 27
    waves = []
    for i in range(7):
        swash = sweep(noise(3.4), curve(3.4, (0, 380), (1.3, 1700), (3.4, 500)), .8) * swell(3.4, 1.25)
        waves += [(i * length / 7 + chance.uniform(-.4, .4) + .5, chance.uniform(.6, 1), swash), (i * length / 7 + 1.7, .25, grains(1.8, 150, 2500, 8500, .0016, lambda c: c.beta(1.3, 3)))]
    gulls = [(at + .34 * i, v, tone(curve(.26, (0, 1250), (.08, 1650), (.26, 1080)), (2, .4), (3, .2)) * swell(.26, .07)) for at, v in ((8.2, .05), (19.6, .03)) for i in range(4)]
    return room(together(length, *waves, (0, .35, breeze(length, 90, 350, 4)), *gulls, loop=True), .7, .2, 5000, loop=True)


@sound(-30, loop=True, ambience_drips=0, ambience_tower=1)
def hollow(tower):
    """A dark cave: drops with an echo, and a low hum. With `tower` also creaking ropes and a bell."""
    length = 25
    hum = breeze(length, 60, 240, 3)
    drops = [(chance.uniform(0, length), chance.uniform(.25, 1), bubble(chance.uniform(620, 1700), chance.uniform(.03, .07), 1.5)) for _ in range(9 if tower else 34)]
    ropes = [(at, .3, throat(curve(1.1, (0, 75), (.6, 110), (1.1, 80)), [(330, 90, 1), (900, 150, .5)], .1, .6) * swell(1.1, .6)) for at in (3.5, 9.8, 14.1, 21)]
    bells = [(at, .10, ring(5, (131, 1, 1.7), (262, .6, 1.2), (311, .5, 1), (524, .2, .6)) * np.minimum(1, seconds(5) / .5)) for at in (6, 18.2)]
    return room(together(length, (0, .5 / np.std(hum), hum), *drops, *(ropes + bells if tower else []), loop=True), 2.2, .7, 3200, loop=True)


if __name__ == '__main__':
    home = Path(__file__).parent
    for name in sys.argv[1:] or sounds:
        recipe, loudness, loop = sounds[name]
        # Each sound has its own random seed, so that a change of one sound does not affect the others.
        synth.chance = np.random.default_rng(zlib.crc32(name.encode()))
        chance = synth.chance
        save(home, name, level(recipe(), loudness, loop), 3 if loop else 4)
    print(f'{len(sys.argv[1:] or sounds)} sounds')
