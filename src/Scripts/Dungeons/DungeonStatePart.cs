using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Tells in a dungeon, in the place of the quests, what is to do there and how long the hero may stay.</summary>
public sealed class DungeonStatePart : DefaultPanel
{
    /// <summary>In seconds. Long frames part the clocks by less.</summary>
    private const double ClockJump = 2;

    public SceneObject Content = null!;
    public TimeLimitBar TimeBar = null!;
    public UILabel GoalText = null!, QuestText = null!;
    public GButton GoBtn = null!, LeaveBtn = null!;

    private static double _nextCheck;

    private double _nextUpdate;

    /// <summary>By how many seconds the server's clock is ahead of the one that only runs while the game does.</summary>
    private double _clockOffset;

    private static readonly PerRole<(long Opened, bool IsDone)> State = new();

    /// <summary>The dungeon around the hero, null in the lands that all share.</summary>
    public static FuBenVO? Current => Global.Data.roleData is { } role ? ConfigFuBen.GetFuBenVOByMapCode(role.MapCode) : null;

    /// <summary>When the dungeon around the hero was opened, by the server's clock in milliseconds: who comes later finds less time left. 0 until the server has told it.</summary>
    public static long OpenedAt
    {
        get => State.Value.Opened;
        set
        {
            State.Value.Opened = value;
            if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state)) state.StartTimer();
        }
    }

    /// <summary>Its boss has fallen while the hero was there. A lost line does not change that.</summary>
    public static bool IsCleared { get => State.Value.IsDone; set => State.Value.IsDone = value; }

    /// <summary>In seconds.</summary>
    public static double TimeLeft => Math.Max(0,
        (ConfigFuBenMap.GetFuBenMapVOByMapCode(Current?.MapCode ?? 0)?.MaxTime ?? 0) * 60 - (OpenedAt == 0 ? 0 : (Global.GetCorrectLocalTime() - OpenedAt) / 1000.0));

    /// <summary>Opens and closes itself with the dungeon, and makes room for windows. Who has fallen cannot leave.</summary>
    public static void UpdateVisibility()
    {
        if (!UpdateThrottle.IsDue(ref _nextCheck))
            return;
        var isInside = Current != null;
        // The panel may be gone with its land.
        if (!isInside) State.Value = default;
        if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state)) state.Content.SetActive(!WindowDock.AnyOpen && Global.Data.GameScene is { IsDead: false });
        if (UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart) == isInside)
            return;
        if (isInside) UIManager.Instance.OpenUI(UIDefine.DungeonStatePart);
        else UIManager.Close(UIDefine.DungeonStatePart);
    }

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        if (Current == null)
            return;
        StartTimer();
        ShowGoal();
        _nextUpdate = 0;
    }

    private void StartTimer()
    {
        TimeBar.LeftSecs = TimeLeft;
        TimeBar.StartTimer(Current?.MapCode ?? 0);
    }

    public override void OnExit() => TimeBar.StopTimer();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        // The server's machine may have slept, and the dungeon with it: only the time of day has gone on.
        var ahead = Global.GetCorrectLocalTime() / 1000.0 - GameTime.RealTime;
        if (Math.Abs(ahead - _clockOffset) > ClockJump && Current is { } dungeon)
        {
            _clockOffset = ahead;
            DungeonEntryPrompt.RequestState(dungeon);
        }
        // The bar counts its own beats, each a little late: it would leave out a second now and then, and read the next one twice as long.
        if ((int)TimeBar.LeftSecs != (int)TimeLeft) StartTimer();
        ShowGoal();
    }

    private void ShowGoal()
    {
        QuestText.text = (FindOpenQuest() ?? QuestsHere().FirstOrDefault())?.StepText ?? "";
        // The land may be read after the panel has come, and its curtain of light goes while one fights.
        GoalText.text = IsCleared ? $"[{TextColour.Good}]{Global.GetLang("完成了！从大门离开。")}[-]"
            : Global.CurrentMapData?.GuangMuDict.Values.Any(static curtain => curtain.Show == 1) == true ? Global.GetLang("全部击败，光幕就会散开")
            : string.Format(Global.GetLang("击败{0}"), Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(Current?.BossID ?? 0)?.SName ?? ""));
    }

    /// <summary>What a quest still asks for here counts as much as the boss.</summary>
    private static Quest? FindOpenQuest() => QuestsHere().FirstOrDefault(static quest => !quest.IsDone);

    /// <summary>The quests that are about this place, also what is done for them and waits to be told.</summary>
    private static IEnumerable<Quest> QuestsHere()
    {
        var map = Global.Data.roleData!.MapCode;
        return QuestLog.CurrentQuests().Where(quest => quest.Task != null && (quest.Row.TargetMapCode1 == map || quest.Row.TargetMapCode2 == map));
    }

    /// <summary>As a click on a quest does elsewhere: to whom it asks for, else to the boss or whoever bars the way, and when nothing is left to whoever
    /// waits for the news.</summary>
    private void GoToGoal()
    {
        var quest = FindOpenQuest();
        if (IsCleared) GoToExit(quest ?? QuestsHere().FirstOrDefault());
        else if (quest != null) QuestLog.Follow(quest);
        else if (Current is { BossID: var boss, MapCode: var map } && Global.Data.GameScene is { Leader: { } leader } scene
            && (Global.GetMonsterPointByID(map, boss, leader.Coordinate) is not { X: >= 0 } place
                || !scene.AutoFindRoad(map, place, new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, boss))))
            scene.StartAutoFight(-1, false);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        GoBtn.OnClick = _ => GoToGoal();
        LeaveBtn.OnClick = static _ => GoToExit(null);
    }

    /// <summary>What he has won and not picked up comes after him, without what he leaves lying on purpose.</summary>
    private static void GoToExit(Quest? told)
    {
        if (told != null) QuestLog.Follow(told);
        else MapPlace.FindAll(Global.Data.roleData!.MapCode).Find(static place => place.Kind == MapPlaceKind.Gate)?.Travel();
    }

    /// <summary>Whoever comes into the gate is asked there, and goes on when he says yes. Only whom a route leads to another land has been asked before:
    /// one that ends here may have been a click on the map beside the gate.</summary>
    internal static bool AskBeforeLeaving(int map)
    {
        if (Current == null || IsCleared)
            return false;
        var leadsElsewhere = Global.Data.AutoTravel.Goal is { MapID: var goal } && goal != Current.MapCode;
        if (leadsElsewhere || MapPlace.FindAll(Current.MapCode).Find(place => place.Kind == MapPlaceKind.Gate && place.ID == map) is not { } gate)
            return false;
        gate.Travel();
        return true;
    }

    /// <summary>Sends the hero to a map, and asks first when that leads out while there is something to lose: the dungeon stays as it is only for as long
    /// as friends are in it.</summary>
    internal static void TravelTo(int map, Action way)
    {
        if (map == Current?.MapCode) way();
        else ConfirmLeaving(way);
    }

    /// <summary>Also by what leads to no land that is known before.</summary>
    internal static void ConfirmLeaving(Action way)
    {
        if (Current == null || IsCleared)
        {
            way();
            return;
        }
        var isLast = TeamState.Team?.TeamRoles?.Exists(static member => member.RoleID != TeamState.OwnID && TeamState.IsOnSameMap(member)) != true;
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("离开"), Global.GetLang(isLast ? "下次要从头再来，这次也算一次。还是离开吗？" : "你的朋友还在里面战斗。回来也算一次。还是离开吗？"), (answer, _) =>
        {
            // Whoever has fallen meanwhile goes nowhere, and sees why.
            if (answer == 0 && Global.Data.GameScene is { IsDead: false }) way();
        });
    }
}
