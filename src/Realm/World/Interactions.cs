namespace Dawnmere.Realms.World;

/// <summary>Lets heroes gather plants, light lamps and loot corpses. Each takes a moment and is interrupted by damage.</summary>
internal sealed class Interactions(WorldSimulation world)
{
    /// <summary>Clients add this to the IDs of NPCs. Lamps are NPCs, too.</summary>
    public const int FirstNpcID = 2_130_706_432;

    /// <summary>In cm: the maximum distance, and an addition for corpses.</summary>
    private const int Radius = 350, CorpseMargin = 100;

    private const int LampLitEffect = 45;

    private static readonly TimeSpan Duration = TimeSpan.FromSeconds(2), EarlyTolerance = TimeSpan.FromSeconds(0.2),
        LampLitEffectTime = TimeSpan.FromSeconds(5);

    /// <returns>0, or the error.</returns>
    public int Begin(Hero hero, int targetID)
    {
        var reason = CheckTarget(hero, targetID, out var targetPosition);
        // The pose shown to others faces the target.
        if (reason == 0) hero.Direction = hero.PositionAt(world.Now).DirectionTo(targetPosition);
        hero.Interaction = reason == 0 ? new PendingInteraction(targetID, world.Now) : null;
        return reason;
    }

    /// <returns>0, or the error.</returns>
    public int Finish(Hero hero, int targetID)
    {
        if (hero.Interaction is not { } work || work.TargetID != targetID || world.Now - work.StartedAt + EarlyTolerance < Duration)
            return StdErrors.Denied;
        hero.Interaction = null;
        if (work.SharedPlant is { } shared)
        {
            CountGathered(hero, shared);
            return 0;
        }
        if (CheckTarget(hero, targetID, out _) is var reason and not 0)
            return reason;
        if (hero.Map.Find(targetID) is DeathMarker corpse) LootCorpse(hero, corpse);
        else if (hero.Map.Find(targetID) is Monster plant) Gather(hero, plant);
        else LightLamp(hero, hero.Map.Data.Npcs.Find(one => one.ID == targetID - FirstNpcID)!);
        return 0;
    }

    private static void LootCorpse(Hero hero, DeathMarker corpse)
    {
        Loot.EmptyCorpse(corpse, hero);
        hero.Bag.DeliverQueued();
        hero.Session.Send(CMD_SPR_DELFAKEROLE, $"{corpse.ID}");
    }

    /// <summary>Removes a gathered plant. Teammates who are gathering the same plant still get it when their time is over.</summary>
    private void Gather(Hero hero, Monster plant)
    {
        plant.Life = 0;
        foreach (var ally in world.Combat.HeroAndTeammatesNear(hero, 2 * Radius))
            if (ally.Interaction is { } interaction && interaction.TargetID == plant.ID) interaction.SharedPlant = plant;
        hero.Map.Broadcast(plant, CMD_SPR_INJURE, plant.ToGatheredMessage(hero), one => one.Interaction?.SharedPlant != plant);
        world.RemoveDead(plant);
        CountGathered(hero, plant);
    }

    private void LightLamp(Hero hero, Npc lamp)
    {
        world.Quests.CountProgress(hero, goal => goal.Kind == Goal.Light && goal.TargetID == lamp.ID);
        world.Combat.Abilities.ShowGroundEffect(hero, LampLitEffect, lamp.Position, LampLitEffectTime);
        hero.Session.Send(CMD_SPR_DELNPC, $"{lamp.ID}");
        hero.Session.Send(CMD_SPR_NEWNPC, lamp.ToMessage(hero.Map.Data.Code));
    }

    private void CountGathered(Hero hero, Monster plant) =>
        world.Quests.CountProgress(hero, goal => goal.Kind == Goal.Bring && goal.TargetID == plant.Definition.ID);

    private int CheckTarget(Hero hero, int targetID, out Position targetPosition)
    {
        targetPosition = default;
        var reach = Radius;
        if (hero.Map.Find(targetID) is Monster { IsAlive: true, Definition.CanFight: false } plant)
            targetPosition = plant.PositionAt(world.Now);
        else if (hero.Map.Find(targetID) is DeathMarker corpse)
        {
            if (corpse.Looters.GetValueOrDefault(hero.ID) == null)
                return StdErrors.Denied;
            // Heroes stand in front of the boss when it dies, so its size counts.
            targetPosition = corpse.PositionAt(world.Now);
            reach = Radius + CorpseMargin + corpse.Boss!.Length / 2;
        }
        else if (targetID >= FirstNpcID && hero.Map.Data.Npcs.Find(one => one.ID == targetID - FirstNpcID) is { } npc
            && hero.HasOpenGoal(goal => goal.Kind == Goal.Light && goal.TargetID == npc.ID))
            targetPosition = npc.Position;
        else
            return StdErrors.NotFound;
        return hero.PositionAt(world.Now).DistanceTo(targetPosition) <= reach ? 0 : StdErrors.TooFar;
    }
}
