namespace Dawnmere.Game;

/// <summary>What a mount's equipment gives together, for the scripts.</summary>
public sealed class ZQEquipAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int Needs;
    [Column("AttributesAwards")] public Dictionary<int, double> AttributesAwardDict = []; // attribute and value
    [Column] public int NextLevelID;
    [Column] public string Text = "";
}
