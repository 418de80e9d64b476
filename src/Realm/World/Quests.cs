using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>Starts quests, counts their progress and gives the rewards.</summary>
internal sealed class Quests
{
    /// <summary>The role parameter with the hero's title, which is the number of his last completed chapter.</summary>
    public const int TitleParameter = (int)RoleCommonUseIntParamsIndexs.TitleID;

    /// <summary>The role parameter with the decoration beside the hero, and the lamp that he gets for his first chapter.</summary>
    private const int DecorationParameter = 57, LampDecoration = 6401;

    /// <summary>The default effect when a hero finds a place.</summary>
    private const int PlaceFoundEffect = 49;

    private static readonly TimeSpan PlaceFoundEffectTime = TimeSpan.FromSeconds(6);

    /// <summary>The chance that a monster carries the quest item.</summary>
    private const double QuestItemChance = 0.5;

    private readonly WorldSimulation _world;
    private readonly Random _random;

    public Quests(WorldSimulation world, Random random)
    {
        _world = world;
        _random = random;
        world.Combat.KillCredit.HeroRewarded += (hero, reward) =>
        {
            CountProgress(hero, goal => goal.Kind == Goal.Defeat && goal.TargetID == reward.MonsterID);
            CountProgress(hero, goal => goal.Kind == Goal.Bring && goal.TargetID == reward.MonsterID
                && _random.NextDouble() < QuestItemChance);
        };
    }

    public void Talk(Hero hero, int npcID)
    {
        if (hero.CanTalkTo(npcID, _world.Now)) CountProgress(hero, goal => goal.Kind == Goal.Talk && goal.TargetID == npcID);
    }

    /// <summary>Runs every second.</summary>
    public void CheckPlaces(Hero hero) => CountProgress(hero, goal =>
    {
        if (goal.Kind != Goal.Find || goal.MapCode != hero.Map.Data.Code
            || hero.PositionAt(_world.Now).DistanceTo(goal.Position) > goal.Radius)
            return false;
        var effect = goal.TargetID > 0 ? goal.TargetID : PlaceFoundEffect;
        _world.Combat.Abilities.ShowGroundEffect(hero, effect, goal.Position, PlaceFoundEffectTime);
        return true;
    });

    public void Accept(Hero hero, int questID)
    {
        if (!_world.GameData.Quests.TryGetValue(questID, out var quest) || !IsNextInStory(hero, quest)
            || !hero.CanTalkTo(quest.GiverNpc, _world.Now))
        {
            hero.SendNotice(StdErrors.Denied);
            return;
        }
        StartQuest(hero, questID);
    }

    private static bool IsNextInStory(Hero hero, Quest quest) =>
        quest.QuestLine == 0 && Math.Max(0, quest.PreviousQuest) == hero.Data.CompletedMainTaskID && CanBegin(hero, quest);

    private static bool CanBegin(Hero hero, Quest quest) => hero.Level >= quest.MinLevel && FindTask(hero.Data, quest.ID) == null;

    public void HandIn(Hero hero, int questID)
    {
        var role = hero.Data;
        // Handing in includes talking, because the greeting may have been sent before the hero was close enough.
        if (_world.GameData.Quests.TryGetValue(questID, out var quest)) Talk(hero, quest.EnderNpc);
        if (quest == null || FindTask(role, questID) is not { } task || !quest.IsDone(task) || !hero.CanTalkTo(quest.EnderNpc, _world.Now))
        {
            hero.SendNotice(StdErrors.Denied);
            return;
        }
        role.TaskDataList!.Remove(task);
        if (quest.QuestLine == 0) role.CompletedMainTaskID = questID;
        else hero.SideQuests.Add(questID);
        hero.Bag.AddToQueue(quest.Items.FindAll(stack =>
            _world.GameData.Items.TryGetValue(stack.ItemID, out var definition) && definition.IsUsableBy(role)));
        hero.Bag.DeliverQueued();
        if (quest.Coins > 0) hero.Bag.AddCoins(quest.Coins);
        _world.Leveling.AddExperience(hero, quest.Experience);
        hero.Session.Send(CMD_SPR_COMPTASK, new SCCompTask(hero.ID, quest.EnderNpc, questID, 0));
        if (_world.GameData.Chapters.TryGetValue(questID, out var chapter))
        {
            SetChapterTitle(role, chapter);
            BroadcastTitle(hero);
            _world.Announcements.AnnounceChapter(hero, chapter);
        }
        StartSideQuests(hero);
    }

