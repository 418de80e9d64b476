namespace Dawnmere.Game;

/// <summary>How damage numbers look, by damage type.</summary>
public sealed class ConfigDamageTypeInfo : ListTable<ConfigDamageTypeInfo, DamageTypeInfoVO>
{
    public List<DamageTypeInfoVO>? ListDamageTypeInfoVOCfg => Rows;

    public Dictionary<int, DamageTypeInfoVO> DictDamageTypeInfoVOCfg => RowsById;

    public DamageTypeInfoVO? GetDamageTypeInfoVODataById(int id) => Find(id);
}
