using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves an object around its parent at random, with a pause after each move: birds, fish, lights.</summary>
public sealed class RandomWalk : Behaviour
{
    private const int MaxSameSide = 3, MaxStraightRoll = 70, MaxOutwardRoll = 30;

    /// <summary>Share of the remaining turn that is made per second.</summary>
    private const float TurnSpeed = 6;

    /// <summary>Whether the object walks. Otherwise it flies.</summary>
    public bool OnGround;

    /// <summary>Greatest distance from the parent on each axis, longest pause in seconds, speed in m/s, and shortest move in m.</summary>
    public float Range = 2, IdleTime = 2, Speed = 1, MinMoveDis = 1;

    private Vector3 _start, _controlPoint, _end;
    private float _time, _duration, _restTime;
    private int _sameSide;

    protected override void OnEnabled() => StartMove();

    protected override void OnUpdate()
    {
        if (_time < _duration)
        {
            _time += GameTime.Delta;
            var part = Math.Min(_time / _duration, 1);
            var place = Vector3.Lerp(Vector3.Lerp(_start, _controlPoint, part), Vector3.Lerp(_controlPoint, _end, part), part);
            if (OnGround && Transform.Parent is { } home)
                place.Y = LoadedMap.GetGroundHeight(home.Position.X + place.X, home.Position.Z + place.Z) - home.Position.Y;
            // An object that walks turns smoothly.
            if (place != Transform.LocalPosition)
                Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, Angles.LookAlong(place - Transform.LocalPosition),
                    OnGround
                    ? Math.Min(1, GameTime.Delta * TurnSpeed) : 1);
            Transform.LocalPosition = place;
        }
        else if ((_restTime -= GameTime.Delta) <= 0)
            StartMove();
    }

    private void StartMove()
    {
        _start = Transform.LocalPosition;
        do _end = new Vector3(Anywhere(), OnGround ? 0 : MathF.Abs(Anywhere()), Anywhere());
        while (Vector3.Distance(_start, _end) < Math.Min(MinMoveDis, Range) || !TryChangeSide());
        _time = 0;
        _duration = Vector3.Distance(_start, _end) / Math.Max(Speed, 0.01f);
        _restTime = Random.Shared.NextSingle() * IdleTime;
        var middle = (_start + _end) / 2;
        _controlPoint = Random.Shared.Next(100) switch
        {
            > MaxStraightRoll => Vector3.Zero,
            <= MaxOutwardRoll when middle != Vector3.Zero => Vector3.Normalize(middle) * Range,
            _ => middle,
        };

        float Anywhere() => (Random.Shared.NextSingle() * 2 - 1) * Range;
    }

    /// <summary>Counts the moves on one side of the parent. Returns false if it is time to change the side.</summary>
    private bool TryChangeSide()
    {
        _sameSide = Vector3.Dot(_start, _end) <= 0 ? 0 : _sameSide + 1;
        return _sameSide <= MaxSameSide;
    }
}
