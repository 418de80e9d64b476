namespace Dawnmere.Realms.World;

/// <summary>Counts how often roles enter dungeons, and pays those who clear them.</summary>
internal sealed class Dungeons
{
    /// <summary>What a great blow and a defeat take from the score.</summary>
    public const int HeavyHitPenalty = 5, DefeatPenalty = 15;

    private const int MaxScore = 100, SecondsPerPoint = 30;

    /// <summary>Texts of the client: the time of a dungeon is over; this visit does not count.</summary>
    public const int TimeUpNotice = 12;

    private const int NotCountedNotice = 11;

    private readonly WorldSimulation _world;

    public Dungeons(WorldSimulation world)
    {
        this._world = world;
        world.Combat.KillCredit.HeroRewarded += (hero, reward) =>
        {
            if (reward.DungeonResult is { } result && world.GameData.Dungeons.TryGetValue(result.Dungeon, out var dungeon))
                GiveAward(hero, dungeon, result);
        };
    }

    /// <summary>False when it was there too often today.</summary>
    public bool HasEntriesLeft(Hero hero, Dungeon dungeon) =>
        dungeon.EntriesPerDay == 0 || RecordOf(hero.Data, dungeon.ID).EnterNum < dungeon.EntriesPerDay;

    /// <summary>It has arrived: a line that breaks on the way there costs no visit.</summary>
    public void CountEntry(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        record.EnterNum++;
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
    }

    /// <summary>Who came too late to win has not had what he came for.</summary>
    private void RefundEntry(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        (hero.OpenDungeon, record.EnterNum) = (0, Math.Max(0, record.EnterNum - 1));
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
        hero.SendNotice(NotCountedNotice);
    }

    /// <summary>Yesterday's visits no longer count.</summary>
    public void ResetDailyEntries(RoleData role)
    {
        if (role.FuBenDataDict is { } records)
            foreach (var dungeon in records.Keys)
                RecordOf(role, dungeon);
    }

    /// <summary>Somebody strikes a foe that is whole: if it is the boss of a dungeon, all who are there fight for it.</summary>
    public void RegisterBossFight(Monster monster)
    {
        if (monster.IsDungeonBoss) monster.Map.BossFightHeroes.UnionWith(_world.HeroesIn(monster.Map).Select(static hero => hero.ID));
    }

    /// <summary>The boss of a dungeon has fallen.</summary>
    public void RefundLateArrivals(Monster monster, List<Hero> winners)
    {
        foreach (var lateHero in _world.HeroesIn(monster.Map).Except(winners).ToList()) RefundEntry(lateHero, monster.Map.Dungeon!);
    }

    /// <summary>How well somebody has done when the boss of his dungeon falls.</summary>
    public DungeonResult ResultOf(MapInstance map, Hero hero) => new(map.Dungeon!.ID, ScoreOf(map, hero), SecondsSinceOpened(map));

    /// <summary>What his score would be if its boss fell now.</summary>
    private int ScoreOf(MapInstance map, Hero hero) =>
        Math.Max(0, MaxScore - SecondsSinceOpened(map) / SecondsPerPoint - map.PenaltyOf(hero));

    /// <summary>Tells when it was opened, 0 for not yet; what his score would be now; 1 while its boss is fought; and 1 when he comes too late for a quest.</summary>
    public void SendStatus(Hero hero, Dungeon dungeon, MapInstance? map) => hero.Session.Send(CMD_SPR_GETFUBENBEGININFO,
        $"{hero.ID}:{dungeon.ID}:{(map == null ? 0 : _world.Clock - (long)(_world.Now - map.OpenedAt).TotalMilliseconds)}:"
            + $"{(map == null ? MaxScore : ScoreOf(map, hero))}:{(map is { IsBossFightRunning: true } ? 1 : 0)}:{(map != null && _world.Quests.AreQuestMonstersGone(hero, map) ? 1 : 0)}");

    private int SecondsSinceOpened(MapInstance map) => (int)(_world.Now - map.OpenedAt).TotalSeconds;

    private void GiveAward(Hero hero, Dungeon dungeon, DungeonResult result)
    {
        hero.OpenDungeon = 0;
        var record = RecordOf(hero.Data, dungeon.ID);
        var award = record.HisFinishNum == 0 ? dungeon.FirstAward : dungeon.RepeatAward;
        record.FinishNum = record.FinishNum + 1;
        record.HisFinishNum = record.HisFinishNum + 1;
        var score = result.Score;
        record.ExtNumber = Math.Max(record.ExtNumber, score);
        var coins = (int)(award.Coins * dungeon.CoinGrades.Where(grade => score >= grade.Least).Select(static grade => grade.Coins)
            .FirstOrDefault(1));
        hero.Bag.AddCoins(coins);
        var lateHero = award.Goods.FindAll(stack => !hero.Bag.AddOrQueue(stack)).ConvertAll(static stack => stack.ItemID);
        var timeScore = Math.Max(0, MaxScore - result.Seconds / SecondsPerPoint);
        hero.Session.Send(CMD_SPR_FUBENPASSNOTIFY,
            new FuBenTongGuanData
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
                AwardExp = award.Experience,
                GoodsIDList = lateHero
            });
        _world.Leveling.AddExperience(hero, award.Experience);
        hero.Session.Send(CMD_SPR_FUBENDATA, record);
    }

    private FuBenData RecordOf(RoleData role, int dungeon)
    {
        var records = role.FuBenDataDict ??= [];
        if (!records.TryGetValue(dungeon, out var record))
            records.Add(dungeon, record = new FuBenData { FuBenID = dungeon });
        if (record.DayID != _world.Today)
            (record.DayID, record.EnterNum, record.FinishNum) = (_world.Today, 0, 0);
        return record;
    }
}
