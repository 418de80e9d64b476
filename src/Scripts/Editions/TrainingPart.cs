namespace Dawnmere.Scripts.Activities;

/// <summary>Offers the next speed of the training room for its price.</summary>
public sealed class TrainingPart : ActivityPart
{
    public GButton CloseBtn = null!;

    public override void OnEnter(object?[] args)
    {
        Info.Title.text = Global.GetLang("练功房");
        Info.Description.text = Global.GetLang("花一点钱，成长得更快。");
        var next = ConfigNeiGongTask.FindNextSpeed();
        DoneBtn.isEnabled = next != null;
        if (next == null)
            return;
        Info.ShowText($"× {next.BeiShu}");
        Info.ShowRewards(((MoneyTypes)next.CostType switch
        {
            MoneyTypes.YuanBao => AwardsTypes.ZuanShi,
            MoneyTypes.BindYuanBao => AwardsTypes.BindZuanShi,
            _ => AwardsTypes.JinBi,
        }, next.CostMoney));
        DoneBtn.OnClick = _ =>
        {
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_TRAINROOM_SPEEDUP, $"{Global.Data.roleData!.RoleID}:{next.BeiShu}",
                inWorld: true);
            Close();
        };
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }
}
