namespace Dawnmere.Realms.World;

internal enum RewardTrigger { SignIn, Level, CombatPower, SignInCount, LoginDays }

/// <summary>A reward and its condition.</summary>
/// <param name="Required">The day, level, combat power or number, depending on the trigger.</param>
internal sealed record Reward(RewardTrigger Trigger, int ID, int Required, List<ItemStack> Items);

/// <summary>Rewards for daily sign-ins, levels and combat power. After the last day the sign-ins start again.</summary>
internal sealed class Rewards(WorldSimulation world)
{
    private List<Reward> All => world.GameData.Rewards;

    /// <summary>Sends all rewards when the hero can claim other ones than before.</summary>
    public void SendIfChanged(Hero hero)
    {
        if (hero.DailyRewards.LastSeen != world.Today)
            (hero.DailyRewards.Seen, hero.DailyRewards.LastSeen) = (hero.DailyRewards.Seen + 1, world.Today);
        var ready = 0;
        for (var i = 0; i < All.Count; i++)
            if (CanClaim(hero, All[i])) ready |= 1 << i;
        if (ready == hero.SentRewards)
            return;
        hero.SentRewards = ready;
        foreach (var trigger in Enum.GetValues<RewardTrigger>()) SendStatus(hero, trigger);
    }

    /// <summary>Sends which rewards are claimed and which can be claimed.</summary>
    public void SendStatus(Hero hero, RewardTrigger trigger)
    {
        var all = All.FindAll(one => one.Trigger == trigger);
        var command = trigger switch
        {
            RewardTrigger.SignIn => CMD_SPR_SIGN_INFO,
            RewardTrigger.Level => CMD_SPR_QUERYUPLEVELGIFTINFO,
            RewardTrigger.CombatPower => CMD_SPR_QUERYCOMBATGIFTINFO,
            RewardTrigger.SignInCount => CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO,
            _ => CMD_SPR_QUERYTOTALLOGININFO,
        };
        hero.Session.Send(command,
            $"{hero.ID}:{List(all.FindAll(one => IsClaimed(hero, one)))}:{List(all.FindAll(one => CanClaim(hero, one)))}");

        static string List(List<Reward> presents) => string.Join(',', presents.Select(static one => one.ID));
    }

    /// <returns>0, or the error.</returns>
    public int Claim(Hero hero, RewardTrigger trigger, int id)
    {
        if (All.Find(one => one.Trigger == trigger && one.ID == id) is not { } reward)
            return StdErrors.Denied;
        // A double click is no error.
        if (IsClaimed(hero, reward))
            return 0;
        if (!CanClaim(hero, reward))
            return StdErrors.Denied;
        if (!hero.Bag.HasRoomFor(reward.Items))
            return StdErrors.BagFull;
        if (trigger == RewardTrigger.SignIn) (hero.DailyRewards.Count, hero.DailyRewards.Last) = (hero.DailyRewards.Count + 1, world.Today);
        else hero.DailyRewards.Presents.Add(KeyOf(reward));
        foreach (var stack in reward.Items) hero.Bag.Add(stack);
        SendIfChanged(hero);
        return 0;
    }

    private bool CanClaim(Hero hero, Reward reward) => hero.HasFeature(Feature.Rewards) && !IsClaimed(hero, reward) && reward.Trigger switch
    {
        RewardTrigger.SignIn => hero.DailyRewards.Last != world.Today && reward.Required == SignInsThisRound(hero) + 1,
        RewardTrigger.Level => hero.Level >= reward.Required,
        RewardTrigger.CombatPower => hero.Data.CombatForce >= reward.Required,
        RewardTrigger.SignInCount => hero.DailyRewards.Count >= reward.Required,
        _ => hero.DailyRewards.Seen >= reward.Required,
    };

    private bool IsClaimed(Hero hero, Reward reward) =>
        reward.Trigger == RewardTrigger.SignIn
            ? reward.Required <= SignInsThisRound(hero) : hero.DailyRewards.Presents.Contains(KeyOf(reward));

    /// <summary>How many days of the current round are claimed. A complete round ends with the day.</summary>
    private int SignInsThisRound(Hero hero)
    {
        var round = Math.Max(1, All.Count(static one => one.Trigger == RewardTrigger.SignIn));
        var visits = hero.DailyRewards;
        return visits.Count > 0 && visits.Last == world.Today ? (visits.Count - 1) % round + 1 : visits.Count % round;
    }

    private static int KeyOf(Reward reward) => (int)reward.Trigger * 1000 + reward.ID;
}
