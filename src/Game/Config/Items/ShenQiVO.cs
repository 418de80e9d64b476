namespace Dawnmere.Game;

/// <summary>An artifact, as one occupation uses it.</summary>
public sealed class ShenQiVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public int GLGoods; // goods that the transformed role looks like
    [Column] public int TaskID;
    [Column] public string SkillUp = "";
    [Column] public string NeedGoods = "";
    [Column] public int MagicID;
    [Column] public string Position = "";
    [Column] public string Rotation = "";
    [Column] public int Scale;
    [Column] public string HotExtended = "";

    /// <summary>The skills of the transformed role.</summary>
    public string[] BianShenSkill = [""];

    protected override void Complete(XElement element) => BianShenSkill = element.GetAttributeStr("BianShenSkill").Split(',');
}

/// <summary>A transformation by an artifact.</summary>
public sealed class BianShenVO : XmlRow
{
    [Column] public int ID;
    [Column] public int BianShenModel;
    [Column] public int ChiXuTime; // how long it lasts
    [Column] public int BianShenCD;
    [Column] public int MoveSpeed;
    [Column] public string HotExtended = "";
}
