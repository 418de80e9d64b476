using System.Numerics;

namespace Dawnmere.Game;

public enum eEndPointsMode
{
    AUTO,       // the end points are used twice
    AUTOCLOSED, // a closed path
    EXPLICIT,   // the first and last point only shape the curve
}

/// <summary>Called when a path that does not loop has ended.</summary>
public delegate void OnEndCallback();

/// <summary>Moves its object on a smooth path through a list of timed points. Call Reset, add the points, then start.</summary>
public sealed class FxSplineInterpolator : Behaviour
{
    /// <summary>A point of the path.</summary>
    /// <param name="Time">When it is reached.</param>
    /// <param name="EaseIO">How the movement to the next point accelerates and slows down.</param>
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

    /// <summary>Closes the path. It reaches the first point again at this time.</summary>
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
        // An extra point at each end shapes the curve where the path closes.
        _nodes.Insert(0, first with { Point = first.Point + NormalizeOrZero(toLast) * toSecond.Length() });
        _nodes.Add(first with { Point = first.Point + NormalizeOrZero(toSecond) * toLast.Length(), Time = joiningPointTime });
    }

    public void SetExplicitMode()
    {
        Require(_state == State.Reset, "Cannot change mode after start");
        _endPointsMode = eEndPointsMode.EXPLICIT;
    }

    /// <summary>Starts the movement.</summary>
    /// <param name="mode">0 runs once, any other value loops.</param>
    public void StartInterpolation(OnEndCallback? endCallback, bool rotations, int mode)
    {
        Require(_state == State.Reset, "First reset, add points and then call here");
        Require(_nodes.Count >= (_endPointsMode == eEndPointsMode.EXPLICIT ? 4 : 2), "Invalid number of points");
        _endCallback = endCallback;
        _appliesRotation = rotations;
        _state = mode != 0 ? State.Loop : State.Once;
        // Use the shorter rotation between two points.
        for (var i = 1; i < _nodes.Count; i++)
            if (Quaternion.Dot(_nodes[i].Rot, _nodes[i - 1].Rot) < 0)
                _nodes[i] = _nodes[i] with { Rot = -_nodes[i].Rot };
        if (_endPointsMode != eEndPointsMode.AUTO)
            return;
        _nodes.Insert(0, _nodes[0]);
        _nodes.Add(_nodes[^1]);
    }

    /// <summary>Returns the position at a time of the path.</summary>
    public Vector3 GetHermiteAtTime(float time)
    {
        if (time >= _nodes[^2].Time)
            return _nodes[^2].Point;
        var index = 1;
        while (index < _nodes.Count - 3 && _nodes[index + 1].Time <= time)
            index++;
        return InterpolatePoint(index, GetProgress(index, time));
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
        var fraction = GetProgress(_nodeIndex, _time);
        ApplyTransform(InterpolatePoint(_nodeIndex, fraction), _appliesRotation ? InterpolateRotation(_nodeIndex, fraction) : default);
    }

    private static void Require(bool holds, string message)
    {
        if (!holds)
            throw new InvalidOperationException(message);
    }

    private static Vector3 NormalizeOrZero(Vector3 delta) => delta == Vector3.Zero ? delta : Vector3.Normalize(delta);

    private void ApplyTransform(Vector3 point, Quaternion turn)
    {
        Transform.Position = point;
        if (_appliesRotation)
            Transform.Rotation = Quaternion.Normalize(turn);
    }

    private float GetProgress(int index, float time)
    {
        var from = _nodes[index];
        var to = _nodes[index + 1];
        var fraction = to.Time > from.Time ? Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1) : 1;
        return MathUtils.Ease(fraction, from.EaseIO.X, from.EaseIO.Y);
    }

    private Vector3 InterpolatePoint(int index, float t)
    {
        var before = _nodes[index - 1].Point;
        var from = _nodes[index].Point;
        var to = _nodes[index + 1].Point;
        var after = _nodes[index + 2].Point;
        var t2 = t * t;
        var t3 = t * t * t;
        return (2 * t3 - 3 * t2 + 1) * from + (3 * t2 - 2 * t3) * to +
            (t3 - 2 * t2 + t) * 0.5f * (to - before) + (t3 - t2) * 0.5f * (after - from);
    }

    private Quaternion InterpolateRotation(int index, float t)
    {
        var before = _nodes[index - 1].Rot;
        var from = _nodes[index].Rot;
        var to = _nodes[index + 1].Rot;
        var after = _nodes[index + 2].Rot;
        return MathUtils.GetQuatSquad(t, from, to, MathUtils.GetSquadIntermediate(before, from, to),
            MathUtils.GetSquadIntermediate(from, to, after));
    }
}
