namespace Dawnmere.Play;

/// <summary>A clock that only <see cref="Advance"/> moves. It also runs the timers that are due, in order.</summary>
internal sealed class ManualTimeProvider(DateTimeOffset start) : TimeProvider
{
    private readonly PriorityQueue<ManualTimer, long> _timers = new();
    private long _now = start.UtcTicks;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Volatile.Read(ref _now);

    public override DateTimeOffset GetUtcNow() => new(GetTimestamp(), TimeSpan.Zero);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        if (period != Timeout.InfiniteTimeSpan)
            throw new NotSupportedException($"{nameof(ManualTimeProvider)} has no periodic timers; the period was {period}");
        var timer = new ManualTimer(callback, state);
        lock (_timers) _timers.Enqueue(timer, _now + dueTime.Ticks);
        return timer;
    }

    public void Advance(TimeSpan span)
    {
        var end = _now + span.Ticks;
        while (DequeueDueTimer(end) is { } timer) timer.Fire();
        Volatile.Write(ref _now, end);
    }

    /// <summary>Returns the next timer that is due by <paramref name="end"/> and sets the clock to its time, or returns null.</summary>
    private ManualTimer? DequeueDueTimer(long end)
    {
        lock (_timers)
        {
            if (!_timers.TryPeek(out _, out var due) || due > end)
                return null;
            Volatile.Write(ref _now, Math.Max(_now, due));
            return _timers.Dequeue();
        }
    }

    private sealed class ManualTimer(TimerCallback callback, object? state) : ITimer
    {
        private bool _isDisposed;

        public void Fire()
        {
            if (!_isDisposed) callback(state);
        }

        public bool Change(TimeSpan dueTime, TimeSpan period) =>
            throw new NotSupportedException($"timers of {nameof(ManualTimeProvider)} cannot be changed");

        public void Dispose() => _isDisposed = true;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
