namespace Dawnmere.Game;

/// <summary>An artifact for one occupation.</summary>
[Table("ShenQi/ShenQi_0", "ShenQi"), Table("ShenQi/ShenQi_1", "ShenQi"), Table("ShenQi/ShenQi_2", "ShenQi"),
    Table("ShenQi/ShenQi_3", "ShenQi")]
public sealed class ShenQiVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column, ForeignKey("Goods")] public int GLGoods; // item that defines the transformed character's look
    [Column, ForeignKey("SystemTasks")] public int TaskID;
    [Column] public string SkillUp = "";
    [Column] public string NeedGoods = "";
    [Column] public int MagicID;
    [Column] public string Position = "";
    [Column] public string Rotation = "";
    [Column] public int Scale;
    [Column] public string HotExtended = "";

    /// <summary>Skills of the transformed character.</summary>
    [Column(IsReadByRow = true), ForeignKey("Magics")] public string[] BianShenSkill = [""];

    protected override void Complete(XElement element) => BianShenSkill = element.GetAttributeStr("BianShenSkill").Split(',');
}

/// <summary>A transformation that an artifact grants.</summary>
[Table("ShenQi/BianShen", "BianShen")]
public sealed class BianShenVO : XmlRow
{
    [Column] public int ID;
    [Column] public int BianShenModel;
    [Column] public int ChiXuTime; // duration
    [Column] public int BianShenCD;
    [Column] public int MoveSpeed;
    [Column] public string HotExtended = "";
}
