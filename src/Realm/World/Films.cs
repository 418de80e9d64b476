namespace Dawnmere.Realms.World;

/// <summary>Some bosses enter with a film, once for each hero who comes. They wait for its end, or for whoever has seen enough.</summary>
internal sealed class Films(Life life)
{
    /// <summary>From how near one sees a boss enter.</summary>
    private const int Near = 1200;

    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(7);

    public void LookAround(Hero hero)
    {
        if (!hero.IsAlive)
            return;
        foreach (var boss in hero.Ground.Beasts)
        {
            if (!boss.Kind.HasFilm || boss.Wounds.Count > 0 || hero.Films.Contains(boss.Kind.ID) || boss.At(life.Now).To(hero.At(life.Now)) > Near)
                continue;
            hero.Films.Add(boss.Kind.ID);
            var at = boss.At(life.Now);
            boss.Stand(at, boss.Direction, life.Now);
            // Neither is struck meanwhile, whoever else is there.
            boss.HeldUntil = boss.SafeUntil = hero.SafeUntil = life.Now + Longest;
            hero.Visitor.Send(CMD_SPR_PLAYBOSSANIMATION, $"{boss.Kind.ID}:{hero.Ground.Land.Code}:{at.X}:{at.Y}:{at.X}:{at.Y}:0:0");
        }
    }

    /// <summary>Somebody's film is over.</summary>
    public void End(Hero hero, int kind)
    {
        hero.SafeUntil = default;
        foreach (var boss in hero.Ground.Beasts)
            if (boss.Kind.ID == kind && boss.SafeUntil > life.Now) boss.HeldUntil = boss.SafeUntil = default;
    }
}
