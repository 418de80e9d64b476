using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where roles put their goods in order, throw them away, or give them into the store and take them out again.</summary>
internal sealed class InventoryHandler(WorldHandler world, WorldSimulation simulation)
{
    private const int StorageFullNotice = 14; // a text of the client

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MOVE_GOODS, SessionState.InWorld, Move);
        commands.Add(CMD_SPR_RESETBAG, SessionState.InWorld, (session, body) => world.FindAliveOrDead(session, body.Numbers(1)[0])?.Bag.Sort());
        commands.Add(CMD_SPR_SPLIT_GOODS, SessionState.InWorld, (session, body) => ChangeStack(session, body, static (bag, item, count) => bag.Split(item, count)));
        commands.Add(CMD_SPR_MOD_GOODS, SessionState.InWorld, (session, body) => ChangeStack(session, body, static (bag, item, count) => bag.Remove(item, count)));
    }

    /// <summary>Role, goods, bag or store, and the slot there; -1 for any free one. Like joins like, other things change
    /// places. What was sold comes back for the price that was paid.</summary>
    private void Move(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(4);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero || hero.Bag.FindAnywhere(numbers[1]) is not { Using: 0 } item)
            return;
        var from = item.Site;
        var to = numbers[2];
        var slot = numbers[3];
        var reason = to is not (Bag.Carried or Bag.Stored) || slot < -1 || slot >= hero.Data.BagNum ? StdErrors.Denied
            : (from == Bag.Stored || to == Bag.Stored) && !IsNearStorekeeper(hero) ? StdErrors.TooFar
            : from == Bag.Sold ? BuyBack(hero, item)
            : hero.Bag.Move(item, to, slot) ? 0
            : to == Bag.Stored ? StorageFullNotice : StdErrors.BagFull;
        session.Send(CMD_SPR_MOVE_GOODS, new Protocal_MoveGoods { ErrorCode = reason, ID = item.Id, FromSite = from, ToSite = item.Site, BagIndex = item.BagIndex });
    }

    /// <summary>Role, goods and how many of them.</summary>
    private void ChangeStack(ClientSession session, PacketBody body, Action<Bag, GoodsData, int> what)
    {
        var numbers = body.Numbers(3);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero)
            return;
        if (hero.Bag.Find(numbers[1]) is { Using: 0 } item && numbers[2] >= 1 && numbers[2] <= item.GCount) what(hero.Bag, item, numbers[2]);
        else hero.SendNotice(StdErrors.ItemMissing);
    }

    private int BuyBack(Hero hero, GoodsData item) =>
        !simulation.GameData.NpcServices.Any(trade => trade.Value.Shop != 0 && hero.CanTalkTo(trade.Key, simulation.Now)) ? StdErrors.TooFar
        : !hero.Bag.HasRoomFor([new ItemStack(item.GoodsID, item.GCount, item.Binding)]) ? StdErrors.BagFull
        : !hero.Bag.TryPayCoins(item.SaleMoney1) ? StdErrors.NotEnoughCoins
        : hero.Bag.Move(item, Bag.Carried, -1) ? 0 : StdErrors.BagFull;

    private bool IsNearStorekeeper(Hero hero) => simulation.GameData.NpcServices.Any(trade => trade.Value.IsStorekeeper && hero.CanTalkTo(trade.Key, simulation.Now));
}
