namespace Dawnmere.Game;

/// <summary>Fashions and titles, and who wears which.</summary>
public static class ConfigShiZhuang
{
    private const int FirstTitle = 101, SecondTitle = 102;

    public static readonly Dictionary<int, ShiZhuangVO> ShiZhuangDataDic = [];
    public static readonly Dictionary<int, ShiZhuangTypeVO> ShiZhuangTypeDataDic = [];
    public static readonly Dictionary<int, ShiZhuangUpVO> ShiZhuangUpDataDic = [];

    public static void PreCacheBaoDianNodes()
    {
        Load(ShiZhuangDataDic, "ShiZhuang", static row => ShiZhuangDataDic[row.ID] = row);
        Load(ShiZhuangTypeDataDic, "ShiZhuangType", static row => AddOnce(ShiZhuangTypeDataDic, row.ID, row, "ShiZhuangType"));
        Load(ShiZhuangUpDataDic, "ShiZhuangUp", static row => AddOnce(ShiZhuangUpDataDic, row.ID, row, "ShiZhuangUp"));
    }

    public static void InitData()
    {
        if (ShiZhuangDataDic.Count == 0 || ShiZhuangTypeDataDic.Count == 0 || ShiZhuangUpDataDic.Count == 0)
            PreCacheBaoDianNodes();
    }

    public static Dictionary<int, ShiZhuangVO> getShiZhuangDataDic() => Loaded(ShiZhuangDataDic);

    public static Dictionary<int, ShiZhuangTypeVO> getShiZhuangTypeDataDic() => Loaded(ShiZhuangTypeDataDic);

    public static Dictionary<int, ShiZhuangUpVO> getShiZhuangUpDic() => Loaded(ShiZhuangUpDataDic);

    public static ShiZhuangVO? GetFshionVOByID(int id) => Loaded(ShiZhuangDataDic).GetValueOrDefault(id);

    /// <summary>How panels show the model of a fashion, -1 for an unknown one.</summary>
    public static int GetFashionModTypeByFashionId(int id) =>
        GetFshionVOByID(id) is { } row && ShiZhuangTypeDataDic.TryGetValue(row.TypeID, out var type) ? type.ShowMod : -1;

    public static ShiZhuangUpVO? getShiZhuangUpVOByUpIDAndLevel(int upID, int level) =>
        Loaded(ShiZhuangUpDataDic).Values.FirstOrDefault(row => row.UpID == upID && row.Level == level);

    public static ShiZhuangVO? GetFshionVOByUpID(int upID) => Loaded(ShiZhuangDataDic).Values.FirstOrDefault(row => row.UpID == upID);

    /// <summary>The fashion that the goods upgrade.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsID(int goodsID) =>
        Loaded(ShiZhuangUpDataDic).Values.FirstOrDefault(row => row.UpID >= 1 && row.NeedGoodsNum.ContainsKey(goodsID)) is { } up
            ? GetFshionVOByID(up.UpID)
            : null;

    /// <summary>The fashion that the goods are.</summary>
    public static ShiZhuangVO? GetShiZhuangVOByGoodsIDForLeader(int goodsID) =>
        ShiZhuangDataDic.Values.FirstOrDefault(row => row.HaveGoodsId(goodsID)) is { ID: >= 1 } found ? found : null;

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

    private static Dictionary<int, T> Loaded<T>(Dictionary<int, T> rows)
    {
        InitData();
        return rows;
    }

    private static void Load<T>(Dictionary<int, T> rows, string file, Action<T> store) where T : XmlRow, new() =>
        XmlTable.Load($"Config/{file}.xml", Consts.GAME_RES_NAME, (text, xmlName, resName) =>
        {
            rows.Clear();
            XmlTable.Fill(text, "ShiZhuang", xmlName, resName, store);
        });

    private static void AddOnce<T>(Dictionary<int, T> rows, int id, T row, string file)
    {
        if (!rows.TryAdd(id, row))
            OBDebug.LogError(file + ".xml存在相同的ID:" + id);
    }
}
