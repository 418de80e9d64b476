namespace Dawnmere.Game;

/// <summary>The recipes with main and further materials, by their materials and kinds.</summary>
public sealed class ConfigGoodsMergeItems2 : ListTable<ConfigGoodsMergeItems2, GoodsMergeItems2VO>
{
    private readonly Dictionary<int, Dictionary<int, List<GoodsMergeItems2VO>>> _byMaterial = [];
    private readonly Dictionary<GoodsMergeTypeVO, List<GoodsMergeItems2VO>> _byType = [];

    public static List<GoodsMergeItems2VO>? ListGoodsMergeItems2VOCfg => Instance.Rows;

    public static Dictionary<int, GoodsMergeItems2VO> DictGoodsMergeItems2VOCfg => Instance.RowsById;

    public GoodsMergeItems2VO? GetGoodsMergeItems2VODataById(int id) => id == -1 ? null : Find(id);

    /// <summary>By material and kind. The further materials count only where there are no basic ones.</summary>
    public Dictionary<int, Dictionary<int, List<GoodsMergeItems2VO>>> GoodsIDTypeDict
    {
        get
        {
            if (_byMaterial.Count == 0)
                foreach (var (type, recipes) in GetHeChengCheckTipDic())
                    foreach (var recipe in recipes)
                        foreach (var goods in (recipe.dicGoodsBasic.Count > 0 ? recipe.dicGoodsBasic : recipe.dicGoodsSub).Keys)
                        {
                            if (!_byMaterial.TryGetValue(goods, out var types))
                                _byMaterial[goods] = types = [];
                            types.ListOf(type.ID).Add(recipe);
                        }
            return _byMaterial;
        }
    }

    /// <summary>By kind; recipes of an unknown one are left out.</summary>
    public Dictionary<GoodsMergeTypeVO, List<GoodsMergeItems2VO>> GetHeChengCheckTipDic()
    {
        var types = ConfigHeCheng.GetGoodsMergeTypeVODic();
        if (_byType.Count == 0)
            foreach (var recipe in RowsById.Values)
                if (types.TryGetValue(recipe.MergeType, out var type))
                    _byType.ListOf(type).Add(recipe);
        return _byType;
    }

    public bool GetIsCaiLiao(int goodID) =>
        GetHeChengCheckTipDic().Values.Any(recipes => recipes.Exists(recipe => recipe.dicGoodsBasic.ContainsKey(goodID) || recipe.dicGoodsSub.ContainsKey(goodID)));

    public bool IsHeChengGoodsByType(int type, int goodID, out GoodsMergeTypeVO? typeVO, out List<GoodsMergeItems2VO>? list)
    {
        list = GoodsIDTypeDict.GetValueOrDefault(goodID)?.GetValueOrDefault(type);
        typeVO = list == null ? null : ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(type);
        return list != null;
    }
}
