namespace Dawnmere.Game;

/// <summary>Filters for the items that a pet picks up, by category.</summary>
public sealed class ConfigCWShiQuShaiXuan : FilterTable<ConfigCWShiQuShaiXuan, CWShiQuShaiXuanVO>
{
    public List<CWShiQuShaiXuanVO>? ListCWShiQuShaiXuanVOCfg => Rows;

    public Dictionary<int, List<CWShiQuShaiXuanVO>> DictCWShiQuShaiXuanVOCfg => RowsByCategory;

    public List<CWShiQuShaiXuanVO>? GetCWShiQuShaiXuanVODataById(int PickUp) => FindCategory(PickUp);
}
