namespace Dawnmere.Game;

public enum UITimerType { Normal, Countdown }

public enum TimerTextForm { S, M_S, D_H_M_S, AutoChange1, AutoChange2, AutoChange3, AutoChange4, AutoChange5, AutoChange6 }

public class TimerEventArgs : EventArgs
{
    public int ID;

    /// <summary>Remaining time in whole seconds.</summary>
    public long Value;
}

public delegate void UITimerEventHandler(object sender, TimerEventArgs e);

/// <summary>Shows in a label how much time is left until <see cref="TargetTime"/> on the server's clock, or how much has passed since it
/// was set.</summary>
public partial class UITimer
{
    private bool _disposed;
    private DateTime _target;
    private long _totalSeconds;
    private long _shownSeconds;

    /// <summary>Called once when the time is over. The timer is disposed after that.</summary>
    public UITimerEventHandler? TimerOver;

    /// <summary>Called whenever the number of seconds changes, also without a label.</summary>
    public UITimerEventHandler? OnTimerTextChange;

    public UILabel? Lable_Time;
    public string FrontString = "";
    public string BackString = "";
    public TimerTextForm TextForm;

    /// <summary>Whether the label counts up or down.</summary>
    public UITimerType TimerType { get; set; }

    /// <summary>Remaining time at the last update, in ticks.</summary>
    public long CurTicks { get; private set; }

    public bool Playing { get; private set; }

    public DateTime TargetTime
    {
        get => _target;
        set
        {
            _target = value;
            var left = Math.Max(0, value.Ticks - TimeManager.GetCorrectDateTime().Ticks);
            _totalSeconds = TicksChangeToSeconds(left);
            RefreshLableDiapaly(left);
        }
    }

    public void Play()
    {
        if (_disposed)
            return;
        if (!Playing)
            UITimerDriver.AddTimer(this);
        Playing = true;
    }

    public void Stop()
    {
        if (Playing)
            UITimerDriver.RemoveTimer(this);
        Playing = false;
    }

    /// <summary>Ends the timer for good. Another countdown needs a new one.</summary>
    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        UITimerDriver.RemoveTimer(this);
        Lable_Time = null;
        FrontString = BackString = "";
    }

    public void ExecuteTimer()
    {
        CurTicks = _target.Ticks - TimeManager.GetCorrectDateTime().Ticks;
        if (CurTicks >= 1)
        {
            RefreshLableDiapaly(CurTicks);
            return;
        }
        // Dispose the timer even if the callback fails.
        try
        {
            TimerOver?.Invoke(this, new TimerEventArgs());
        }
        finally
        {
            Dispose();
        }
    }

    public void RefreshLableDiapaly(long ticks)
    {
        var seconds = TicksChangeToSeconds(ticks);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        OnTimerTextChange?.Invoke(this, new TimerEventArgs { Value = seconds });
        if (Lable_Time.Exists())
            Lable_Time.text = FrontString + TimeText(TimerType == UITimerType.Normal ? _totalSeconds - seconds : seconds) + BackString;
    }

    public static long TicksChangeToSeconds(long ticks) => ticks / TimeSpan.TicksPerSecond;

    private string TimeText(long seconds) => TextForm switch
    {
        TimerTextForm.S => StrExt.Format("{0}{1}", seconds, Global.GetLang("秒")),
        TimerTextForm.M_S => GetTimeBySec(seconds),
        TimerTextForm.D_H_M_S => GetTimeStrDHMSBySec(seconds),
        TimerTextForm.AutoChange1 => GetTimeStrAutoChange1BySec(seconds),
        TimerTextForm.AutoChange2 => GetTimeStrAutoChange2BySec(seconds),
        TimerTextForm.AutoChange3 => GetTimeStrAutoChange3(seconds),
        TimerTextForm.AutoChange4 => GetTimeStrAutoChange4(seconds),
        TimerTextForm.AutoChange5 => GetTimeStrAutoChange5(seconds),
        TimerTextForm.AutoChange6 => GetTimeStrAutoChange6(seconds),
        _ => "",
    };
}
