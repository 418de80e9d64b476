using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>Something that the player can do with an item. A right click runs the first action; a pinned tooltip has a button for
/// each.</summary>
internal sealed record GoodsAction(string Name, Action Run)
{
    /// <summary>The number of buttons in a pinned tooltip.</summary>
    private const int MaxActions = 4;

    private const int FineQuality = 1;

    /// <summary>Returns the actions for an item. Trading with an open shop or storage comes first.</summary>
    public static List<GoodsAction> FindAll(GoodsData item, GoodVO row)
    {
        var actions = new List<GoodsAction>();
        // Items without an ID are not in the player's possession, for example quest rewards.
        if (item.Id == 0)
            return actions;
        if (FindTrade(item, row) is { } trade) actions.Add(trade);
        if (item.Site != GoodsInfo.InBag)
            return actions;
        if (GoodsInfo.ActionNameOf(item, row) is { Length: > 0 } useName) actions.Add(new GoodsAction(useName, () => Use(item, row)));
        if (item.Using > 0)
            return actions;
        if (item.GCount > 1)
            actions.Add(new GoodsAction(Global.GetLang("拆分"),
                () => QuantityPrompt.Ask(Global.GetLang("分出多少？"), item.GCount - 1,
                    count => Send(TCPGameServerCmds.CMD_SPR_SPLIT_GOODS, $"{item.Id}:{count}"))));
        if (actions.Count < MaxActions - 1)
            actions.Add(new GoodsAction(Global.GetLang("发到聊天"), () => ChatInput.InsertGoodsLink(item)));
        actions.Add(new GoodsAction(Global.GetLang("丢弃"), () => Discard(item, row)));
        return actions;
    }

    /// <summary>The action of the open shop or storage for this item, or null.</summary>
    public static GoodsAction? FindTrade(GoodsData item, GoodVO row)
    {
        if (item.Using > 0)
            return null;
        var isInBag = item.Site == GoodsInfo.InBag;
        if (UIManager.Instance.TryGetUI<StoragePart>(out _) && item.Site != GoodsInfo.SoldToNpc)
        {
            var otherSite = isInBag ? GoodsInfo.InStorage : GoodsInfo.InBag;
            return new GoodsAction(Global.GetLang(isInBag ? "存入仓库" : "取出"), () => Move(item, otherSite, -1));
        }
        if (!UIManager.Instance.TryGetUI<ShopPart>(out var shop) || !isInBag || row.SaleStatus != GoodsInfo.Sellable)
            return null;
        var price = $"{GoodsInfo.SellPriceOf(row, item.GCount):N0}";
        return new GoodsAction(string.Format(Global.GetLang("卖 {0} 金币"), price), () => Sell(item, row, shop));
    }

    /// <summary>Uses or equips the item. Asks first if a scroll to town would take the hero out of an unfinished dungeon.</summary>
    public static void Use(GoodsData item, GoodVO row)
    {
        if (row.ID == ConfigGoods.BACK_CITY_GOODID && Global.Data.roleData!.LifeV > 0)
            DungeonStatePart.ConfirmLeaving(() => GoodsInfo.UseOrEquip(item, row));
        else GoodsInfo.UseOrEquip(item, row);
    }

    /// <summary>Moves an item to a slot of the bag or storage.</summary>
    /// <param name="slot">-1 for any free slot.</param>
    public static void Move(GoodsData item, int site, int slot) => Send(TCPGameServerCmds.CMD_SPR_MOVE_GOODS, $"{item.Id}:{site}:{slot}");

    /// <summary>Sells an item. Asks first for fine items, mounts, upgrades and stacks of usable items, because the same click uses or
    /// equips items when no shop is open.</summary>
    private static void Sell(GoodsData item, GoodVO row, ShopPart shop)
    {
        var count = item.GCount;
        var isUseless = GoodsInfo.ActionNameOf(item, row).Length == 0;
        var isSpare = count == 1 && !GoodsInfo.IsMount(row) && !GearScore.IsUpgrade(row, item);
        if (row.GoodsQuality < FineQuality && (isUseless || isSpare))
        {
            shop.Sell(item, count);
            return;
        }
        var name = Global.GetLang(row.Title) + (count > 1 ? $" ×{count}" : "");
        var price = $"{GoodsInfo.SellPriceOf(row, count):N0}";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("卖出"), string.Format(Global.GetLang("卖掉{0}，换 {1} 金币？\n在店里还能买回来。"), name, price),
            (answer, _) =>
        {
            if (answer == 0) shop.Sell(item, count);
        });
    }

    /// <summary>Destroys items after a question. Items that are added to the stack meanwhile are kept.</summary>
    private static void Discard(GoodsData item, GoodVO row)
    {
        var count = item.GCount;
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("丢弃"),
            string.Format(Global.GetLang("{0} ×{1} 会永远消失。确定吗？"), Global.GetLang(row.Title), count), (answer, _) =>
        {
            if (answer == 0) Send(TCPGameServerCmds.CMD_SPR_MOD_GOODS, $"{item.Id}:{count}");
        });
    }

    private static void Send(TCPGameServerCmds command, string arguments) =>
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{arguments}", inWorld: true);
}
