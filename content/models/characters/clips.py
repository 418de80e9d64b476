"""All clips of the figures, and how they are written into the model file."""
import math

import numpy as np

import moves
import trailing
from figure import quaternion
from glb import RATE
from motion import Poser, channels, hang, rest_of, sided
from shapes import vec


def gait(frames, speed, stance, ahead, lift, hips, lean, sway, twist, arms, strike, push, rise, narrow=.03):
    """A walking or running cycle of two steps, left foot first. On the ground, a foot moves back exactly as fast as the figure moves
    forward."""
    length = frames / RATE
    ground = speed * stance * length
    moments = []
    for f in range(frames + 1):
        phase = f / frames
        m = {c: np.array(rest_of(c), float) for c in channels()}
        wave = lambda at, times=1: math.cos(2 * math.pi * times * (phase - at))
        middle = stance / 2
        m['hips'] = vec(sway * wave(middle), hips + rise * wave(middle, 2), 0)
        m['hips_turn'] = vec(lean * .45, -twist * wave(0), 2.2 * twist / 8 * wave(middle - .03))
        m['spine'] = vec(lean * .3, twist * .9 * wave(.02), -2.2 * twist / 8 * wave(middle))
        m['chest'] = vec(lean * .25, twist * 1.1 * wave(.04), -1.2 * twist / 8 * wave(middle + .03))
        m['look'] = vec(lean * .15 + .8 * wave(middle + .06, 2), 0, 0)
        for side, offset in (('_l', 0), ('_r', .5)):
            p = (phase - offset) % 1
            if p < stance:
                t = p / stance
                z, y = ahead - ground * t, 0
                nod = strike * max(0, 1 - t / .22) ** 1.5 if t < .22 else push * max(0, (t - .52) / .48) ** 1.7
            else:
                t = (p - stance) / (1 - stance)
                pull = -speed * length * (1 - stance)
                z = (2 * t ** 3 - 3 * t ** 2 + 1) * (ahead - ground) + (t ** 3 - 2 * t ** 2 + t) * pull * .8 \
                    + (3 * t ** 2 - 2 * t ** 3) * ahead + (t ** 3 - t ** 2) * pull * .8
                y = lift * math.sin(math.pi * t ** .72) * (1 - .3 * t) * 1.15  # leaves the ground quickly and lands softly
                after = push * (1 + 1.1 * math.sin(math.pi * min(1, t * 1.6)) * (1 - t))
                blend = t * t * (3 - 2 * t)
                nod = after * (1 - blend) + strike * blend
            m['foot' + side] = vec(-narrow, y, z)
            m['sole' + side] = vec(nod, 4, 0)
            m['knee' + side] = vec(3)
            swing, bend, out = arms[0] + arms[1] * -wave(offset + .03), arms[2] - arms[3] * wave(offset + .08), arms[4]
            m.update(sided(hang(swing, out, bend, inward=arms[5]), side))
            m['fist' + side] = vec(arms[6])
            m['blade' + side] = np.array(moves.CARRY)
        moments.append(m)
    return moments


def attacks(base):
    return {'T_Hit': (False, 0, lambda: moves.hit(base)), 'T_Die': (False, 0, lambda: moves.die(base)), 'T_Born': (False, 0,
                                                            lambda: moves.born(base)),
            'T_Collect': (True, 0, moves.collect), 'T_RideStand': (True, 0, moves.ride_stand), 'T_RideRun': (True, 6.0, moves.ride_run),
            'T_sanlian1': (False, 0, lambda: moves.slash(base)), 'T_huoqiu1': (False, 0, lambda: moves.fire_ball(base)),
            'T_zhuifeng1': (False, 0, lambda: moves.talisman(base)), 'T_Sheji1': (False, 0, lambda: moves.shot(base)),
            'T_xuanfeng': (False, 0, lambda: moves.whirl(base)), 'T_pizhan': (False, 0, lambda: moves.smash(base)),
            'T_chongci': (False, 0, lambda: moves.thrust(base)), 'T_shifa': (False, 0, lambda: moves.cast(base)),
            'T_zhaohuan': (False, 0, lambda: moves.summon(base)), 'T_zhiliao': (False, 0, lambda: moves.heal(base))}


def greetings(base):
    return {'T_guolai': (False, 0, lambda: moves.wave(base)), 'T_guzhang': (False, 0, lambda: moves.clap(base)), 'T_zuoxia': (False, 0, lambda: moves.sit(base))}


