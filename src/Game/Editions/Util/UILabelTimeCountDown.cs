namespace Dawnmere.Game;

/// <summary>How a countdown writes its time when it is not the simple text.</summary>
public enum NoSimpleMode { None, DayAndTime }

/// <summary>Counts a duration down in the label on its own object, by the server's time.</summary>
public class UILabelTimeCountDown : Behaviour
{
    private const float Period = 0.5f;

    private UILabel? _label;

    /// <summary>Raised at each refresh once a second has passed.</summary>
    public Action? OnTimeCountDownInterval;

    /// <summary>Raised once, when the duration is used up.</summary>
    public Action<object>? OnTimeCountDownEnd;

    /// <summary>Seconds to count.</summary>
    public int Duration;

    /// <summary>Seconds of it that had gone before the start.</summary>
    public int PassTime;

    public bool IsAutoStart;

    /// <summary>A text around the time, which takes the place of "{0}".</summary>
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
