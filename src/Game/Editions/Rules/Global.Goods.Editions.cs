namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Returns all items of the player, including those in meridians, which count as worn.</summary>
    public static List<GoodsData> HotFix_GetGoodsDataAll()
    {
        var found = GetGoodsDataAll();
        foreach (var meridian in Data.roleData?.JMData?.jingMaiDic?.Values ?? Enumerable.Empty<JingMaiTabData>())
            foreach (var point in meridian.itemDic?.Values ?? Enumerable.Empty<JingMaiItemData>())
                foreach (var goods in point.posGoodsData?.Values ?? Enumerable.Empty<GoodsData>())
                    if (goods.Id > 0)
                    {
                        goods.Using = 1;
                        found.Add(goods);
                    }
        return found;
    }

    /// <summary>Returns the item with this database ID: from the list or, without one, from all items of the player.</summary>
    public static GoodsData? GetGoodsDataByDbID(long dbID, List<GoodsData>? list = null)
    {
        if (list != null || Data.roleData is not { } role)
            return GetGoodsDataByDbIDReal(dbID, list);
        return GetGoodsDataByDbIDReal(dbID, role.GoodsDataList) ?? GetGoodsDataByDbIDReal(dbID, role.GuardFragmentDataList) ??
            GetGoodsDataByDbIDReal(dbID, role.HorseDataList) ?? GetGoodsDataByDbIDReal(dbID, role.HeroEquipList) ??
            GetGoodsDataByDbIDReal(dbID, role.MingWenBagGoodsList);
    }

    public static GoodsData? GetGoodsDataByDbIDReal(long dbID, List<GoodsData>? list) => list?.Find(goods => goods?.Id == dbID);

    /// <summary>Returns the first item with this item ID.</summary>
    public static GoodsData? GetGoodsDataByGoodsID(long goodsID, List<GoodsData>? list = null)
    {
        if (list != null || Data.roleData is not { } role)
            return GetGoodsDataByGoodsIDReal(goodsID, list);
        return GetGoodsDataByGoodsIDReal(goodsID, role.GoodsDataList) ?? GetGoodsDataByGoodsIDReal(goodsID, role.GuardFragmentDataList);
    }

    public static GoodsData? GetGoodsDataByGoodsIDReal(long goodsID, List<GoodsData>? list) =>
        list?.Find(goods => goods?.GoodsID == goodsID);

    public static GoodsData? GetGoodsDataByID(int goodsID) =>
        GetGoodsDataByGoodsID(goodsID) ?? GetGoodsDataByGoodsIDReal(goodsID, Data.roleData?.HorseDataList);
}
