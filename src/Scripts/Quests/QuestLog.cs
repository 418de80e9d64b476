using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Quests;

/// <summary>An accepted quest, or the next main quest.</summary>
/// <param name="Task">The progress; null if it is not accepted yet.</param>
internal sealed record Quest(TaskVO Row, TaskData? Task)
{
    public bool IsDone => Task != null && Super.JugeTaskComplete(Row, Task.DoingTaskVal1, Task.DoingTaskVal2);

    /// <summary>Whether the quest only has to be handed in.</summary>
    public bool IsReadyToHandIn => Task != null && (Row.TargetType1 == 0 || IsDone);

    /// <summary>Whether the hero has the required level.</summary>
    public bool IsUnlocked => Task != null || Global.Data.roleData!.Level >= Row.MinLevel;

    /// <summary>Whether an NPC waits for the player, to give him the quest or to complete it.</summary>
    public bool HasNpcWaiting => IsUnlocked && (Task == null || IsReadyToHandIn);

    /// <summary>The NPC who gives the quest, or to whom the hero hands it in.</summary>
    public int NpcID => Task == null ? Row.SourceNPC : Row.DestNPC;

    /// <summary>Short text of the next step.</summary>
    public string StepText
    {
        get
        {
            if (!IsUnlocked)
                return string.Format(Global.GetLang(ConfigTasks.IsZhangJieEndTaskID(Row.PrevTask) ? "下一章：{0}级起" : "{0}级起"), Row.MinLevel);
            if (HasNpcWaiting)
                return string.Format(Global.GetLang("去找{0}"), Global.GetLang(ConfigNPCs.GetNPCNameByID(NpcID)));
            return $"{Global.GetLang(Row.Description).TrimEnd('。', '.')}  {ProgressText}";
        }
    }

    /// <summary>Progress as "3/7". A single final enemy is added to the others, because "7/7" would look finished. If the first goal is a
    /// single place, only the count of the second goal is shown, until just the place is left.</summary>
    private string ProgressText => (FirstGoalCount, SecondGoalCount) switch
    {
        (_, 0) => $"{Progress.First}/{FirstGoalCount}",
        (_, 1) => $"{Progress.First + Progress.Second}/{FirstGoalCount + 1}",
        (1, _) when GoalNumber == 2 || Progress.Second < SecondGoalCount => $"{Progress.Second}/{SecondGoalCount}",
        _ => $"{Progress.First}/{FirstGoalCount} · {Progress.Second}/{SecondGoalCount}",
    };

    private (int First, int Second) Progress =>
        (Math.Min(Task!.DoingTaskVal1, FirstGoalCount), Math.Min(Task.DoingTaskVal2, SecondGoalCount));

    /// <summary>1 or 2: the goal to do next.</summary>
    public int GoalNumber => Task!.DoingTaskVal1 < FirstGoalCount ? 1 : 2;

    /// <summary>ID of the monster or NPC of the current goal.</summary>
    public int TargetID => GoalNumber == 1 ? Row.TargetNPC1 : Row.TargetNPC2;

    private int FirstGoalCount => Math.Max(1, Row.TargetNum1);

    private int SecondGoalCount => Row.TargetNPC2 >= 0 ? Row.TargetNum2 : 0;
}

/// <summary>The hero's quests, and auto-travel to their next steps.</summary>
internal static class QuestLog
{
    /// <summary>In centimetres: maximum distance between the hero and the end of his route that still counts as arrived.</summary>
    private const int ArrivalRadius = 500;

    /// <summary>In centimetres: a boss that the hero fights at this distance needs no route.</summary>
    private const int FightRange = 900;

    /// <summary>The quest for which the hero travelled last (0 for a visit to an NPC), its route, and whether he has done nothing else
    /// since. Then he also gathers plants that grow later.</summary>
    private static readonly PerRole<(int Quest, List<RoadItem>? Route, bool IsWaiting)> Travel = new();

    /// <summary>ID of the quest if its first goal was reached while the player steered the hero out of an auto-fight; 0 if none. When he
    /// stops steering, the second goal comes next and not the rest of that fight.</summary>
    private static readonly PerRole<int> PendingSecondGoal = new();

    /// <summary>The quest that the player selected last in the quest window or on the map. It moves up in the quest list.</summary>
    private static readonly PerRole<int> SelectedQuest = new();

