using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes craft items at NPCs.</summary>
internal sealed class CraftingHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>Fields of the command: role, NPC and recipe.</summary>
    public void Register(CommandDispatcher commands) => commands.Add(CMD_SPR_MERGE_GOODS, SessionState.InWorld, (session, body) =>
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is not { } hero) return;
        var error = Craft(hero, npcID: numbers[1], recipeID: numbers[2]);
        if (error != 0) hero.SendNotice(error);
    });

    /// <returns>0, or the error.</returns>
    private int Craft(Hero hero, int npcID, int recipeID)
    {
        var data = simulation.GameData;
        if (!hero.CanTalkTo(npcID, simulation.Now))
            return StdErrors.TooFar;
        if (!data.NpcServices.TryGetValue(npcID, out var service) || !service.IsCraftsman
            || !data.Recipes.TryGetValue(recipeID, out var recipe))
            return StdErrors.Denied;
        if (hero.Level < recipe.MinLevel)
            return StdErrors.LevelTooLow;
        var replacedGear = recipe.ReplacedGear == 0 ? null : hero.Bag.FindEquipped(recipe.ReplacedGear);
        if (recipe.ReplacedGear != 0 && replacedGear == null)
            return StdErrors.ItemMissing;
        if (recipe.Materials.Exists(material => hero.Bag.Count(material.ItemID) < material.Count))
            return StdErrors.ItemMissing;
        if (replacedGear == null && !hero.Bag.HasRoomFor([recipe.Result], removed: recipe.Materials))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins(recipe.Coins))
            return StdErrors.NotEnoughCoins;

        foreach (var material in recipe.Materials) hero.Bag.RemoveItems(material);
        if (replacedGear == null)
        {
            hero.Bag.Add(recipe.Result);
            return 0;
        }
        // Put the new gear on before the old one is removed, so that the hero is never without it.
        ItemHandler.EquipAndNotify(hero, hero.Bag.ReplaceEquipped(replacedGear, recipe.Result));
        hero.Bag.Remove(replacedGear, replacedGear.GCount);
        return 0;
    }
}
