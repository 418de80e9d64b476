namespace Dawnmere.Game;

/// <summary>Format of a countdown's remaining time.</summary>
public enum NoSimpleMode { None, DayAndTime }

/// <summary>Shows a countdown in the label on the same object, by the server's time.</summary>
public class UILabelTimeCountDown : Behaviour
{
    private const float Period = 0.5f;

    private UILabel? _label;

    /// <summary>Raised twice per second, beginning one second after the start.</summary>
    public Action? OnTimeCountDownInterval;

    /// <summary>Raised once, at the end of the countdown.</summary>
    public Action<object>? OnTimeCountDownEnd;

    /// <summary>In seconds.</summary>
    public int Duration;

    /// <summary>Seconds that had passed before the start.</summary>
    public int PassTime;

    public bool IsAutoStart;

    /// <summary>Text around the time. "{0}" is replaced by the time.</summary>
    public string FormatString = "";

    public bool IsDisplaySimple = true;
    public NoSimpleMode ExtralMode;

    public DateTime StartTimeValue { get; set; }

    public UILabel? Label => _label ??= Host.GetComponent<UILabel>();

    public void StartTime()
    {
        StartTimeValue = TimeManager.GetCorrectDateTime();
        StopTime();
        CallRepeating(CountDown, 0, Period);
    }

    public void StopTime() => CancelCall(CountDown);

    protected override void OnStarted()
    {
        if (IsAutoStart)
            StartTime();
    }

    protected virtual void CountDown()
    {
        var elapsed = (int)(TimeManager.GetCorrectDateTime() - StartTimeValue).TotalSeconds;
        var left = Duration - PassTime - elapsed;
        if (left > 0)
        {
            SetText(left);
            if (elapsed >= 1)
                OnTimeCountDownInterval?.Invoke();
            return;
        }
        StopTime();
        SetText(0);
        OnTimeCountDownEnd?.Invoke(this);
    }

    protected virtual void SetText(int time)
    {
        if (!Label.Exists())
            return;
        var text = time < 1 ? Global.GetLang("0秒")
            : IsDisplaySimple ? UIHelper.FormatSecs3(time, true)
            : ExtralMode == NoSimpleMode.DayAndTime ? UITimer.GetTimeStrAutoChange3(time)
            : UITimer.GetTimeStrAutoChange1BySec(time);
        Label.text = string.IsNullOrEmpty(FormatString) ? text : StringUtil.substitute(FormatString, text);
    }
}
