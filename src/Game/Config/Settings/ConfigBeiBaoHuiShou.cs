namespace Dawnmere.Game;

/// <summary>Categories of goods for recycling from the bag.</summary>
public sealed class ConfigBeiBaoHuiShou : ListTable<ConfigBeiBaoHuiShou, BeiBaoHuiShouVO>
{
    public List<BeiBaoHuiShouVO>? ListBeiBaoHuiShouVOCfg => Rows;

    public Dictionary<int, BeiBaoHuiShouVO> DictBeiBaoHuiShouVOCfg => RowsById;

    public BeiBaoHuiShouVO? GetBeiBaoHuiShouVODataById(int id) => Find(id);

    /// <summary>Those that the leader may see now.</summary>
    public List<BeiBaoHuiShouVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
