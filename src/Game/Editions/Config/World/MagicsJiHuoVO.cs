using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A bonus that is activated by strengthening a skill.</summary>
[ProtoContract, Table("MagicsJiHuo", "MagicsJiHuo", Key = "SkillID")]
public sealed class MagicsJiHuoVO : XmlRow
{
    [ProtoMember(1)] public int SkillID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public string[] JiNengJiHuo = [];
    [ProtoMember(4)] public string HotExtended = "";
}

public sealed class ListMagicsJiHuoVO : ProtBufList<MagicsJiHuoVO>;
