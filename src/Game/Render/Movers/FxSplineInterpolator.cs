using System.Numerics;

namespace Dawnmere.Game;

public enum eEndPointsMode
{
    AUTO,       // the ends are their own neighbours
    AUTOCLOSED, // a ring
    EXPLICIT,   // the first and the last point only bend the way
}

/// <summary>A run that does not go round has come to its end.</summary>
public delegate void OnEndCallback();

/// <summary>Moves its object through a row of points on a smooth way, each at its time. Points are added after a reset and before the start.</summary>
public sealed class FxSplineInterpolator : Behaviour
{
    /// <summary>A place on the way: when it is reached, and how the way from it begins and ends.</summary>
    public sealed record SplineNode(Vector3 Point, Quaternion Rot, float Time, Vector2 EaseIO);

    private enum State { Reset, Once, Loop, Stopped }

    private readonly List<SplineNode> _nodes = [];
    private eEndPointsMode _endPointsMode;
    private State _state;
    private bool _appliesRotation;
    private OnEndCallback? _endCallback;
    private float _time;
    private int _nodeIndex;

    public void Reset()
    {
        _nodes.Clear();
        _endPointsMode = eEndPointsMode.AUTO;
        _state = State.Reset;
        _appliesRotation = false;
        _time = 0;
        _nodeIndex = 1;
    }

    public void AddPoint(Vector3 position, Quaternion rotation, float time, Vector2 easeInOut)
    {
        Require(_state == State.Reset, "Cannot add points after start");
        _nodes.Add(new SplineNode(position, rotation, time, easeInOut));
    }

    /// <summary>Leads the way back to its first point, which it reaches at that time.</summary>
    public void SetAutoCloseMode(float joiningPointTime)
    {
        Require(_state == State.Reset, "Cannot change mode after start");
        Require(_nodes.Count > 1, "Invalid number of points");
        _endPointsMode = eEndPointsMode.AUTOCLOSED;
        var first = _nodes[0];
        var second = _nodes[1];
        var last = _nodes[^1];
        var toSecond = second.Point - first.Point;
        var toLast = last.Point - first.Point;
        _nodes.Add(first with { Time = joiningPointTime });
        // One point before the ring and one after it: they only bend the way where it closes.
        _nodes.Insert(0, first with { Point = first.Point + NormalizeOrZero(toLast) * toSecond.Length() });
        _nodes.Add(first with { Point = first.Point + NormalizeOrZero(toSecond) * toLast.Length(), Time = joiningPointTime });
    }

    public void SetExplicitMode()
    {
        Require(_state == State.Reset, "Cannot change mode after start");
        _endPointsMode = eEndPointsMode.EXPLICIT;
    }

    /// <summary>Mode 0 goes once, any other round and round.</summary>
    public void StartInterpolation(OnEndCallback? endCallback, bool rotations, int mode)
    {
        Require(_state == State.Reset, "First reset, add points and then call here");
        Require(_nodes.Count >= (_endPointsMode == eEndPointsMode.EXPLICIT ? 4 : 2), "Invalid number of points");
        _endCallback = endCallback;
        _appliesRotation = rotations;
        _state = mode != 0 ? State.Loop : State.Once;
        // The short way round from each point to the next.
        for (var i = 1; i < _nodes.Count; i++)
            if (Quaternion.Dot(_nodes[i].Rot, _nodes[i - 1].Rot) < 0)
                _nodes[i] = _nodes[i] with { Rot = -_nodes[i].Rot };
        if (_endPointsMode != eEndPointsMode.AUTO)
            return;
        _nodes.Insert(0, _nodes[0]);
        _nodes.Add(_nodes[^1]);
    }

    /// <summary>Where the way is at that time of a run.</summary>
    public Vector3 GetHermiteAtTime(float time)
    {
        if (time >= _nodes[^2].Time)
            return _nodes[^2].Point;
        var at = 1;
        while (at < _nodes.Count - 3 && _nodes[at + 1].Time <= time)
            at++;
        return InterpolatePoint(at, GetProgress(at, time));
    }

    protected override void OnCreated() => Reset();

    protected override void OnUpdate()
    {
        if (_state is State.Reset or State.Stopped || _nodes.Count < 4)
            return;
        _time += GameTime.Delta;
        if (_time >= _nodes[_nodeIndex + 1].Time)
            if (_nodeIndex < _nodes.Count - 3)
                _nodeIndex++;
            else if (_state == State.Loop)
                (_time, _nodeIndex) = (0, 1);
            else
            {
                _state = State.Stopped;
                ApplyTransform(_nodes[^2].Point, _nodes[^2].Rot);
                _endCallback?.Invoke();
                return;
            }
        var part = GetProgress(_nodeIndex, _time);
        ApplyTransform(InterpolatePoint(_nodeIndex, part), _appliesRotation ? InterpolateRotation(_nodeIndex, part) : default);
    }

    private static void Require(bool holds, string message)
    {
        if (!holds)
            throw new InvalidOperationException(message);
    }

    private static Vector3 NormalizeOrZero(Vector3 way) => way == Vector3.Zero ? way : Vector3.Normalize(way);

    private void ApplyTransform(Vector3 point, Quaternion turn)
    {
        Transform.Position = point;
        if (_appliesRotation)
            Transform.Rotation = Quaternion.Normalize(turn);
    }

    private float GetProgress(int at, float time)
    {
        var from = _nodes[at];
        var to = _nodes[at + 1];
        var part = to.Time > from.Time ? Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1) : 1;
        return MathUtils.Ease(part, from.EaseIO.X, from.EaseIO.Y);
    }

    private Vector3 InterpolatePoint(int at, float t)
    {
        var before = _nodes[at - 1].Point;
        var from = _nodes[at].Point;
        var to = _nodes[at + 1].Point;
        var after = _nodes[at + 2].Point;
        var t2 = t * t;
        var t3 = t * t * t;
        return (2 * t3 - 3 * t2 + 1) * from + (3 * t2 - 2 * t3) * to +
            (t3 - 2 * t2 + t) * 0.5f * (to - before) + (t3 - t2) * 0.5f * (after - from);
    }

    private Quaternion InterpolateRotation(int at, float t)
    {
        var before = _nodes[at - 1].Rot;
        var from = _nodes[at].Rot;
        var to = _nodes[at + 1].Rot;
        var after = _nodes[at + 2].Rot;
        return MathUtils.GetQuatSquad(t, from, to, MathUtils.GetSquadIntermediate(before, from, to),
            MathUtils.GetSquadIntermediate(from, to, after));
    }
}
