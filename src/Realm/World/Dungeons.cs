namespace Dawnmere.Realms.World;

/// <summary>Counts how often roles enter dungeons, and pays those who clear them.</summary>
internal sealed class Dungeons
{
    private readonly Life life;

    public Dungeons(Life life)
    {
        this.life = life;
        life.Fights.Slain += (hero, beast) =>
        {
            if (hero.Ground.Dungeon is { } dungeon && beast.Kind.ID == dungeon.Boss) Pay(hero, dungeon);
        };
    }

    private int Today => (int)(life.Clock / (long)TimeSpan.FromDays(1).TotalMilliseconds);

    /// <summary>False when it was there too often today.</summary>
    public bool Enter(Hero hero, Dungeon dungeon)
    {
        var record = RecordOf(hero.Data, dungeon.ID);
        if (dungeon.EntriesADay > 0 && record.EnterNum >= dungeon.EntriesADay)
            return false;
        record.EnterNum++;
        hero.Visitor.Send(CMD_SPR_FUBENDATA, record);
        return true;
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
        var record = RecordOf(hero.Data, dungeon.ID);
        var award = record.HisFinishNum == 0 ? dungeon.First : dungeon.Later;
        (record.FinishNum, record.HisFinishNum) = (record.FinishNum + 1, record.HisFinishNum + 1);
        hero.Bag.Earn(award.Coins);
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
        if (record.DayID != Today)
            (record.DayID, record.EnterNum, record.FinishNum) = (Today, 0, 0);
        return record;
    }
}
