namespace Dawnmere.Realms.World;

/// <summary>What heroes see in place of the land: its picture while they come, and once for each of them how some bosses enter. Nobody
/// strikes whoever cannot see him; but a client that never tells of the end is not waited for.</summary>
internal sealed class Cutscenes(WorldSimulation life)
{
    /// <summary>From how near one sees a boss enter.</summary>
    private const int Near = 1200;

    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(7), LongestArrival = TimeSpan.FromSeconds(10);

    /// <summary>Somebody comes to a land. On a slow machine it takes a while until those who live there have their bodies.</summary>
    public void Begin(Hero hero) => hero.WatchesUntil = life.Now + LongestArrival;

    public void LookAround(Hero hero)
    {
        if (!hero.IsAlive || hero.WatchesUntil > life.Now)
            return;
        foreach (var boss in hero.Ground.Beasts)
        {
            if (!boss.Kind.HasFilm || hero.Film == boss.Kind.ID || hero.Films.Contains(boss.Kind.ID))
                continue;
            if (boss.Feud.HasBegun || boss.At(life.Now).To(hero.At(life.Now)) > Near)
                continue;
            hero.Film = boss.Kind.ID;
            var at = boss.At(life.Now);
            var isWalking = boss.IsWalking(life.Now);
            boss.Stand(at, boss.Direction, life.Now);
            // Else it strolls on for friends, and stands beside the middle of the film that they see later. One that stands may just enter for them: it would turn away.
            if (isWalking) boss.TellPlace(at);
            hero.WatchesUntil = life.Now + Longest;
            // Neither is struck meanwhile, whoever else is there. It waits for each only once: else who comes back again and again keeps others from it.
            if (boss.Audience.Add(hero.ID)) boss.HeldUntil = boss.SafeUntil = hero.WatchesUntil;
            hero.Visitor.Send(CMD_SPR_PLAYBOSSANIMATION, $"{boss.Kind.ID}:{hero.Ground.Land.Code}:{at.X}:{at.Y}:{at.X}:{at.Y}:0:0");
        }
    }

    /// <summary>Somebody sees the land again.</summary>
    /// <param name="kind">The boss whose film is over; 0 for nobody's.</param>
    public void End(Hero hero, int kind)
    {
        hero.WatchesUntil = default;
        // Whoever closes the game in its middle, or loses his line, sees it when he is back.
        if (kind > 0 && hero.Film == kind && !hero.Films.Contains(kind)) hero.Films.Add(kind);
        foreach (var boss in hero.Ground.Beasts)
            if (boss.Kind.ID == kind && boss.SafeUntil > life.Now) boss.HeldUntil = boss.SafeUntil = default;
    }
}
