using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Quests;

/// <summary>A quest that runs, or the next one that somebody has.</summary>
/// <param name="Task">Null for one that is not taken yet.</param>
internal sealed record Quest(TaskVO Row, TaskData? Task)
{
    public bool IsDone => Task != null && Super.JugeTaskComplete(Row, Task.DoingTaskVal1, Task.DoingTaskVal2);

    /// <summary>All that is left is a talk with whoever waits for it.</summary>
    public bool IsReadyToHandIn => Task != null && (Row.TargetType1 == 0 || IsDone);

    /// <summary>Whether the hero is far enough for it.</summary>
    public bool IsUnlocked => Task != null || Global.Data.roleData!.Level >= Row.MinLevel;

    /// <summary>Somebody has something to say about it to the hero.</summary>
    public bool HasNpcWaiting => IsUnlocked && (Task == null || IsReadyToHandIn);

    /// <summary>The villager who gives it, or takes it back.</summary>
    public int NpcID => Task == null ? Row.SourceNPC : Row.DestNPC;

    /// <summary>What is to be done next, in a few words.</summary>
    public string StepText => !IsUnlocked ? string.Format(Global.GetLang(ConfigTasks.IsZhangJieEndTaskID(Row.PrevTask) ? "下一章：{0}级起" : "{0}级起"), Row.MinLevel)
        : Task == null || IsReadyToHandIn ? string.Format(Global.GetLang("去找{0}"), Global.GetLang(ConfigNPCs.GetNPCNameByID(NpcID)))
        : $"{Global.GetLang(Row.Description).TrimEnd('。', '.')}  {ProgressText}";

    /// <summary>How far he is. A last foe after many counts with them: "7/7" would say that all is done. Of a place where many are waiting the words tell
    /// enough, until only that is left.</summary>
    private string ProgressText => (FirstCount, SecondCount) switch
    {
        (_, 0) => $"{Progress.First}/{FirstCount}",
        (_, 1) => $"{Progress.First + Progress.Second}/{FirstCount + 1}",
        (1, _) when GoalNumber == 2 || Progress.Second < SecondCount => $"{Progress.Second}/{SecondCount}",
        _ => $"{Progress.First}/{FirstCount} · {Progress.Second}/{SecondCount}",
    };

    private (int First, int Second) Progress => (Math.Min(Task!.DoingTaskVal1, FirstCount), Math.Min(Task.DoingTaskVal2, SecondCount));

    /// <summary>Which of its two goals comes next.</summary>
    public int GoalNumber => Task!.DoingTaskVal1 < FirstCount ? 1 : 2;

    /// <summary>Whom or what that goal is about.</summary>
    public int TargetID => GoalNumber == 1 ? Row.TargetNPC1 : Row.TargetNPC2;

    private int FirstCount => Math.Max(1, Row.TargetNum1);

    private int SecondCount => Row.TargetNPC2 >= 0 ? Row.TargetNum2 : 0;
}

/// <summary>What the hero has to do, and who waits for it.</summary>
internal static class QuestLog
{
    /// <summary>So far from the end of his way he may stand when the server counts what he was sent for.</summary>
    private const int ArrivalRadius = 500;

    /// <summary>The quest to which the player has sent the hero last, and the way there. He waits at its end until he does something else.</summary>
    private static readonly PerRole<(int Quest, List<RoadItem>? Way, bool Waits)> Travel = new();

    /// <summary>What the player has gone to from where all stand: the window or the map. Below the small map he then sees how far he is.</summary>
    private static readonly PerRole<int> SelectedQuest = new();

