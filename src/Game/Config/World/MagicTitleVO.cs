namespace Dawnmere.Game;

/// <summary>A title for reaching a skill level.</summary>
[Table("JiNengTouXian", "JiNengTouXian")]
public sealed class MagicTitleVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Occupation;
    [Column] public int SkillLeve;
    [Column] public string TouXianPic = "";
    [Column] public string ShuXing = "";
    [Column] public int Notice;
    [Column] public string HotExtended = "";

    private string[]? _attributes;

    public string[] ShuXingArr => _attributes ??= ShuXing.Split('|');
}