    /// <summary>Adapts a saved role after the story has changed: quests that became side quests count as completed if the hero is past
    /// them, and the story continues after the last remaining quest.</summary>
    public void AdaptToChangedStory(Role savedRole)
    {
        var role = savedRole.Data;
        var quests = _world.GameData.Quests;
        foreach (var quest in quests.Values)
            if (quest.QuestLine != 0 && quest.ID <= role.CompletedMainTaskID && FindTask(role, quest.ID) == null
                && !savedRole.SideQuests.Contains(quest.ID))
                savedRole.SideQuests.Add(quest.ID);
        if (quests.GetValueOrDefault(role.CompletedMainTaskID) is { QuestLine: not 0 })
            role.CompletedMainTaskID = quests.Values.Where(quest => quest.QuestLine == 0 && quest.ID < role.CompletedMainTaskID)
                .Max(static quest => quest.ID);
    }

    /// <summary>Sets the title and decoration for the last completed chapter.</summary>
    public void SetChapterTitle(RoleData role)
    {
        var completed = _world.GameData.Chapters.Where(chapter => chapter.Key <= role.CompletedMainTaskID);
        SetChapterTitle(role, completed.Select(static chapter => chapter.Value).DefaultIfEmpty().Max());
    }

    private static void BroadcastTitle(Hero hero)
    {
        foreach (var (parameter, value) in TitlesOf(hero.Data))
            hero.Map.Broadcast(hero, CMD_SPR_ROLEPARAMSCHANGE, $"{hero.ID}:{parameter}:{value}");
    }

    /// <summary>Returns the parameters that other players see.</summary>
    public static Dictionary<int, int> TitlesOf(RoleData role) =>
        new[] { TitleParameter, DecorationParameter }
            .ToDictionary(static parameter => parameter, parameter => role.RoleCommonUseIntPamams.GetValueOrDefault(parameter));

    private static void SetChapterTitle(RoleData role, int chapter)
    {
        role.RoleCommonUseIntPamams[TitleParameter] = chapter;
        role.RoleCommonUseIntPamams[DecorationParameter] = chapter > 0 ? LampDecoration : 0;
    }

    /// <summary>Starts all side quests whose conditions are met.</summary>
    public void StartSideQuests(Hero hero)
    {
        foreach (var quest in _world.GameData.Quests.Values)
            if (quest.QuestLine != 0 && CanBegin(hero, quest) && !hero.SideQuests.Contains(quest.ID) && IsDone(hero, quest.PreviousQuest))
                StartQuest(hero, quest.ID);
    }

    /// <summary>Puts a hero at a quest, as if he had completed everything before it. For game masters.</summary>
    public void JumpTo(Hero hero, int questID)
    {
        var role = hero.Data;
        var quest = _world.GameData.Quests[questID];
        if (hero.Level < quest.MinLevel) _world.Leveling.SetLevel(hero, quest.MinLevel);
        var isBehind = !IsDone(hero, quest.PreviousQuest);
        var isStory = quest.QuestLine == 0 || isBehind && _world.GameData.Quests[quest.PreviousQuest].QuestLine == 0;
        foreach (var task in (role.TaskDataList ?? []).FindAll(IsReplaced)) EndTask(task.DoingTaskID);
        hero.SideQuests.Remove(questID);
        if (isBehind || quest.QuestLine == 0) EndTask(quest.PreviousQuest);
        SetChapterTitle(role);
        BroadcastTitle(hero);
        StartSideQuests(hero);

        bool IsReplaced(TaskData task) => task.DoingTaskID == questID || isStory && IsStoryQuest(task.DoingTaskID);

        bool IsStoryQuest(int id) => _world.GameData.Quests.GetValueOrDefault(id)?.QuestLine == 0;
        void EndTask(int done)
        {
            role.TaskDataList?.RemoveAll(task => task.DoingTaskID == done);
            if (_world.GameData.Quests.GetValueOrDefault(done) is { QuestLine: not 0 }) hero.SideQuests.Add(done);
            else role.CompletedMainTaskID = Math.Max(0, done);
            hero.Session.Send(CMD_SPR_COMPTASK, new SCCompTask(hero.ID, 0, done, 0));
            UpdateQuestObjects(hero, done);
        }
    }

