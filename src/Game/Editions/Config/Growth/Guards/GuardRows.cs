namespace Dawnmere.Game;

/// <summary>A guard that fights beside the player.</summary>
[Table("GuardTap", "GuardTap"), Table("GuardTapIosVerify", "GuardTap")]
public sealed class GuardVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public int Quality; // selects the guard's rows in the other tables
    [Column] public string Mod = "";
    [Column] public string TeXiao = "";
    [Column] public string PeiTu = "";
    [Column] public string Goods_Icon = "";
    [Column, ForeignKey("Monsters")] public int MonsterID; // monster with the guard's initial attributes
    [Column] public float Scale;
    [Column("NeedGoods", IsReadByRow = true),
        ForeignKey("Goods", IsFirstOfEntry = true)]
    public int ClipID; // item that is a piece of the guard
    public int ClipCount;
    [Column, ForeignKey("Goods")] public string GuardProduct = ""; // item that grants the whole guard
    [Column, ForeignKey("Magics")] public int SP_ID;
    [Column, ForeignKey("Magics")] public int SO_ID;
    [Column, ForeignKey("Magics")] public int SG_ID;
    [Column(DefaultNumber = 0)] public int SP_Level;
    [Column(DefaultNumber = 0)] public int SO_Level;
    [Column(DefaultNumber = 0)] public int SG_Level;
    [Column(DefaultNumber = 0)] public int ZiZhi;
    [Column] public string JiHuoShuXing = "";
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeIntArray("NeedGoods", ',') is [var pieces, var count])
            (ClipID, ClipCount) = (pieces, count);
    }
}

/// <summary>An upgrade level for guards of one quality.</summary>
[Table("GuardUp", "GuardUp", SortedColumns = "GuardQuality")]
public sealed class GuardUpVO : XmlRow
{
    [Column] public int ID;
    [Column] public int GuardQuality;
    [Column] public int Level;
    [Column] public int Star;
    [Column] public int NeedExp; // experience to the next level; 0 at the last one
    [Column] public int StarUpNeed1;
    [Column] public int StarUpNeed2;
    [Column] public string HotExtended = "";
}

/// <summary>A star for guards of one quality. The highest star has no cost for a next one.</summary>
[Table("GuardStar", "GuardStar")]
public sealed class GuardStarVO : XmlRow
{
    [Column] public int ID;
    [Column] public int GuardQuality;
    [Column] public int Star;
    [Column] public int StarUpNeed1; // required pieces
    [Column] public int StarUpNeed2; // required money
    [Column] public int NeedLevel;
    [Column] public float UpRate;
    [Column] public string HotExtended = "";
}

/// <summary>Cost of a skill point for guards of one quality.</summary>
[Table("GuardSkillValue", "GuardSkillValue")]
public sealed class GuardSkillValueVO : XmlRow
{
    [Column] public int ID;
    [Column] public int GuardQuality;
    [Column] public int SkillPoint;
    [Column] public int NeedValue;
    [Column] public int NeedJinBi;
    [Column] public string HotExtended = "";
}
