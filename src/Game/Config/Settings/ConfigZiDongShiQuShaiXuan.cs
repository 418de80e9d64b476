namespace Dawnmere.Game;

/// <summary>Filters for automatic pick-up, by category.</summary>
public sealed class ConfigZiDongShiQuShaiXuan : FilterTable<ConfigZiDongShiQuShaiXuan, ZiDongShiQuShaiXuanVO>
{
    public List<ZiDongShiQuShaiXuanVO>? ListZiDongShiQuShaiXuanVOCfg => Rows;

    public Dictionary<int, List<ZiDongShiQuShaiXuanVO>> DictZiDongShiQuShaiXuanVOCfg => RowsByCategory;

    public List<ZiDongShiQuShaiXuanVO>? GetZiDongShiQuShaiXuanVODataById(int PickUp) => FindCategory(PickUp);
}
