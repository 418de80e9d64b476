namespace Dawnmere.Scripts.Home;

/// <summary>Shows how a lost line is looked for. When that was in vain, the player may hasten it, or go.</summary>
public sealed class ReconnectionPart : DefaultPanel
{
    public UILabel Words = null!, Count = null!;
    public GImgProgressBar Progress = null!;
    public GButton AgainBtn = null!, LogOutBtn = null!;

    private int _try;

    private static Line Line => GameInstance.Game.Line;

    public override void OnEnter(object?[] args) => Show();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AgainBtn.OnClick = static _ =>
        {
            FriendsWorld.Open();
            Line.Seek();
        };
        LogOutBtn.OnClick = static _ => Super.BackToLogin();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Line.Try != _try) Show();
        if (_try > 0) Progress.Percent = (float)Line.Paused;
        if (!Line.IsLost) Close();
    }

    private void Show()
    {
        _try = Line.Try;
        var (hasEnded, isInVain) = (FriendsWorld.IsOver, _try > Line.Tries);
        Words.text = Global.GetLang(hasEnded ? FriendsWorld.EndText : isInVain ? "服务器没有回答。你的一切都已保存，它一回来你就能继续。" : "与服务器的连接断开了。你的一切都已保存。");
        Count.text = hasEnded || isInVain ? "" : string.Format(Global.GetLang("正在重新连接，第{0}次，共{1}次"), _try, Line.Tries);
        Progress.Host.SetActive(!hasEnded && !isInVain);
        AgainBtn.Host.SetActive(hasEnded || isInVain);
        AgainBtn.Text = Global.GetLang(hasEnded ? FriendsWorld.OpenText : "再试一次");
    }
}
