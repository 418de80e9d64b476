namespace Dawnmere.Game;

/// <summary>Fashion items and titles, and which of them a character wears.</summary>
public static class ConfigShiZhuang
{
    private const int FirstTitleType = 101, SecondTitleType = 102;

    private static readonly Table<ShiZhuangVO> Fashions = new();
    private static readonly Table<ShiZhuangTypeVO> Kinds = new();
    private static readonly Table<ShiZhuangUpVO> Upgrades = new();

    public static Dictionary<int, ShiZhuangVO> ShiZhuangDataDic => Fashions.ByKey;

    public static Dictionary<int, ShiZhuangTypeVO> ShiZhuangTypeDataDic => Kinds.ByKey;

    public static Dictionary<int, ShiZhuangUpVO> ShiZhuangUpDataDic => Upgrades.ByKey;

    public static Dictionary<int, ShiZhuangVO> getShiZhuangDataDic() => Fashions.ByKey;

    public static Dictionary<int, ShiZhuangTypeVO> getShiZhuangTypeDataDic() => Kinds.ByKey;

    public static Dictionary<int, ShiZhuangUpVO> getShiZhuangUpDic() => Upgrades.ByKey;

    public static ShiZhuangVO? GetFshionVOByID(int id) => Fashions.Find(id);

    /// <summary>Returns how windows show the fashion item's model, or -1 for an unknown ID.</summary>
    public static int GetFashionModTypeByFashionId(int id) =>
        GetFshionVOByID(id) is { } row && Kinds.Find(row.TypeID) is { } kind ? kind.ShowMod : -1;

    public static ShiZhuangUpVO? getShiZhuangUpVOByUpIDAndLevel(int upID, int level) =>
        Upgrades.ByKey.Values.FirstOrDefault(row => row.UpID == upID && row.Level == level);

    public static ShiZhuangVO? GetFshionVOByUpID(int upID) => Fashions.ByKey.Values.FirstOrDefault(row => row.UpID == upID);

    /// <summary>Returns the fashion item that these goods upgrade, or null.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsID(int goodsID) =>
        Upgrades.ByKey.Values.FirstOrDefault(row => row.UpID >= 1 && row.NeedGoodsNum.ContainsKey(goodsID)) is { } up
            ? GetFshionVOByID(up.UpID)
            : null;

    /// <summary>Returns the fashion item that the player receives from these goods, or null.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsIDForLeader(int goodsID) =>
        Fashions.ByKey.Values.FirstOrDefault(row => row.HaveGoodsId(goodsID)) is { ID: >= 1 } found ? found : null;

    public static NewFashionData? getFashionDataById(int id, List<NewFashionData>? fashions = null) =>
        (fashions ?? Global.Data.roleData?.FashionDataList)?.Find(fashion => fashion.FashionID == id);

    /// <summary>Returns the fashion item of a category that the player wears, or null.</summary>
    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category) =>
        Global.Data.roleData is { FashionDataList: { } worn } role
        ? GetUsingShiZhuangVOByFashionDataList(category, worn, role.RoleSex, ViceOccUtils.GetRoleOcc())
        : null;

    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category, List<NewFashionData> fashions, int sex,
        int occupation) =>
        FindWorn(category, fashions.Where(static fashion => fashion.Using > 0)
            .Select(static fashion => fashion.FashionID), sex, occupation);

    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category, List<int> worn, int sex, int occupation) =>
        FindWorn(category, worn, sex, occupation);

    /// <summary>Returns the title that another player wears, or null.</summary>
    public static ShiZhuangVO? GetOtherRoleChengHao(List<int> worn)
    {
        var fashions = worn.Select(GetFshionVOByID).OfType<ShiZhuangVO>().ToList();
        return fashions.Find(static row => row.TypeID == FirstTitleType) ?? fashions.Find(static row => row.TypeID == SecondTitleType);
    }

    private static ShiZhuangVO? FindWorn(ItemCategories category, IEnumerable<int> worn, int sex, int occupation) =>
        worn.Select(GetFshionVOByID).FirstOrDefault(row =>
            row != null && ConfigGoods.GetGoodsXmlNodeByID(row.GetGoodsId(sex, occupation))?.Categoriy == (int)category);
}
