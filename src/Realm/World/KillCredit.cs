namespace Dawnmere.Realms.World;

/// <summary>Decides who has won when a monster falls, and what that is worth to each.</summary>
internal sealed class KillCredit(WorldSimulation world)
{
    /// <summary>From how near friends share a victory.</summary>
    public const int ShareRadius = 3000;

    /// <summary>Somebody has won against a monster.</summary>
    public event Action<Hero, KillReward>? HeroRewarded;

    /// <summary>A boss has fallen, and all that it was worth is given.</summary>
    public event Action? BossDefeated;

    public List<Hero> WinnersOf(Monster monster) => WinnersOf(monster, ParticipantsOf(monster));

    /// <summary>Gives everybody his part of it.</summary>
    public void DistributeRewards(Monster monster)
    {
        var aggro = monster.Aggro;
        var fighters = ParticipantsOf(monster);
        var winners = WinnersOf(monster, fighters);
        if (monster.IsDungeonBoss) world.Dungeons.RefundLateArrivals(monster, fighters);
        var sum = fighters.Sum(DamageBy);
        // A quest counts each foe for all of them, so each learns from it as much as alone: else friends would come to the next chapter too early.
        var total = (long)monster.Definition.Experience * world.ExperienceBonus.Multiplier;
        foreach (var hero in fighters)
        {
            var damage = winners.Contains(hero) ? fighters.Where(other => aggro.AreAllies(hero, other)).Sum(DamageBy) : DamageBy(hero);
            var experience = damage > 0 ? Math.Max(1, (int)(total * damage / sum)) : 0;
            var reward = new KillReward(monster.Definition.ID, experience, winners.Contains(hero), monster.IsDungeonBoss
                ? world.Dungeons.ResultOf(monster.Map, hero) : null);
            if (hero.CanReceive) GiveReward(hero, reward);
            else hero.QueueReward(reward);
        }
        if (winners.Count > 0)
        {
            // Whoever did most, and his friends after him.
            var first = winners.MaxBy(DamageBy)!;
            var friends = winners.Where(hero => aggro.AreAllies(first, hero)).OrderByDescending(DamageBy).ToList();
            if (monster.Definition.IsBoss) Announcements.AnnounceBossKill(monster, friends);
            world.Loot.DropLoot(monster, winners, friends);
        }
        if (monster.Definition.IsBoss || monster.IsDungeonBoss) BossDefeated?.Invoke();

        int DamageBy(Hero hero) => aggro.Damage.GetValueOrDefault(hero);
    }

    /// <summary>Gives a hero what he has won while he could not hear of it.</summary>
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

    /// <summary>Whose friends and who himself have done a tenth or more of what the best have, since he was with them: quests and dungeons count it, and
    /// what it leaves is for them.</summary>
    private static List<Hero> WinnersOf(Monster monster, List<Hero> fighters)
    {
        var damage = fighters.ConvertAll(hero => fighters.Sum(other => monster.Aggro.DamageFor(hero, other)));
        var best = damage.DefaultIfEmpty().Max();
        return [.. fighters.Where((_, i) => damage[i] > 0 && damage[i] * 10 >= best)];
    }

    private List<Hero> ParticipantsOf(Monster monster) => [.. world.HeroesIn(monster.Map).Where(hero => HasParticipated(hero, monster))];

    /// <summary>Who heals or holds the foe has fought it as well as who strikes, and so have their friends near it. A dungeon's boss falls for all who
    /// were there when the fight with it began; a lost line or a parted team changes nothing.</summary>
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