    /// <summary>Those that run, and the next of the story when none of it does.</summary>
    public static IEnumerable<Quest> CurrentQuests()
    {
        foreach (var task in Global.Data.roleData?.TaskDataList ?? [])
            if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { } row) yield return new Quest(row, task);
        if (!Super.FindHavingMainTask((int)TaskClasses.Main, out _) && Super.FindNextTask((int)TaskClasses.Main) is { } next) yield return new Quest(next, null);
    }

    /// <summary>The story first, then what was picked, then what came last.</summary>
    public static IEnumerable<Quest> SortedQuests() => CurrentQuests().Reverse().OrderBy(static quest => quest.Row.TaskClass)
        .ThenByDescending(static quest => quest.Row.ID == SelectedQuest.Value).ThenByDescending(static quest => quest.Task?.AddDateTime);

    /// <summary>What a villager has to say about quests: the story first, then those to take back.</summary>
    public static List<Quest> QuestsAt(int villager) => [.. CurrentQuests().Where(quest => quest.NpcID == villager && quest.HasNpcWaiting)
        .OrderBy(static quest => quest.Row.TaskClass).ThenBy(static quest => quest.Task == null)];

    /// <summary>What a player can do at once comes first: "?" for a quest to hand in, "!" for one to take. A grey "?" waits for one that is not done.</summary>
    public static (string Sign, bool IsReady) FindMark(int villager)
    {
        // The signs over all heads ask twice a second: nothing is made for it.
        var role = Global.Data.roleData;
        var isAwaited = false;
        if (role?.TaskDataList is { } tasks)
            foreach (var task in tasks)
            {
                if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is not { } row || row.DestNPC != villager)
                    continue;
                if (row.TargetType1 == 0 || Super.JugeTaskComplete(row, task.DoingTaskVal1, task.DoingTaskVal2))
                    return ("?", true);
                isAwaited = true;
            }
        return !Super.FindHavingMainTask((int)TaskClasses.Main, out _) && Super.FindNextTask((int)TaskClasses.Main) is { } next
            && next.SourceNPC == villager && role!.Level >= next.MinLevel
            ? ("!", true) : isAwaited ? ("?", false) : ("", false);
    }

    /// <summary>On the way to those whom a quest is about: the first of them in reach is fought, before the hero stands among all of them. Where nothing
    /// was left to gather he takes what grows next.</summary>
    public static void Update()
    {
        ResumeGathering();
        if (Global.Data is not { PlayGame: true, WaitingForMapChange: false, GameScene: { Leader: not null } scene, AutoTravel: var journey })
            return;
        if (journey.Legs == null) FirstFights.Update(scene);
        // Whom the player fights on the way is fought to the end first.
        else if (!scene.AttackController.IsActive && journey is { Pause: TravelPause.None, ArrivalAction: { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var kind } }
            && !FirstFights.TryLetPlayerFight(scene, kind))
            scene.IsTargetMonsterNearbyToCancelFindRoad(kind);
    }

    private static void ResumeGathering()
    {
        if (!Travel.Value.Waits || Global.Data is not { AutoTravel.Legs: var way, GameScene: { Leader: { } leader } scene } || way == Travel.Value.Way || scene.AutoRetaliation.IsActive)
            return;
        var isOnHisWay = way != null || leader.Action is GActions.Walk or GActions.Run;
        if (isOnHisWay || Gathering.IsBusy || NpcDialog.IsOpen || Global.IsAutoFighting()) Travel.Value.Waits = false;
        else if (leader.Action == GActions.Stand && scene.AttackingSprite is not { VLife: > 0 } && CurrentQuests().FirstOrDefault(IsTravellingFor) is { } quest
            && QuestGoal.Find(quest)?.Plant != null)
            FollowUnlessSteered(quest);
    }

    /// <summary>By what is true now: what a row shows may be a moment old.</summary>
    public static void Follow(int id)
    {
        if (CurrentQuests().FirstOrDefault(quest => quest.Row.ID == id) is { } quest) Follow(quest);
    }

    /// <summary>Where all stand the player has gone to this one.</summary>
    public static void SelectAndFollow(int id)
    {
        SelectedQuest.Value = id;
        Follow(id);
    }

    /// <summary>The player has stopped him: no quest sends him on.</summary>
    public static void ForgetTravel() => Travel.Value = default;

    /// <summary>Lets the hero walk to the next step by himself.</summary>
    public static void Follow(Quest quest)
    {
        if (quest.IsUnlocked) TravelTo(QuestGoal.Find(quest), quest.Row.ID);
        else Super.HintMainText(string.Format(Global.GetLang("{0}级起。打怪和别的任务都给经验。"), quest.Row.MinLevel));
    }

    /// <summary>Sends the hero to a villager, wherever he lives, to speak with him.</summary>
    public static void VisitNpc(int villager) => TravelTo(QuestGoal.TalkTo(villager), 0);

    private static void TravelTo(QuestGoal? goal, int quest)
    {
        if (goal == null || Global.Data.GameScene is not { } scene || IsAlreadyFighting(goal, scene))
            return;
        if (goal.Plant is { } plant) Gathering.Begin(plant);
        else DungeonStatePart.TravelTo(goal.Map, () =>
        {
            // Where no way leads yet, those are fought first who are in it.
            var hasSetOut = scene.AutoFindRoad(goal.Map, goal.Position, goal.ArrivalAction);
            Travel.Value = (quest, Global.Data.AutoTravel.Legs, true);
            // Whoever runs already turns without a stop.
            if (hasSetOut) scene.ProcessAutoFindRoad();
            else if (goal.Map == scene.MapCode && goal.ArrivalAction.Action == ExtActionTypes.EXTACTION_KILLMONSTER) scene.StartAutoFight(-1, false);
        });
    }

    /// <summary>He has begun by himself, and goes on: on his first hunts he would stand there and wait once more.</summary>
    private static bool IsAlreadyFighting(QuestGoal goal, GScene scene) => goal.ArrivalAction.Action == ExtActionTypes.EXTACTION_KILLMONSTER && goal.Map == scene.MapCode
        && scene.AutoFight.ActiveTargetKind != null && scene.AutoFightTargetMonsterID == goal.ArrivalAction.TargetID;

    /// <summary>The first of two goals is reached: whoever was sent there, or fights for it by himself, goes on to the second.</summary>
    public static void ContinueWithSecondGoal(Quest quest)
    {
        if (quest is { IsDone: false, GoalNumber: 2 } && (Global.IsAutoFighting() ? Global.Data.GameScene!.AutoFight.TargetKind == quest.Row.TargetNPC1 : IsTravellingFor(quest)))
            FollowUnlessSteered(quest);
    }

    /// <summary>He is still on the way, or stands where it has led.</summary>
    private static bool IsTravellingFor(Quest quest)
    {
        if (Travel.Value is not (var id, [.., var goal] way, _) || id != quest.Row.ID)
            return false;
        if (Global.Data.GameScene is not { Leader: { } leader } scene || goal.MapID != scene.MapCode)
            return false;
        if (Global.Data.AutoTravel.Legs is { } legs)
            return legs == way;
        return leader.Action is not (GActions.Walk or GActions.Run) && Global.InCircle(leader.Coordinate, goal.ToPos, ArrivalRadius);
    }

    /// <summary>One is done: the hero goes to the next while his quest asks for more. A lamp that burns now is another one, and nobody goes on from there.</summary>
    public static void GatherNext(int kind)
    {
        if (kind > 0 && CurrentQuests().FirstOrDefault(quest => quest is { Task: not null, IsDone: false } && quest.TargetID == kind) is { } quest) FollowUnlessSteered(quest);
    }

    /// <summary>No press of the player sends him there: whom he steers stays in his hands.</summary>
    private static void FollowUnlessSteered(Quest quest)
    {
        if (Global.Data.GameScene is { MovementControl.IsSteering: false }) Follow(quest);
    }
}