    private bool IsDone(Hero hero, int questID)
    {
        if (questID <= 0 || !_world.GameData.Quests.TryGetValue(questID, out var quest))
            return true;
        return quest.QuestLine == 0 ? hero.Data.CompletedMainTaskID >= questID : hero.SideQuests.Contains(questID);
    }

    private void StartQuest(Hero hero, int questID)
    {
        var task = new TaskData { DbID = questID, DoingTaskID = questID, AddDateTime = _world.Clock * TimeSpan.TicksPerMillisecond };
        (hero.Data.TaskDataList ??= []).Add(task);
        hero.Session.Send(CMD_SPR_NEWTASK, task);
        UpdateQuestObjects(hero, questID);
    }

    /// <summary>Shows or hides the plants of a quest when it has started or its goals are reached.</summary>
    private void UpdateQuestObjects(Hero hero, int questID)
    {
        if (!_world.GameData.Quests.TryGetValue(questID, out var quest))
            return;
        foreach (var goal in (ReadOnlySpan<Goal>)[quest.FirstGoal, quest.SecondGoal])
            if (goal.Kind == Goal.Bring && goal.Count > 0) hero.Map.UpdateQuestObjects(hero, goal.TargetID, _world.Now);
    }

    private static TaskData? FindTask(RoleData role, int questID) => role.TaskDataList?.Find(task => task.DoingTaskID == questID);

    /// <summary>Whether a dungeon has too few monsters left for one of the hero's quests. The boss does not count, because it may appear
    /// last.</summary>
    public bool AreQuestMonstersGone(Hero hero, MapInstance map)
    {
        return hero.Data.TaskDataList?.Exists(task => _world.GameData.Quests.TryGetValue(task.DoingTaskID, out var quest)
            && (IsLacking(quest.FirstGoal, task.DoingTaskVal1) || IsLacking(quest.SecondGoal, task.DoingTaskVal2))) == true;

        bool IsLacking(Goal goal, int done)
        {
            if (goal.Kind != Goal.Defeat || goal.TargetID == map.Dungeon?.BossID)
                return false;
            var total = map.Data.Spawns.Where(spawn => spawn.MonsterID == goal.TargetID).Sum(static spawn => spawn.Count);
            return map.Monsters.Count(monster => monster.Definition.ID == goal.TargetID) < Math.Min(goal.Count - done, total);
        }
    }

    public void CountProgress(Hero hero, Func<Goal, bool> isMet)
    {
        foreach (var task in hero.Data.TaskDataList ?? [])
        {
            if (!_world.GameData.Quests.TryGetValue(task.DoingTaskID, out var quest))
                continue;
            if (task.DoingTaskVal1 < quest.FirstGoal.Count && isMet(quest.FirstGoal)) task.DoingTaskVal1++;
            else if (task.DoingTaskVal2 < quest.SecondGoal.Count && isMet(quest.SecondGoal)) task.DoingTaskVal2++;
            else continue;
            hero.Session.Send(CMD_SPR_MODTASK, $"{hero.ID}:{task.DoingTaskID}:{task.DoingTaskVal1}:{task.DoingTaskVal2}");
            if (quest.IsDone(task)) UpdateQuestObjects(hero, task.DoingTaskID);
        }
    }
}
