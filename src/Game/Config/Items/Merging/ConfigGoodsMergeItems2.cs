namespace Dawnmere.Game;

/// <summary>Crafting recipes with main and additional materials.</summary>
public sealed partial class ConfigGoodsMergeItems2 : ListTable<ConfigGoodsMergeItems2, GoodsMergeItems2VO>
{
    public static List<GoodsMergeItems2VO>? ListGoodsMergeItems2VOCfg => Instance.Rows;
}
