namespace Dawnmere.Realms.World;

/// <summary>Lets roles pick what grows, light what is dark and search the fallen: all take a moment, in which nothing may disturb them.</summary>
internal sealed class Interactions(WorldSimulation life)
{
    /// <summary>Clients add this to the numbers of villagers, and lamps are villagers.</summary>
    public const int FirstVillager = 2_130_706_432;

    /// <summary>In centimetres: from how far somebody works, and by how much a body is wider than it was alive. Clients begin half a metre nearer.</summary>
    private const int Reach = 350, Spread = 100;

    /// <summary>What all around see when somebody lights a lamp.</summary>
    private const int Sparks = 45;

    private static readonly TimeSpan Span = TimeSpan.FromSeconds(2), Grace = TimeSpan.FromSeconds(0.2), SparksSpan = TimeSpan.FromSeconds(5);

    /// <returns>0, or why it cannot be.</returns>
    public int Begin(Hero hero, int sprite)
    {
        var reason = Check(hero, sprite, out var there);
        // Others see him bend over it.
        if (reason == 0) hero.Direction = hero.At(life.Now).DirectionTo(there);
        hero.Work = reason == 0 ? new PendingInteraction(sprite, life.Now) : null;
        return reason;
    }

    /// <returns>0, or why it cannot be.</returns>
    public int Finish(Hero hero, int sprite)
    {
        if (hero.Work is not { } work || work.Sprite != sprite || life.Now - work.Since + Grace < Span)
            return StdErrors.Denied;
        hero.Work = null;
        if (work.Shared is { } shared)
        {
            Count(hero, shared);
            return 0;
        }
        if (Check(hero, sprite, out _) is var reason and not 0)
            return reason;
        if (hero.Ground.Find(sprite) is Corpse body)
        {
            Loot.Empty(body, hero);
            hero.Bag.TakeWhatWaits();
            hero.Visitor.Send(CMD_SPR_DELFAKEROLE, $"{body.ID}");
            return 0;
        }
        if (hero.Ground.Find(sprite) is Monster plant)
        {
            plant.Life = 0;
            foreach (var friend in life.Fights.Friends(hero, 2 * Reach))
                if (friend.Work is { } same && same.Sprite == sprite) same.Shared = plant;
            hero.Ground.TellAll(plant, CMD_SPR_INJURE, plant.PickedBy(hero), one => one.Work?.Shared != plant);
            life.Bury(plant);
            Count(hero, plant);
            return 0;
        }
        var lamp = hero.Ground.Land.Villagers.Find(one => one.ID == sprite - FirstVillager)!;
        life.Quests.Count(hero, goal => goal.Kind == Goal.Light && goal.About == lamp.ID);
        life.Fights.Tricks.Draw(hero, Sparks, lamp.At, SparksSpan);
        hero.Visitor.Send(CMD_SPR_DELNPC, $"{lamp.ID}");
        hero.Visitor.Send(CMD_SPR_NEWNPC, lamp.ToSend(hero.Ground.Land.Code));
        return 0;
    }

    private void Count(Hero hero, Monster plant) => life.Quests.Count(hero, goal => goal.Kind == Goal.Bring && goal.About == plant.Kind.ID);

    private int Check(Hero hero, int sprite, out Position there)
    {
        (there, var reach) = (default, Reach);
        if (hero.Ground.Find(sprite) is Monster { IsAlive: true, Kind.CanFight: false } plant)
            there = plant.At(life.Now);
        else if (hero.Ground.Find(sprite) is Corpse body)
        {
            if (body.Winners.GetValueOrDefault(hero.ID) == null)
                return StdErrors.Denied;
            // He stands before it, where he has felled it.
            there = body.At(life.Now);
            reach = Reach + Spread + body.Boss!.Size / 2;
        }
        else if (sprite >= FirstVillager && hero.Ground.Land.Villagers.Find(one => one.ID == sprite - FirstVillager) is { } lamp
            && hero.Wants(goal => goal.Kind == Goal.Light && goal.About == lamp.ID))
            there = lamp.At;
        else
            return StdErrors.NotFound;
        return hero.At(life.Now).To(there) <= reach ? 0 : StdErrors.TooFar;
    }
}
