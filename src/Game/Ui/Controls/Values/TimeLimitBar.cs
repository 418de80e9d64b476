namespace Dawnmere.Game;

/// <summary>Shows the name of the map and how long the player may stay there.</summary>
public class TimeLimitBar : UserControl
{
    /// <summary>Labels of the map name and the remaining time.</summary>
    public GTextBlockOutLine? BarName, TextLine1;

    /// <summary>Remaining seconds. The caller sets them when it starts the timer.</summary>
    [NotSerialized] public double LeftSecs;

    /// <summary>The buff that limits the time, or null. Its value is counted down as well.</summary>
    [NotSerialized] public BufferData? BindBufferData;
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private DispatcherTimer? _timer;

    public void Init() => Visibility = false;

    public void StartTimer(int mapCode)
    {
        BindBufferData = null;
        StopTimer();
        _timer = new DispatcherTimer("TimeLimitBar_Timer") { Interval = TimeSpan.FromSeconds(1), Tick = Timer_Tick };
        _timer.Start();
        Visibility = true;
        ShowTime();
    }

    public void StopTimer()
    {
        DisposeTimer();
        Visibility = false;
    }

    public void RefreshLeftSecs(int mapCode) => BindBufferData = null;

    public void Timer_Tick(object sender, EventArgs e)
    {
        LeftSecs--;
        if (BindBufferData != null)
        {
            BindBufferData.BufferVal--;
            DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { IDType = 1, MyBufferData = BindBufferData });
        }
        if (LeftSecs <= 0)
        {
            DisposeTimer();
            LeftSecs = 0;
        }
        ShowTime();
    }

    public override void OnClose() => DisposeTimer();

    private void DisposeTimer()
    {
        _timer?.Dispose();
        _timer = null;
    }

    private void ShowTime()
    {
        var hours = (int)LeftSecs / 3600;
        var minutes = (int)LeftSecs / 60 % 60;
        var seconds = (int)LeftSecs % 60;
        if (BarName.Exists())
            BarName.Text = Global.GetLang(Global.GetCurrentMapName());
        if (TextLine1.Exists())
            TextLine1.Text = LeftSecs < 3600
                ? StringUtil.substitute(Global.GetLang("剩余时间：{0}分钟{1}秒"), minutes, seconds)
                : StringUtil.substitute(Global.GetLang("剩余时间：{0}小时{1}分钟{2}秒"), hours, minutes, seconds);
    }
}
