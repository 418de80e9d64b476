namespace Dawnmere.Realms.World;

internal enum RewardTrigger { SignIn, Level, CombatPower, SignInCount, LoginDays }

/// <summary>A reward and its condition.</summary>
/// <param name="Required">The day, level, combat power or number, depending on the trigger.</param>
internal sealed record Reward(RewardTrigger Trigger, int ID, int Required, List<ItemStack> Items);

/// <summary>Rewards for sign-ins, login days, levels and combat power. After the last day the sign-ins start again.</summary>
internal sealed class Rewards(WorldSimulation world)
{
    private List<Reward> All => world.GameData.Rewards;

    /// <summary>Counts the days on which the hero plays, and sends the state of all rewards when he can claim other ones than before. Runs
    /// every second, and after each claim.</summary>
    public void Update(Hero hero)
    {
        if (hero.DailyRewards.LastLogin != world.Today)
        {
            hero.DailyRewards.LoginDays++;
            hero.DailyRewards.LastLogin = world.Today;
        }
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

        static string List(List<Reward> rewards) => string.Join(',', rewards.Select(static one => one.ID));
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
        if (trigger == RewardTrigger.SignIn)
        {
            hero.DailyRewards.SignIns++;
            hero.DailyRewards.LastSignIn = world.Today;
        }
        else hero.DailyRewards.ClaimedRewards.Add(KeyOf(reward));
        foreach (var stack in reward.Items) hero.Bag.Add(stack);
        Update(hero);
        return 0;
    }

    private bool CanClaim(Hero hero, Reward reward) => hero.HasFeature(Feature.Rewards) && !IsClaimed(hero, reward) && reward.Trigger switch
    {
        RewardTrigger.SignIn => hero.DailyRewards.LastSignIn != world.Today && reward.Required == SignInsThisRound(hero) + 1,
        RewardTrigger.Level => hero.Level >= reward.Required,
        RewardTrigger.CombatPower => hero.Data.CombatForce >= reward.Required,
        RewardTrigger.SignInCount => hero.DailyRewards.SignIns >= reward.Required,
        _ => hero.DailyRewards.LoginDays >= reward.Required,
    };

    private bool IsClaimed(Hero hero, Reward reward)
    {
        if (reward.Trigger == RewardTrigger.SignIn)
            return reward.Required <= SignInsThisRound(hero);
        return hero.DailyRewards.ClaimedRewards.Contains(KeyOf(reward));
    }

    /// <summary>Returns how many days of the current round are claimed. A complete round counts until the end of its last day.</summary>
    private int SignInsThisRound(Hero hero)
    {
        var round = Math.Max(1, All.Count(static one => one.Trigger == RewardTrigger.SignIn));
        var progress = hero.DailyRewards;
        if (progress.SignIns > 0 && progress.LastSignIn == world.Today)
            return (progress.SignIns - 1) % round + 1;
        return progress.SignIns % round;
    }

    private static int KeyOf(Reward reward) => (int)reward.Trigger * 1000 + reward.ID;
}
