"""Converts a pose description (places of hips, feet and hands, direction of the blade) into bone rotations.

A moment is a dict of channels. Directions and places are in the figure's space: (left, up, forward).
For arms and legs x counts outward, so that both sides are written alike. Rotations are in degrees:
(nod forward, turn left, tilt with the left side up)."""
import math

import numpy as np

from glb import RATE
from shapes import turn, unit, vec

REST = {
    'hips': (0, 0, 0), 'hips_turn': (0, 0, 0), 'spine': (0, 0, 0), 'chest': (0, 0, 0),
    'look': (0, 0, 0), 'free': (0,),                 # rotation of the head; with free 1 it is relative to the chest
    'foot': (0, 0, 0), 'sole': (0, 0, 0), 'knee': (4,),  # place of the foot when it is flat, its rotation, and degrees that the knee points outward
    'hand': (.22, -.93, .08), 'elbow': (.35, -.3, -1),   # in arm lengths from the shoulder; rotates with the chest
    'spin': (0,),                                    # degrees that the whole figure is rotated to its left
    'wrist': (0, 0, 0), 'blade': (0, 0, 0), 'fist': (.25,), 'shrug': (0,),
}
SIDED = ('foot', 'sole', 'knee', 'hand', 'elbow', 'wrist', 'blade', 'fist', 'shrug')
# Delay in seconds of each body part against the hips, because movements spread from there.
FOLLOW = {'spine': .012, 'chest': .025, 'look': .0, 'hand': .03, 'elbow': .03, 'blade': .045}

# Maximum degrees that a hand and its forearm can rotate to either side.
WRIST = 115


def channels():
    return [c + side for c in REST for side in (('_l', '_r') if c in SIDED else ('',))]


def rest_of(channel):
    return REST[channel[:-2] if channel[-2:] in ('_l', '_r') else channel]


def spread(moment):
    """Expands channels that are given once for both sides."""
    result = {}
    for name, value in moment.items():
        value = tuple(np.atleast_1d(np.asarray(value, float)))
        for side in (('_l', '_r') if name in SIDED else ('',)):
            result.setdefault(name + side, value)
    result.update({n: tuple(np.atleast_1d(np.asarray(v, float))) for n, v in moment.items() if n not in SIDED})
    return result


def between(keys, length, loop=False, start=None):
    """Interpolates keys (seconds, moment) to a moment for each frame. The curves are smooth and never exceed the keys."""
    start = spread(start or {})
    keys = [(t, spread(m)) for t, m in keys]
    frames = round(length * RATE) + 1
    tracks = {}
    for name in channels():
        points = [(t, np.array(m[name])) for t, m in keys if name in m]
        first = np.array(start.get(name, rest_of(name)), float)
        if not points or points[0][0] > 0:
            points.insert(0, (0.0, points[-1][1] if loop and points and points[-1][0] >= length else first))
        if loop and points[-1][0] < length - 1e-6:
            points.append((length, points[0][1]))
        lag = FOLLOW.get(name[:-2] if name[-2:] in ('_l', '_r') else name, 0)
        times, values = np.array([p[0] for p in points]), np.array([p[1] for p in points])
        tracks[name] = curve(times, values, np.arange(frames) / RATE - lag, length, loop)
        if not loop and lag:
            # Keeps the first and the last key exact in spite of the delays.
            near = np.clip((np.arange(frames) / RATE - length + 4 * lag) / (4 * lag), 0, 1)[:, None]
            tracks[name] = tracks[name] * (1 - near) + curve(times, values, np.arange(frames) / RATE, length, loop) * near
    return [{name: tracks[name][i] for name in tracks} for i in range(frames)]


def curve(times, values, at, length, loop):
    if len(times) == 1:
        return np.repeat(values[:1], len(at), 0)
    gaps = np.diff(times)
    slopes = np.diff(values, axis=0) / gaps[:, None]
    tangents = np.zeros_like(values)

    def joined(a, b, ga, gb):
        w1, w2 = 2 * gb + ga, gb + 2 * ga
        safe = np.where(a * b > 0, a * b, 1)
        return np.where(a * b > 0, (w1 + w2) * safe / np.where(a * b > 0, w1 * b + w2 * a, 1), 0)
    for i in range(1, len(times) - 1):
        tangents[i] = joined(slopes[i - 1], slopes[i], gaps[i - 1], gaps[i])
    if loop:
        tangents[0] = tangents[-1] = joined(slopes[-1], slopes[0], gaps[-1], gaps[0])
        at = np.mod(at, length)
    at = np.clip(at, times[0], times[-1])
    i = np.clip(np.searchsorted(times, at, 'right') - 1, 0, len(gaps) - 1)
    t = ((at - times[i]) / gaps[i])[:, None]
    g = gaps[i][:, None]
    return ((2 * t ** 3 - 3 * t ** 2 + 1) * values[i] + (t ** 3 - 2 * t ** 2 + t) * g * tangents[i]
            + (3 * t ** 2 - 2 * t ** 3) * values[i + 1] + (t ** 3 - t ** 2) * g * tangents[i + 1])


