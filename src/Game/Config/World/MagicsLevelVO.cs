using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>One level of a skill family, and the cost of learning it.</summary>
[ProtoContract, Table("MagicsLevel", "MagicsLevel", Key = "SkillID")]
public sealed class MagicsLevelVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int ToOcuupation; // occupation bits 1, 2, 4
    [ProtoMember(3)] public int SkillType; // family
    [ProtoMember(4)] public string SkillName = "";
    [ProtoMember(5)] public int SkillStar;
    [ProtoMember(6)] public int Level;
    [ProtoMember(7), ForeignKey("Magics")] public int SkillID; // the skill of this level
    [ProtoMember(8), Tuple("rebirths,level")] public string XinFaLevel = ""; // "rebirths,level" needed
    [ProtoMember(9)] public int ShuLianDu;
    [ProtoMember(10), Range(0)] public int NeedJinBi;
    [ProtoMember(11), Column("QianghuaJiHuo")] public string QianghuaJiHuo1 = "";
    [ProtoMember(12)] public int JiNengOpen; // unlocking group
    [ProtoMember(13)] public int SSGoods; // essence item; the same for all levels of one chain
    [ProtoMember(14)] public string HotExtended = "";
    [ProtoMember(15)] public string SSGoodsStar = "";

    /// <summary>Required level. Each rebirth counts as 10,000 levels.</summary>
    public int NeedRoleLevel;

    public string[] QianghuaJiHuo = [];

    protected internal override void Complete()
    {
        var parts = XinFaLevel.Split(',');
        NeedRoleLevel = ConvertExt.SafeConvertToInt32(parts[0]) * 10000 + ConvertExt.SafeConvertToInt32(parts.ElementAtOrDefault(1) ?? "");
        QianghuaJiHuo = QianghuaJiHuo1.Split('|');
    }
}

public sealed class ListMagicsLevelVO : ProtBufList<MagicsLevelVO>;
