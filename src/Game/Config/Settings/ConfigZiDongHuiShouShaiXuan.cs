namespace Dawnmere.Game;

/// <summary>Filters for recycling during automatic play, by category.</summary>
public sealed class ConfigZiDongHuiShouShaiXuan : FilterTable<ConfigZiDongHuiShouShaiXuan, ZiDongHuiShouShaiXuanVO>
{
    public List<ZiDongHuiShouShaiXuanVO>? ListZiDongHuiShouShaiXuanVOCfg => Rows;

    public Dictionary<int, List<ZiDongHuiShouShaiXuanVO>> DictZiDongHuiShouShaiXuanVOCfg => RowsByCategory;

    public List<ZiDongHuiShouShaiXuanVO>? GetZiDongHuiShouShaiXuanVODataById(int PickUp) => FindCategory(PickUp);
}
