namespace Dawnmere.Scripts.Home;

/// <summary>What costs garbage (texts, searches, lists) is done ten times a second, not in every frame. Nobody sees the difference.</summary>
internal static class Pace
{
    private const double Span = 0.1;

    public static bool IsDue(ref double next)
    {
        if (GameTime.RealTime < next)
            return false;
        next = GameTime.RealTime + Span;
        return true;
    }
}
