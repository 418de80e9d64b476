using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Settings of one tween. Fades use the x values.</summary>
[SerializableRecord]
public sealed class TweenData
{
    public Curve aniCurve = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));

    /// <summary>In seconds.</summary>
    public float duration = 1;
    public Vector3 from;
    public Vector3 to = Vector3.One;
    public UITweenStyle style;
}

/// <summary>Predefined settings. Scripts can replace them.</summary>
public static class TweenDataManager
{
    /// <summary>Slow start with a steep end.</summary>
    public static TweenData data1 = new()
    {
        duration = 5,
        aniCurve = new Curve(new CurveKey(0, 0, 0.052f, 0.052f), new CurveKey(0.799f, 0.042f, 0.052f, 1.032f),
            new CurveKey(1, 1, 4.77f, 4.77f)),
    };

    /// <summary>Scales up from 0.</summary>
    public static TweenData TS_HintOpen = new() { duration = 0.3f };

    /// <summary>Scales up, slightly beyond the final size, and back.</summary>
    public static TweenData TS_AwardGoodsTipsIcon = new()
    {
        duration = 0.3f,
        from = new Vector3(0.6f),
        aniCurve = new Curve(new CurveKey(0, 0, 0, 1), new CurveKey(0.62968546f, 1.192902f, 1.0001659f, 1.0001659f),
            new CurveKey(1, 1, 1, 0)),
    };
}
