namespace Dawnmere.Game;

/// <summary>Filters for recycling items during auto-fight, by category.</summary>
public sealed class ConfigZiDongHuiShouShaiXuan : FilterTable<ConfigZiDongHuiShouShaiXuan, ZiDongHuiShouShaiXuanVO>
{
    public List<ZiDongHuiShouShaiXuanVO>? ListZiDongHuiShouShaiXuanVOCfg => Rows;

    public Dictionary<int, List<ZiDongHuiShouShaiXuanVO>> DictZiDongHuiShouShaiXuanVOCfg => RowsByCategory;

    public List<ZiDongHuiShouShaiXuanVO>? GetZiDongHuiShouShaiXuanVODataById(int PickUp) => FindCategory(PickUp);
}
