using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A place that a camera, or another thing, is led to, and how long the way there takes.</summary>
public sealed class Shot : Behaviour
{
    public float Seconds = 1, FieldOfView = 40;
}

/// <summary>Leads its object from shot to shot. Raising the flag that is named like a shot begins the way there, from wherever it is: nothing jumps.</summary>
public sealed class ShotPlayer : Behaviour
{
    private const float SwayAmount = 0.035f, SwayPeriod = 9;

    /// <summary>Holds the shots.</summary>
    public SceneObject Shots = null!;

    private readonly HashSet<string> _activeFlags = [];
    private Shot? _target;
    private Pose _startPose, _currentPose;
    private float _time;

    /// <summary>The shot that is shown, or led to.</summary>
    public string TargetName => _target.OrNull()?.Name ?? "";

    public bool GetBool(string name) => _activeFlags.Contains(name);

    public void SetBool(string name, bool value)
    {
        if (!value)
            _activeFlags.Remove(name);
        else if (_activeFlags.Add(name) && Shots.Transform.Find(name)?.GetComponent<Shot>() is { } shot)
            (_target, _startPose, _time) = (shot, _currentPose, 0);
    }

    /// <summary>Is there at once.</summary>
    public void JumpTo(string name)
    {
        if (Shots.Transform.Find(name)?.GetComponent<Shot>() is not { } shot)
            return;
        (_target, _time, _currentPose) = (shot, shot.Seconds, Pose.FromShot(shot));
        ApplyPose();
    }

    /// <summary>Ends the way to the shot.</summary>
    public void SkipToTarget() => _time = _target.OrNull()?.Seconds ?? 0;

    protected override void OnCreated() => _currentPose = new Pose(Transform.Position, Transform.Rotation, GetComponent<Camera>()?.FieldOfView ?? 0);

    protected override void OnLateUpdate()
    {
        if (!_target.Exists())
            return;
        _time += GameTime.Delta;
        var progress = _target.Seconds <= 0 ? 1 : Math.Clamp(_time / _target.Seconds, 0, 1);
        _currentPose = Pose.Interpolate(_startPose, Pose.FromShot(_target), progress * progress * (3 - 2 * progress));
        ApplyPose();
    }

    /// <summary>It is never quite still, as if somebody held it.</summary>
    private void ApplyPose()
    {
        var turn = (float)(GameTime.Time % (SwayPeriod * 2) / SwayPeriod * Math.PI);
        Transform.Position = _currentPose.Position + Vector3.Transform(new Vector3(MathF.Sin(turn), MathF.Sin(turn * 2) * 0.5f, 0) * SwayAmount, _currentPose.Rotation);
        Transform.Rotation = _currentPose.Rotation;
        if (GetComponent<Camera>() is { } camera) camera.FieldOfView = _currentPose.FieldOfView;
    }

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation, float FieldOfView)
    {
        public static Pose FromShot(Shot shot) => new(shot.Transform.Position, shot.Transform.Rotation, shot.FieldOfView);

        public static Pose Interpolate(Pose from, Pose to, float progress) =>
            new(Vector3.Lerp(from.Position, to.Position, progress), Quaternion.Slerp(from.Rotation, to.Rotation, progress), float.Lerp(from.FieldOfView, to.FieldOfView, progress));
    }
}
