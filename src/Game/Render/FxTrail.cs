using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a weapon: while its blade turns quickly, its edge stays in the air for a moment. Carrying it about leaves nothing.</summary>
public sealed class FxTrail : FxRibbon
{
    // How fast the tip must go round the grip, in metres a second.
    private const float Swift = 7;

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
        _edges.RemoveAll(edge => now - edge.Time > life);
        if (_edges.Count == 0 && !_wasSeen)
            return;
        _wasSeen = _edges.Count > 0;
        Begin();
        foreach (var edge in _edges)
        {
            var age = (float)(now - edge.Time) / life;
            Add(Transform.InverseTransformPoint(edge.Low), Transform.InverseTransformPoint(edge.High), age, 1 - age);
        }
        End();
    }
}
