namespace Dawnmere.Game;

// Announcements, links to places, and the equipment that was linked in the chat.
public static partial class FunctionWordManager
{
    private const int MaxShownItems = 25;
    private const int CellSize = 100;
    private const int ShopNoticeTextId = 469, ShopLinkTextId = 470;

    /// <summary>Linked equipment by item id. <see cref="_shownItemIds"/> has the ids, oldest first.</summary>
    private static readonly Dictionary<long, GoodsData> _shownItems = [];
    private static readonly Queue<long> _shownItemIds = [];

    public static void AddGoodsDataToDic(GoodsData? gd)
    {
        if (gd == null || !Global.IsEquip(gd.GoodsID) || !_shownItems.TryAdd(gd.Id, gd))
            return;
        _shownItemIds.Enqueue(gd.Id);
        if (_shownItemIds.Count > MaxShownItems) _shownItems.Remove(_shownItemIds.Dequeue());
    }

    public static GoodsData? GetChatGoods(long id) => _shownItems.GetValueOrDefault(id);

    /// <summary>Returns a link to a map position, which is given in cm.</summary>
    public static string GetMapPointString(int mapID, int x, int y)
    {
        var name = Global.GetLang(ConfigSettings.GetMapNameByCode(mapID));
        return $"< font color =#C5A688 ><a href='Map_{mapID}|{x}|{y}_End' id='Map_{mapID}|{x}|{y}_End'>"
            + $"<font color=#00FF00>\u00A0【{name}：{x / CellSize},{y / CellSize}】</font></a></font>";
    }

    public static string GetMapTransferString(int mapID, int x, int y, string name) =>
        $"<font color =#C5A688 ><a href='Transfer_{mapID}|{x}|{y}_End' id='Transfer_{mapID}|{x}|{y}_End'>"
        + $"<font color=#00FF00>\u00A0{TextSanitizer.ForMarkup(name)}</font></a></font>";

    /// <summary>Returns a whole announcement. It cannot have links.</summary>
    public static string ParseGongGaoText(int id, GoodsData? gd, string[] arr)
    {
        if (ConfigFunctionWord.GetFunWordVO(id) is not { } row)
            return "";
        var name = gd == null ? "" : $"【{Global.GetGoodsNameByGoodsData(gd, false)}】";
        if (gd != null && ConfigGoods.GetGoodsXmlNodeByID(gd.GoodsID) is { } goods) name = Colors.Bracket(goods.GoodsColor, name);
        return TextSanitizer.FillPlaceholders(Global.GetLang(row.Text), ["", name, .. arr.Select(TextSanitizer.ForLabel)]);
    }

    /// <summary>Returns the message that a player sells items in his shop.</summary>
    public static string ParseShopSaleInfo(List<GoodsData> list, int roleID)
    {
        list.ForEach(AddGoodsDataToDic);
        return LangVO.GetContent(ShopNoticeTextId, string.Concat(list.Select(GetTextGoodsLink)),
            Anchor($"JiShouUI_{roleID}", $"JiShouUI_{roleID}", LangVO.GetContent(ShopLinkTextId)));
    }
}
