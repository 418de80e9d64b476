namespace Dawnmere.Game;

/// <summary>Item categories for recycling during auto-fight.</summary>
public sealed class ConfigZiDongHuiShou : ListTable<ConfigZiDongHuiShou, ZiDongHuiShouVO>
{
    public List<ZiDongHuiShouVO>? ListZiDongHuiShouVOCfg => Rows;

    public Dictionary<int, ZiDongHuiShouVO> DictZiDongHuiShouVOCfg => RowsById;

    public ZiDongHuiShouVO? GetZiDongHuiShouVODataById(int id) => Find(id);

    /// <summary>The categories that are unlocked for the player.</summary>
    public List<ZiDongHuiShouVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
