namespace Dawnmere.Scripts.Home;

/// <summary>Tells where the hero walks by himself, or that he fights so, and lets the player stop him.</summary>
public sealed class RouteHintPart : DefaultPanel
{
    public UILabel Goal = null!;
    public GButton StopBtn = null!;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        if (args is not [int map, _, _, ExtActionTypes then, ..])
        {
            Goal.text = Global.GetLang("自动战斗中");
            return;
        }
        var villager = then == ExtActionTypes.EXTACTION_NPCDLG ? ConfigNPCs.GetNPCNameByID(Global.Data.TargetNpcID) : "";
        Goal.text = string.Format(Global.GetLang("前往{0}"), Global.GetLang(villager.Length > 0 ? villager : ConfigSettings.GetMapNameByCode(map)));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        StopBtn.OnClick = static _ =>
        {
            Global.Data.GameScene?.CancelAutoFindRoad(true);
            Global.Data.GameScene?.CancelAutoFight(0, true);
        };
    }
}
