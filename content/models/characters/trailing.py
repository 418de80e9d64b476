"""Secondary motion: hair, scarves and skirts follow the body with a delay."""
import math

import numpy as np

from glb import RATE
from motion import aligned
from shapes import turn, unit, vec

STEPS = 4  # simulation steps per frame
FLOOR = .09  # minimum height of hair and scarves, because they are thick


def swing(frame, poses, name, loop, speed, stiff=22, drag=3.2, air=2.4, reach=80):
    """Simulates a chain of bones that follows the parent of its first one. Adds the rotations to every pose.

    `stiff` pulls it back to its rest shape, `drag` damps it, `air` is the effect of the headwind,
    `reach` the maximum angle to its rest direction in degrees."""
    points = frame.tails[name]
    bones = [f'{name}_{i + 1}' for i in range(len(points) - 1)]
    anchor = frame.bones[bones[0]][0]
    lengths = [np.linalg.norm(b - a) for a, b in zip(points, points[1:])]
    rests = [unit(b - a) for a, b in zip(points, points[1:])]
    root = [p[anchor] + t[anchor] @ (points[0] - frame.at(anchor)) for t, p in poses]
    now = [root[0] + poses[0][0][anchor] @ (p - points[0]) for p in points]
    before = [p.copy() for p in now]
    dt = 1 / (RATE * STEPS)
    rounds = 5 if loop else 2
    frames = len(poses) - 1 if loop else len(poses)
    result = [None] * len(poses)
    for lap in range(rounds):
        for f in range(frames):
            following = (f + 1) % frames if loop else min(f + 1, frames - 1)
            still = lap < rounds - 1 and not loop  # clips that do not loop start from a settled state
            f_now, f_next = (0, 0) if still else (f, following)
            result[f] = [p.copy() for p in now]
            for step in range(STEPS):
                share = (step + 1) / STEPS
                hold = root[f_now] * (1 - share) + root[f_next] * share
                t = poses[f_next][0]
                body = t[anchor]
                now[0] = hold
                for i in range(1, len(points)):
                    velocity = (now[i] - before[i]) / dt
                    wind = vec(0, 0, -speed) - velocity
                    wanted = now[i - 1] + body @ rests[i - 1] * lengths[i - 1]
                    push = vec(0, -9.8, 0) + wind * air + (wanted - now[i]) * stiff * 9
                    before[i] = now[i]
                    now[i] = now[i] + velocity * dt * (1 - drag * dt) + push * dt * dt
                    # Keeps the chain out of the back.
                    chest = t['chest']
                    behind = chest @ vec(0, 0, -1)
                    depth = np.dot(now[i] - poses[f_next][1]['chest'], behind)
                    if depth < frame.back and behind[1] > -.5:
                        now[i] = now[i] + behind * (frame.back - depth)
                    way, rest = now[i] - now[i - 1], body @ rests[i - 1]
                    way = aligned(rest, way, limit=reach) @ rest
                    now[i] = now[i - 1] + way * lengths[i - 1]
                    if now[i][1] < FLOOR:
                        now[i] = now[i - 1] + on_ground(now[i] - now[i - 1], FLOOR - now[i - 1][1], lengths[i - 1])
    if loop:
        result[-1] = result[0]
    for (turns, places), chain in zip(poses, result):
        above = turns[anchor]
        for i, bone in enumerate(bones):
            direction = chain[i + 1] - chain[i]
            above = aligned(above @ rests[i], direction) @ above
            turns[bone] = above


def on_ground(way, fall, length):
    """Changes a direction so that it ends at the given height and keeps its length."""
    fall = max(fall, -length)
    flat = unit(way * (1, 0, 1) + (1e-6, 0, 0)) * math.sqrt(max(0, length ** 2 - fall ** 2))
    return flat + (0, min(fall, length), 0)


def drape(frame, poses, loop, speed):
    """The front panel is pushed by the thighs and falls back by its weight. The same for the back panel."""
    for bone, sign in (('cloth_f', 1), ('cloth_b', -1)):
        wanted = []
        for turns, _ in poses:
            hips = turns['hips']
            down = hips.T @ vec(0, -1, 0)
            weight = math.degrees(math.atan2(down[2], -down[1])) * .8 if -down[1] > .2 else 0
            pushes = []
            for side in ('_l', '_r'):
                leg = hips.T @ turns['thigh' + side] @ vec(0, -1, 0)
                pushes.append(math.degrees(math.atan2(leg[2], max(.05, -leg[1]))) * sign)
            push = max(pushes) * 1.04 + min(0, min(pushes)) * .10
            wanted.append(max(push, weight * sign, -4) + (speed * 1.6 if sign < 0 else -speed * .3))
        value, rate, result = wanted[0], 0.0, [0.0] * len(poses)
        frames = len(poses) - 1 if loop else len(poses)
        for lap in range(4 if loop else 1):
            for f in range(frames):
                for _ in range(STEPS):
                    rate += ((wanted[f] - value) * 420 - rate * 26) / (RATE * STEPS)
                    value += rate / (RATE * STEPS)
                value = max(value, wanted[f] - 3)
                result[f] = value
        if loop:
            result[-1] = result[0]
        for (turns, places), angle in zip(poses, result):
            joint = places['hips'] + turns['hips'] @ (frame.at(bone) - frame.at('hips'))
            for step in range(50):  # keeps the hem above the ground
                clear = [a for a in (angle - 2 * step, angle + 2 * step)
                         if joint[1] + (turns['hips'] @ turn('x', -a * sign) @ vec(0, -.29, .07 * sign))[1] > .02]
                if clear:
                    angle = clear[0]
                    break
            turns[bone] = turns['hips'] @ turn('x', -angle * sign)
