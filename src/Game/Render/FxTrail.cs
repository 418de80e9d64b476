using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a weapon: while its blade turns quickly, its edge stays in the air for a moment. Carrying it about leaves nothing.</summary>
public sealed class FxTrail : FxRibbon
{
    // How fast the tip must go round the grip, in metres a second.
    private const float Swift = 7;

    private const int Steps = 5;

    /// <summary>Metres above the grip.</summary>
    public float low = 0.25f, high = 1;

    public float life = 0.16f;

    private readonly List<(Vector3 Low, Vector3 High, double Time)> _edges = [];
    private Vector3 _blade;
    private bool _wasSeen;

    protected override void OnEnabled()
    {
        _edges.Clear();
        _blade = Transform.Up * high;
    }

    protected override void OnLateUpdate()
    {
        var (now, blade) = (GameTime.Time, Transform.Up * high);
        var isSwift = (blade - _blade).Length() > Swift * GameTime.Delta;
        _blade = blade;
        if (isSwift && GameTime.Delta > 0)
            _edges.Add((Transform.Position + Transform.Up * low, Transform.Position + blade, now));
        while (_edges.Count > 0 && now - _edges[0].Time > life) _edges.RemoveAt(0);
        if (_edges.Count == 0 && !_wasSeen)
            return;
        _wasSeen = _edges.Count > 0;
        Begin();
        for (var i = 0; i < _edges.Count; i++)
            for (var step = 0; step < (i + 1 < _edges.Count ? Steps : 1); step++)
            {
                // A blade goes round between two frames, however few there are.
                var part = step / (float)Steps;
                var (before, from, to, after) = (_edges[Math.Max(i - 1, 0)], _edges[i], _edges[Math.Min(i + 1, _edges.Count - 1)], _edges[Math.Min(i + 2, _edges.Count - 1)]);
                var age = Math.Clamp((float)(now - from.Time - (to.Time - from.Time) * part) / life, 0, 1);
                Add(Transform.InverseTransformPoint(Bend(before.Low, from.Low, to.Low, after.Low, part)),
                    Transform.InverseTransformPoint(Bend(before.High, from.High, to.High, after.High, part)), age, 1 - age);
            }
        End();
    }

    /// <summary>The way from b to c of somebody who came from a and goes on to d.</summary>
    private static Vector3 Bend(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
