/*
 * Indexes merge recipes in two stages: GetHeChengCheckTipDic groups the rows by type, and
 * GoodsIDTypeDict regroups the result by material and then by type ID. The two queries at the end
 * answer from these indexes, so a recipe whose type ConfigHeCheng does not list is invisible to
 * them.
 */
namespace Dawnmere.Game;

// Recipes by material and type.
public sealed partial class ConfigGoodsMergeItems2
{
    public static Dictionary<int, GoodsMergeItems2VO> DictGoodsMergeItems2VOCfg => Instance.RowsById;

    public GoodsMergeItems2VO? GetGoodsMergeItems2VODataById(int id) => id == -1 ? null : Find(id);

    /// <summary>Recipes by material and type. Additional materials count only if a recipe has no basic ones.</summary>
    public Dictionary<int, Dictionary<int, List<GoodsMergeItems2VO>>> GoodsIDTypeDict => Table.GetDerived(static _ =>
        Instance.GetHeChengCheckTipDic().SelectMany(static kind => kind.Value, static (kind, recipe) => (Type: kind.Key.ID, Recipe: recipe))
            .SelectMany(static entry => (entry.Recipe.dicGoodsBasic.Count > 0 ? entry.Recipe.dicGoodsBasic : entry.Recipe.dicGoodsSub).Keys,
                static (entry, goods) => (Goods: goods, entry.Type, entry.Recipe))
            .GroupBy(static use => use.Goods).ToDictionary(static uses => uses.Key,
                static uses => uses.GroupBy(static use => use.Type, static use => use.Recipe)
                    .ToDictionary(static type => type.Key, static type => type.ToList())));

    /// <summary>Recipes by type. Recipes of an unknown type are left out.</summary>
    public Dictionary<GoodsMergeTypeVO, List<GoodsMergeItems2VO>> GetHeChengCheckTipDic() => Table.GetDerived(static rows =>
    {
        var types = ConfigHeCheng.GetGoodsMergeTypeVODic();
        // The filter has to come before the grouping, because types[...] throws for a missing key.
        return rows.Where(recipe => types.ContainsKey(recipe.MergeType)).GroupBy(recipe => types[recipe.MergeType])
            .ToDictionary(static kind => kind.Key, static kind => kind.ToList());
    });

    /// <summary>
    /// Checks both kinds of material. An additional material of a recipe that also has basic ones
    /// counts here, although that recipe is not listed under it in GoodsIDTypeDict.
    /// </summary>
    public bool GetIsCaiLiao(int goodID) =>
        GetHeChengCheckTipDic().Values
            .Any(recipes => recipes.Exists(recipe => recipe.dicGoodsBasic.ContainsKey(goodID) || recipe.dicGoodsSub.ContainsKey(goodID)));

    public bool IsHeChengGoodsByType(int type, int goodID, out GoodsMergeTypeVO? typeVO, out List<GoodsMergeItems2VO>? list)
    {
        // Either lookup can miss: the item is in no recipe, or in none of this type. Then both
        // outputs are null and the result is false.
        list = GoodsIDTypeDict.GetValueOrDefault(goodID)?.GetValueOrDefault(type);
        typeVO = list == null ? null : ConfigHeCheng.GetGoodsMergeTypeVODic().GetValueOrDefault(type);
        return list != null;
    }
}
