namespace Dawnmere.Scripts.Home;

/// <summary>Runs work that allocates memory (texts, searches, lists) ten times per second instead of in every frame. All callers are due in
/// the same frame, so that the frames between allocate nothing.</summary>
internal static class UpdateThrottle
{
    private const double Interval = 0.1;

    public static bool IsDue(ref double next)
    {
        if (GameTime.RealTime < next)
            return false;
        next = (Math.Floor(GameTime.RealTime / Interval) + 1) * Interval;
        return true;
    }
}
