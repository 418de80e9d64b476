namespace ZaVidaRideva.GameFramework.Logic;

// Icons, quality and stars of items.
public static partial class Super
{
    /// <summary>Quality by item id, for the items that were looked up so far.</summary>
    public static readonly Dictionary<int, int> GoodsQualityDict = [];

    /// <summary>Returns the name of the item's icon. An item without an icon of its own uses its id.</summary>
    public static string GetIconCode(GoodVO? row) => row == null ? "" : row.IconCode.Length > 0 ? row.IconCode : row.ID.ToString();

    public static string GetIconCode(GoodVO? row, int plus) =>
        row is { IconCode.Length: > 0 } ? (LibExt.SafeToInt32(row.IconCode, 0) + plus).ToString() : GetIconCode(row);

    public static string GetIconCode(int goodsID) => GetIconCode(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static int GetGoodsQuality(int goodsID) => GoodsQualityDict.TryGetValue(goodsID, out var quality)
        ? quality
        : GetGoodsQuality(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static int GetGoodsQuality(GoodVO? row) => row == null ? 0 : GoodsQualityDict[row.ID] = row.GoodsQuality;

    /// <summary>Returns the stars of equipment. For a preview, these are the stars that it would get.</summary>
    public static int GetEquipStar(GoodsData goods)
    {
        if (goods.Id > 0)
            return ConfigeEquipUpStar.CountStars(goods.ExcellenceList);
        return goods.ExcellenceInfo > 0 && ConfigeEquipUpStar.GetEquipStarRand(goods.ExcellenceInfo) is { MaxAttr: > 0 } odds
            ? odds.TuiJian.Count(static id => ConfigeEquipUpStar.GetExcellencePorpIDVO(id) is { Star: > 0 })
            : 0;
    }
}