    /// <summary>Returns the accepted quests, and the next main quest if no main quest is accepted.</summary>
    public static IEnumerable<Quest> CurrentQuests()
    {
        foreach (var task in Global.Data.roleData?.TaskDataList ?? [])
            if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { } row) yield return new Quest(row, task);
        if (!Super.FindHavingMainTask((int)TaskClasses.Main, out _) && Super.FindNextTask((int)TaskClasses.Main) is { } next)
            yield return new Quest(next, null);
    }

    /// <summary>Main quest first, then the selected one, then the newest.</summary>
    public static IEnumerable<Quest> SortedQuests() => CurrentQuests().Reverse().OrderBy(static quest => quest.Row.TaskClass)
        .ThenByDescending(static quest => quest.Row.ID == SelectedQuest.Value).ThenByDescending(static quest => quest.Task?.AddDateTime);

    /// <summary>The quests for which an NPC waits: main quests first, and those to hand in before new ones.</summary>
    public static List<Quest> QuestsAt(int npc) => [.. CurrentQuests().Where(quest => quest.NpcID == npc && quest.HasNpcWaiting)
        .OrderBy(static quest => quest.Row.TaskClass).ThenBy(static quest => quest.Task == null)];

    /// <summary>Returns the quest mark of an NPC, the most important first: "?" for a quest to hand in, "!" for a new one, and "?" with
    /// false for one that is in progress.</summary>
    public static (string Sign, bool IsReady) FindMark(int npc)
    {
        // Called often for each NPC, so it must not allocate memory.
        var role = Global.Data.roleData;
        var isAwaited = false;
        if (role?.TaskDataList is { } tasks)
            foreach (var task in tasks)
            {
                if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is not { } row || row.DestNPC != npc)
                    continue;
                if (row.TargetType1 == 0 || Super.JugeTaskComplete(row, task.DoingTaskVal1, task.DoingTaskVal2))
                    return ("?", true);
                isAwaited = true;
            }
        var nextMainQuest = Super.FindHavingMainTask((int)TaskClasses.Main, out _) ? null : Super.FindNextTask((int)TaskClasses.Main);
        if (nextMainQuest?.SourceNPC == npc && role!.Level >= nextMainQuest.MinLevel)
            return ("!", true);
        return isAwaited ? ("?", false) : ("", false);
    }

    /// <summary>Called ten times per second. On the way to a quest's monsters, attacks the first one nearby, before the hero stands among
    /// all of them. Also continues gathering when new plants have grown.</summary>
    public static void Update()
    {
        ResumeGathering();
        ResumeSecondGoal();
        if (Global.Data is not
            {
                PlayGame: true, WaitingForMapChange: false, GameScene: { Leader: not null } scene,
                AutoTravel: var autoTravel
            })
            return;
        if (autoTravel.Legs == null) CombatTutorial.Update(scene);
        // First finish a fight that the player has started on the way.
        else if (!scene.AttackController.IsActive
            && autoTravel is { Pause: TravelPause.None, ArrivalAction: { Action: ExtActionTypes.EXTACTION_KILLMONSTER } goal }
            && !CombatTutorial.TryLetPlayerFight(scene, goal))
            scene.IsTargetMonsterNearbyToCancelFindRoad(goal.TargetID);
    }

    private static void ResumeGathering()
    {
        if (!Travel.Value.IsWaiting || Global.Data is not { AutoTravel.Legs: var legs, GameScene: { Leader: { } leader } scene }
            || legs == Travel.Value.Route || scene.AutoRetaliation.IsActive)
            return;
        var isTravelling = legs != null || leader.Action is GActions.Walk or GActions.Run;
        if (isTravelling || Gathering.IsBusy || NpcDialog.IsOpen || Global.IsAutoFighting()) Travel.Value.IsWaiting = false;
        else if (leader.Action == GActions.Stand && scene.AttackingSprite is not { VLife: > 0 }
            && CurrentQuests().FirstOrDefault(IsTravellingFor) is { } quest
            && QuestGoal.Find(quest)?.Plant != null)
            FollowUnlessSteered(quest);
    }

    /// <summary>Follows a quest by its ID, with its current state.</summary>
    public static void Follow(int id)
    {
        if (CurrentQuests().FirstOrDefault(quest => quest.Row.ID == id) is { } quest) Follow(quest);
    }

    /// <summary>Like <see cref="Follow(int)"/>, and shows the quest near the top of the quest list.</summary>
    public static void SelectAndFollow(int id)
    {
        SelectedQuest.Value = id;
        Follow(id);
    }

    /// <summary>Called when the player stops the hero, so that no quest continues his route.</summary>
    public static void ForgetTravel() => Travel.Value = default;

    /// <summary>Sends the hero to the next step of a quest.</summary>
    public static void Follow(Quest quest)
    {
        if (quest.IsUnlocked) TravelTo(QuestGoal.Find(quest), quest.Row.ID);
        else Super.HintMainText(string.Format(Global.GetLang("{0}级起。打怪和别的任务都给经验。"), quest.Row.MinLevel));
    }

    /// <summary>Sends the hero to an NPC on any map, to talk to him.</summary>
    public static void VisitNpc(int npc) => TravelTo(QuestGoal.TalkTo(npc), 0);

    private static void TravelTo(QuestGoal? goal, int quest)
    {
        if (goal == null || Global.Data.GameScene is not { } scene || IsAlreadyFighting(goal, scene))
            return;
        if (goal.Plant is { } plant) Gathering.Begin(plant);
        else DungeonStatePart.TravelTo(goal.Map, () =>
        {
            var isHunting = CombatTutorial.IsHunting(scene, goal.ArrivalAction.TargetID);
            var hasRoute = scene.AutoFindRoad(goal.Map, goal.Position, goal.ArrivalAction);
            Travel.Value = (quest, Global.Data.AutoTravel.Legs, true);
            CombatTutorial.AutoFightRoute = isHunting ? Global.Data.AutoTravel.Legs : null;
            // A hero who is already running changes his direction without stopping.
            if (hasRoute) scene.ProcessAutoFindRoad();
            // Monsters can block the way to those of the quest: fight them first.
            else if (goal.Map == scene.MapCode && goal.ArrivalAction.Action == ExtActionTypes.EXTACTION_KILLMONSTER)
                scene.StartAutoFight(-1, false);
        });
    }

    /// <summary>Whether the hero already fights the boss of this goal, or auto-fight attacks its monsters. A route would interrupt
    /// it.</summary>
    private static bool IsAlreadyFighting(QuestGoal goal, GScene scene)
    {
        if (goal.ArrivalAction is not { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var kind } || goal.Map != scene.MapCode)
            return false;
        if (goal.ArrivalAction.LeadsToBoss)
            return scene.Targets.FindOfKind(kind, FightRange) is { } boss && scene.Targets.IsFighting(boss);
        return scene.AutoFight.ActiveTargetKind != null && scene.AutoFightTargetMonsterID == kind;
    }

    /// <summary>Called when the first goal of a quest is reached. Sends the hero on to the second if he travelled or fought for this
    /// quest.</summary>
    public static void ContinueWithSecondGoal(Quest quest)
    {
        if (Global.Data.GameScene is not { } scene || quest is not { IsDone: false, GoalNumber: 2 })
            return;
        if (scene.MovementControl.InterruptedFightKind is { } interrupted)
        {
            if (IsFightFor(quest, interrupted)) PendingSecondGoal.Value = quest.Row.ID;
        }
        else if (scene.AutoFight.PendingTargetKind is { } kind ? IsFightFor(quest, kind) : IsTravellingFor(quest) || IsHandFightFor(quest))
            FollowUnlessSteered(quest);

        // The player may also have started the auto-fight himself, after the quest has led him to its enemy.
        static bool IsFightFor(Quest quest, int kind) => kind == quest.Row.TargetNPC1 || kind < 0 && Travel.Value.Quest == quest.Row.ID;

        bool IsHandFightFor(Quest quest) =>
            Travel.Value.Quest == quest.Row.ID && scene.Targets.IsInCombat && Global.Data.AutoTravel.Legs == null;
    }

    /// <summary>Sends the hero to the second goal instead of resuming the auto-fight for the first one.</summary>
    private static void ResumeSecondGoal()
    {
        if (PendingSecondGoal.Value is not (> 0 and var id) || Global.Data.GameScene is not { } scene
            || scene.MovementControl is { IsSteering: true } or { InterruptedFightKind: not null })
            return;
        PendingSecondGoal.Value = 0;
        if (scene.AutoFight.PendingTargetKind != null) Follow(id);
    }

    /// <summary>Whether the hero is on his way for this quest, or stands where the route has ended.</summary>
    private static bool IsTravellingFor(Quest quest)
    {
        if (Travel.Value is not (var id, [.., var goal] route, _) || id != quest.Row.ID)
            return false;
        if (Global.Data.GameScene is not { Leader: { } leader } scene || goal.MapID != scene.MapCode)
            return false;
        if (Global.Data.AutoTravel.Legs is { } legs)
            return legs == route;
        return leader.Action is not (GActions.Walk or GActions.Run) && Global.InCircle(leader.Coordinate, goal.ToPos, ArrivalRadius);
    }

    /// <summary>Sends the hero to the next plant of a kind while his quest needs more.</summary>
    /// <param name="kind">Monster ID of the plant, or 0.</param>
    public static void GatherNext(int kind)
    {
        if (kind > 0 && CurrentQuests()
            .FirstOrDefault(quest => quest is { Task: not null, IsDone: false } && quest.TargetID == kind) is { } quest)
            FollowUnlessSteered(quest);
    }

    /// <summary>Follows a quest, unless the player is steering the hero.</summary>
    private static void FollowUnlessSteered(Quest quest)
    {
        if (Global.Data.GameScene is { MovementControl.IsSteering: false }) Follow(quest);
    }
}
