using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets a thing wander about its parent, in arcs and straight lines, with a rest after each: birds, fish, lights.</summary>
public sealed class RandomWalk : Behaviour
{
    private const int SameSideAtMost = 3, Straight = 70, Outward = 30;

    /// <summary>The share of what is left of a turn that is made in each second.</summary>
    private const float Turning = 6;

    /// <summary>It has no wings.</summary>
    public bool OnGround;

    /// <summary>How far it goes in each direction, never below its parent; how long it rests at most; its speed; its shortest way.</summary>
    public float Range = 2, IdleTime = 2, Speed = 1, MinMoveDis = 1;

    private Vector3 _start, _bend, _end;
    private float _time, _duration, _rest;
    private int _sameSide;

    protected override void OnEnabled() => SetOut();

    protected override void OnUpdate()
    {
        if (_time < _duration)
        {
            _time += GameTime.Delta;
            var part = Math.Min(_time / _duration, 1);
            var place = Vector3.Lerp(Vector3.Lerp(_start, _bend, part), Vector3.Lerp(_bend, _end, part), part);
            if (OnGround && Transform.Parent is { } home) place.Y = LoadedMap.HeightAt(home.Position.X + place.X, home.Position.Z + place.Z) - home.Position.Y;
            // Whoever goes on feet turns round on them.
            if (place != Transform.LocalPosition)
                Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, Angles.Look(place - Transform.LocalPosition), OnGround
                    ? Math.Min(1, GameTime.Delta * Turning) : 1);
            Transform.LocalPosition = place;
        }
        else if ((_rest -= GameTime.Delta) <= 0)
            SetOut();
    }

    private void SetOut()
    {
        _start = Transform.LocalPosition;
        do _end = new Vector3(Anywhere(), OnGround ? 0 : MathF.Abs(Anywhere()), Anywhere());
        while (Vector3.Distance(_start, _end) < Math.Min(MinMoveDis, Range) || !IsFreshSide());
        _time = 0;
        _duration = Vector3.Distance(_start, _end) / Math.Max(Speed, 0.01f);
        _rest = Random.Shared.NextSingle() * IdleTime;
        var middle = (_start + _end) / 2;
        _bend = Random.Shared.Next(100) switch
        {
            > Straight => Vector3.Zero,
            <= Outward when middle != Vector3.Zero => Vector3.Normalize(middle) * Range,
            _ => middle,
        };

        float Anywhere() => (Random.Shared.NextSingle() * 2 - 1) * Range;
    }

    /// <summary>It does not stay on one side of its parent for long.</summary>
    private bool IsFreshSide()
    {
        _sameSide = Vector3.Dot(_start, _end) <= 0 ? 0 : _sameSide + 1;
        return _sameSide <= SameSideAtMost;
    }
}
