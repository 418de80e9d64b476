namespace Dawnmere.Scripts.Home;

/// <summary>The connection has broken. The game tries three times by itself; then the player decides.</summary>
public sealed class ReconnectionPart : DefaultPanel
{
    private const int Tries = 3;
    private const float Pause = 2;

    public UILabel Words = null!;
    public GButton AgainBtn = null!, LogOutBtn = null!;

    private int _tries;

    /// <summary>Once for the broken connection, and again for each try that failed.</summary>
    public static void Next()
    {
        if (UIManager.Instance.TryGetUI<ReconnectionPart>(out var part)) part.GoOn();
        else UIManager.Instance.OpenUI(UIDefine.eReconnection);
    }

    public override void OnEnter(object?[] args) => Begin();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AgainBtn.OnClick = _ => Begin();
        LogOutBtn.OnClick = static _ => Super.BackToLogin();
    }

    private void Begin()
    {
        _tries = 0;
        AgainBtn.Host.SetActive(false);
        GoOn();
    }

    private void GoOn()
    {
        if (_tries == Tries)
        {
            Words.text = Global.GetLang("无法连接到服务器。");
            AgainBtn.Host.SetActive(true);
            return;
        }
        _tries++;
        Words.text = string.Format(Global.GetLang("与服务器的连接已断开，正在重试（{0}/{1}）…"), _tries, Tries);
        CallLater(Reconnection.Try, _tries == 1 ? 0 : Pause);
    }
}
