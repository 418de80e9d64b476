namespace Dawnmere.Game;

/// <summary>Categories of goods for recycling during automatic play.</summary>
public sealed class ConfigZiDongHuiShou : ListTable<ConfigZiDongHuiShou, ZiDongHuiShouVO>
{
    public List<ZiDongHuiShouVO>? ListZiDongHuiShouVOCfg => Rows;

    public Dictionary<int, ZiDongHuiShouVO> DictZiDongHuiShouVOCfg => RowsById;

    public ZiDongHuiShouVO? GetZiDongHuiShouVODataById(int id) => Find(id);

    /// <summary>Those that the leader may see now.</summary>
    public List<ZiDongHuiShouVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
