using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The condition that shows a red notification dot.</summary>
[ProtoContract, Table("TiShiXiaoXi", "MessageText", Key = "IDX")]
public sealed class TiShiXiaoXiVO : XmlRow
{
    [ProtoMember(1)] public int IDX;
    [ProtoMember(2)] public int ID;
    [ProtoMember(3)] public int Type;
    [ProtoMember(4)] public int Fun;
    [ProtoMember(5)] public int NofityType;
    [ProtoMember(6)] public string Event = "";
    [ProtoMember(7)] public string Name = "";
    [ProtoMember(8)] public string UIID = "";
    [ProtoMember(9)] public int TipID;
    [ProtoMember(10)] public int KuaFuTiShi;
    [ProtoMember(11)] public string HotExtended = "";
}

public sealed class ListTiShiXiaoXiVO : ProtBufList<TiShiXiaoXiVO>;
