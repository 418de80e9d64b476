namespace Dawnmere.Game;

/// <summary>Equipment slots.</summary>
public sealed class ConfigEquipSlotInfo : ListTable<ConfigEquipSlotInfo, EquipSlotInfoVO>
{
    private const int Divine = 4;

    public List<EquipSlotInfoVO>? ListEquipSlotInfoVOCfg => Rows;

    public Dictionary<int, EquipSlotInfoVO> DictEquipSlotInfoVOCfg => RowsById;

    public EquipSlotInfoVO? GetEquipSlotInfoVODataById(int id) => Find(id);

    /// <summary>Slots for divine equipment, by position.</summary>
    public Dictionary<int, EquipSlotInfoVO> GodEquipSlotInfoDic => Table.GetDerived(static rows =>
        rows.Where(static row => row.Type == Divine).DistinctBy(static row => row.Pos).ToDictionary(static row => row.Pos));

    public List<EquipSlotInfoVO> GetEquipSlotInfoVOByType(int iType) => [.. RowsById.Values.Where(row => row.Type == iType)];

    public EquipSlotInfoVO? GetEquipSlotInfoVOByCategorie(int cat) => RowsById.Values.FirstOrDefault(row => Accepts(row, cat));

    public EquipSlotInfoVO? GetEquipSlotInfoVOByCategorie(int cat, int use) =>
        RowsById.Values.FirstOrDefault(row => Accepts(row, cat) && row.Type == use);

    public EquipSlotInfoVO? GetEquipSlotVOByGridIndex(int index) => RowsById.Values.FirstOrDefault(row => row.EquipGridIndex == index);

    /// <summary>Whether items of a category fit into the slot.</summary>
    public static bool Accepts(EquipSlotInfoVO row, int category) => row.CategorieMin <= category && category <= row.CategorieMax;
}
