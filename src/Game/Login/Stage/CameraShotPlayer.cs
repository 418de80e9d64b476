using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A position for the camera, and how long the flight to it takes.</summary>
public sealed class Shot : Behaviour
{
    public float Seconds = 1, FieldOfView = 40;
}

/// <summary>Moves its object, such as a camera, from shot to shot. Setting the flag with the name of a shot starts the flight from the
/// current position.</summary>
public sealed class CameraShotPlayer : Behaviour
{
    private const float SwayAmount = 0.035f;

    /// <summary>In seconds.</summary>
    private const float SwayPeriod = 9;

    /// <summary>The object with all shots.</summary>
    public SceneObject Shots = null!;

    private readonly HashSet<string> _activeFlags = [];
    private Shot? _target;
    private Pose _startPose, _currentPose;
    private float _time;

    /// <summary>The current shot, or the one to which the camera flies.</summary>
    public string TargetName => _target.OrNull()?.Name ?? "";

    public bool GetBool(string name) => _activeFlags.Contains(name);

    public void SetBool(string name, bool value)
    {
        if (!value)
            _activeFlags.Remove(name);
        else if (_activeFlags.Add(name) && Shots.Transform.Find(name)?.GetComponent<Shot>() is { } shot)
        {
            _target = shot;
            _startPose = _currentPose;
            _time = 0;
        }
    }

    /// <summary>Shows a shot without a flight.</summary>
    public void JumpTo(string name)
    {
        if (Shots.Transform.Find(name)?.GetComponent<Shot>() is not { } shot)
            return;
        _target = shot;
        _time = shot.Seconds;
        _currentPose = Pose.FromShot(shot);
        ApplyPose();
    }

    /// <summary>Ends the flight at once.</summary>
    public void SkipToTarget() => _time = _target.OrNull()?.Seconds ?? 0;

    protected override void OnCreated() =>
        _currentPose = new Pose(Transform.Position, Transform.Rotation, GetComponent<Camera>()?.FieldOfView ?? 0);

    protected override void OnLateUpdate()
    {
        if (!_target.Exists())
            return;
        _time += GameTime.Delta;
        var progress = _target.Seconds <= 0 ? 1 : Math.Clamp(_time / _target.Seconds, 0, 1);
        _currentPose = Pose.Interpolate(_startPose, Pose.FromShot(_target), progress * progress * (3 - 2 * progress));
        ApplyPose();
    }

    /// <summary>Adds a slight sway, like that of a camera in a hand.</summary>
    private void ApplyPose()
    {
        var turn = (float)(GameTime.Time % (SwayPeriod * 2) / SwayPeriod * Math.PI);
        Transform.Position = _currentPose.Position
            + Vector3.Transform(new Vector3(MathF.Sin(turn), MathF.Sin(turn * 2) * 0.5f, 0) * SwayAmount, _currentPose.Rotation);
        Transform.Rotation = _currentPose.Rotation;
        if (GetComponent<Camera>() is { } camera) camera.FieldOfView = _currentPose.FieldOfView;
    }

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation, float FieldOfView)
    {
        public static Pose FromShot(Shot shot) => new(shot.Transform.Position, shot.Transform.Rotation, shot.FieldOfView);

        public static Pose Interpolate(Pose from, Pose to, float progress) =>
            new(Vector3.Lerp(from.Position, to.Position, progress), Quaternion.Slerp(from.Rotation, to.Rotation, progress),
                float.Lerp(from.FieldOfView, to.FieldOfView, progress));
    }
}
