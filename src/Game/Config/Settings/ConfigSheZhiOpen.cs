namespace Dawnmere.Game;

/// <summary>Options of the settings window and their defaults.</summary>
public sealed class ConfigSheZhiOpen : ListTable<ConfigSheZhiOpen, SheZhiOpenVO>
{
    public List<SheZhiOpenVO>? ListSheZhiOpenVOCfg => Rows;

    public Dictionary<int, SheZhiOpenVO> DictSheZhiOpenVOCfg => RowsById;

    public SheZhiOpenVO? GetSheZhiOpenVODataById(int id) => Find(id);

    /// <summary>Whether an option is on by default. Also true for options without a row.</summary>
    public bool GetMoRenByID(int id) => !RowsById.TryGetValue(id, out var row) || row.MoRenZhuangTai is 0 or 1;
}
