using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Tells where the hero walks by himself, or that he fights so, and lets the player stop him.</summary>
public sealed class RouteHintPart : DefaultPanel
{
    private static readonly Vector2 AboveBar = new(0, 145), BelowTarget = new(0, -90);

    public MyUIAnchor Anchor = null!;
    public SceneObject Piece = null!;
    public UILabel Goal = null!;
    public GButton StopBtn = null!, LeapBtn = null!;

    private bool _fights;
    private int _map;
    private ArrivalAction _errand = ArrivalAction.None;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _fights = args is not [int _, _, _, ExtActionTypes _, ..];
        if (_fights) Goal.text = PotionSupply.Deed; // it is drawn once before its first step
        if (args is not [int map, ..])
            return;
        _map = map;
        _errand = Global.Data.AutoTravel.ArrivalAction;
        Write();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += Write;
        LeapBtn.OnClick = static _ => Global.Data.GameScene?.TeleportAhead();
        LeapBtn.Host.AddComponent<TooltipText>().Say = static () => string.Format(Global.GetLang("用掉一张传送卷轴。你有{0}张。"), Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID));
        StopBtn.OnClick = static _ =>
        {
            QuestLog.Forget();
            Global.Data.GameScene?.CancelAutoFindRoad(true);
            Global.Data.GameScene?.AutoFight.Stop();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_fights) Goal.text = PotionSupply.Deed;
        LeapBtn.Host.SetActive(!_fights && Global.Data.GameScene is { CanTeleportAhead: true });
    }

    /// <summary>When it is known which windows are open in this picture: who sends the hero off in one has closed it with that.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Place();
        Anchor.UpdateTransform(beForceUpdate: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= Write;
    }

    private void Write()
    {
        var whom = _errand.Action switch
        {
            ExtActionTypes.EXTACTION_NPCDLG => Global.GetLang(ConfigNPCs.GetNPCNameByID(_errand.TargetID)),
            ExtActionTypes.EXTACTION_KILLMONSTER => Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(_errand.TargetID)?.SName ?? ""),
            ExtActionTypes.EXACTION_FOLLOW => TextSanitizer.ForLabel(TeamState.Team?.TeamRoles?.Find(member => member.RoleID == _errand.TargetID)?.RoleName),
            _ => "",
        };
        var goal = whom.Length > 0 ? whom : _map == Global.Data.GameScene?.MapCode ? "" : Global.GetLang(ConfigSettings.GetMapNameByCode(_map));
        Goal.text = goal.Length > 0 ? string.Format(Global.GetLang("前往{0}"), goal) : Global.GetLang("正在赶路");
    }

    /// <summary>Never over a fallen hero, before a question or a film: the fight may begin with one. Nor before he sees where he is: his way may end
    /// there. Where a work window stands there is no room above the bar, and above the window only for it or for what the player is told.</summary>
    private void Place()
    {
        var isAbove = WindowDock.AnyOpen;
        var seesLand = PlayZone.MapTransition.IsOver && !UIManager.Instance.HidesMessages && !UIManager.Instance.HasOpenQuestion;
        var hasRoom = !isAbove || !Toasts.IsAboveWindow;
        Piece.SetActive(seesLand && hasRoom && Global.Data.GameScene is not { Leader.VLife: <= 0 });
        (Anchor.anchor, Anchor.offset) = isAbove ? (MyUIAnchor.Anchor.Upper, BelowTarget) : (MyUIAnchor.Anchor.Lower, AboveBar);
    }
}
