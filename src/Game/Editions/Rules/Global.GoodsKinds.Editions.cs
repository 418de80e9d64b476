namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetGoodsUsingModeByGoodsID(int goodsID) => ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.UsingMode ?? 0;

    public static bool IsItemCategoriesForJewel(GoodVO? row) => IsCategoryBetween(row, ItemCategories.Jewel_Min, ItemCategories.Jewel_Max);

    public static bool IsItemCategoriesForQiYuan(int categoriy) =>
        IsCategoryBetween(categoriy, ItemCategories.QiYuan_1, ItemCategories.QiYuan_3);
}