# name -> (loops, speed over the ground in m/s, keyed moments)
MAN = {
    'D_Stand': (True, 0, moves.man_stand),
    'D_Walk': (True, 2.0, lambda: gait(24, 2.0, .60, .43, .07, -.035, 5, .022, 7, (-2, 22, 40, 10, 11, 12, .55), -22, 42, .014)),
    'D_Run': (True, 6.0, lambda: gait(16, 6.0, .31, .40, .20, -.075, 17, .012, 13,
                                      (-6, 44, 80, 14, 13, 22, .9), -8, 48, -.032, .045)),
    'D_UIStand': (True, 0, moves.man_show), 'T_ActStand': (True, 0, lambda: moves.ready(moves.FIGHT)),
    'T_Relax': (False, 0, moves.man_relax), 'T_xingli': (False, 0, moves.man_greet), 'T_huanhu': (False, 0,
                                                            lambda: moves.cheer(moves.RELAXED)),
    **greetings(moves.RELAXED), **attacks(moves.FIGHT)}
WOMAN = {
    'D_Stand': (True, 0, moves.woman_stand),
    'D_Walk': (True, 2.0, lambda: gait(24, 2.0, .60, .42, .06, -.030, 2, .030, 11,
                                       (-3, 19, 36, 8, 14, 6, .5), -20, 46, .013, .065)),
    'D_Run': (True, 6.0, lambda: gait(16, 6.0, .30, .38, .22, -.065, 13, .014, 17,
                                      (-8, 40, 92, 14, 22, 22, .8), -4, 52, -.030, .050)),
    'D_UIStand': (True, 0, moves.woman_show), 'T_ActStand': (True, 0, lambda: moves.ready(moves.HERS)),
    'T_Relax': (False, 0, moves.woman_relax), 'T_xingli': (False, 0, moves.woman_greet), 'T_huanhu': (False, 0,
                                                            lambda: moves.cheer(moves.HIP, .15)),
    **greetings(moves.HIP), **attacks(moves.HERS)}


def write(file, nodes, frame, prefix, clips, mesh):
    """Adds all clips. Raises bodies that would sink into the ground, and prints the lowest point of each clip."""
    for name, (loop, speed, make) in clips.items():
        poser = Poser(frame)
        poses = [poser.solve(m) for m in make()]
        for turns, places in poses:
            sunk = min(0, lowest(frame, turns, places, mesh, body_only=True))
            for bone in places:
                places[bone] = places[bone] - (0, sunk, 0)
        trailing.swing(frame, poses, 'hair', loop, speed)
        trailing.swing(frame, poses, 'scarf', loop, speed, stiff=6, drag=8, air=2.2, reach=62)
        trailing.drape(frame, poses, loop, speed)
        if loop:
            poses[-1] = poses[0]
        turns = {bone: [] for bone in frame.bones}
        for t, _ in poses:
            for bone, (parent, _) in frame.bones.items():
                q = quaternion(t[parent].T @ t[bone] if parent else t[bone])
                turns[bone].append(-q if turns[bone] and np.dot(q, turns[bone][-1]) < 0 else q)
        file.clip(prefix + name, nodes, turns, {'hips': [p['hips'] for _, p in poses]})
        deepest = min(lowest(frame, t, p, mesh) for t, p in poses)
        report = f', lowest point {deepest * 100:+.1f} cm'
        print(f'  {prefix}{name}: {(len(poses) - 1) / RATE:.3f} s{" loop" if loop else ""}{report}')


def lowest(frame, turns, places, mesh, body_only=False):
    """Height of the lowest vertex in a pose. `body_only` ignores hair and cloth."""
    names, full = list(frame.bones), {}
    loose = [i for i, n in enumerate(names) if n.startswith(('hair', 'scarf', 'cloth'))]
    for bone, (parent, place) in frame.bones.items():
        if bone not in turns:
            turns = {**turns, bone: turns[parent]}
        full[bone] = full[parent] + turns[parent] @ (place - frame.at(parent)) if parent else places['hips']
    m = np.array([turns[b][1] for b in names])
    offset = np.array([full[b][1] - turns[b][1] @ frame.at(b) for b in names])
    heights = (np.einsum('vkc,vc->vk', m[mesh['bones']], mesh['position']) + offset[mesh['bones']]) * mesh['weights']
    if body_only:
        return heights.sum(1)[~(np.isin(mesh['bones'], loose) & (mesh['weights'] > .05)).any(1)].min()
    return heights.sum(1).min()
