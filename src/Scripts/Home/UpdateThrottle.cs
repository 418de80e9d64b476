namespace Dawnmere.Scripts.Home;

/// <summary>What costs garbage (texts, searches, lists) is done ten times a second, not in every frame. Nobody sees the difference.
/// All do it on the same beat, whenever they came: between two beats the frames make no garbage.</summary>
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
