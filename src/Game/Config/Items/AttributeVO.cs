namespace Dawnmere.Game;

/// <summary>A character attribute and its name for players.</summary>
[Table("ExtProp", "ExtProp", Key = "ExtPropIndex")]
public sealed class AttributeVO : XmlRow
{
    [Column, Range(0, 200)] public int ExtPropIndex;
    [Column] public string ExtPropIndexChineseNames = "";
    [Column] public int ExtPropIndexPercents; // 1: shown as a percentage
    [Column] public int ExtPropIndexCanSee; // 1: listed among the visible attributes
}

/// <summary>Exchange value of items, for scripts.</summary>
public sealed class GoodsZhiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int GoodsID;
    [Column] public int Tepy;
    [Column] public int ZhuanHuanZhi;
}

/// <summary>A short text about characters.</summary>
[Table("roleTips", "roleTips")]
public sealed class RoleTipsVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Namedes = "";
}
