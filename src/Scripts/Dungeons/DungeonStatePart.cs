using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Replaces the quest list inside a dungeon: shows the goal and the time left, with buttons to go on or leave.</summary>
public sealed class DungeonStatePart : DefaultPanel
{
    /// <summary>In seconds: if <see cref="_clockOffset"/> changes by more than this, the server's clock has jumped. Long frames cause
    /// smaller changes.</summary>
    private const double ClockJump = 2;

    public SceneObject Content = null!;
    public TimeLimitBar TimeBar = null!;
    public UILabel GoalText = null!, QuestText = null!;
    public GButton GoBtn = null!, LeaveBtn = null!;

    private static double _nextCheck;

    private double _nextUpdate;

    /// <summary>Difference between the server's time and <see cref="GameTime.RealTime"/> in seconds.</summary>
    private double _clockOffset;

    private static readonly PerRole<(long Opened, bool IsDone)> State = new();

    /// <summary>The dungeon that the hero is in, or null.</summary>
    public static FuBenVO? Current => Global.Data.roleData is { } role ? ConfigFuBen.GetFuBenVOByMapCode(role.MapCode) : null;

    /// <summary>When this dungeon was opened, in server time in ms; 0 until the server has sent it. Players who enter later have less time
    /// left.</summary>
    public static long OpenedAt
    {
        get => State.Value.Opened;
        set
        {
            State.Value.Opened = value;
            if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state)) state.StartTimer();
        }
    }

    /// <summary>Whether the boss was killed while the hero was here. Kept during a reconnect.</summary>
    public static bool IsCleared { get => State.Value.IsDone; set => State.Value.IsDone = value; }

    /// <summary>Time until the dungeon closes, in seconds.</summary>
    public static double TimeLeft
    {
        get
        {
            var maxMinutes = ConfigFuBenMap.GetCurrentFuBenMapLimitTimeMinutes();
            var elapsed = OpenedAt == 0 ? 0 : (Global.GetCorrectLocalTime() - OpenedAt) / 1000.0;
            return Math.Max(0, maxMinutes * 60 - elapsed);
        }
    }

    /// <summary>Opens the panel in a dungeon and closes it outside. Hides it while a window is open or the hero is dead.</summary>
    public static void UpdateVisibility()
    {
        if (!UpdateThrottle.IsDue(ref _nextCheck))
            return;
        var isInside = Current != null;
        // Reset the state even if the panel is already closed, because the panel closes with the old map.
        if (!isInside) State.Value = default;
        if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state))
            state.Content.SetActive(!WindowDock.AnyOpen && Global.Data.GameScene is { IsDead: false });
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
        // If the server's computer was in standby, its clock jumps, but the dungeon's time does not. Ask for the time again.
        var clockOffset = Global.GetCorrectLocalTime() / 1000.0 - GameTime.RealTime;
        if (Math.Abs(clockOffset - _clockOffset) > ClockJump && Current is { } dungeon)
        {
            _clockOffset = clockOffset;
            DungeonEntryPrompt.RequestState(dungeon);
        }
        // The bar's own timer drifts. Without a correction it would skip a second now and then.
        if ((int)TimeBar.LeftSecs != (int)TimeLeft) StartTimer();
        ShowGoal();
    }

    private void ShowGoal()
    {
        QuestText.text = (FindOpenQuest() ?? QuestsHere().FirstOrDefault())?.StepText ?? "";
        // Checked in every update: the map may load after the panel opens, and the boss barrier opens during the fight.
        GoalText.text = IsCleared ? $"[{TextColour.Good}]{Global.GetLang("完成了！从大门离开。")}[-]"
            : Global.CurrentMapData?.GuangMuDict.Values.Any(static barrier => barrier.Show == 1) == true ? Global.GetLang("全部击败，光幕就会散开")
            : string.Format(Global.GetLang("击败{0}"),
            Global.GetLang(ConfigMonsters.GetMonsterXmlNodeByID(Current?.BossID ?? 0)?.SName ?? ""));
    }

    /// <summary>The first quest with something left to do in this dungeon, or null.</summary>
    private static Quest? FindOpenQuest() => QuestsHere().FirstOrDefault(static quest => !quest.IsDone);

    /// <summary>The accepted quests with a goal on this map, including those that are done but not handed in.</summary>
    private static IEnumerable<Quest> QuestsHere()
    {
        var map = Global.Data.roleData!.MapCode;
        return QuestLog.CurrentQuests()
            .Where(quest => quest.Task != null && (quest.Row.TargetMapCode1 == map || quest.Row.TargetMapCode2 == map));
    }

    /// <summary>Sends the hero to an open quest, else to the boss or to the monsters that come before it. When the boss is dead, sends him
    /// to the exit.</summary>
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

    /// <summary>Sends the hero out of the dungeon: to the next step of a quest, or only through the gate.</summary>
    /// <param name="quest">Null to go only through the gate.</param>
    private static void GoToExit(Quest? quest)
    {
        if (quest != null) QuestLog.Follow(quest);
        else MapPlace.FindAll(Global.Data.roleData!.MapCode).Find(static place => place.Kind == MapPlaceKind.Gate)?.Travel();
    }

    /// <summary>Asks the player before the hero leaves an unfinished dungeon through a gate. Does not ask on a route to another map,
    /// because the player has already confirmed it.</summary>
    /// <returns>Whether the hero has to wait for the answer.</returns>
    internal static bool AskBeforeLeaving(int map)
    {
        if (Current == null || IsCleared)
            return false;
        var leadsElsewhere = Global.Data.AutoTravel.Goal is { MapID: var goal } && goal != Current.MapCode;
        if (leadsElsewhere)
            return false;
        var gate = MapPlace.FindAll(Current.MapCode).Find(place => place.Kind == MapPlaceKind.Gate && place.ID == map);
        if (gate == null)
            return false;
        gate.Travel();
        return true;
    }

    /// <summary>Starts auto-travel to a map. Asks first if the hero would leave an unfinished dungeon, because it resets when no player is
    /// left in it.</summary>
    internal static void TravelTo(int map, Action startTravel)
    {
        if (map == Current?.MapCode) startTravel();
        else ConfirmLeaving(startTravel);
    }

    /// <summary>Runs an action that takes the hero out of the dungeon. Asks the player first if the dungeon is unfinished.</summary>
    internal static void ConfirmLeaving(Action startTravel)
    {
        if (Current == null || IsCleared)
        {
            startTravel();
            return;
        }
        var isLast = TeamState.Team?.TeamRoles?
            .Exists(static member => member.RoleID != TeamState.OwnID && TeamState.IsOnSameMap(member)) != true;
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("离开"),
            Global.GetLang(isLast ? "下次要从头再来，这次也算一次。还是离开吗？" : "你的朋友还在里面战斗。回来也算一次。还是离开吗？"), (answer, _) =>
        {
            // The hero may have died while the question was open.
            if (answer == 0 && Global.Data.GameScene is { IsDead: false }) startTravel();
        });
    }
}
