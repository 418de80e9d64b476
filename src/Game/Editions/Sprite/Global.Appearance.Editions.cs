namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static void ParseFashionWingsGoodsDataInfo(WingData? wing, int goodsID, out GoodsData? goods, out string emptyName,
        int occupation)
    {
        goods = null;
        emptyName = "";
        if (wing is { Using: > 0 } && GetCategoriyByGoodsID(goodsID) == (int)ItemCategories.ShiZhuang_ChiBang)
            (goods, emptyName) = (new GoodsData { Id = wing.DbID, GoodsID = goodsID, Using = wing.Using }, BackBone);
    }

    public static NewFashionData? GetFashionDataByType(ItemCategories category) =>
        Data.roleData?.FashionDataList?.Find(fashion => fashion.Using == 1 && GetCategoriyByGoodsID(fashion.GoodsID) == (int)category);

    /// <summary>Returns a character's name with its server number.</summary>
    public static string GetRoleName(int serverID, string name) => StrExt.Format("s{0}.{1}", serverID, name);
}
