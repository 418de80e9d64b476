namespace Dawnmere.Play;

/// <summary>A clock that goes on only when it is told to. Whoever waits for a moment is called at it, one after the other.</summary>
internal sealed class ManualTimeProvider(DateTimeOffset begin) : TimeProvider
{
    private readonly PriorityQueue<ManualTimer, long> _timers = new();
    private long _now = begin.UtcTicks;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Volatile.Read(ref _now);

    public override DateTimeOffset GetUtcNow() => new(GetTimestamp(), TimeSpan.Zero);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        if (period != Timeout.InfiniteTimeSpan)
            throw new NotSupportedException("each alarm rings once");
        var alarm = new ManualTimer(callback, state);
        lock (_timers) _timers.Enqueue(alarm, _now + dueTime.Ticks);
        return alarm;
    }

    public void Advance(TimeSpan span)
    {
        var end = _now + span.Ticks;
        while (DequeueDue(end) is { } alarm) alarm.Fire();
        Volatile.Write(ref _now, end);
    }

    private ManualTimer? DequeueDue(long end)
    {
        lock (_timers)
        {
            if (!_timers.TryPeek(out var alarm, out var due) || due > end)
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

        public bool Change(TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException("each alarm keeps its moment");

        public void Dispose() => _isDisposed = true;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
