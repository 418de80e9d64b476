namespace Dawnmere.Engine;

/// <summary>A key of a curve, with the slopes before and after it.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A cubic curve through keys. It is constant before the first and after the last key.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    public static Curve Linear => new(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1));

    public static Curve EaseInOut => new(new CurveKey(0, 0), new CurveKey(1, 1));

    public CurveKey[] Keys { get; } = keys;

    public float Evaluate(float time)
    {
        if (Keys.Length == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
        {
            if (time >= Keys[i].Time)
                continue;
            var a = Keys[i - 1];
            var b = Keys[i];
            var span = b.Time - a.Time;
            var t = (time - a.Time) / span;
            if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent))
                return a.Value;
            var t2 = t * t;
            var t3 = t * t * t;
            return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutTangent +
                (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InTangent;
        }
        return Keys[^1].Value;
    }
}
