namespace Dawnmere.Game;

/// <summary>Rarity levels of treasures.</summary>
public sealed class ConfigMiBaoXiYouDu : ListTable<ConfigMiBaoXiYouDu, MiBaoXiYouDuVO>
{
    public List<MiBaoXiYouDuVO>? ListMiBaoXiYouDuVOCfg => Rows;

    public Dictionary<int, MiBaoXiYouDuVO> DictMiBaoXiYouDuVOCfg => RowsById;

    public MiBaoXiYouDuVO? GetMiBaoXiYouDuVODataById(int id) => Find(id);
}
