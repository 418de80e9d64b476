namespace Dawnmere.Game;

/// <summary>Bonuses for strengthened skills, by skill.</summary>
public sealed class ConfigMagicsJiHuo : ListTable<ConfigMagicsJiHuo, MagicsJiHuoVO>
{
    public List<MagicsJiHuoVO>? ListMagicsJiHuoVOCfg => Rows;

    public Dictionary<int, MagicsJiHuoVO> DictMagicsJiHuoVOCfg => RowsById;

    public MagicsJiHuoVO? GetMagicsJiHuoVODataById(int id) => Find(id);
}
