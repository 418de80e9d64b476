namespace Dawnmere.Game;

/// <summary>Fashions and titles, and who wears which.</summary>
public static class ConfigShiZhuang
{
    private const int FirstTitle = 101, SecondTitle = 102;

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

    /// <summary>How panels show the model of a fashion, -1 for an unknown one.</summary>
    public static int GetFashionModTypeByFashionId(int id) =>
        GetFshionVOByID(id) is { } row && Kinds.Find(row.TypeID) is { } kind ? kind.ShowMod : -1;

    public static ShiZhuangUpVO? getShiZhuangUpVOByUpIDAndLevel(int upID, int level) =>
        Upgrades.ByKey.Values.FirstOrDefault(row => row.UpID == upID && row.Level == level);

    public static ShiZhuangVO? GetFshionVOByUpID(int upID) => Fashions.ByKey.Values.FirstOrDefault(row => row.UpID == upID);

    /// <summary>The fashion that the goods upgrade.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsID(int goodsID) =>
        Upgrades.ByKey.Values.FirstOrDefault(row => row.UpID >= 1 && row.NeedGoodsNum.ContainsKey(goodsID)) is { } up
            ? GetFshionVOByID(up.UpID)
            : null;

    /// <summary>The fashion that the goods are.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsIDForLeader(int goodsID) =>
        Fashions.ByKey.Values.FirstOrDefault(row => row.HaveGoodsId(goodsID)) is { ID: >= 1 } found ? found : null;

    public static NewFashionData? getFashionDataById(int id, List<NewFashionData>? fashions = null) =>
        (fashions ?? Global.Data.roleData?.FashionDataList)?.Find(fashion => fashion.FashionID == id);

    /// <summary>The fashion of a category that the leader wears.</summary>
    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category) => Global.Data.roleData is { FashionDataList: { } worn } role
        ? GetUsingShiZhuangVOByFashionDataList(category, worn, role.RoleSex, ViceOccUtils.GetRoleOcc())
        : null;

    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category, List<NewFashionData> fashions, int sex, int occupation) =>
        FindWorn(category, fashions.Where(static fashion => fashion.Using > 0).Select(static fashion => fashion.FashionID), sex, occupation);

    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category, List<int> worn, int sex, int occupation) =>
        FindWorn(category, worn, sex, occupation);

    /// <summary>The title of another role.</summary>
    public static ShiZhuangVO? GetOtherRoleChengHao(List<int> worn)
    {
        var fashions = worn.Select(GetFshionVOByID).OfType<ShiZhuangVO>().ToList();
        return fashions.Find(static row => row.TypeID == FirstTitle) ?? fashions.Find(static row => row.TypeID == SecondTitle);
    }

    private static ShiZhuangVO? FindWorn(ItemCategories category, IEnumerable<int> worn, int sex, int occupation) =>
        worn.Select(GetFshionVOByID).FirstOrDefault(row =>
            row != null && ConfigGoods.GetGoodsXmlNodeByID(row.GetGoodsId(sex, occupation))?.Categoriy == (int)category);
}
