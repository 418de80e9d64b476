namespace Dawnmere.Realms.World;

/// <summary>Makes heroes invulnerable while they see a loading screen, or the entrance of a boss, which plays once for each hero. Both have
/// a time limit, in case the client never reports the end.</summary>
internal sealed class Cutscenes(WorldSimulation world)
{
    /// <summary>In cm.</summary>
    private const int TriggerRadius = 1200;

    private static readonly TimeSpan MaxDuration = TimeSpan.FromSeconds(7), MaxLoadingTime = TimeSpan.FromSeconds(10);

    /// <summary>Protects a hero whose client is still loading the map and its monsters.</summary>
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
            // Stop the boss for other players, too. Otherwise it walks on there, and is in the wrong place when they see the cutscene. A
            // boss that stands needs no message, which would turn it around.
            if (isWalking) boss.BroadcastPosition(position);
            hero.InCutsceneUntil = world.Now + MaxDuration;
            // The boss waits only once for each hero. Otherwise a player could block it by coming back again and again.
            if (boss.CutsceneViewers.Add(hero.ID))
            {
                boss.StunnedUntil = hero.InCutsceneUntil;
                boss.InvulnerableUntil = hero.InCutsceneUntil;
            }
            hero.Session.Send(CMD_SPR_PLAYBOSSANIMATION,
                $"{boss.Definition.ID}:{hero.Map.Data.Code}:{position.X}:{position.Y}:{position.X}:{position.Y}:0:0");
        }
    }

    /// <summary>Ends a loading screen or a cutscene.</summary>
    /// <param name="bossID">The ID of the boss; 0 for a loading screen.</param>
    public void End(Hero hero, int bossID)
    {
        hero.InCutsceneUntil = default;
        // A hero who disconnects during the cutscene sees it again later.
        if (bossID > 0 && hero.LastCutscene == bossID && !hero.SeenCutscenes.Contains(bossID)) hero.SeenCutscenes.Add(bossID);
        foreach (var boss in hero.Map.Monsters)
        {
            if (boss.Definition.ID != bossID || boss.InvulnerableUntil <= world.Now)
                continue;
            boss.StunnedUntil = default;
            boss.InvulnerableUntil = default;
        }
    }
}
