namespace Dawnmere.Scripts.Activities;

/// <summary>Shows when the treasure hunt starts or ends and what it gives, and lets the player join.</summary>
public sealed class TreasureHuntPart : ActivityPart
{
    private const int Upcoming = 0, Gathering = 1, Fighting = 2;

    public GButton CloseBtn = null!;

    private string _lastWinnerText = "";

    private static RaidersLostVaultLogic HuntLogic => RaidersLostVaultLogic.Instance;

    public override void OnEnter(object?[] args)
    {
        Info.Title.text = Global.GetLang("寻宝");
        HuntLogic.NotifyRaidersLostVaultInfo += OnLastWinnerReceived;
        SendRequest(TCPGameServerCmds.CMD_SPR_DUOBAO_GETINFO);
        Info.ShowRewards((AwardsTypes.Exp, ConfigDuoBaoQiBin.Instance.GetListDuoBaoQiBinVOCfg()?.FirstOrDefault()?.JingYanAward ?? 0));
        Info.NoRewardsLabel.text = "";
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
        // The program closes the panel when the server lets the hero in.
        DoneBtn.OnClick = static _ => SendRequest(TCPGameServerCmds.CMD_SPR_DUOBAO_ENTERMAP);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        HuntLogic.NotifyRaidersLostVaultInfo -= OnLastWinnerReceived;
    }

    private static void SendRequest(TCPGameServerCmds command) =>
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}", inWorld: true);

    private void OnLastWinnerReceived(string? name)
    {
        _lastWinnerText = string.IsNullOrEmpty(name) ? "" : " " + string.Format(Global.GetLang("上次{0}赢了。"), TextSanitizer.ForLabel(name));
        Redraw();
    }

    private void Redraw()
    {
        HuntLogic.AcitivityTimeState(out var end, out var state);
        if (!HuntLogic.IsActivityActive) state = -1;
        DoneBtn.isEnabled = state is Gathering or Fighting;
        Info.Description.text = Global.GetLang(state switch
        {
            Upcoming => "很快就要开始了。",
            Gathering => "寻宝人正在集合。",
            Fighting => "宝箱正在争夺中。",
            _ => "今天没有寻宝了。",
        }) + _lastWinnerText;
        if (state is Upcoming or Gathering or Fighting) Info.CountDown((end - Global.GetCorrectDateTime()).TotalSeconds, Redraw);
        else Info.ShowText("");
    }
}
