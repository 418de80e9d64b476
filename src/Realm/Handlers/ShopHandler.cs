using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where villagers sell to roles and buy from them. Both send role, villager, what and how many.</summary>
internal sealed class ShopHandler(WorldHandler world, WorldSimulation simulation)
{
    private const int MaxCount = 999;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_NPC_BUY, SessionState.InWorld, (session, body) => Trade(session, body, Sell));
        commands.Add(CMD_SPR_NPC_SALEOUT, SessionState.InWorld, (session, body) => Trade(session, body, Buy));
    }

    private void Trade(ClientSession session, PacketBody body, Func<Hero, NpcService, int, int, int> deal)
    {
        var numbers = body.Numbers(4);
        if (world.Find(session, numbers[0]) is not { } hero)
            return;
        var reason = !hero.CanTalkTo(numbers[1], simulation.Now) ? StdErrors.TooFar
            : !simulation.GameData.NpcServices.TryGetValue(numbers[1], out var service) || service.Shop == 0 || numbers[3] is < 1 or > MaxCount ? StdErrors.Denied
            : deal(hero, service, numbers[2], numbers[3]);
        if (reason != 0) hero.SendNotice(reason);
    }

    private int Sell(Hero hero, NpcService service, int number, int count)
    {
        if (!simulation.GameData.ShopItems.TryGetValue(number, out var shopItem) || shopItem.Shop != service.Shop)
            return StdErrors.Denied;
        var stack = shopItem.Stack with { Count = shopItem.Stack.Count * count };
        if (!hero.Bag.HasRoomFor([stack]))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins((long)shopItem.Price * count))
            return StdErrors.NotEnoughCoins;
        hero.Bag.Add(stack);
        return 0;
    }

    private int Buy(Hero hero, NpcService service, int number, int count)
    {
        if (hero.Bag.Find(number) is not { Using: 0 } item || item.GCount < count)
            return StdErrors.ItemMissing;
        if (!simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition) || !definition.CanBeSold)
            return StdErrors.Denied;
        hero.Bag.Sell(item, count, (long)definition.SellPrice * count);
        return 0;
    }
}
