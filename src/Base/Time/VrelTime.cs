namespace Dawnmere.Base;

/// <summary>Frame clock in ms: advances once a frame, by the game time of that frame.</summary>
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

    /// <summary>Duration of the last frame in ms.</summary>
    public static long DeltaMills() => _deltaMills;

    public static long FrameCount() => _updateTick;

    /// <summary>Sets the clock to the current date and time, in ms since the year 1. It starts at 0 otherwise.</summary>
    public static void Init(bool strict) => _curTimeMills = DateTime.Now.Ticks / TimeSpan.TicksPerMillisecond;
}
