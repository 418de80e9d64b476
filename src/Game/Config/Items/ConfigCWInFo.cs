namespace Dawnmere.Game;

/// <summary>Rules for how pets follow, rest and pick up items.</summary>
public sealed class ConfigCWInFo : ListTable<ConfigCWInFo, CWInFoVO>
{
    public List<CWInFoVO>? ListCWInFoVOCfg => Rows;

    public Dictionary<int, CWInFoVO> DictCWInFoVOCfg => RowsById;

    public CWInFoVO? GetCWInFoVODataById(int id) => Find(id);

    /// <summary>Distance to its owner, in cells, within which a pet does not move.</summary>
    public int NearestRange => GetCWInFoVODataById(1)?.ChongWuGenSuiJuLi ?? -1;

    /// <summary>Distance to its owner, in cells, beyond which a pet is teleported to him.</summary>
    public int FarthestRange => GetCWInFoVODataById(1)?.LaHuiJuLi ?? -1;

    public int PickUpRange => GetCWInFoVODataById(1)?.ShiQuFanWei ?? -1;
}
