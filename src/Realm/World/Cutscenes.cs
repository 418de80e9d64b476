namespace Dawnmere.Realms.World;

/// <summary>What heroes see in place of the land: its picture while they come, and once for each of them how some bosses enter. Nobody
/// strikes whoever cannot see him; but a client that never tells of the end is not waited for.</summary>
internal sealed class Cutscenes(WorldSimulation world)
{
    /// <summary>From how near one sees a boss enter.</summary>
    private const int TriggerRadius = 1200;

    private static readonly TimeSpan MaxDuration = TimeSpan.FromSeconds(7), MaxLoadingTime = TimeSpan.FromSeconds(10);

    /// <summary>Somebody comes to a land. On a slow machine it takes a while until those who live there have their bodies.</summary>
    public void BeginLoading(Hero hero) => hero.InCutsceneUntil = world.Now + MaxLoadingTime;

    public void StartIfNear(Hero hero)
    {
        if (!hero.IsAlive || hero.InCutsceneUntil > world.Now)
            return;
        foreach (var boss in hero.Map.Monsters)
        {
            if (!boss.Definition.HasCutscene || hero.LastCutscene == boss.Definition.ID || hero.SeenCutscenes.Contains(boss.Definition.ID))
                continue;
            if (boss.Aggro.IsInCombat || boss.PositionAt(world.Now).DistanceTo(hero.PositionAt(world.Now)) > TriggerRadius)
                continue;
            hero.LastCutscene = boss.Definition.ID;
            var position = boss.PositionAt(world.Now);
            var isWalking = boss.IsWalking(world.Now);
            boss.StopAt(position, boss.Direction, world.Now);
            // Else it strolls on for friends, and stands beside the middle of the film that they see later. One that stands may just enter for them: it would turn away.
            if (isWalking) boss.BroadcastPosition(position);
            hero.InCutsceneUntil = world.Now + MaxDuration;
            // Neither is struck meanwhile, whoever else is there. It waits for each only once: else who comes back again and again keeps others from it.
            if (boss.CutsceneViewers.Add(hero.ID)) boss.StunnedUntil = boss.InvulnerableUntil = hero.InCutsceneUntil;
            hero.Session.Send(CMD_SPR_PLAYBOSSANIMATION,
                $"{boss.Definition.ID}:{hero.Map.Data.Code}:{position.X}:{position.Y}:{position.X}:{position.Y}:0:0");
        }
    }

    /// <summary>Somebody sees the land again.</summary>
    /// <param name="bossID">The boss whose film is over; 0 for nobody's.</param>
    public void End(Hero hero, int bossID)
    {
        hero.InCutsceneUntil = default;
        // Whoever closes the game in its middle, or loses his line, sees it when he is back.
        if (bossID > 0 && hero.LastCutscene == bossID && !hero.SeenCutscenes.Contains(bossID)) hero.SeenCutscenes.Add(bossID);
        foreach (var boss in hero.Map.Monsters)
            if (boss.Definition.ID == bossID && boss.InvulnerableUntil > world.Now) boss.StunnedUntil = boss.InvulnerableUntil = default;
    }
}
