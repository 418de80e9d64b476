namespace Dawnmere.Game;

/// <summary>The mark of an element, for the scripts.</summary>
public sealed class YuanSuBiaoShiVo : XmlRow
{
    [Column] public int ID;
    [Column] public string Tepy = "";
    [Column] public int QualityID;
}
