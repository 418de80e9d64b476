namespace Dawnmere.Game;

/// <summary>The symbol of an element, for scripts.</summary>
public sealed class YuanSuBiaoShiVo : XmlRow
{
    [Column] public int ID;
    [Column] public string Tepy = "";
    [Column] public int QualityID;
}
