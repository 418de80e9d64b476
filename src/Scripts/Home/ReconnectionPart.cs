namespace Dawnmere.Scripts.Home;

/// <summary>Shows how a lost line is looked for. When that was in vain, the player may hasten it, or go.</summary>
public sealed class ReconnectionPart : DefaultPanel
{
    public UILabel Words = null!, Count = null!;
    public GImgProgressBar Progress = null!;
    public GButton AgainBtn = null!, LogOutBtn = null!;

    private (int Try, HostStatus.State World) _shown;

    private static ConnectionMonitor Line => GameInstance.Game.ConnectionMonitor;

    public override void OnEnter(object?[] args) => Show();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AgainBtn.OnClick = static _ =>
        {
            if (HostStatus.CanOpen) HostStatus.Open();
            else Line.StartReconnecting();
        };
        LogOutBtn.OnClick = _ =>
        {
            if (AcceptsClicks) Super.BackToLogin();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if ((Line.Attempt, HostStatus.Now) != _shown) Show();
        if (Line.Attempt > 0) Progress.Percent = (float)Line.RetryDelayProgress;
        if (!Line.IsLost) Close();
    }

    private void Show()
    {
        _shown = (Line.Attempt, HostStatus.Now);
        var hasEnded = HostStatus.Now is HostStatus.State.Closed or HostStatus.State.Opening;
        var isInVain = Line.Attempt > ConnectionMonitor.AttemptsUntilNotice;
        Words.text = hasEnded ? HostStatus.StatusText : Global.GetLang(isInVain ? "服务器没有回答。它一回来你就能继续。" : "与服务器的连接断开了。英雄在等你。");
        Count.text = hasEnded || isInVain ? "" : string.Format(Global.GetLang("正在重新连接，第{0}次，共{1}次"), Line.Attempt, ConnectionMonitor.AttemptsUntilNotice);
        Progress.Host.SetActive(!hasEnded && !isInVain);
        AgainBtn.Host.SetActive(HostStatus.CanOpen || isInVain && !hasEnded);
        AgainBtn.Text = Global.GetLang(HostStatus.CanOpen ? "自己开一个" : "再试一次");
    }
}
