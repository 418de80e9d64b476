using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Name parts for random character names.</summary>
[ProtoContract, Table("name", "Experience")]
public sealed class NameVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string xing = ""; // family names
    [ProtoMember(3)] public string nan = ""; // for men
    [ProtoMember(4)] public string nv = ""; // for women
    [ProtoMember(5)] public string fuhao = ""; // symbols between the names
    [ProtoMember(6)] public string nan2 = "";
    [ProtoMember(7)] public string nv2 = "";
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListNameVO : ProtBufList<NameVO>;
