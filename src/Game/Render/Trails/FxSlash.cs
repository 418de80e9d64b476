using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The arc of a melee attack. It sweeps from one angle to another and fades out. 0 degrees is straight ahead, positive angles are
/// to the right. The rotation of the object tilts the arc.</summary>
public sealed class FxSlash : FxRibbon
{
    private const int SegmentCount = 22;

    public float delay, sweep = 0.12f, fade = 0.2f;
    public float from = -90, to = 90;
    public float inner = 0.9f, outer = 2.1f;

    /// <summary>Visible length of the arc in degrees. 0 for the whole arc.</summary>
    public float length;

    private float _time;

    protected override void OnEnabled() => _time = 0;

    protected override void OnUpdate()
    {
        _time += GameTime.Delta;
        Begin();
        var run = Math.Clamp((_time - delay) / sweep, 0, 1);
        var gone = Math.Clamp((_time - delay - sweep) / fade, 0, 1);
        if (_time > delay && gone < 1)
        {
            var head = from + (to - from) * (1 - (1 - run) * (1 - run));
            var distance = Math.Min(Math.Abs(head - from), length > 0 ? length : float.MaxValue) * Math.Sign(to - from);
            var tail = head - distance * (1 - gone * 0.7f);
            for (var i = 0; i <= SegmentCount; i++)
            {
                var share = (float)i / SegmentCount;
                var (sin, cos) = MathF.SinCos((tail + (head - tail) * share) * MathF.PI / 180);
                var ahead = new Vector3(sin, 0, cos);
                var width = (outer - inner) * MathF.Sin(MathF.PI * (0.12f + share * 0.6f));
                Add(ahead * (outer - width), ahead * (outer + gone * 0.15f), 1 - share, (1 - gone) * MathF.Sqrt(share));
            }
        }
        End();
    }
}
