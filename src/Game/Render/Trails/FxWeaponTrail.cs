using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The light trail of a weapon: a smooth ribbon through the recent positions of its blade.</summary>
public sealed class FxWeaponTrail : FxRibbon
{
    /// <summary>Position of the blade at one time.</summary>
    public sealed class Point
    {
        public double timeCreated;
        public Vector3 basePosition, tipPosition;
    }

    public bool _emit = true, _use = true;

    /// <summary>For how many seconds the trail grows; 0 for no limit. The time starts anew when it is set or the trail is enabled, and
    /// pauses while <see cref="_emit"/> is false.</summary>
    [field: Serialized] public float _emitTime { get; set => field = _remainingTime = value; }

    /// <summary>Lifetime of a point in seconds.</summary>
    public float _lifeTime = 1;

    public float _alpha;

    /// <summary>Extra width of the ribbon compared to the blade, from the new end to the old one.</summary>
    public List<float> _sizes = [];

    /// <summary>In metres: minimum distance between two points, and the distance after which a point is added even on a straight
    /// path.</summary>
    public float _minVertexDistance = 0.1f, _maxVertexDistance = 10;

    /// <summary>In degrees: a point is added when the direction changes by more than this.</summary>
    public float _maxAngle = 3;

    /// <summary>Whether to destroy the object when the trail has ended.</summary>
    public bool _autoDestruct;

    public int subdivisions = 4;

    /// <summary>Both ends of the blade.</summary>
    public Transform? _base, _tip;

    private readonly List<Point> _points = [];
    private readonly Stack<Point> _unusedPoints = [];
    private Vector3 _lastPosition;
    private float _remainingTime;

    public bool Emit { set => _emit = value; }

    public bool Use { set => _use = value; }

    /// <summary>Removes expired points. The list starts with the oldest.</summary>
    public void RemoveOldPoints(List<Point> points)
    {
        while (points.Count > 0 && GameTime.Time - points[0].timeCreated > _lifeTime)
        {
            _unusedPoints.Push(points[0]);
            points.RemoveAt(0);
        }
    }

    protected override void OnEnabled()
    {
        _points.Clear();
        _lastPosition = Transform.Position;
        _remainingTime = _emitTime;
    }

    protected override void OnLateUpdate()
    {
        if (!_use || !_base.Exists() || !_tip.Exists())
            return;
        var isGrowing = _emit && (_emitTime == 0 || _remainingTime > 0);
        if (_emit)
            _remainingTime -= GameTime.Delta;
        if (isGrowing)
            UpdateNewestPoint();
        var wasVisible = _points.Count > 0;
        RemoveOldPoints(_points);
        if (wasVisible)
            Draw();
        else if (!isGrowing && _autoDestruct)
            Destroy(Host);
    }

    /// <summary>Moves the newest point with the blade, and adds a new one when it is due.</summary>
    private void UpdateNewestPoint()
    {
        var distance = Vector3.Distance(_lastPosition, Transform.Position);
        if (_points.Count == 0 || distance > _minVertexDistance && (_points.Count < 3 || distance > _maxVertexDistance || HasTurned()))
        {
            _points.Add(_unusedPoints.TryPop(out var reused) ? reused : new Point());
            _lastPosition = Transform.Position;
        }
        var newest = _points[^1];
        (newest.timeCreated, newest.basePosition, newest.tipPosition) = (GameTime.Time, _base!.Position, _tip!.Position);
    }

    private bool HasTurned() => Angles.Between(_points[^2].tipPosition - _points[^3].tipPosition,
        _points[^1].tipPosition - _points[^2].tipPosition) > _maxAngle;

    private void Draw()
    {
        Begin();
        for (var i = 0; i < _points.Count; i++)
            for (var step = 0; step < (i + 1 < _points.Count ? subdivisions + 1 : 1); step++)
            {
                var fraction = step / (subdivisions + 1f);
                var before = _points[Math.Max(i - 1, 0)];
                var from = _points[i];
                var to = _points[Math.Min(i + 1, _points.Count - 1)];
                var after = _points[Math.Min(i + 2, _points.Count - 1)];
                var born = from.timeCreated + (to.timeCreated - from.timeCreated) * fraction;
                var age = Math.Clamp((float)(GameTime.Time - born) / _lifeTime, 0, 1);
                var low = Interpolate(before.basePosition, from.basePosition, to.basePosition, after.basePosition, fraction);
                var high = Interpolate(before.tipPosition, from.tipPosition, to.tipPosition, after.tipPosition, fraction);
                var extraWidth = (high - low) * (GetSize(age) / 2);
                Add(Transform.InverseTransformPoint(low - extraWidth), Transform.InverseTransformPoint(high + extraWidth), age, _alpha);
            }
        End();
    }

    private float GetSize(float age)
    {
        if (_sizes.Count == 0)
            return 0;
        var position = age * (_sizes.Count - 1);
        return float.Lerp(_sizes[(int)position], _sizes[Math.Min((int)position + 1, _sizes.Count - 1)], position - (int)position);
    }

    /// <summary>Catmull-Rom interpolation between b and c. a and d are the neighbouring points.</summary>
    private static Vector3 Interpolate(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
