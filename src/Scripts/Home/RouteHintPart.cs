using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Shows the goal of auto-travel, or that auto-fight is on, with buttons to stop or teleport.</summary>
public sealed class RouteHintPart : DefaultPanel
{
    private static readonly Vector2 AboveActionBar = new(0, 145), BelowTargetFrame = new(0, -90);

    public MyUIAnchor Anchor = null!;
    public SceneObject Content = null!;
    public UILabel GoalText = null!;
    public GButton StopBtn = null!, TeleportBtn = null!;

    private bool _isAutoFight;
    private int _goalMap;
    private ArrivalAction _arrivalAction = ArrivalAction.None;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _isAutoFight = args is not [int _, _, _, ExtActionTypes _, ..];
        if (_isAutoFight) GoalText.text = PotionSupply.AutoFightStatus; // the first frame is drawn before the first update
        if (args is not [int map, ..])
            return;
        _goalMap = map;
        _arrivalAction = Global.Data.AutoTravel.ArrivalAction;
        UpdateGoal();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += UpdateGoal;
        TeleportBtn.OnClick = static _ => Global.Data.GameScene?.TeleportAhead();
        TeleportBtn.Host.AddComponent<TooltipText>().GetText = static () =>
            string.Format(Global.GetLang("用掉一张传送卷轴。你有{0}张。"), Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID));
        StopBtn.OnClick = static _ =>
        {
            QuestLog.ForgetTravel();
            Global.Data.GameScene?.CancelAutoFindRoad(true);
            Global.Data.GameScene?.AutoFight.Stop();
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_isAutoFight) GoalText.text = PotionSupply.AutoFightStatus;
        TeleportBtn.Host.SetActive(!_isAutoFight && Global.Data.GameScene is { CanTeleportAhead: true });
    }

    /// <summary>Updates the position after all windows have opened or closed in this frame. A window that starts auto-travel often closes
    /// at the same time.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        UpdatePosition();
        Anchor.UpdateTransform(beForceUpdate: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= UpdateGoal;
    }

    private void UpdateGoal()
    {
        var targetName = _arrivalAction.Action switch
        {
            ExtActionTypes.EXTACTION_NPCDLG => Global.GetLang(ConfigNPCs.GetNPCNameByID(_arrivalAction.TargetID)),
            ExtActionTypes.EXTACTION_KILLMONSTER =>
                Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(_arrivalAction.TargetID)?.SName ?? ""),
            ExtActionTypes.EXACTION_FOLLOW =>
                TextSanitizer.ForLabel(TeamState.Team?.TeamRoles?.Find(member => member.RoleID == _arrivalAction.TargetID)?.RoleName),
            _ => "",
        };
        var goalName = targetName;
        if (goalName.Length == 0 && _goalMap != Global.Data.GameScene?.MapCode)
            goalName = Global.GetLang(ConfigSettings.GetMapNameByCode(_goalMap));
        GoalText.text = goalName.Length > 0 ? string.Format(Global.GetLang("前往{0}"), goalName) : Global.GetLang("正在赶路");
    }

    /// <summary>Hides the hint while the hero is dead, the map loads, or a question or cutscene is open. The hint stands above the action
    /// bar. While a window is open it stands at the top of the screen, and is hidden if messages are shown there.</summary>
    private void UpdatePosition()
    {
        var isWindowOpen = WindowDock.AnyOpen;
        var isMapVisible = PlayZone.MapTransition.IsOver && !UIManager.Instance.HidesMessages && !UIManager.Instance.HasOpenQuestion;
        var hasRoom = !isWindowOpen || !Toasts.IsAboveWindow;
        Content.SetActive(isMapVisible && hasRoom && Global.Data.GameScene is not { Leader.VLife: <= 0 });
        (Anchor.anchor, Anchor.offset) = isWindowOpen
            ? (MyUIAnchor.Anchor.Upper, BelowTargetFrame) : (MyUIAnchor.Anchor.Lower, AboveActionBar);
    }
}
