using System.Numerics;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Tells where the hero walks by himself, or that he fights so, and lets the player stop him.</summary>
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
        if (_isAutoFight) GoalText.text = PotionSupply.AutoFightStatus; // it is drawn once before its first step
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
        TeleportBtn.Host.AddComponent<TooltipText>().GetText = static () => string.Format(Global.GetLang("用掉一张传送卷轴。你有{0}张。"), Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID));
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

    /// <summary>When it is known which windows are open in this picture: who sends the hero off in one has closed it with that.</summary>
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
        var whom = _arrivalAction.Action switch
        {
            ExtActionTypes.EXTACTION_NPCDLG => Global.GetLang(ConfigNPCs.GetNPCNameByID(_arrivalAction.TargetID)),
            ExtActionTypes.EXTACTION_KILLMONSTER => Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(_arrivalAction.TargetID)?.SName ?? ""),
            ExtActionTypes.EXACTION_FOLLOW => TextSanitizer.ForLabel(TeamState.Team?.TeamRoles?.Find(member => member.RoleID == _arrivalAction.TargetID)?.RoleName),
            _ => "",
        };
        var goal = whom.Length > 0 ? whom : _goalMap == Global.Data.GameScene?.MapCode ? "" : Global.GetLang(ConfigSettings.GetMapNameByCode(_goalMap));
        GoalText.text = goal.Length > 0 ? string.Format(Global.GetLang("前往{0}"), goal) : Global.GetLang("正在赶路");
    }

    /// <summary>Never over a fallen hero, before a question or a film: the fight may begin with one. Nor before he sees where he is: his way may end
    /// there. Where a work window stands there is no room above the bar, and above the window only for it or for what the player is told.</summary>
    private void UpdatePosition()
    {
        var isAbove = WindowDock.AnyOpen;
        var seesLand = PlayZone.MapTransition.IsOver && !UIManager.Instance.HidesMessages && !UIManager.Instance.HasOpenQuestion;
        var hasRoom = !isAbove || !Toasts.IsAboveWindow;
        Content.SetActive(seesLand && hasRoom && Global.Data.GameScene is not { Leader.VLife: <= 0 });
        (Anchor.anchor, Anchor.offset) = isAbove ? (MyUIAnchor.Anchor.Upper, BelowTargetFrame) : (MyUIAnchor.Anchor.Lower, AboveActionBar);
    }
}
