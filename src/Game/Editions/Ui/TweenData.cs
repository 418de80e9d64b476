using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The settings of one tween. Fades take the x of both ends.</summary>
[SerializableRecord]
public sealed class TweenData
{
    public Curve aniCurve = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));

    /// <summary>Seconds of one play.</summary>
    public float duration = 1;
    public Vector3 from;
    public Vector3 to = Vector3.One;
    public UITweenStyle style;
}

/// <summary>Ready-made settings. Scripts may replace them for all that ask later.</summary>
public static class TweenDataManager
{
    /// <summary>Rests for long and then rises steeply.</summary>
    public static TweenData data1 = new()
    {
        duration = 5,
        aniCurve = new Curve(new CurveKey(0, 0, 0.052f, 0.052f), new CurveKey(0.799f, 0.042f, 0.052f, 1.032f), new CurveKey(1, 1, 4.77f, 4.77f)),
    };

    /// <summary>Grows from nothing.</summary>
    public static TweenData TS_HintOpen = new() { duration = 0.3f };

    /// <summary>Pops up from a little smaller, beyond its size and back.</summary>
    public static TweenData TS_AwardGoodsTipsIcon = new()
    {
        duration = 0.3f,
        from = new Vector3(0.6f),
        aniCurve = new Curve(new CurveKey(0, 0, 0, 1), new CurveKey(0.62968546f, 1.192902f, 1.0001659f, 1.0001659f), new CurveKey(1, 1, 1, 0)),
    };
}
