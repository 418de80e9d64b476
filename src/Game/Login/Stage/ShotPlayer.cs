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
    private const float Sway = 0.035f, SwaySeconds = 9;

    /// <summary>Holds the shots.</summary>
    public SceneObject Shots = null!;

    private readonly HashSet<string> _raised = [];
    private Shot? _goal;
    private Pose _from, _now;
    private float _time;

    /// <summary>The shot that is shown, or led to.</summary>
    public string Goal => _goal.OrNull()?.Name ?? "";

    public bool GetBool(string name) => _raised.Contains(name);

    public void SetBool(string name, bool value)
    {
        if (!value)
            _raised.Remove(name);
        else if (_raised.Add(name) && Shots.Transform.Find(name)?.GetComponent<Shot>() is { } shot)
            (_goal, _from, _time) = (shot, _now, 0);
    }

    /// <summary>Is there at once.</summary>
    public void Jump(string name)
    {
        if (Shots.Transform.Find(name)?.GetComponent<Shot>() is not { } shot)
            return;
        (_goal, _time, _now) = (shot, shot.Seconds, Pose.Of(shot));
        Show();
    }

    /// <summary>Ends the way to the shot.</summary>
    public void Arrive() => _time = _goal.OrNull()?.Seconds ?? 0;

    protected override void OnCreated() => _now = new Pose(Transform.Position, Transform.Rotation, GetComponent<Camera>()?.FieldOfView ?? 0);

    protected override void OnLateUpdate()
    {
        if (!_goal.Exists())
            return;
        _time += GameTime.Delta;
        var share = _goal.Seconds <= 0 ? 1 : Math.Clamp(_time / _goal.Seconds, 0, 1);
        _now = Pose.Between(_from, Pose.Of(_goal), share * share * (3 - 2 * share));
        Show();
    }

    /// <summary>It is never quite still, as if somebody held it.</summary>
    private void Show()
    {
        var turn = (float)(GameTime.Time % (SwaySeconds * 2) / SwaySeconds * Math.PI);
        Transform.Position = _now.Place + Vector3.Transform(new Vector3(MathF.Sin(turn), MathF.Sin(turn * 2) * 0.5f, 0) * Sway, _now.Turn);
        Transform.Rotation = _now.Turn;
        if (GetComponent<Camera>() is { } camera) camera.FieldOfView = _now.FieldOfView;
    }

    private readonly record struct Pose(Vector3 Place, Quaternion Turn, float FieldOfView)
    {
        public static Pose Of(Shot shot) => new(shot.Transform.Position, shot.Transform.Rotation, shot.FieldOfView);

        public static Pose Between(Pose from, Pose to, float share) =>
            new(Vector3.Lerp(from.Place, to.Place, share), Quaternion.Slerp(from.Turn, to.Turn, share), float.Lerp(from.FieldOfView, to.FieldOfView, share));
    }
}
