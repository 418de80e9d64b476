using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Where villagers sell to roles and buy from them. Both send role, villager, what and how many.</summary>
internal sealed class ShopHandler(WorldHandler world, WorldSimulation life)
{
    private const int Most = 999;

    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_NPC_BUY, SessionState.InWorld, (visitor, body) => Trade(visitor, body, Sell));
        commands.Add(CMD_SPR_NPC_SALEOUT, SessionState.InWorld, (visitor, body) => Trade(visitor, body, Buy));
    }

    private void Trade(ClientSession visitor, PacketBody body, Func<Hero, NpcService, int, int, int> deal)
    {
        var numbers = body.Numbers(4);
        if (world.Find(visitor, numbers[0]) is not { } hero)
            return;
        var reason = !hero.CanTalkTo(numbers[1], life.Now) ? StdErrors.TooFar
            : !life.GameData.NpcServices.TryGetValue(numbers[1], out var trade) || trade.Shop == 0 || numbers[3] is < 1 or > Most ? StdErrors.Denied
            : deal(hero, trade, numbers[2], numbers[3]);
        if (reason != 0) hero.SendNotice(reason);
    }

    private int Sell(Hero hero, NpcService trade, int number, int count)
    {
        if (!life.GameData.ShopItems.TryGetValue(number, out var offer) || offer.Shop != trade.Shop)
            return StdErrors.Denied;
        var pile = offer.Stack with { Count = offer.Stack.Count * count };
        if (!hero.Bag.HasRoomFor([pile]))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins((long)offer.Price * count))
            return StdErrors.NotEnoughCoins;
        hero.Bag.Add(pile);
        return 0;
    }

    private int Buy(Hero hero, NpcService trade, int number, int count)
    {
        if (hero.Bag.Find(number) is not { Using: 0 } item || item.GCount < count)
            return StdErrors.Missing;
        if (!life.GameData.Items.TryGetValue(item.GoodsID, out var thing) || !thing.CanBeSold)
            return StdErrors.Denied;
        hero.Bag.Sell(item, count, (long)thing.SellPrice * count);
        return 0;
    }
}
