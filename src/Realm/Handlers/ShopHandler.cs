/*
 * Both commands run through Trade, which finds the hero, checks that he can talk to the NPC and
 * that the NPC has a shop, and then calls BuyFromNpc or SellToNpc. These return 0 or an error, and
 * Trade sends errors to the hero as a notice.
 */
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes buy from NPCs and sell to them.</summary>
internal sealed class ShopHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>Maximum number of items in one command.</summary>
    private const int MaxCount = 999;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_NPC_BUY, SessionState.InWorld, (session, body) => Trade(session, body, BuyFromNpc));
        commands.Add(CMD_SPR_NPC_SALEOUT, SessionState.InWorld, (session, body) => Trade(session, body, SellToNpc));
    }

    /// <summary>Fields of the command: role, NPC, item and count.</summary>
    private void Trade(ClientSession session, PacketBody body, Func<Hero, NpcService, int, int, int> trade)
    {
        var numbers = body.Numbers(4);
        if (world.Find(session, numbers[0]) is not { } hero)
            return;
        var (npcID, itemID, count) = (numbers[1], numbers[2], numbers[3]);
        // Stays the answer if the NPC has no shop or the count is outside 1 to 999.
        var error = StdErrors.Denied;
        if (!hero.CanTalkTo(npcID, simulation.Now)) error = StdErrors.TooFar;
        else if (simulation.GameData.NpcServices.TryGetValue(npcID, out var service) && service.Shop != 0 && count is >= 1 and <= MaxCount)
            error = trade(hero, service, itemID, count);
        if (error != 0) hero.SendNotice(error);
    }

    /// <returns>0, or the error.</returns>
    private int BuyFromNpc(Hero hero, NpcService service, int shopItemID, int count)
    {
        // An item of another shop is refused, even if its ID exists.
        if (!simulation.GameData.ShopItems.TryGetValue(shopItemID, out var shopItem) || shopItem.Shop != service.Shop)
            return StdErrors.Denied;
        // One purchase can be a stack: 3 times a stack of 10 gives 30. The copy leaves the shared
        // shop data unchanged.
        var stack = shopItem.Stack with { Count = shopItem.Stack.Count * count };
        // Checked before paying, because nothing below returns the coins.
        if (!hero.Bag.HasRoomFor([stack]))
            return StdErrors.BagFull;
        // Multiplied as long: 5,000,000 * 999 exceeds the range of int.
        if (!hero.Bag.TryPayCoins((long)shopItem.Price * count))
            return StdErrors.NotEnoughCoins;
        hero.Bag.Add(stack);
        return 0;
    }

    /// <returns>0, or the error.</returns>
    private int SellToNpc(Hero hero, NpcService service, int itemID, int count)
    {
        // Refuses items whose Using is not 0, and counts above the stack's size.
        if (hero.Bag.Find(itemID) is not { Using: 0 } item || item.GCount < count)
            return StdErrors.ItemMissing;
        if (!simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition) || !definition.CanBeSold)
            return StdErrors.Denied;
        hero.Bag.Sell(item, count, (long)definition.SellPrice * count);
        return 0;
    }
}
