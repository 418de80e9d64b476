namespace Dawnmere.Game;

/// <summary>A tab of the dungeon window.</summary>
[Table("FuBenTab", "Copy", Key = "TabID")]
public sealed class FuBenTabVO : XmlRow
{
    [Column] public int ID;
    [Column] public int TabID;
    [Column] public int FuBenType;
    [Column] public string Name = "";
    [Column] public string Preview = "";
    [Column] public string RewardExplain = "";
    [Column] public int FuBenShow;
    [Column("SystemOpen")] public int SystemOpenId;
    [Column] public int SaoDangLimit;
    [Column] public string MoreAward = "";
    [Column] public string HotExtended = "";
    [Column] public string MiaoShu = "";

    /// <summary>Names of the tab's dungeons, in order.</summary>
    [Column(IsReadByRow = true)] public List<string>? FuBenName;

    [Column("MainAwardShow", IsReadByRow = true)] public int MainAwardShowGood;
    public string? MainAwardShowDesc;
    [Column("NanDuZiYuan", IsReadByRow = true)] public List<string[]>? IconNanDuZiYuan;

    protected override void Complete(XElement element)
    {
        var names = element.GetAttributeStr("FuBenName").Split(',');
        if (names[0].Length > 0)
            FuBenName = [.. names.Where(static name => name.Length > 0)];
        if (element.GetAttributeStr("MainAwardShow").Split(',') is { Length: >= 2 } award)
            (MainAwardShowGood, MainAwardShowDesc) = (ConvertExt.SafeConvertToInt32(award[0]), award[1]);
        var icons = element.GetAttributeStr("NanDuZiYuan").Split('|');
        if (icons[0].Length > 0)
            IconNanDuZiYuan = [.. icons.Select(static icon => icon.Split(',')).Where(static icon => icon.Length >= 2)];
    }
}
