namespace Dawnmere.Game;

// Rows that scripts fill from tables of their own.

/// <summary>What the equipment of goddesses gives together.</summary>
public sealed class SWEquipAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int Needs;
    [Column("AttributesAwards")] public Dictionary<int, double> AttributesAwardDict = []; // attribute and value
    [Column] public int NextLevelID;
    [Column] public string Text = "";
}

/// <summary>The mark of an element.</summary>
public sealed class YuanSuBiaoShiVo : XmlRow
{
    [Column] public int ID;
    [Column] public string Tepy = "";
    [Column] public int QualityID;
}
