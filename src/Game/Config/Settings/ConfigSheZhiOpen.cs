namespace Dawnmere.Game;

/// <summary>The switches of the settings panel and how they stand at first.</summary>
public sealed class ConfigSheZhiOpen : ListTable<ConfigSheZhiOpen, SheZhiOpenVO>
{
    public List<SheZhiOpenVO>? ListSheZhiOpenVOCfg => Rows;

    public Dictionary<int, SheZhiOpenVO> DictSheZhiOpenVOCfg => RowsById;

    public SheZhiOpenVO? GetSheZhiOpenVODataById(int id) => Find(id);

    /// <summary>Whether a switch is on at first; one without a row is.</summary>
    public bool GetMoRenByID(int id) => !RowsById.TryGetValue(id, out var row) || row.MoRenZhuangTai is 0 or 1;
}
