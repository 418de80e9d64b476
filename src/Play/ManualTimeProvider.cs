namespace Dawnmere.Play;

/// <summary>A clock that goes on only when it is told to. Whoever waits for a moment is called at it, one after the other.</summary>
internal sealed class ManualTimeProvider(DateTimeOffset begin) : TimeProvider
{
    private readonly PriorityQueue<ManualTimer, long> _alarms = new();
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
        lock (_alarms) _alarms.Enqueue(alarm, _now + dueTime.Ticks);
        return alarm;
    }

    public void Advance(TimeSpan span)
    {
        var end = _now + span.Ticks;
        while (Next(end) is { } alarm) alarm.Ring();
        Volatile.Write(ref _now, end);
    }

    private ManualTimer? Next(long end)
    {
        lock (_alarms)
        {
            if (!_alarms.TryPeek(out var alarm, out var due) || due > end)
                return null;
            Volatile.Write(ref _now, Math.Max(_now, due));
            return _alarms.Dequeue();
        }
    }

    private sealed class ManualTimer(TimerCallback callback, object? state) : ITimer
    {
        private bool _isOff;

        public void Ring()
        {
            if (!_isOff) callback(state);
        }

        public bool Change(TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException("each alarm keeps its moment");

        public void Dispose() => _isOff = true;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
