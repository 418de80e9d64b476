namespace ZaVidaRideva.GameEngine.Logic;

// Goods that nobody owns, made to be shown.
public static partial class Global
{
    /// <summary>Goods of a kind with so many stars.</summary>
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

    /// <summary>Equipment that a model wears.</summary>
    public static GoodsData? GetFakeEquipGoodsData(int goodsID, int forgeLevel, int bagIndex)
    {
        if (GetDummyGoodsData(ConfigGoods.GetGoodsXmlNodeByID(goodsID), 0) is not { } goods)
        {
            OBDebug.LogError("不存在此物品:" + goodsID);
            return null;
        }
        (goods.Using, goods.Forge_level, goods.BagIndex) = (1, forgeLevel, bagIndex);
        return goods;
    }
}
