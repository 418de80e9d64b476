namespace ZaVidaRideva.GameEngine.DisplayList;

public delegate void DispatcherTimerEventHandler(object sender, EventArgs e);

/// <summary>Calls back at an interval, on the main thread and at most once per frame. Missed calls are skipped. Uses real time, so that
/// changes of the device's clock have no effect.</summary>
public class DispatcherTimer : IDisposable
{
    private double _lastTick;

    /// <summary>Creates a timer that is not running. It must be disposed after its last use.</summary>
    public DispatcherTimer(string name)
    {
        Name = name;
        DispatcherTimerDriver.AddTimer(this);
    }

    /// <summary>Called at each interval. Can be set to null.</summary>
    public DispatcherTimerEventHandler? Tick;

    public string Name { get; set; }

    /// <summary>Zero means each frame.</summary>
    public TimeSpan Interval { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>The first call comes after one interval.</summary>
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
