using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where craftsmen make new things out of what roles bring them: role, villager and recipe.</summary>
internal sealed class CraftingHandler(WorldHandler world, WorldSimulation simulation)
{
    public void Register(CommandDispatcher commands) => commands.Add(CMD_SPR_MERGE_GOODS, SessionState.InWorld, (session, body) =>
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is { } hero && Craft(hero, numbers[1], numbers[2]) is var reason and not 0) hero.SendNotice(reason);
    });

    private int Craft(Hero hero, int npcID, int number)
    {
        if (!hero.CanTalkTo(npcID, simulation.Now))
            return StdErrors.TooFar;
        if (!simulation.GameData.NpcServices.TryGetValue(npcID, out var service) || !service.IsCraftsman || !simulation.GameData.Recipes.TryGetValue(number, out var recipe))
            return StdErrors.Denied;
        if (hero.Level < recipe.MinLevel)
            return StdErrors.LevelTooLow;
        var gear = recipe.ReplacedGear == 0 ? null : hero.Bag.FindEquipped(recipe.ReplacedGear);
        if (recipe.ReplacedGear != 0 && gear == null || recipe.Materials.Exists(material => hero.Bag.Count(material.ItemID) < material.Count))
            return StdErrors.ItemMissing;
        if (gear == null && !hero.Bag.HasRoomFor([recipe.Result], removed: recipe.Materials))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins(recipe.Coins))
            return StdErrors.NotEnoughCoins;
        foreach (var material in recipe.Materials) hero.Bag.RemoveItems(material);
        if (gear == null)
        {
            hero.Bag.Add(recipe.Result);
            return 0;
        }
        // He leaves in what was made of it.
        ItemHandler.EquipAndNotify(hero, hero.Bag.ReplaceEquipped(gear, recipe.Result));
        hero.Bag.Remove(gear, gear.GCount);
        return 0;
    }
}
