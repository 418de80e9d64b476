namespace Dawnmere.Realms.World;

/// <summary>Counts dungeon entries, computes scores and gives the rewards.</summary>
internal sealed class DungeonRuns
{
    public const int HeavyHitPenalty = 5, DefeatPenalty = 15;

    private const int MaxScore = 100, SecondsPerPoint = 30;

    /// <summary>IDs of texts that clients show.</summary>
    public const int TimeUpNotice = 12;

    private const int NotCountedNotice = 11;

    private readonly WorldSimulation _world;

    public DungeonRuns(WorldSimulation world)
    {
        _world = world;
        world.Combat.KillCredit.HeroRewarded += (hero, reward) =>
        {
            if (reward.DungeonResult is { } result && world.GameData.Dungeons.TryGetValue(result.Dungeon, out var dungeon))
                GiveReward(hero, dungeon, result);
        };
    }

    /// <summary>Whether the hero may enter the dungeon again today.</summary>
    public bool HasEntriesLeft(Hero hero, Dungeon dungeon) =>
        dungeon.EntriesPerDay == 0 || RecordOf(hero.Data, dungeon.ID).EnterNum < dungeon.EntriesPerDay;

    /// <summary>Counts an entry on arrival, so that a connection lost on the way costs nothing.</summary>
    public void CountEntry(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        record.EnterNum++;
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
    }

    /// <summary>Refunds the entry of a hero who arrived too late to get a reward.</summary>
    private void RefundEntry(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        record.EnterNum = Math.Max(0, record.EnterNum - 1);
        hero.OpenDungeon = 0;
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
        hero.SendNotice(NotCountedNotice);
    }

    public void ResetDailyEntries(RoleData role)
    {
        if (role.FuBenDataDict is { } records)
            foreach (var dungeon in records.Keys)
                RecordOf(role, dungeon);
    }

    /// <summary>Registers all heroes in the dungeon as participants when the boss fight begins.</summary>
    public void RegisterBossFight(Monster monster)
    {
        if (monster.IsDungeonBoss)
            monster.Map.BossFightHeroes.UnionWith(_world.HeroesExceptQuit(monster.Map).Select(static hero => hero.ID));
    }

    public void RefundLateArrivals(Monster monster, List<Hero> participants)
    {
        foreach (var lateHero in _world.HeroesExceptQuit(monster.Map).Except(participants).ToList())
            RefundEntry(lateHero, monster.Map.Dungeon!);
    }

    /// <summary>Returns the hero's score and time if the boss were defeated now.</summary>
    public DungeonResult ResultOf(MapInstance map, Hero hero) => new(map.Dungeon!.ID, ScoreOf(map, hero), SecondsSinceOpened(map));

    private int ScoreOf(MapInstance map, Hero hero) =>
        Math.Max(0, MaxScore - SecondsSinceOpened(map) / SecondsPerPoint - map.PenaltyOf(hero));

    /// <summary>Sends the opening time (0 if not open yet), the current score, 1 during the boss fight, and 1 if too few monsters are left
    /// for the hero's quest.</summary>
    public void SendStatus(Hero hero, Dungeon dungeon, MapInstance? map)
    {
        var openedAt = map == null ? 0 : _world.Clock - (long)(_world.Now - map.OpenedAt).TotalMilliseconds;
        var score = map == null ? MaxScore : ScoreOf(map, hero);
        var isBossFight = map is { IsBossFightRunning: true };
        var areQuestMonstersGone = map != null && _world.Quests.AreQuestMonstersGone(hero, map);
        hero.Session.Send(CMD_SPR_GETFUBENBEGININFO,
            $"{hero.ID}:{dungeon.ID}:{openedAt}:{score}:{(isBossFight ? 1 : 0)}:{(areQuestMonstersGone ? 1 : 0)}");
    }

    private int SecondsSinceOpened(MapInstance map) => (int)(_world.Now - map.OpenedAt).TotalSeconds;

    private void GiveReward(Hero hero, Dungeon dungeon, DungeonResult result)
    {
        hero.OpenDungeon = 0;
        var record = RecordOf(hero.Data, dungeon.ID);
        var reward = record.HisFinishNum == 0 ? dungeon.FirstReward : dungeon.RepeatReward;
        record.FinishNum++;
        record.HisFinishNum++;
        var score = result.Score;
        record.ExtNumber = Math.Max(record.ExtNumber, score);
        var coinGrades = dungeon.CoinGrades.Where(grade => score >= grade.MinScore);
        var coins = (int)(reward.Coins * coinGrades.Select(static grade => grade.Multiplier).FirstOrDefault(1));
        hero.Bag.AddCoins(coins);
        var queuedItemIDs = reward.Items.FindAll(stack => !hero.Bag.AddOrQueue(stack)).ConvertAll(static stack => stack.ItemID);
        var timeScore = Math.Max(0, MaxScore - result.Seconds / SecondsPerPoint);
        hero.Session.Send(CMD_SPR_FUBENPASSNOTIFY, new FuBenTongGuanData
        {
            ID = dungeon.ID,
            MapCode = dungeon.MapCode,
            TotalScore = score,
            UsedSecs = result.Seconds,
            MaxTimeScore = MaxScore,
            TimeScore = timeScore,
            MaxDieScore = timeScore,
            DieScore = score,
            AwardJinBi = coins,
            AwardExp = reward.Experience,
            GoodsIDList = queuedItemIDs,
        });
        _world.Leveling.AddExperience(hero, reward.Experience);
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
    }

    private FuBenData RecordOf(RoleData role, int dungeon)
    {
        var records = role.FuBenDataDict ??= [];
        if (!records.TryGetValue(dungeon, out var record))
        {
            record = new FuBenData { FuBenID = dungeon };
            records.Add(dungeon, record);
        }
        if (record.DayID != _world.Today)
        {
            record.DayID = _world.Today;
            record.EnterNum = 0;
            record.FinishNum = 0;
        }
        return record;
    }
}
