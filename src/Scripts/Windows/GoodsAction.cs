using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Windows;

/// <summary>Something that the player can do with goods. A right click does the first, a tip that he keeps open has a button for each.</summary>
internal sealed record GoodsAction(string Name, Action Do)
{
    private const int MaxActions = 4; // the tip has a button for each

    private const int FineQuality = 1;

    /// <summary>What is open beside the bag comes first: who stands before a shop wants to sell.</summary>
    public static List<GoodsAction> FindAll(GoodsData item, GoodVO row)
    {
        var deeds = new List<GoodsAction>();
        // What is only offered or promised is not the hero's.
        if (item.Id == 0)
            return deeds;
        if (FindTrade(item, row) is { } trade) deeds.Add(trade);
        if (item.Site != GoodsInfo.InBag)
            return deeds;
        if (GoodsInfo.ActionNameOf(item, row) is { Length: > 0 } obvious) deeds.Add(new GoodsAction(obvious, () => Use(item, row)));
        if (item.Using > 0)
            return deeds;
        if (item.GCount > 1)
            deeds.Add(new GoodsAction(Global.GetLang("拆分"),
                () => QuantityPrompt.Ask(Global.GetLang("分出多少？"), item.GCount - 1, count => Send(TCPGameServerCmds.CMD_SPR_SPLIT_GOODS, $"{item.Id}:{count}"))));
        if (deeds.Count < MaxActions - 1) deeds.Add(new GoodsAction(Global.GetLang("给别人看"), () => ChatInput.InsertGoodsLink(item)));
        deeds.Add(new GoodsAction(Global.GetLang("丢弃"), () => Discard(item, row)));
        return deeds;
    }

    /// <summary>What the villager beside the bag would do with it; null for nothing.</summary>
    public static GoodsAction? FindTrade(GoodsData item, GoodVO row) => item.Using > 0 ? null
        : UIManager.Instance.TryGetUI<StoragePart>(out _) && item.Site != GoodsInfo.SoldToNpc
            ? new GoodsAction(Global.GetLang(item.Site == GoodsInfo.InBag ? "存入仓库" : "取出"), () => Move(item, GoodsInfo.InStorage - item.Site, -1))
        : UIManager.Instance.TryGetUI<ShopPart>(out var shop) && item.Site == GoodsInfo.InBag && row.SaleStatus == GoodsInfo.Sellable
            ? new GoodsAction(string.Format(Global.GetLang("卖 {0} 金币"), $"{GoodsInfo.SellPriceOf(row, item.GCount):N0}"), () => Sell(item, row, shop))
        : null;

    /// <summary>A scroll home leaves a dungeon as its gate does, and the player hears the same before. Whoever flees by himself is not asked.</summary>
    public static void Use(GoodsData item, GoodVO row)
    {
        if (row.ID == ConfigGoods.BACK_CITY_GOODID && Global.Data.roleData!.LifeV > 0) DungeonStatePart.ConfirmLeaving(() => GoodsInfo.UseOrEquip(item, row));
        else GoodsInfo.UseOrEquip(item, row);
    }

    /// <summary>Puts it into a slot of the bag or the store; -1 for any that has room.</summary>
    public static void Move(GoodsData item, int site, int slot) => Send(TCPGameServerCmds.CMD_SPR_MOVE_GOODS, $"{item.Id}:{site}:{slot}");

    /// <summary>The same click wears, rides and drinks elsewhere: whoever may miss it is asked.</summary>
    private static void Sell(GoodsData item, GoodVO row, ShopPart shop)
    {
        var count = item.GCount;
        if (row.GoodsQuality < FineQuality && (GoodsInfo.ActionNameOf(item, row).Length == 0 || count == 1 && !GoodsInfo.IsMount(row) && !GearScore.IsUpgrade(row, item)))
        {
            shop.Sell(item, count);
            return;
        }
        var name = Global.GetLang(row.Title) + (count > 1 ? $" ×{count}" : "");
        var price = $"{GoodsInfo.SellPriceOf(row, count):N0}";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("卖出"), string.Format(Global.GetLang("卖掉{0}，换 {1} 金币？\n在店里还能买回来。"), name, price), (answer, _) =>
        {
            if (answer == 0) shop.Sell(item, count);
        });
    }

    /// <summary>They are lost for good, so the player is asked. What comes to the pile meanwhile stays.</summary>
    private static void Discard(GoodsData item, GoodVO row)
    {
        var count = item.GCount;
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("丢弃"), string.Format(Global.GetLang("{0} ×{1} 会永远消失。确定吗？"), Global.GetLang(row.Title), count), (answer, _) =>
        {
            if (answer == 0) Send(TCPGameServerCmds.CMD_SPR_MOD_GOODS, $"{item.Id}:{count}");
        });
    }

    private static void Send(TCPGameServerCmds command, string wish) => GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}:{wish}", inWorld: true);
}
