namespace Dawnmere.Game;

/// <summary>Filters for recycling items from the bag, by category.</summary>
public sealed class ConfigBeiBaoHuiShouShaiXuan : FilterTable<ConfigBeiBaoHuiShouShaiXuan, BeiBaoHuiShouShaiXuanVO>
{
    public List<BeiBaoHuiShouShaiXuanVO>? ListBeiBaoHuiShouShaiXuanVOCfg => Rows;

    public Dictionary<int, List<BeiBaoHuiShouShaiXuanVO>> DictBeiBaoHuiShouShaiXuanVOCfg => RowsByCategory;

    public List<BeiBaoHuiShouShaiXuanVO>? GetBeiBaoHuiShouShaiXuanVODataById(int PickUp) => FindCategory(PickUp);
}
