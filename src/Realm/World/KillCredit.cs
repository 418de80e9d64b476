namespace Dawnmere.Realms.World;

/// <summary>Decides who has won when a monster falls, and what that is worth to each.</summary>
internal sealed class KillCredit(WorldSimulation life)
{
    /// <summary>From how near friends share a victory.</summary>
    public const int Company = 3000;

    /// <summary>Somebody has won against a monster.</summary>
    public event Action<Hero, KillReward>? Slain;

    /// <summary>A boss has fallen, and all that it was worth is given.</summary>
    public event Action? Won;

    public List<Hero> WinnersOf(Monster beast) => WinnersOf(beast, FightersOf(beast));

    /// <summary>Gives everybody his part of it.</summary>
    public void Share(Monster beast)
    {
        var feud = beast.Feud;
        var fighters = FightersOf(beast);
        var winners = WinnersOf(beast, fighters);
        if (beast.IsLast) life.Dungeons.End(beast, fighters);
        var sum = fighters.Sum(Done);
        // A quest counts each foe for all of them, so each learns from it as much as alone: else friends would come to the next chapter too early.
        var worth = (long)beast.Kind.Experience * life.Festival.Times;
        foreach (var hero in fighters)
        {
            var damage = winners.Contains(hero) ? fighters.Where(other => feud.AreTogether(hero, other)).Sum(Done) : Done(hero);
            var lesson = damage > 0 ? Math.Max(1, (int)(worth * damage / sum)) : 0;
            var victory = new KillReward(beast.Kind.ID, lesson, winners.Contains(hero), beast.IsLast ? life.Dungeons.Judge(beast.Ground, hero) : null);
            if (hero.Hears) Reward(hero, victory);
            else hero.Miss(victory);
        }
        if (winners.Count > 0)
        {
            // Whoever did most, and his friends after him.
            var first = winners.MaxBy(Done)!;
            var friends = winners.Where(hero => feud.AreTogether(first, hero)).OrderByDescending(Done).ToList();
            if (beast.Kind.IsBoss) Announcements.Fell(beast, friends);
            life.Remains.Leave(beast, winners, friends);
        }
        if (beast.Kind.IsBoss || beast.IsLast) Won?.Invoke();

        int Done(Hero hero) => feud.Wounds.GetValueOrDefault(hero);
    }

    /// <summary>Gives a hero what he has won while he could not hear of it.</summary>
    public void RewardLate(Hero hero)
    {
        if (hero.Hears)
            foreach (var victory in hero.HearOfVictories()) Reward(hero, victory);
    }

    private void Reward(Hero hero, KillReward victory)
    {
        if (victory.Experience > 0) life.Levels.Gain(hero, victory.Experience);
        if (victory.Counts) Slain?.Invoke(hero, victory);
    }

    /// <summary>Whose friends and who himself have done a tenth or more of what the best have, since he was with them: quests and dungeons count it, and
    /// what it leaves is for them.</summary>
    private static List<Hero> WinnersOf(Monster beast, List<Hero> fighters)
    {
        var deeds = fighters.ConvertAll(hero => fighters.Sum(other => beast.Feud.DoneFor(hero, other)));
        var most = deeds.DefaultIfEmpty().Max();
        return [.. fighters.Where((_, i) => deeds[i] > 0 && deeds[i] * 10 >= most)];
    }

    private List<Hero> FightersOf(Monster beast) => [.. life.GuestsOf(beast.Ground).Where(hero => HasFought(hero, beast))];

    /// <summary>Who heals or holds the foe has fought it as well as who strikes, and so have their friends near it. A dungeon's boss falls for all who
    /// were there when the fight with it began; a lost line or a parted team changes nothing.</summary>
    private bool HasFought(Hero hero, Monster beast)
    {
        var ground = beast.Ground;
        var feud = beast.Feud;
        if (feud.Wounds.ContainsKey(hero))
            return true;
        if (ground.Dungeon != null)
            return !beast.IsLast || ground.Company.Contains(hero.ID);
        return hero.At(life.Now).To(beast.At(life.Now)) <= Company && feud.Wounds.Keys.Any(fighter => feud.AreTogether(fighter, hero));
    }
}
