"""Skeletons and clips. Rotations and movements use the axes of the model (x to its left, y backward, z up),
not those of the bone, so that poses are easy to read."""
import math

from mathutils import Euler, Matrix, Quaternion, Vector

RATE = 30


class Rig:
    def __init__(self, bones, points):
        """Bones: name -> (parent, head, tail). Hang points: name -> (bone, place)."""
        self.bones = {name: (parent, Vector(head), Vector(tail)) for name, (parent, head, tail) in bones.items()}
        self.points = {name: (bone, Vector(place)) for name, (bone, place) in points.items()}

    def head(self, name):
        return self.bones[name][1]

    def tail(self, name):
        return self.bones[name][2]


def mirrored(bones):
    """Adds the right side to a table of bones: for names that end in L, with x negated."""
    other = {}
    for name, (parent, head, tail) in bones.items():
        other[name] = (parent, head, tail)
    for name, (parent, head, tail) in bones.items():
        if name.endswith("L"):
            flip = lambda v: (-v[0], v[1], v[2])
            up = parent[:-1] + "R" if parent and parent.endswith("L") else parent
            other[name[:-1] + "R"] = (up, flip(head), flip(tail))
    return other


class Pose:
    """The pose in one frame of a clip."""

    def __init__(self, rig):
        self.rig = rig
        self.turns = {}
        self.moves = {}
        self.sizes = {}
        self.missing = 0.0   # distance of a foot or hand to a target that it cannot reach

    def turn(self, bone, x=0.0, y=0.0, z=0.0):
        """Adds a rotation in degrees: x nods down, y leans to the side, z turns around the vertical axis."""
        add = Euler([math.radians(a) for a in (x, y, z)]).to_quaternion()
        self.turns[bone] = add @ self.turns.get(bone, Quaternion())

    def move(self, bone, x=0.0, y=0.0, z=0.0):
        self.moves[bone] = self.moves.get(bone, Vector()) + Vector((x, y, z))

    def grow(self, bone, size):
        """Scales a bone with everything that is attached to it."""
        self.sizes[bone] = self.sizes.get(bone, 1.0) * max(size, 0.001)

    def place(self, bone):
        """The matrix that moves rest places with the bone in this pose."""
        parent, head, _ = self.rig.bones[bone]
        spin = Matrix.Translation(head) @ self.turns.get(bone, Quaternion()).to_matrix().to_4x4() @ Matrix.Scale(self.sizes.get(bone, 1.0), 4) @ Matrix.Translation(-head)
        own = Matrix.Translation(self.moves.get(bone, Vector())) @ spin
        return self.place(parent) @ own if parent else own

    def reach(self, upper, lower, end, target, hinge=None):
        """Bends two bones so that the rest place `end` reaches `target`. `hinge` is the axis of the joint if it is straight."""
        parent = self.rig.bones[upper][0]
        base = self.place(parent) if parent else Matrix()
        goal = base.inverted() @ Vector(target)
        a, b, c = self.rig.head(upper), self.rig.head(lower), Vector(end)
        first, second = (b - a).length, (c - b).length
        self.missing = max(self.missing, (goal - a).length - first - second)
        reach = min(max((goal - a).length, abs(first - second) + 1e-3), first + second - 1e-3)
        axis = (a - b).cross(c - b)
        axis = Vector(hinge).normalized() if hinge else axis.normalized()
        have = _angle(a - b, c - b, axis)
        want = math.acos(max(-1, min(1, (first * first + second * second - reach * reach) / (2 * first * second))))
        bend = Quaternion(axis, math.copysign(want, have) - have)
        bent = b + bend @ (c - b)
        self.turns[lower] = bend
        self.turns[upper] = (bent - a).rotation_difference(goal - a)

    def level(self, bone, x=0.0, y=0.0, z=0.0):
        """Sets the rotation of a bone in world space, independent of its parents, for example to keep feet flat."""
        parent = self.rig.bones[bone][0]
        spin = self.place(parent).to_quaternion() if parent else Quaternion()
        self.turns[bone] = spin.inverted() @ Euler([math.radians(a) for a in (x, y, z)]).to_quaternion()


    def plant(self, upper, lower, foot, forward=0.0, up=0.0, pitch=0.0, side=0.0):
        """Puts a foot on the ground, moved from its rest position. `pitch` lifts the heel over the toes, so that the leg reaches further
        back."""
        ankle, toe = self.rig.head(foot), self.rig.tail(foot)
        tilt = Euler((math.radians(pitch), 0, 0)).to_matrix()
        over = toe + tilt @ (ankle - toe) if pitch > 0 else ankle
        self.reach(upper, lower, ankle, over + Vector((side, -forward, up)))
        self.level(foot, x=pitch)


class Clip:
    """A named clip. `pose(pose, t)` sets the pose for t from 0 to 1. `settle` keeps the lowest point on the ground.
    `buried` allows the body to be below the ground, which is an error in other clips."""

    def __init__(self, name, seconds, pose, settle=False, buried=False):
        self.name, self.pose, self.settle, self.buried = name, pose, settle, buried
        self.frames = round(seconds * RATE)


def keys(t, *stops):
    """Interpolates (time, value) keys at t, with ease in and out. Values can be tuples."""
    if t <= stops[0][0]:
        return stops[0][1]
    for (t0, v0), (t1, v1) in zip(stops, stops[1:]):
        if t <= t1:
            s = (t - t0) / (t1 - t0)
            s = s * s * (3 - 2 * s)
            if isinstance(v0, tuple):
                return tuple(a + (b - a) * s for a, b in zip(v0, v1))
            return v0 + (v1 - v0) * s
    return stops[-1][1]


def wave(t, phase=0.0, times=1):
    return math.sin(math.tau * (t * times + phase))


def step(t, stride, height, stance=0.5):
    """The movement of a foot while the body stays in place: (forward, up). It touches the ground at t = 0 and moves back evenly while it
    stands."""
    t %= 1
    if t < stance:
        return stride * (0.5 - t / stance), 0.0
    s = (t - stance) / (1 - stance)
    # The foot has the speed of the ground when it leaves or touches it, which avoids jerks.
    slope = -(1 - stance) / stance
    forward = _hermite(s, -0.5, 0.5, slope, slope)
    return stride * forward, height * math.sin(math.pi * s) ** 1.5


def stride(t, speed, cycle, height, stance=0.5, roll=25.0, swing=35.0):
    """A walking foot for `Pose.plant`: (forward, up, pitch). `cycle` is the length of the clip in seconds."""
    t %= 1
    forward, up = step(t, speed * cycle * stance, height, stance)
    if t < stance:
        late = max(0.0, t / stance - 0.6) / 0.4
        return forward, up, roll * late * late
    s = (t - stance) / (1 - stance)
    return forward, up, keys(s, (0, roll), (0.35, swing), (0.85, -4), (1, 0))


def _hermite(s, v0, v1, m0, m1):
    return ((2 * s ** 3 - 3 * s ** 2 + 1) * v0 + (s ** 3 - 2 * s ** 2 + s) * m0
            + (3 * s ** 2 - 2 * s ** 3) * v1 + (s ** 3 - s ** 2) * m1)


def _angle(a, b, axis):
    return math.atan2(a.cross(b).dot(axis), a.dot(b))
