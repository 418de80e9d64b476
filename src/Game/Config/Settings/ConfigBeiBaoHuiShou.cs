namespace Dawnmere.Game;

/// <summary>Item categories for recycling from the bag.</summary>
public sealed class ConfigBeiBaoHuiShou : ListTable<ConfigBeiBaoHuiShou, BeiBaoHuiShouVO>
{
    public List<BeiBaoHuiShouVO>? ListBeiBaoHuiShouVOCfg => Rows;

    public Dictionary<int, BeiBaoHuiShouVO> DictBeiBaoHuiShouVOCfg => RowsById;

    public BeiBaoHuiShouVO? GetBeiBaoHuiShouVODataById(int id) => Find(id);

    /// <summary>The categories that are unlocked for the player.</summary>
    public List<BeiBaoHuiShouVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
