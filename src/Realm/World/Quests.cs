using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>Hands out quests, counts what is done for them, and pays.</summary>
internal sealed class Quests
{
    /// <summary>Where a role has its title: each chapter gives one, which has the chapter's number.</summary>
    public const int Title = (int)RoleCommonUseIntParamsIndexs.TitleID;

    /// <summary>Where it has what floats beside it: its own lamp, once it has ended a chapter.</summary>
    private const int Beside = 57, OwnLamp = 6401;

    /// <summary>What all around see where somebody has found a place, unless the quest names something else.</summary>
    private const int Flicker = 49;

    private static readonly TimeSpan FoundSpan = TimeSpan.FromSeconds(6);

    /// <summary>Every second monster has what is asked for.</summary>
    private const double CarriesIt = 0.5;

    private readonly WorldSimulation _life;
    private readonly Random _chance;

    public Quests(WorldSimulation life, Random chance)
    {
        this._life = life;
        this._chance = chance;
        life.Fights.Victories.Slain += (hero, victory) =>
        {
            Count(hero, goal => goal.Kind == Goal.Defeat && goal.About == victory.Kind);
            Count(hero, goal => goal.Kind == Goal.Bring && goal.About == victory.Kind && this._chance.NextDouble() < CarriesIt);
        };
    }

    /// <summary>Whoever is spoken to may be the one a quest has sent the role to.</summary>
    public void Talk(Hero hero, int villager)
    {
        if (hero.CanSpeakTo(villager, _life.Now)) Count(hero, goal => goal.Kind == Goal.Talk && goal.About == villager);
    }

    /// <summary>The realm sees by itself who has come to a place.</summary>
    public void LookAround(Hero hero) => Count(hero, goal =>
    {
        if (goal.Kind != Goal.Find || goal.Map != hero.Ground.Land.Code || hero.At(_life.Now).To(goal.At) > goal.From)
            return false;
        _life.Fights.Tricks.Draw(hero, goal.About > 0 ? goal.About : Flicker, goal.At, FoundSpan);
        return true;
    });

    public void Take(Hero hero, int number)
    {
        if (!_life.Atlas.Quests.TryGetValue(number, out var quest) || !IsNext(hero, quest) || !hero.CanSpeakTo(quest.Giver, _life.Now))
        {
            hero.Refuse(StdErrors.Denied);
            return;
        }
        Give(hero, number);
    }

    /// <summary>The story goes on with it.</summary>
    private static bool IsNext(Hero hero, Quest quest) =>
        quest.Line == 0 && Math.Max(0, quest.Before) == hero.Data.CompletedMainTaskID && MayBegin(hero, quest);

    private static bool MayBegin(Hero hero, Quest quest) => hero.Level >= quest.Level && Find(hero.Data, quest.ID) == null;

    public void HandIn(Hero hero, int number)
    {
        var role = hero.Data;
        // Handing in is talking too: the greeting may have come before the hero did.
        if (_life.Atlas.Quests.TryGetValue(number, out var quest)) Talk(hero, quest.Ender);
        if (quest == null || Find(role, number) is not { } task || !quest.IsDone(task) || !hero.CanSpeakTo(quest.Ender, _life.Now))
        {
            hero.Refuse(StdErrors.Denied);
            return;
        }
        role.TaskDataList!.Remove(task);
        if (quest.Line == 0) role.CompletedMainTaskID = number;
        else hero.SideQuests.Add(number);
        hero.Bag.Keep([.. quest.Goods.Where(pile => _life.Atlas.Things.TryGetValue(pile.Thing, out var thing) && thing.Suits(role))]);
        hero.Bag.TakeWhatWaits();
        if (quest.Coins > 0) hero.Bag.Earn(quest.Coins);
        _life.Levels.Gain(hero, quest.Experience);
        hero.Visitor.Send(CMD_SPR_COMPTASK, new SCCompTask(hero.ID, quest.Ender, number, 0));
        if (_life.Atlas.Chapters.TryGetValue(number, out var chapter))
        {
            Honour(role, chapter);
            TellSigns(hero);
            _life.News.EndChapter(hero, chapter);
        }
        Offer(hero);
    }

    /// <summary>The story may be told anew while a role is away. What stands beside it now is done for whoever has come past it there, and he goes on
    /// after the last part that is still told.</summary>
    public void CatchUp(Role saved)
    {
        var role = saved.Data;
        var quests = _life.Atlas.Quests;
        foreach (var quest in quests.Values)
            if (quest.Line != 0 && quest.ID <= role.CompletedMainTaskID && Find(role, quest.ID) == null && !saved.SideQuests.Contains(quest.ID)) saved.SideQuests.Add(quest.ID);
        if (quests.GetValueOrDefault(role.CompletedMainTaskID) is { Line: not 0 })
            role.CompletedMainTaskID = quests.Values.Where(quest => quest.Line == 0 && quest.ID < role.CompletedMainTaskID).Max(static quest => quest.ID);
    }

    /// <summary>Gives a role the signs of the last chapter whose end it has come to.</summary>
    public void Honour(RoleData role) => Honour(role, _life.Atlas.Chapters.Where(chapter => chapter.Key <= role.CompletedMainTaskID)
        .Select(static chapter => chapter.Value).DefaultIfEmpty().Max());

