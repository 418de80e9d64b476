/*
 * Finds the icon name of an equipment set by item: the table is keyed by GoodsID, so the id that
 * both lookups take is an item's ID and not the row's own ID.
 */
namespace Dawnmere.Game;

/// <summary>Icon of an equipment set, by item.</summary>
[Table("MainEquipIcon", "MainEquipSuit", Key = "GoodsID")]
public sealed class MainEquipIconVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public string Icon = "";
    [Column] public string HotExtended = "";
}

public sealed class ListMainEquipIconVO : ProtBufList<MainEquipIconVO>;

/// <summary>Icons of equipment sets.</summary>
public sealed class ConfigMainEquipIcon : ListTable<ConfigMainEquipIcon, MainEquipIconVO>
{
    public MainEquipIconVO? GetMainEquipIconVODataById(int id) => RowsById.GetValueOrDefault(id);

    public string? GetEquipSuitIconName(int id) => GetMainEquipIconVODataById(id)?.Icon;
}
