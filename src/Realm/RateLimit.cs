namespace Dawnmere.Realms;

/// <summary>Lets something happen so many times within a span of time.</summary>
internal sealed class RateLimit(int times, TimeSpan span, TimeProvider time)
{
    private long start = time.GetTimestamp();
    private int taken;

    /// <summary>Until it may happen again.</summary>
    public TimeSpan Left => span - time.GetElapsedTime(start);

    public bool Take()
    {
        if (Left <= TimeSpan.Zero)
        {
            start = time.GetTimestamp();
            taken = 0;
        }
        return taken++ < times;
    }

    /// <summary>The last one does not count.</summary>
    public void GiveBack() => taken--;
}
