namespace Dawnmere.Scripts.Home;

/// <summary>Shows the attempts to reconnect. The player can go back to the title, and retry at once after several
/// failures.</summary>
public sealed class ReconnectionPart : DefaultPanel
{
    public UILabel Message = null!, AttemptText = null!;
    public GImgProgressBar Progress = null!;
    public GButton RetryBtn = null!, LogOutBtn = null!;

    private (int Attempt, HostStatus.State World) _shownState;

    private static ConnectionMonitor Monitor => GameInstance.Game.ConnectionMonitor;

    public override void OnEnter(object?[] args) => Show();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RetryBtn.OnClick = static _ =>
        {
            if (HostStatus.CanOpen) HostStatus.Open();
            else Monitor.StartReconnecting();
        };
        LogOutBtn.OnClick = _ =>
        {
            if (AcceptsClicks) Super.BackToLogin();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if ((Monitor.Attempt, HostStatus.Now) != _shownState) Show();
        if (Monitor.Attempt > 0) Progress.Percent = (float)Monitor.RetryDelayProgress;
        if (!Monitor.IsLost) Close();
    }

    private void Show()
    {
        _shownState = (Monitor.Attempt, HostStatus.Now);
        var isWorldClosed = HostStatus.Now is HostStatus.State.Closed or HostStatus.State.Opening;
        var hasFailed = Monitor.Attempt > ConnectionMonitor.AttemptsUntilNotice;
        if (isWorldClosed) Message.text = HostStatus.StatusText;
        else Message.text = Global.GetLang(hasFailed ? "服务器没有回答。它一回来你就能继续。" : "与服务器的连接断开了。英雄在等你。");
        AttemptText.text = isWorldClosed || hasFailed
            ? "" : string.Format(Global.GetLang("正在重新连接，第{0}次，共{1}次"), Monitor.Attempt, ConnectionMonitor.AttemptsUntilNotice);
        Progress.Host.SetActive(!isWorldClosed && !hasFailed);
        RetryBtn.Host.SetActive(HostStatus.CanOpen || hasFailed && !isWorldClosed);
        RetryBtn.Text = Global.GetLang(HostStatus.CanOpen ? "自己开一个" : "再试一次");
    }
}
