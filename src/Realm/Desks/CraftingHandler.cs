using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Where craftsmen make new things out of what roles bring them: role, villager and recipe.</summary>
internal sealed class CraftingHandler(WorldHandler world, WorldSimulation life)
{
    public void Open(CommandDispatcher commands) => commands.Add(CMD_SPR_MERGE_GOODS, SessionState.InWorld, (visitor, body) =>
    {
        var numbers = body.Numbers(3);
        if (world.Find(visitor, numbers[0]) is { } hero && Make(hero, numbers[1], numbers[2]) is var reason and not 0) hero.Refuse(reason);
    });

    private int Make(Hero hero, int villager, int number)
    {
        if (!hero.CanSpeakTo(villager, life.Now))
            return StdErrors.TooFar;
        if (!life.Atlas.Trades.TryGetValue(villager, out var trade) || !trade.IsCraftsman || !life.Atlas.Recipes.TryGetValue(number, out var recipe))
            return StdErrors.Denied;
        if (hero.Level < recipe.Level)
            return StdErrors.Level;
        var gear = recipe.Gear == 0 ? null : hero.Bag.FindWorn(recipe.Gear);
        if (recipe.Gear != 0 && gear == null || recipe.Materials.Exists(material => hero.Bag.Count(material.Thing) < material.Count))
            return StdErrors.Missing;
        if (gear == null && !hero.Bag.HasRoomFor([recipe.Result], without: recipe.Materials))
            return StdErrors.BagFull;
        if (!hero.Bag.Pay(recipe.Coins))
            return StdErrors.Coins;
        foreach (var material in recipe.Materials) hero.Bag.TakeKind(material);
        if (gear == null)
        {
            hero.Bag.Add(recipe.Result);
            return 0;
        }
        // He leaves in what was made of it.
        ItemHandler.PutOn(hero, hero.Bag.Remake(gear, recipe.Result));
        hero.Bag.Take(gear, gear.GCount);
        return 0;
    }
}
