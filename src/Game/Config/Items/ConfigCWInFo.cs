namespace Dawnmere.Game;

/// <summary>How pets follow, rest and pick up.</summary>
public sealed class ConfigCWInFo : ListTable<ConfigCWInFo, CWInFoVO>
{
    public List<CWInFoVO>? ListCWInFoVOCfg => Rows;

    public Dictionary<int, CWInFoVO> DictCWInFoVOCfg => RowsById;

    public CWInFoVO? GetCWInFoVODataById(int id) => Find(id);

    /// <summary>Cells within which a pet stays where it is.</summary>
    public int NearestRange => GetCWInFoVODataById(1)?.ChongWuGenSuiJuLi ?? -1;

    /// <summary>Cells beyond which it is put beside its owner.</summary>
    public int FarthestRange => GetCWInFoVODataById(1)?.LaHuiJuLi ?? -1;

    public int PickUpRange => GetCWInFoVODataById(1)?.ShiQuFanWei ?? -1;
}
