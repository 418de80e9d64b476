namespace ZaVidaRideva.GameEngine.DisplayList;

public delegate void DispatcherTimerEventHandler(object sender, EventArgs e);

/// <summary>
/// Calls back at an interval, on the main thread and once a frame at most. Missed turns are not made up for.
/// It goes by real time, which no change of the device's clock touches.
/// </summary>
public class DispatcherTimer : IDisposable
{
    private double _lastTick;

    /// <summary>Makes a timer that waits for <see cref="Start"/>. Whoever drops it disposes it.</summary>
    public DispatcherTimer(string name)
    {
        Name = name;
        DispatcherTimerDriver.AddTimer(this);
    }

    /// <summary>Called at each turn. Owners may clear it.</summary>
    public DispatcherTimerEventHandler? Tick;

    public string Name { get; set; }

    /// <summary>Zero means each frame.</summary>
    public TimeSpan Interval { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>The first turn comes one interval from now.</summary>
    public void Start() => (IsStarted, _lastTick) = (true, GameTime.RealTime);

    public void Stop() => IsStarted = false;

    public virtual void Dispose()
    {
        DispatcherTimerDriver.RemoveTimer(this);
        GC.SuppressFinalize(this);
    }

    internal void ExecuteTimer()
    {
        if (!IsStarted || GameTime.RealTime - _lastTick < Interval.TotalSeconds)
            return;
        _lastTick = GameTime.RealTime;
        Tick?.Invoke(this, EventArgs.Empty);
    }
}
