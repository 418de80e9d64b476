namespace ZaVidaRideva.GameEngine.Logic;

// Items that exist only for display.
public static partial class Global
{
    /// <summary>Returns an item with this many stars. Null, with an error in the log, if the item is unknown.</summary>
    public static GoodsData? GetDummyGoodsData(int goodsID, int star)
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(goodsID) is { } row)
            return GetDummyGoodsData(row, star);
        OBDebug.LogError("Goods配置表中找不对应的配置 策划没有配置 GoodsId is" + goodsID);
        return null;
    }

    public static GoodsData? GetDummyGoodsData(GoodVO? row, int star) => row == null ? null : new GoodsData
    {
        Id = -1,
        GoodsID = row.ID,
        Using = -1,
        GCount = Math.Max(1, row.UsingNum),
        ExcellenceList = [],
        ExcellenceInfo = Math.Max(0, star),
    };

    /// <summary>Creates an item that is only displayed, for example in a list of rewards.</summary>
    public static GoodsData GetDummyGoodsDataOb(int goodsID, int forgeLevel, int appendPropLev, int excellenceInfo, int lucky, int binding,
        int gcount, int zhuanSheng, int startTime, int endTime) => new()
        {
            Id = -1,
            GoodsID = goodsID,
            Using = -1,
            Forge_level = forgeLevel,
            AppendPropLev = appendPropLev,
            ExcellenceInfo = excellenceInfo,
            Lucky = lucky,
            Binding = binding,
            GCount = gcount,
            Starttime = startTime,
            Endtime = endTime,
            XiYouDu = appendPropLev > 0 ? MiBaoUtils_Main.Instance.GetRandomXiYouDu(appendPropLev) : 0,
        };

    /// <summary>Reads "item,count,bound,forge level,append level,luck,stars", or only the item. Null for other texts.</summary>
    public static GoodsData? GetDummyGoodsData(string? text)
    {
        var parts = (text ?? "").Split(',');
        if (parts.Length == 1 && int.TryParse(parts[0], out var id))
            return GetDummyGoodsDataOb(id, 0, 0, 0, 0, 0, 0, 0, 0, 0);
        if (parts.Length < 7)
            return null;
        var numbers = Array.ConvertAll(parts, SafeConvertToInt32);
        return GetDummyGoodsDataOb(numbers[0], numbers[3], numbers[4], numbers[6], numbers[5], numbers[2],
            (int)Math.Ceiling(SafeConvertToFloat(parts[1])), 0, 0, 0);
    }

    /// <summary>Creates an item that counts as worn, to show it on a model. Null if the item is unknown.</summary>
    public static GoodsData? GetFakeEquipGoodsData(int goodsID, int forgeLevel, int bagIndex)
    {
        if (GetDummyGoodsData(ConfigGoods.GetGoodsXmlNodeByID(goodsID), 0) is not { } goods)
        {
            OBDebug.LogError("不存在此物品:" + goodsID);
            return null;
        }
        goods.Using = 1;
        goods.Forge_level = forgeLevel;
        goods.BagIndex = bagIndex;
        return goods;
    }
}
