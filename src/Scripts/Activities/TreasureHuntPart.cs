namespace Dawnmere.Scripts.Activities;

/// <summary>When the hunt for treasure begins and ends, what it brings, and the way in.</summary>
public sealed class TreasureHuntPart : AwardPart
{
    private const int ToCome = 0, Gathering = 1, Fighting = 2;

    public GButton CloseBtn = null!;

    private string _best = "";

    private static RaidersLostVaultLogic Hunt => RaidersLostVaultLogic.Instance;

    public override void OnEnter(object?[] args)
    {
        Sheet.Title.text = Global.GetLang("寻宝");
        Hunt.NotifyRaidersLostVaultInfo += TellBest;
        Ask(TCPGameServerCmds.CMD_SPR_DUOBAO_GETINFO);
        Sheet.Pay((AwardsTypes.Exp, ConfigDuoBaoQiBin.Instance.GetListDuoBaoQiBinVOCfg()?.FirstOrDefault()?.JingYanAward ?? 0));
        Sheet.Nothing.text = "";
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
        // The program closes the panel when the server lets him in.
        DoneBtn.OnClick = static _ => Ask(TCPGameServerCmds.CMD_SPR_DUOBAO_ENTERMAP);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Hunt.NotifyRaidersLostVaultInfo -= TellBest;
    }

    private static void Ask(TCPGameServerCmds command) => GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}", inWorld: true);

    private void TellBest(string? name)
    {
        _best = string.IsNullOrEmpty(name) ? "" : " " + string.Format(Global.GetLang("上次{0}赢了。"), TextSanitizer.ForLabel(name));
        Redraw();
    }

    private void Redraw()
    {
        Hunt.AcitivityTimeState(out var end, out var state);
        if (!Hunt.IsActivityActive) state = -1;
        DoneBtn.isEnabled = state is Gathering or Fighting;
        Sheet.Words.text = Global.GetLang(state switch
        {
            ToCome => "很快就要开始了。",
            Gathering => "寻宝人正在集合。",
            Fighting => "宝箱正在争夺中。",
            _ => "今天没有寻宝了。",
        }) + _best;
        if (state is ToCome or Gathering or Fighting) Sheet.CountDown((end - Global.GetCorrectDateTime()).TotalSeconds, Redraw);
        else Sheet.Tell("");
    }
}