def hang(swing=0, out=10, bend=15, inward=0):
    """An arm given by angles: forward, outward, bend of the elbow, and rotation of the forearm inward."""
    s, o, b = (math.radians(v) for v in (swing, out, bend))
    upper = vec(math.sin(o), -math.cos(o) * math.cos(s), math.cos(o) * math.sin(s))
    fore = vec(math.sin(o) * .7, -math.cos(s + b), math.sin(s + b))
    fore = unit(turn('y', -inward) @ fore)
    hand = upper * .515 + fore * .485
    elbow = upper * .515 - hand * np.dot(upper * .515, hand) / np.dot(hand, hand)
    if np.linalg.norm(elbow) < .02:
        elbow = vec(.1, 0, -1)
    return {'hand': hand, 'elbow': unit(elbow)}


def sided(moment, side):
    return {name + side: value for name, value in moment.items()}


def turned(angles):
    nod, left, tip = angles
    return turn('y', left) @ turn('x', nod) @ turn('z', tip)


def aligned(a, b, share=1.0, limit=180):
    """The shortest rotation from direction a to b, or a share of it."""
    a, b = unit(a), unit(b)
    axis, angle = np.cross(a, b), math.degrees(math.acos(np.clip(np.dot(a, b), -1, 1)))
    if angle < 1e-4:
        return np.eye(3)
    if np.linalg.norm(axis) < 1e-6:
        axis = np.cross(a, (0, 1, 0)) + (1e-3, 0, 0)
    return turn(axis, min(angle * share, limit))


def basis(along, toward):
    along = unit(along)
    toward = unit(toward - along * np.dot(toward, along))
    return np.array([along, toward, np.cross(along, toward)]).T


def two_bones(start, end, first, second, pole):
    """Place of the joint between two bones (inverse kinematics)."""
    way = end - start
    far = min(max(np.linalg.norm(way), abs(first - second) + .01), (first + second) * .9985)
    way = unit(way)
    along = (first ** 2 - second ** 2 + far ** 2) / (2 * far)
    side = unit(pole - way * np.dot(pole, way))
    return start + way * along + side * math.sqrt(max(0, first ** 2 - along ** 2)), start + way * far, side


