namespace Dawnmere.Realms;

/// <summary>Allows an action a number of times within each interval.</summary>
internal sealed class RateLimit(int maxCount, TimeSpan interval, TimeProvider time)
{
    private long _intervalStart = time.GetTimestamp();
    private int _count;

    /// <summary>Until the next interval; negative if the current one is over.</summary>
    public TimeSpan TimeLeft => interval - time.GetElapsedTime(_intervalStart);

    /// <summary>Counts an action. Returns false if there were too many.</summary>
    public bool TryTake()
    {
        if (TimeLeft <= TimeSpan.Zero)
        {
            _intervalStart = time.GetTimestamp();
            _count = 0;
        }
        return _count++ < maxCount;
    }

    /// <summary>Makes the last action not count.</summary>
    public void Refund() => _count--;
}
