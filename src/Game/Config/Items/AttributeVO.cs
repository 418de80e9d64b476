namespace Dawnmere.Game;

/// <summary>An attribute of characters as the player reads it.</summary>
[Table("ExtProp", "ExtProp", Key = "ExtPropIndex")]
public sealed class AttributeVO : XmlRow
{
    [Column, Range(0, 200)] public int ExtPropIndex;
    [Column] public string ExtPropIndexChineseNames = "";
    [Column] public int ExtPropIndexPercents; // 1: shown as a percentage
    [Column] public int ExtPropIndexCanSee; // 1: listed among the visible attributes
}

/// <summary>What goods are worth when they are exchanged, for the scripts.</summary>
public sealed class GoodsZhiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int GoodsID;
    [Column] public int Tepy;
    [Column] public int ZhuanHuanZhi;
}

/// <summary>A short text about roles.</summary>
[Table("roleTips", "roleTips")]
public sealed class RoleTipsVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Namedes = "";
}