class Poser:
    def __init__(self, frame):
        self.frame = frame
        self.at = frame.at
        self.rolls = {}  # degrees that the blade was rotated around the forearm in the frame before

    def solve(self, m):
        """Returns the rotation of every bone in the figure's space, and the place of the hips."""
        at, turns = self.at, {}
        hips = at('hips') + m['hips']
        turns['hips'] = turned(m['hips_turn'])
        soles = {s: self.sole(m, s) for s in ('_l', '_r')}
        for _ in range(3):
            for s, (ankle, _, _, lift) in soles.items():
                joint = hips + turns['hips'] @ (at('thigh' + s) - at('hips'))
                longest = (np.linalg.norm(at('shin' + s) - at('thigh' + s)) + np.linalg.norm(at('foot' + s) - at('shin' + s))) * .992
                flat = np.hypot(joint[0] - ankle[0], joint[2] - ankle[2])
                over = joint[1] - ankle[1] - math.sqrt(max(.01, longest ** 2 - flat ** 2))
                if over > 0:
                    hips = hips - (0, over * max(0, 1 - lift / .05), 0)
        places = {'hips': hips}

        def put(bone, rotation):
            parent = self.frame.bones[bone][0]
            places[bone] = places[parent] + turns[parent] @ (at(bone) - at(parent))
            turns[bone] = rotation
        put('spine', turns['hips'] @ turned(m['spine']))
        put('chest', turns['spine'] @ turned(m['chest']))
        own, free = turned(m['look']), m['free'][0]
        goal = turns['chest'] @ own
        goal = blend(own, goal, free)
        put('neck', blend(turns['chest'], goal, .45))
        put('head', goal)
        for s in ('_l', '_r'):
            self.leg(m, s, put, places, turns, soles[s])
            self.arm(m, s, put, places, turns)
        if m['spin'][0]:
            whole = turn('y', m['spin'][0])
            turns = {bone: whole @ t for bone, t in turns.items()}
            places = {bone: whole @ p for bone, p in places.items()}
        return turns, places

    def sole(self, m, s):
        sign = 1 if s == '_l' else -1
        nod, left, tip = m['sole' + s]
        yaw = turn('y', left * sign)
        rotation = yaw @ turn('x', nod) @ turn('z', tip * sign)
        ankle, toe = self.at('foot' + s), self.at('toe' + s)
        ground = vec(ankle[0], 0, ankle[2])
        pivot = vec(0, 0, toe[2] - ankle[2] + .015) if nod > 0 else vec(0, 0, -.085)
        place = ground + m['foot' + s] * (sign, 1, 1)
        lift = m['foot' + s][1]
        toes = yaw @ turn('x', nod * min(1, max(0, lift / .16)) if nod > 0 else nod) @ turn('z', tip * sign)
        lifted = place + yaw @ pivot + rotation @ (ankle - ground - pivot)
        # Keeps the corners of the sole above the ground.
        joint = lifted + rotation @ (toe - ankle)
        low = min([(lifted + rotation @ (p + ground - ankle))[1] for p in self.frame.heel]
                  + [(joint + toes @ (p + ground - toe))[1] for p in self.frame.toes])
        return lifted + (0, max(0, -low), 0), rotation, toes, max(0, lift)

    def leg(self, m, s, put, places, turns, sole):
        ankle, foot, toes, _ = sole
        sign = 1 if s == '_l' else -1
        at = self.at
        joint = places['hips'] + turns['hips'] @ (at('thigh' + s) - at('hips'))
        ahead = unit(turns['hips'] @ vec(0, 0, 1) + foot @ vec(0, 0, 1) + (0, .15, 0))
        pole = turn('y', m['knee' + s][0] * sign) @ ahead
        thigh, shin = at('shin' + s) - at('thigh' + s), at('foot' + s) - at('shin' + s)
        knee, end, side = two_bones(joint, ankle, np.linalg.norm(thigh), np.linalg.norm(shin), pole)
        put('thigh' + s, basis(knee - joint, side) @ basis(thigh, vec(0, 0, 1)).T)
        put('shin' + s, basis(end - knee, side) @ basis(shin, vec(0, 0, 1)).T)
        put('foot' + s, foot)
        put('toe' + s, toes)

    def arm(self, m, s, put, places, turns):
        sign = 1 if s == '_l' else -1
        at, chest = self.at, turns['chest']
        out = vec(sign, 1, 1)
        long = self.frame.upper + self.frame.fore
        aim = m['hand' + s] * out
        rest = unit((at('forearm' + s) - at('upperarm' + s)))
        lifted = max(0, unit(aim)[1] + .25)
        shrug = turn('z', sign * (m['shrug' + s][0] + 24 * lifted - 4))
        put('shoulder' + s, chest @ aligned((sign, 0, 0), (sign, 0, .35 * aim[2])) @ shrug)
        socket = places['chest'] + chest @ (at('upperarm' + s) - at('chest'))
        joint = places['shoulder' + s] + turns['shoulder' + s] @ (at('upperarm' + s) - at('shoulder' + s))
        # For a stretched arm the place counts from the moved shoulder, so that it stays stretched.
        far = min(1, max(0, (np.linalg.norm(aim) - .75) / .2))
        goal = socket + (joint - socket) * far + chest @ (aim * long)
        elbow, wrist, side = two_bones(joint, goal, self.frame.upper, self.frame.fore, chest @ (m['elbow' + s] * out))
        back = vec(0, 0, -1)
        put('upperarm' + s, basis(elbow - joint, side) @ basis(rest, back).T)
        plain = basis(wrist - elbow, side) @ basis(rest, back).T
        along = unit(wrist - elbow)
        held = self.frame.hang_points()['youshou' if s == '_r' else 'zuoshou'][2] @ vec(0, 1, 0)
        blade, strength = m['blade' + s] * out, min(1, np.linalg.norm(m['blade' + s]))
        roll = -m['wrist' + s][1] * sign
        bend = np.eye(3)
        if strength > .02:
            now, want = plain @ held, unit(blade)
            a, b = now - along * np.dot(now, along), want - along * np.dot(want, along)
            if np.linalg.norm(b) > .05:
                angle = math.degrees(math.atan2(np.dot(np.cross(a, b), along), np.dot(a, b)))
                # The wrist stays at its limit while the blade moves on behind the arm. A change to the other limit would swing the blade
                # past the head.
                before = self.rolls.get(s, 0)
                onward = angle + math.copysign(360, before)
                if abs(angle - before) > 180 and abs(onward) < 360 - WRIST:
                    angle = onward
                self.rolls[s] = angle
                roll += max(-WRIST, min(WRIST, angle)) * strength * min(1, np.linalg.norm(b) / .3)
            bend = aligned(turn(along, roll) @ now, want, strength, 62)
        put('forearm' + s, turn(along, roll * .5) @ plain)
        hand = bend @ turn(along, roll) @ plain
        nod, _, tip = m['wrist' + s]
        thumb, palm = vec(0, 0, 1), np.cross(rest, vec(0, 0, 1)) * sign
        hand = hand @ turn(thumb, -nod * sign) @ turn(palm, tip * sign)
        put('hand' + s, hand)
        put('fingers' + s, hand @ turn(thumb, -sign * (m['fist' + s][0] * 95 - 30)))


def blend(a, b, share):
    """Interpolates between two rotations."""
    delta = b @ a.T
    angle = math.degrees(math.acos(np.clip((np.trace(delta) - 1) / 2, -1, 1)))
    if angle < 1e-3:
        return a
    axis = vec(delta[2, 1] - delta[1, 2], delta[0, 2] - delta[2, 0], delta[1, 0] - delta[0, 1])
    return turn(axis, angle * share) @ a
