namespace ZaVidaRideva.GameEngine.Logic;

// Stars of items: from their quality, and from their extra attributes.
public static partial class Global
{
    private const int RedInfusedStars = 6;
    private const int StarTextId = 201032;

    public static int GetGoodsStarNumByGoodsData(GoodsData goods) =>
        GetGoodsStarNumByGoodsData(goods, ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID));

    /// <summary>Returns the item's quality as stars. Items with a red infusion always have six.</summary>
    public static int GetGoodsStarNumByGoodsData(GoodsData goods, GoodVO? row) =>
        row == null ? 0 : goods.ZhuHongAttrList != null ? RedInfusedStars : row.GoodsQuality;

    /// <summary>Returns a prefix for the item's name, such as "3-star ", or "".</summary>
    public static string GetStarLevel(GoodsData goodsData)
    {
        var row = ConfigGoods.GetGoodsXmlNodeByID(goodsData.GoodsID);
        var stars = row?.Categoriy is >= 0 and <= 23 or >= 40 and <= 45 ? GetGoodsPropStarCountByGoodsData(goodsData)
            : IsItemCategoriesForJingYuan(row, goodsData) ? Super.GetEquipStar(goodsData) : 0;
        return stars > 0 ? stars + LangVO.GetContent(StarTextId) : "";
    }

    public static int GetGoodsPropStarCountByGoodsData(GoodsData goodsData, GoodVO? goodVO) => GetGoodsPropStarCountByGoodsData(goodsData);

    /// <summary>Returns how many extra attributes count as stars. Items that were not appraised have none. A preview shows the stars that
    /// the item would get.</summary>
    public static int GetGoodsPropStarCountByGoodsData(GoodsData goodsData) =>
        goodsData.Id < 1 ? Super.GetEquipStar(goodsData)
        : goodsData.WhetherJianDing == 1 ? GetGoodsPropCountByGoodsData(goodsData.ExcellenceList)
        : 0;

    public static int GetGoodsPropCountByGoodsData(List<ExAttrData>? ExcellenceList) => ConfigeEquipUpStar.CountStars(ExcellenceList);
}
