"""The parts of all characters with two legs: names of the bones, a face, hands, and inverse kinematics for the arms."""
from rig import mirrored
from shape import Shape, ball, tube


def bones(hips=0.98, chest=1.26, neck=1.50, head=1.58, shoulder=(0.20, 0.02, 1.45), elbow=(0.30, 0.05, 1.19), wrist=(0.36, -0.02, 0.96),
          hip=0.10, knee=0.52, ankle=0.10, lean=0.0):
    """`lean` moves neck and head forward, for old people."""
    return mirrored({
        "Root": (None, (0, 0, 0), (0, 0, 0.2)),
        "Hips": ("Root", (0, 0, hips), (0, 0, hips + 0.1)),
        "Chest": ("Hips", (0, 0.01, (hips + chest) / 2), (0, -lean * 0.5, chest)),
        "Neck": ("Chest", (0, 0.01 - lean, neck), (0, -lean, head)),
        "Head": ("Neck", (0, 0.01 - lean, head), (0, -lean, head + 0.2)),
        "ArmL": ("Chest", shoulder, elbow),
        "ForearmL": ("ArmL", elbow, wrist),
        "HandL": ("ForearmL", wrist, (wrist[0] + 0.01, wrist[1] - 0.02, wrist[2] - 0.12)),
        "ThighL": ("Hips", (hip, 0, hips - 0.04), (hip + 0.01, -0.03, knee)),
        "ShinL": ("ThighL", (hip + 0.01, -0.03, knee), (hip + 0.01, 0.03, ankle)),
        "FootL": ("ShinL", (hip + 0.01, 0.03, ankle), (hip + 0.02, -0.12, 0.02)),
    })


def reach(pose, side, target):
    """Moves a wrist to a place in world space."""
    arm, forearm, hand = "Arm" + side, "Forearm" + side, "Hand" + side
    pose.reach(arm, forearm, pose.rig.head(hand), target)


def face(at, skin, eye="black", brow="hair chestnut", wide=1.0, nose=1.0, old=False, smile=0.0):
    """A head without hair, with the chin at `at`. It belongs to the bone Head."""
    head = Shape()
    head.add(tube([
        (0, -0.070, 0.000, 0.030, 0.035, 0.035), (0, -0.030, 0.025, 0.062 * wide, 0.075, 0.075), (0, -0.010, 0.065, 0.086 * wide, 0.095, 0.100),
        (0, 0.000, 0.110, 0.100 * wide, 0.112, 0.104), (0, 0.003, 0.150, 0.102, 0.122, 0.098), (0, 0.005, 0.185, 0.102, 0.126, 0.106),
        (0, 0.010, 0.230, 0.092, 0.115, 0.096), (0, 0.015, 0.268, 0.060, 0.080, 0.062), (0, 0.020, 0.282, 0)], skin, 12, "Head"))
    half = Shape()
    half.add(ball((0.040, -0.094, 0.150), (0.023, 0.012, 0.013 if old else 0.019), "linen", 8, 4, lift=0.2))
    half.add(ball((0.038, -0.103, 0.149), (0.012, 0.006, 0.012 if old else 0.016), eye, 6, 4))
    half.add(tube([(0.016, -0.106, 0.168, 0.004), (0.042, -0.112, 0.174, 0.006), (0.072, -0.090, 0.160, 0.004)], "hair chestnut", 4, right=(0, 0, 1), lift=-0.4))
    half.add(tube([(0.014, -0.110, 0.196, 0.007), (0.046, -0.112, 0.207, 0.009), (0.080, -0.086, 0.190, 0)], brow, 4, right=(0, 0, 1)))
    half.add(ball((0.106 * (1 + wide) / 2, 0.012, 0.135), (0.012, 0.026, 0.036), skin, 6, 4))
    half.add(ball((0.062 * wide, -0.078, 0.098), (0.026, 0.011, 0.018), "blush", 8, 5, lift=0.05))
    head.add(half.both())
    head.add(tube([(0, -0.100, 0.168, 0.010), (0, -0.124 - 0.012 * nose, 0.118, 0.018 * nose, 0.012, 0.018 * nose),
                   (0, -0.100, 0.098, 0.014 * nose)], skin if not old else "blush", 6))
    head.add(tube([(-0.034, -0.094, 0.060 + smile, 0.004), (0, -0.110, 0.055, 0.007), (0.034, -0.094, 0.060 + smile, 0.004)],
                  "wine cloth", 4, right=(0, 0, 1)))
    return head.move(*at).bound("Head")


def hand(wrist, skin, size=1.0, curl=0.0):
    """The left hand, which hangs down from its wrist. `curl` closes it around an object."""
    x, y, z = wrist
    shape = tube([(0, 0, 0.02, 0.026, 0.03), (0, -0.004, -0.04, 0.024, 0.045), (0, -0.01 - curl * 0.02, -0.09, 0.022, 0.04),
                  (-curl * 0.03, -0.01 - curl * 0.03, -0.135 + curl * 0.04, 0.013, 0.026)], skin, 6)
    shape.add(tube([(-0.008, -0.035, -0.025, 0.014), (-0.022, -0.062, -0.055, 0.014), (-0.028, -0.060, -0.085, 0)], skin, 4))
    return shape.scale(size).move(x, y, z).bound("HandL")


def shoe(ankle, ramp):
    x = ankle[0]
    shape = tube([(x, 0.10, 0.05, 0.03, 0.03, 0.045), (x, 0.05, 0.07, 0.055, 0.07, 0.07), (x + 0.01, -0.06, 0.05, 0.058, 0.05, 0.05),
                  (x + 0.015, -0.16, 0.035, 0.045, 0.03, 0.035), (x + 0.01, -0.20, 0.03, 0.02, 0.015, 0.025)], ramp, 8, power=2.6)
    return shape.bound("FootL")


def legs(pose, left=(), right=()):
    """Places both feet. Each is moved by (forward, up, pitch, side) from its rest position."""
    pose.plant("ThighL", "ShinL", "FootL", *left)
    pose.plant("ThighR", "ShinR", "FootR", *right)
