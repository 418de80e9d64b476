namespace Dawnmere.Realms.World;

internal enum RewardTrigger { Day, Level, Strength, Days, Visits }

/// <summary>A present, and what one needs for it: the so-manieth day, a level, strength, so many presents of days, or so many days on which one came.</summary>
internal sealed record Reward(RewardTrigger For, int ID, int Needs, List<ItemStack> Goods);

/// <summary>Everybody gets something for each day on which he comes, for levels and for growing strong. After the last day the first one follows.</summary>
internal sealed class Rewards(WorldSimulation life)
{
    private List<Reward> All => life.Atlas.Presents;

    /// <summary>Tells a role what waits for it as soon as that changes.</summary>
    public void LookAround(Hero hero)
    {
        if (hero.Visits.LastSeen != life.Today) (hero.Visits.Seen, hero.Visits.LastSeen) = (hero.Visits.Seen + 1, life.Today);
        var ready = 0;
        for (var i = 0; i < All.Count; i++)
            if (IsReady(hero, All[i])) ready |= 1 << i;
        if (ready == hero.Presents)
            return;
        hero.Presents = ready;
        foreach (var occasion in Enum.GetValues<RewardTrigger>()) Tell(hero, occasion);
    }

    /// <summary>What it has, and what it can have now.</summary>
    public void Tell(Hero hero, RewardTrigger occasion)
    {
        var all = All.FindAll(one => one.For == occasion);
        var news = occasion switch
        {
            RewardTrigger.Day => CMD_SPR_SIGN_INFO,
            RewardTrigger.Level => CMD_SPR_QUERYUPLEVELGIFTINFO,
            RewardTrigger.Strength => CMD_SPR_QUERYCOMBATGIFTINFO,
            RewardTrigger.Days => CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO,
            _ => CMD_SPR_QUERYTOTALLOGININFO,
        };
        hero.Visitor.Send(news, $"{hero.ID}:{List(all.FindAll(one => IsTaken(hero, one)))}:{List(all.FindAll(one => IsReady(hero, one)))}");

        static string List(List<Reward> presents) => string.Join(',', presents.Select(static one => one.ID));
    }

    /// <returns>0, or why not.</returns>
    public int Take(Hero hero, RewardTrigger occasion, int id)
    {
        if (All.Find(one => one.For == occasion && one.ID == id) is not { } present)
            return StdErrors.Denied;
        // Who clicks twice has it already.
        if (IsTaken(hero, present))
            return 0;
        if (!IsReady(hero, present))
            return StdErrors.Denied;
        if (!hero.Bag.HasRoomFor(present.Goods))
            return StdErrors.BagFull;
        if (occasion == RewardTrigger.Day) (hero.Visits.Count, hero.Visits.Last) = (hero.Visits.Count + 1, life.Today);
        else hero.Visits.Presents.Add(KeyOf(present));
        foreach (var pile in present.Goods) hero.Bag.Add(pile);
        LookAround(hero);
        return 0;
    }

    private bool IsReady(Hero hero, Reward present) => hero.MayUse(Function.Presents) && !IsTaken(hero, present) && present.For switch
    {
        RewardTrigger.Day => hero.Visits.Last != life.Today && present.Needs == DaysOf(hero) + 1,
        RewardTrigger.Level => hero.Level >= present.Needs,
        RewardTrigger.Strength => hero.Data.CombatForce >= present.Needs,
        RewardTrigger.Days => hero.Visits.Count >= present.Needs,
        _ => hero.Visits.Seen >= present.Needs,
    };

    private bool IsTaken(Hero hero, Reward present) => present.For == RewardTrigger.Day ? present.Needs <= DaysOf(hero) : hero.Visits.Presents.Contains(KeyOf(present));

    /// <summary>How many days of the present round it has come. A full round is over with the day.</summary>
    private int DaysOf(Hero hero)
    {
        var round = Math.Max(1, All.Count(static one => one.For == RewardTrigger.Day));
        var visits = hero.Visits;
        return visits.Count > 0 && visits.Last == life.Today ? (visits.Count - 1) % round + 1 : visits.Count % round;
    }

    private static int KeyOf(Reward present) => (int)present.For * 1000 + present.ID;
}
