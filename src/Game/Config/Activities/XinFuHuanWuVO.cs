using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An outfit that players can rent on a new server.</summary>
[ProtoContract, Table("XinFuGift/XinFuHuanWu", "HuanWu")]
public sealed class XinFuHuanWuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public string ShuXing = "";
    [ProtoMember(4)] public string JiaGe = "";
    [ProtoMember(5)] public int ShiXiaoDay; // server age in days at which the outfit expires
    [ProtoMember(6)] public string MeiShuZi = "";
    [ProtoMember(7)] public string UIDongXiao = "";
    [ProtoMember(8)] public string UIDiZuO = "";
    [ProtoMember(9)] public string UIDiZuoDongXiao = "";
    [ProtoMember(10)] public int WaiXianDongXiao; // visual effect
    [ProtoMember(11)] public int BuffID; // buff that marks the rented outfit
    [ProtoMember(12)] public int GongGao;
    [ProtoMember(13)] public string HotExtended = "";
}

public sealed class ListXinFuHuanWuVO : ProtBufList<XinFuHuanWuVO>;
