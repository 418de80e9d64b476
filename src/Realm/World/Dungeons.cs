namespace Dawnmere.Realms.World;

/// <summary>Counts how often roles enter dungeons, and pays those who clear them.</summary>
internal sealed class Dungeons
{
    /// <summary>What a great blow and a defeat take from the score.</summary>
    public const int Struck = 5, Defeated = 15;

    private const int BestScore = 100, SecondsAPoint = 30;

    private readonly Life life;

    public Dungeons(Life life)
    {
        this.life = life;
        life.Fights.Slain += (hero, beast) =>
        {
            if (hero.Ground.Dungeon is { } dungeon && beast.Kind.ID == dungeon.Boss) Pay(hero, dungeon);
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

    /// <summary>Yesterday's visits no longer count.</summary>
    public void ForgetYesterday(RoleData role)
    {
        if (role.FuBenDataDict is { } records)
            foreach (var dungeon in records.Keys)
                RecordOf(role, dungeon);
    }

    private void Pay(Hero hero, Dungeon dungeon)
    {
        hero.Dungeon = 0;
        var record = RecordOf(hero.Data, dungeon.ID);
        var award = record.HisFinishNum == 0 ? dungeon.First : dungeon.Later;
        (record.FinishNum, record.HisFinishNum) = (record.FinishNum + 1, record.HisFinishNum + 1);
        var (ground, seconds) = (hero.Ground, (int)(life.Now - hero.Ground.Opened).TotalSeconds);
        var score = Math.Max(0, BestScore - seconds / SecondsAPoint - ground.Faults);
        var coins = (int)(award.Coins * dungeon.Grades.Where(grade => score >= grade.Least).Select(static grade => grade.Coins).FirstOrDefault(1));
        hero.Visitor.Send(CMD_SPR_FUBENPASSNOTIFY, new FuBenTongGuanData { ID = dungeon.ID, MapCode = dungeon.Map, TotalScore = score, UsedSecs = seconds, AwardJinBi = coins, AwardExp = award.Experience });
        hero.Bag.Earn(coins);
        foreach (var pile in award.Goods)
            if (hero.Bag.HasRoomFor([pile])) hero.Bag.Add(pile);
            else life.Remains.Drop(hero.Ground, hero.At(life.Now), hero, pile);
        life.Fights.Gain(hero, award.Experience);
        hero.Visitor.Send(CMD_SPR_FUBENDATA, record);
    }

    private FuBenData RecordOf(RoleData role, int dungeon)
    {
        var records = role.FuBenDataDict ??= [];
        if (!records.TryGetValue(dungeon, out var record))
            records.Add(dungeon, record = new FuBenData { FuBenID = dungeon });
        if (record.DayID != life.Today)
            (record.DayID, record.EnterNum, record.FinishNum) = (life.Today, 0, 0);
        return record;
    }
}