    private static void TellSigns(Hero hero)
    {
        foreach (var (sign, value) in SignsOf(hero.Data)) hero.Ground.TellAll(hero, CMD_SPR_ROLEPARAMSCHANGE, $"{hero.ID}:{sign}:{value}");
    }

    /// <summary>What others see of its deeds.</summary>
    public static Dictionary<int, int> SignsOf(RoleData role) =>
        new[] { Title, Beside }.ToDictionary(static sign => sign, sign => role.RoleCommonUseIntPamams.GetValueOrDefault(sign));

    private static void Honour(RoleData role, int chapter) => (role.RoleCommonUseIntPamams[Title], role.RoleCommonUseIntPamams[Beside]) = (chapter, chapter > 0 ? OwnLamp : 0);

    /// <summary>Quests beside the story come by themselves, as soon as they may.</summary>
    public void Offer(Hero hero)
    {
        foreach (var quest in _life.Atlas.Quests.Values)
            if (quest.Line != 0 && MayBegin(hero, quest) && !hero.SideQuests.Contains(quest.ID) && IsDone(hero, quest.Before))
                Give(hero, quest.ID);
    }

    /// <summary>Puts a hero before a quest, as if he had done what leads there.</summary>
    public void Prepare(Hero hero, int number)
    {
        var role = hero.Data;
        var quest = _life.Atlas.Quests[number];
        if (hero.Level < quest.Level) _life.Levels.Set(hero, quest.Level);
        var isBehind = !IsDone(hero, quest.Before);
        var isStory = quest.Line == 0 || isBehind && _life.Atlas.Quests[quest.Before].Line == 0;
        foreach (var task in (role.TaskDataList ?? [])
            .Where(task => task.DoingTaskID == number || isStory && _life.Atlas.Quests.GetValueOrDefault(task.DoingTaskID)?.Line == 0).ToList())
            End(task.DoingTaskID);
        hero.SideQuests.Remove(number);
        if (isBehind || quest.Line == 0) End(quest.Before);
        Honour(role);
        TellSigns(hero);
        Offer(hero);

        void End(int done)
        {
            role.TaskDataList?.RemoveAll(task => task.DoingTaskID == done);
            if (_life.Atlas.Quests.GetValueOrDefault(done) is { Line: not 0 }) hero.SideQuests.Add(done);
            else role.CompletedMainTaskID = Math.Max(0, done);
            hero.Visitor.Send(CMD_SPR_COMPTASK, new SCCompTask(hero.ID, 0, done, 0));
            ShowGoals(hero, done);
        }
    }

    private bool IsDone(Hero hero, int number) => number <= 0 || !_life.Atlas.Quests.TryGetValue(number, out var quest)
        || (quest.Line == 0 ? hero.Data.CompletedMainTaskID >= number : hero.SideQuests.Contains(number));

    private void Give(Hero hero, int number)
    {
        var task = new TaskData { DbID = number, DoingTaskID = number, AddDateTime = _life.Clock * TimeSpan.TicksPerMillisecond };
        (hero.Data.TaskDataList ??= []).Add(task);
        hero.Visitor.Send(CMD_SPR_NEWTASK, task);
        ShowGoals(hero, number);
    }

    /// <summary>It wants something now, or no more.</summary>
    private void ShowGoals(Hero hero, int number)
    {
        if (!_life.Atlas.Quests.TryGetValue(number, out var quest))
            return;
        foreach (var goal in (ReadOnlySpan<Goal>)[quest.First, quest.Second])
            if (goal.Kind == Goal.Bring && goal.Count > 0) hero.Ground.ShowForQuest(hero, goal.About, _life.Now);
    }

    private static TaskData? Find(RoleData role, int number) => role.TaskDataList?.Find(task => task.DoingTaskID == number);

    /// <summary>Whether others have left him too few of those whom a quest wants defeated in a dungeon. Its boss comes last.</summary>
    public bool AreGone(Hero hero, MapInstance ground)
    {
        return hero.Data.TaskDataList?.Exists(task => _life.Atlas.Quests.TryGetValue(task.DoingTaskID, out var quest)
            && (Lack(quest.First, task.DoingTaskVal1) || Lack(quest.Second, task.DoingTaskVal2))) == true;

        bool Lack(Goal goal, int done) => goal.Kind == Goal.Defeat && goal.About != ground.Dungeon?.Boss
            && ground.Beasts.Count(beast => beast.Kind.ID == goal.About) < Math.Min(goal.Count - done,
                ground.Land.Spawns.Where(spawn => spawn.Kind == goal.About).Sum(static spawn => spawn.Count));
    }

    public void Count(Hero hero, Func<Goal, bool> isMet)
    {
        foreach (var task in hero.Data.TaskDataList ?? [])
        {
            if (!_life.Atlas.Quests.TryGetValue(task.DoingTaskID, out var quest))
                continue;
            if (task.DoingTaskVal1 < quest.First.Count && isMet(quest.First)) task.DoingTaskVal1++;
            else if (task.DoingTaskVal2 < quest.Second.Count && isMet(quest.Second)) task.DoingTaskVal2++;
            else continue;
            hero.Visitor.Send(CMD_SPR_MODTASK, $"{hero.ID}:{task.DoingTaskID}:{task.DoingTaskVal1}:{task.DoingTaskVal2}");
            if (quest.IsDone(task)) ShowGoals(hero, task.DoingTaskID);
        }
    }
}
