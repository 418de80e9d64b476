namespace Dawnmere.Scripts.Home;

/// <summary>Tries three times to find the server again, then leaves it to the player.</summary>
public sealed class ReconnectionPart : DefaultPanel
{
    private const int Tries = 3;

    /// <summary>Seconds: before the first try, twice as long before each further one, and how long an answer may take.</summary>
    private const double FirstPause = 2, LongestAnswer = 10;

    public UILabel Words = null!, Count = null!;
    public GImgProgressBar Progress = null!;
    public GButton AgainBtn = null!, LogOutBtn = null!;

    private int _try;
    private double _since, _span;
    private bool _isAsking;

    /// <summary>The server was not there, or did not let the player in.</summary>
    public void Fail()
    {
        if (!_isAsking)
            return;
        if (_try < Tries) Wait(FirstPause * Math.Pow(2, _try));
        else Show(isOver: true);
    }

    public override void OnEnter(object?[] args) => Restart();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        AgainBtn.OnClick = _ => Restart();
        LogOutBtn.OnClick = static _ => Super.BackToLogin();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_span == 0)
            return;
        var past = GameTime.RealTime - _since;
        if (!_isAsking) Progress.Percent = Math.Min(1, past / _span);
        if (!_isAsking && past >= _span) Ask();
        else if (_isAsking && past >= LongestAnswer)
        {
            if (GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY) GameInstance.Game.Disconnect();
            Fail();
        }
    }

    private void Restart()
    {
        _try = 0;
        Wait(FirstPause);
    }

    private void Wait(double seconds)
    {
        (_span, _since, _try, _isAsking) = (seconds, GameTime.RealTime, _try + 1, false);
        Show(isOver: false);
    }

    private void Ask()
    {
        (_isAsking, _since) = (true, GameTime.RealTime);
        var game = GameInstance.Game;
        game.ResetGameClient();
        game.Connect(Global.CurrentListData!.GameServerIP, Global.CurrentListData.GameServerPort);
    }

    private void Show(bool isOver)
    {
        if (isOver) (_span, _isAsking) = (0, false);
        Words.text = Global.GetLang(isOver ? "服务器没有回答。你的一切都已保存。" : "与服务器的连接断开了。你的一切都已保存。");
        Count.text = isOver ? "" : string.Format(Global.GetLang("正在重新连接，第{0}次，共{1}次"), _try, Tries);
        Progress.Host.SetActive(!isOver);
        AgainBtn.Host.SetActive(isOver);
    }
}
