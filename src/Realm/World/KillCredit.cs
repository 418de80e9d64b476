namespace Dawnmere.Realms.World;

/// <summary>Decides which heroes get experience, quest progress and loot for a kill.</summary>
internal sealed class KillCredit(WorldSimulation world)
{
    /// <summary>In cm. Teammates within this distance share a kill.</summary>
    public const int ShareRadius = 3000;

    /// <summary>Raised when a hero has won against a monster, but not when he only gets experience.</summary>
    public event Action<Hero, KillReward>? HeroRewarded;

    /// <summary>Raised when a boss is defeated and its rewards are given or queued.</summary>
    public event Action? BossDefeated;

    public List<Hero> WinnersOf(Monster monster) => WinnersOf(monster, ParticipantsOf(monster));

    public void DistributeRewards(Monster monster)
    {
        var aggro = monster.Aggro;
        var participants = ParticipantsOf(monster);
        var winners = WinnersOf(monster, participants);
        if (monster.IsDungeonBoss) world.DungeonRuns.RefundLateArrivals(monster, participants);
        var sum = participants.Sum(DamageBy);
        // A winner gets the experience for the damage of all his allies, other heroes only for their own. Each kill also counts for the
        // quests of all winners, so with divided experience they would reach the next chapter at too low a level.
        var total = (long)monster.Definition.Experience * world.ExperienceBonus.Multiplier;
        foreach (var hero in participants)
        {
            var isWinner = winners.Contains(hero);
            var damage = isWinner ? participants.Where(other => aggro.AreAllies(hero, other)).Sum(DamageBy) : DamageBy(hero);
            var experience = damage > 0 ? Math.Max(1, (int)(total * damage / sum)) : 0;
            var dungeonResult = monster.IsDungeonBoss ? world.DungeonRuns.ResultOf(monster.Map, hero) : null;
            var reward = new KillReward(monster.Definition.ID, experience, isWinner, dungeonResult);
            if (hero.CanReceive) GiveReward(hero, reward);
            else hero.QueueReward(reward);
        }
        if (winners.Count > 0)
        {
            // The hero with the most damage, and his allies in order.
            var first = winners.MaxBy(DamageBy)!;
            var friends = winners.Where(hero => aggro.AreAllies(first, hero)).OrderByDescending(DamageBy).ToList();
            if (monster.Definition.IsBoss) Announcements.AnnounceBossKill(monster, friends);
            world.Loot.DropLoot(monster, winners, friends);
        }
        if (monster.Definition.IsBoss || monster.IsDungeonBoss) BossDefeated?.Invoke();

        int DamageBy(Hero hero) => aggro.Damage.GetValueOrDefault(hero);
    }

    /// <summary>Gives a hero the rewards that his client could not receive at the time of the kill.</summary>
    public void GiveQueuedRewards(Hero hero)
    {
        if (hero.CanReceive)
            foreach (var reward in hero.TakeQueuedRewards()) GiveReward(hero, reward);
    }

    private void GiveReward(Hero hero, KillReward reward)
    {
        if (reward.Experience > 0) world.Leveling.AddExperience(hero, reward.Experience);
        if (reward.IsWinner) HeroRewarded?.Invoke(hero, reward);
    }

    /// <summary>Returns the heroes who get quest progress and loot: those who have dealt, together with their allies, at least a tenth of
    /// the best group's damage.</summary>
    private static List<Hero> WinnersOf(Monster monster, List<Hero> participants)
    {
        var damage = participants.ConvertAll(hero => participants.Sum(other => monster.Aggro.DamageFor(hero, other)));
        var best = damage.DefaultIfEmpty().Max();
        return [.. participants.Where((_, i) => damage[i] > 0 && damage[i] * 10 >= best)];
    }

    private List<Hero> ParticipantsOf(Monster monster) =>
        [.. world.HeroesExceptQuit(monster.Map).Where(hero => HasParticipated(hero, monster))];

    /// <summary>Whether a hero shares the credit for a kill. Healing and taunting count like damage, also for allies nearby. In a dungeon
    /// all heroes count; for its boss those present when the boss fight began, even if they have disconnected or left the team since, and
    /// all that have fought it.</summary>
    private bool HasParticipated(Hero hero, Monster monster)
    {
        var map = monster.Map;
        var aggro = monster.Aggro;
        if (aggro.Damage.ContainsKey(hero))
            return true;
        if (map.Dungeon != null)
            return !monster.IsDungeonBoss || map.BossFightHeroes.Contains(hero.ID);
        return hero.PositionAt(world.Now).DistanceTo(monster.PositionAt(world.Now)) <= ShareRadius
            && aggro.Damage.Keys.Any(fighter => aggro.AreAllies(fighter, hero));
    }
}
