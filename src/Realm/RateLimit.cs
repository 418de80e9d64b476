namespace Dawnmere.Realms;

/// <summary>Lets something happen so many times within a span of time.</summary>
internal sealed class RateLimit(int times, TimeSpan span, TimeProvider time)
{
    private long _start = time.GetTimestamp();
    private int _count;

    /// <summary>Until it may happen again.</summary>
    public TimeSpan TimeLeft => span - time.GetElapsedTime(_start);

    public bool TryTake()
    {
        if (TimeLeft <= TimeSpan.Zero)
        {
            _start = time.GetTimestamp();
            _count = 0;
        }
        return _count++ < times;
    }

    /// <summary>The last one does not count.</summary>
    public void Refund() => _count--;
}
