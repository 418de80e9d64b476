using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes sort, split, move, store and destroy their items.</summary>
internal sealed class InventoryHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>ID of a text that clients show.</summary>
    private const int StorageFullNotice = 14;

    private const int AnySlot = -1;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MOVE_GOODS, SessionState.InWorld, Move);
        commands.Add(CMD_SPR_RESETBAG, SessionState.InWorld,
            (session, body) => world.FindAliveOrDead(session, body.Numbers(1)[0])?.Bag.Sort());
        commands.Add(CMD_SPR_SPLIT_GOODS, SessionState.InWorld,
            (session, body) => ChangeStack(session, body, static (bag, item, count) => bag.Split(item, count)));
        commands.Add(CMD_SPR_MOD_GOODS, SessionState.InWorld,
            (session, body) => ChangeStack(session, body, static (bag, item, count) => bag.Remove(item, count)));
    }

    /// <summary>Moves an item within or between bag and storage, or buys a sold item back. Fields of the command: role, item, target
    /// container and target slot.</summary>
    private void Move(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(4);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero || hero.Bag.FindAnywhere(numbers[1]) is not { Using: 0 } item)
            return;
        var from = item.Site;
        var error = TryMove(hero, item, to: numbers[2], slot: numbers[3]);
        session.Send(CMD_SPR_MOVE_GOODS,
            new Protocal_MoveGoods { ErrorCode = error, ID = item.Id, FromSite = from, ToSite = item.Site, BagIndex = item.BagIndex });
    }

    /// <returns>0, or the error.</returns>
    private int TryMove(Hero hero, GoodsData item, int to, int slot)
    {
        if (to is not (Bag.Carried or Bag.Stored) || slot < AnySlot || slot >= hero.Data.BagNum)
            return StdErrors.Denied;
        if ((item.Site == Bag.Stored || to == Bag.Stored) && !IsNearStorekeeper(hero))
            return StdErrors.TooFar;
        if (item.Site == Bag.Sold)
            return BuyBack(hero, item);
        if (hero.Bag.Move(item, to, slot))
            return 0;
        return to == Bag.Stored ? StorageFullNotice : StdErrors.BagFull;
    }

    /// <summary>Splits or destroys a stack of items. Fields of the command: role, item and count.</summary>
    private void ChangeStack(ClientSession session, PacketBody body, Action<Bag, GoodsData, int> change)
    {
        var numbers = body.Numbers(3);
        if (world.FindAliveOrDead(session, numbers[0]) is not { } hero)
            return;
        var count = numbers[2];
        if (hero.Bag.Find(numbers[1]) is { Using: 0 } item && count >= 1 && count <= item.GCount) change(hero.Bag, item, count);
        else hero.SendNotice(StdErrors.ItemMissing);
    }

    /// <summary>Gives a sold item back for the price that the hero got for it.</summary>
    /// <returns>0, or the error.</returns>
    private int BuyBack(Hero hero, GoodsData item)
    {
        if (!IsNearNpc(hero, static service => service.Shop != 0))
            return StdErrors.TooFar;
        if (!hero.Bag.HasRoomFor([new ItemStack(item.GoodsID, item.GCount, item.Binding)]))
            return StdErrors.BagFull;
        if (!hero.Bag.TryPayCoins(item.SaleMoney1))
            return StdErrors.NotEnoughCoins;
        return hero.Bag.Move(item, Bag.Carried, AnySlot) ? 0 : StdErrors.BagFull;
    }

    private bool IsNearStorekeeper(Hero hero) => IsNearNpc(hero, static service => service.IsStorekeeper);

    private bool IsNearNpc(Hero hero, Func<NpcService, bool> condition) =>
        simulation.GameData.NpcServices.Any(npc => condition(npc.Value) && hero.CanTalkTo(npc.Key, simulation.Now));
}
