using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The arc of a blow: it runs round its object from one angle to another and fades behind itself.
/// 0 degrees is ahead, more turns right; the object's rotation tilts it.</summary>
public sealed class FxSlash : FxRibbon
{
    private const int SegmentCount = 22;

    public float delay, sweep = 0.12f, fade = 0.2f;
    public float from = -90, to = 90;
    public float inner = 0.9f, outer = 2.1f;

    /// <summary>Degrees that shine at once; 0 for all the way.</summary>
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
            var way = Math.Min(Math.Abs(head - from), length > 0 ? length : float.MaxValue) * Math.Sign(to - from);
            var tail = head - way * (1 - gone * 0.7f);
            for (var i = 0; i <= SegmentCount; i++)
            {
                var share = (float)i / SegmentCount;
                var (sin, cos) = MathF.SinCos((tail + (head - tail) * share) * MathF.PI / 180);
                var ahead = new Vector3(sin, 0, cos);
                var wide = (outer - inner) * MathF.Sin(MathF.PI * (0.12f + share * 0.6f));
                Add(ahead * (outer - wide), ahead * (outer + gone * 0.15f), 1 - share, (1 - gone) * MathF.Sqrt(share));
            }
        }
        End();
    }
}
