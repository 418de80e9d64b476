namespace Dawnmere.Realms.World;

/// <summary>Counts how often roles enter dungeons, and pays those who clear them.</summary>
internal sealed class Dungeons
{
    /// <summary>What a great blow and a defeat take from the score.</summary>
    public const int Struck = 5, Defeated = 15;

    private const int BestScore = 100, SecondsAPoint = 30;

    /// <summary>Texts of the client: the time of a dungeon is over; this visit does not count.</summary>
    public const int TimeUp = 12;

    private const int NotCounted = 11;

    private readonly WorldSimulation _life;

    public Dungeons(WorldSimulation life)
    {
        this._life = life;
        life.Fights.Victories.Slain += (hero, victory) =>
        {
            if (victory.Clearing is { } clearing && life.Atlas.Dungeons.TryGetValue(clearing.Dungeon, out var dungeon)) Pay(hero, dungeon, clearing);
        };
    }

    /// <summary>False when it was there too often today.</summary>
    public bool IsOpenTo(Hero hero, Dungeon dungeon) => dungeon.EntriesADay == 0 || RecordOf(hero.Data, dungeon.ID).EnterNum < dungeon.EntriesADay;

    /// <summary>It has arrived: a line that breaks on the way there costs no visit.</summary>
    public void Count(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        record.EnterNum++;
        hero.Visitor.Send(CMD_SPR_FUBENDATA, record);
    }

    /// <summary>Who came too late to win has not had what he came for.</summary>
    private void GiveBack(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        (hero.Dungeon, record.EnterNum) = (0, Math.Max(0, record.EnterNum - 1));
        hero.Visitor.Send(CMD_SPR_FUBENDATA, record);
        hero.Refuse(NotCounted);
    }

    /// <summary>Yesterday's visits no longer count.</summary>
    public void ForgetYesterday(RoleData role)
    {
        if (role.FuBenDataDict is { } records)
            foreach (var dungeon in records.Keys)
                RecordOf(role, dungeon);
    }

    /// <summary>Somebody strikes a foe that is whole: if it is the boss of a dungeon, all who are there fight for it.</summary>
    public void Begin(Monster beast)
    {
        if (beast.IsLast) beast.Ground.Company.UnionWith(_life.GuestsOf(beast.Ground).Select(static hero => hero.ID));
    }

    /// <summary>The boss of a dungeon has fallen.</summary>
    public void End(Monster beast, List<Hero> winners)
    {
        foreach (var late in _life.GuestsOf(beast.Ground).Except(winners).ToList()) GiveBack(late, beast.Ground.Dungeon!);
    }

    /// <summary>How well somebody has done when the boss of his dungeon falls.</summary>
    public DungeonResult Judge(MapInstance ground, Hero hero) => new(ground.Dungeon!.ID, ScoreOf(ground, hero), SecondsIn(ground));

    /// <summary>What his score would be if its boss fell now.</summary>
    private int ScoreOf(MapInstance ground, Hero hero) => Math.Max(0, BestScore - SecondsIn(ground) / SecondsAPoint - ground.FaultsOf(hero));

    /// <summary>Tells when it was opened, 0 for not yet; what his score would be now; 1 while its boss is fought; and 1 when he comes too late for a quest.</summary>
    public void Describe(Hero hero, Dungeon dungeon, MapInstance? ground) => hero.Visitor.Send(CMD_SPR_GETFUBENBEGININFO,
        $"{hero.ID}:{dungeon.ID}:{(ground == null ? 0 : _life.Clock - (long)(_life.Now - ground.Opened).TotalMilliseconds)}:"
            + $"{(ground == null ? BestScore : ScoreOf(ground, hero))}:{(ground is { IsFought: true } ? 1 : 0)}:{(ground != null && _life.Quests.AreGone(hero, ground) ? 1 : 0)}");

    private int SecondsIn(MapInstance ground) => (int)(_life.Now - ground.Opened).TotalSeconds;

    private void Pay(Hero hero, Dungeon dungeon, DungeonResult clearing)
    {
        hero.Dungeon = 0;
        var record = RecordOf(hero.Data, dungeon.ID);
        var award = record.HisFinishNum == 0 ? dungeon.First : dungeon.Later;
        record.FinishNum = record.FinishNum + 1;
        record.HisFinishNum = record.HisFinishNum + 1;
        var score = clearing.Score;
        record.ExtNumber = Math.Max(record.ExtNumber, score);
        var coins = (int)(award.Coins * dungeon.Grades.Where(grade => score >= grade.Least).Select(static grade => grade.Coins).FirstOrDefault(1));
        hero.Bag.Earn(coins);
        var late = award.Goods.FindAll(pile => !hero.Bag.Give(pile)).ConvertAll(static pile => pile.Thing);
        var timely = Math.Max(0, BestScore - clearing.Seconds / SecondsAPoint);
        hero.Visitor.Send(CMD_SPR_FUBENPASSNOTIFY,
            new FuBenTongGuanData
            {
                ID = dungeon.ID,
                MapCode = dungeon.Map,
                TotalScore = score,
                UsedSecs = clearing.Seconds,
                MaxTimeScore = BestScore,
                TimeScore = timely,
                MaxDieScore = timely,
                DieScore = score,
                AwardJinBi = coins,
                AwardExp = award.Experience,
                GoodsIDList = late
            });
        _life.Levels.Gain(hero, award.Experience);
        hero.Visitor.Send(CMD_SPR_FUBENDATA, record);
    }

    private FuBenData RecordOf(RoleData role, int dungeon)
    {
        var records = role.FuBenDataDict ??= [];
        if (!records.TryGetValue(dungeon, out var record))
            records.Add(dungeon, record = new FuBenData { FuBenID = dungeon });
        if (record.DayID != _life.Today)
            (record.DayID, record.EnterNum, record.FinishNum) = (_life.Today, 0, 0);
        return record;
    }
}
