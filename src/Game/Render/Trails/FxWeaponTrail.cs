using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The light that a blade leaves in the air: a band through the places where its two ends have been, round between them.</summary>
public sealed class FxWeaponTrail : FxRibbon
{
    /// <summary>Where the blade was at a time.</summary>
    public sealed class Point
    {
        public double timeCreated;
        public Vector3 basePosition, tipPosition;
    }

    public bool _emit = true, _use = true;

    /// <summary>Seconds until it draws no more; 0 for no limit.</summary>
    public float _emitTime;

    /// <summary>Seconds that a place stays.</summary>
    public float _lifeTime = 1;

    public float _alpha;

    /// <summary>How much wider the band is than the blade, from the fresh end to the old one.</summary>
    public List<float> _sizes = [];

    /// <summary>Metres that it goes without a new place, and metres after which one is due also on a straight way.</summary>
    public float _minVertexDistance = 0.1f, _maxVertexDistance = 10;

    /// <summary>A way that bends by less is straight.</summary>
    public float _maxAngle = 3;

    /// <summary>Ends its object with the last place.</summary>
    public bool _autoDestruct;

    public int subdivisions = 4;

    /// <summary>The two ends of the blade.</summary>
    public Transform? _base, _tip;

    private readonly List<Point> _points = [];
    private readonly Stack<Point> _unusedPoints = [];
    private Vector3 _lastPosition;
    private float _remainingTime;

    public bool Emit { set => _emit = value; }

    public bool Use { set => _use = value; }

    /// <summary>The oldest stand first.</summary>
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
        var isDrawn = _emit && (_emitTime == 0 || _remainingTime > 0);
        _remainingTime -= GameTime.Delta;
        if (isDrawn)
            UpdateNewestPoint();
        var wasSeen = _points.Count > 0;
        RemoveOldPoints(_points);
        if (wasSeen)
            Draw();
        else if (!isDrawn && _autoDestruct)
            Destroy(Host);
    }

    /// <summary>The newest place goes with the blade until another one is due.</summary>
    private void UpdateNewestPoint()
    {
        var way = Vector3.Distance(_lastPosition, Transform.Position);
        if (_points.Count == 0 || way > _minVertexDistance && (_points.Count < 3 || way > _maxVertexDistance || HasTurned()))
        {
            _points.Add(_unusedPoints.TryPop(out var spent) ? spent : new Point());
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
                var part = step / (subdivisions + 1f);
                var before = _points[Math.Max(i - 1, 0)];
                var from = _points[i];
                var to = _points[Math.Min(i + 1, _points.Count - 1)];
                var after = _points[Math.Min(i + 2, _points.Count - 1)];
                var born = from.timeCreated + (to.timeCreated - from.timeCreated) * part;
                var age = Math.Clamp((float)(GameTime.Time - born) / _lifeTime, 0, 1);
                var low = Interpolate(before.basePosition, from.basePosition, to.basePosition, after.basePosition, part);
                var high = Interpolate(before.tipPosition, from.tipPosition, to.tipPosition, after.tipPosition, part);
                var wider = (high - low) * (GetSize(age) / 2);
                Add(Transform.InverseTransformPoint(low - wider), Transform.InverseTransformPoint(high + wider), age, _alpha);
            }
        End();
    }

    private float GetSize(float age)
    {
        if (_sizes.Count == 0)
            return 0;
        var at = age * (_sizes.Count - 1);
        return float.Lerp(_sizes[(int)at], _sizes[Math.Min((int)at + 1, _sizes.Count - 1)], at - (int)at);
    }

    /// <summary>The way from b to c of somebody who came from a and goes on to d.</summary>
    private static Vector3 Interpolate(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
