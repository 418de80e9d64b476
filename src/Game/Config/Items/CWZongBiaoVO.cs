using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A type of pet.</summary>
[ProtoContract, Table("ChongWu/CWZongBiao", "ChongWu", Key = "ChongWuID")]
public sealed class CWZongBiaoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int ChongWuID;
    [ProtoMember(3)] public string Name = "";
    [ProtoMember(4)] public int Type;
    [ProtoMember(5)] public string MoXing = "";
    [ProtoMember(6)] public int JiPinID;
    [ProtoMember(7)] public int JiNeng;
    [ProtoMember(8)] public int DengJie;
    [ProtoMember(9)] public int RongHeType;
    [ProtoMember(10)] public string NeedGoods = "";
    [ProtoMember(11)] public string Money = "";
    [ProtoMember(12)] public int NewChongWu;
    [ProtoMember(13)] public string HotExtended = "";
}

public sealed class ListCWZongBiaoVO : ProtBufList<CWZongBiaoVO>;
