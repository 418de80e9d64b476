namespace Dawnmere.Realms;

/// <summary>Lets something happen so many times within a span of time.</summary>
internal sealed class RateLimit(int times, TimeSpan span, TimeProvider time)
{
    private long _start = time.GetTimestamp();
    private int _taken;

    /// <summary>Until it may happen again.</summary>
    public TimeSpan Left => span - time.GetElapsedTime(_start);

    public bool Take()
    {
        if (Left <= TimeSpan.Zero)
        {
            _start = time.GetTimestamp();
            _taken = 0;
        }
        return _taken++ < times;
    }

    /// <summary>The last one does not count.</summary>
    public void GiveBack() => _taken--;
}
