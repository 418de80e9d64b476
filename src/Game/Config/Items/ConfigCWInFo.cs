namespace Dawnmere.Game;

/// <summary>How pets follow, rest and pick up.</summary>
public sealed class ConfigCWInFo : ListTable<ConfigCWInFo, CWInFoVO>
{
    public List<CWInFoVO>? ListCWInFoVOCfg => Rows;

    public Dictionary<int, CWInFoVO> DictCWInFoVOCfg => RowsById;

    public CWInFoVO? GetCWInFoVODataById(int id) => Find(id);

    /// <summary>Cells within which a pet stays where it is.</summary>
    public int NearestRange => Keep(ref mNearestRange, static row => row.ChongWuGenSuiJuLi);

    /// <summary>Cells beyond which it is put beside its owner.</summary>
    public int FarthestRange => Keep(ref mFarthestRange, static row => row.LaHuiJuLi);

    public int PickUpRange => Keep(ref mPickUpRange, static row => row.ShiQuFanWei);

    private int mNearestRange = -1, mFarthestRange = -1, mPickUpRange = -1;

    private int Keep(ref int range, Func<CWInFoVO, int> read) =>
        range != -1 || GetCWInFoVODataById(1) is not { } row ? range : range = read(row);

    protected override int IdOf(CWInFoVO row) => row.ID;
}
