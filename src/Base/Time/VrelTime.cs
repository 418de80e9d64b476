namespace Dawnmere.Base;

/// <summary>The frame clock in milliseconds. It moves once a frame, and as slowly as the game does.</summary>
public static class VrelTime
{
    private static double _curTimeMills;
    private static long _deltaMills;
    private static long _updateTick;

    public static void Update(float seconds)
    {
        var milliseconds = seconds * 1000;
        _updateTick++;
        _curTimeMills += milliseconds;
        _deltaMills = (long)milliseconds;
    }

    public static long CurMills() => (long)_curTimeMills;

    /// <summary>How long the last frame took.</summary>
    public static long DeltaMills() => _deltaMills;

    public static long FrameCount() => _updateTick;

    /// <summary>Lets the clock go on from the time of day instead of from the start of the process.</summary>
    public static void Init(bool strict) => _curTimeMills = DateTime.Now.Ticks / TimeSpan.TicksPerMillisecond;
}
