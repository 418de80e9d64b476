namespace Dawnmere.Game;

/// <summary>Bonus for wearing several pieces of equipment. Used by the scripts.</summary>
public abstract class EquipAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int Needs;
    [Column("AttributesAwards")] public Dictionary<int, double> AttributesAwardDict = []; // attribute and value
    [Column] public int NextLevelID;
    [Column] public string Text = "";
}

/// <summary>A bonus for several pieces of mount equipment.</summary>
public sealed class ZQEquipAwardVo : EquipAwardVo;

/// <summary>A bonus for several pieces of goddess equipment.</summary>
public sealed class SWEquipAwardVo : EquipAwardVo;
