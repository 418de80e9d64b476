namespace ZaVidaRideva.GameFramework.Logic;

// Icons, grades and stars of goods.
public static partial class Super
{
    /// <summary>The grades that were asked for, by goods.</summary>
    public static readonly Dictionary<int, int> GoodsQualityDict = [];

    /// <summary>The picture of goods; without one of its own it is named like the goods.</summary>
    public static string GetIconCode(GoodVO? row) => row == null ? "" : row.IconCode.Length > 0 ? row.IconCode : row.ID.ToString();

    public static string GetIconCode(GoodVO? row, int plus) =>
        row is { IconCode.Length: > 0 } ? (LibExt.SafeToInt32(row.IconCode, 0) + plus).ToString() : GetIconCode(row);

    public static string GetIconCode(int goodsID) => GetIconCode(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static int GetGoodsQuality(int goodsID) => GoodsQualityDict.TryGetValue(goodsID, out var quality)
        ? quality
        : GetGoodsQuality(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static int GetGoodsQuality(GoodVO? row) => row == null ? 0 : GoodsQualityDict[row.ID] = row.GoodsQuality;

    /// <summary>How many stars equipment has; for a preview, how many it would be given.</summary>
    public static int GetEquipStar(GoodsData goods)
    {
        if (goods.Id > 0)
            return ConfigeEquipUpStar.CountStars(goods.ExcellenceList);
        return goods.ExcellenceInfo > 0 && ConfigeEquipUpStar.GetEquipStarRand(goods.ExcellenceInfo) is { MaxAttr: > 0 } odds
            ? odds.TuiJian.Count(static id => ConfigeEquipUpStar.GetExcellencePorpIDVO(id) is { Star: > 0 })
            : 0;
    }
}
