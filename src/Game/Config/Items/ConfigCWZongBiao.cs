namespace Dawnmere.Game;

/// <summary>Types of pets, by code.</summary>
public sealed class ConfigCWZongBiao : ListTable<ConfigCWZongBiao, CWZongBiaoVO>
{
    public List<CWZongBiaoVO>? ListCWZongBiaoVOCfg => Rows;

    public Dictionary<int, CWZongBiaoVO> DictCWZongBiaoVOCfg => RowsById;

    public CWZongBiaoVO? GetCWZongBiaoVODataById(int id) => Find(id);
}
