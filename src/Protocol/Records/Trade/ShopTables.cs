using ProtoBuf;

namespace Server.Data;

/// <summary>The tables of the exchange shop as XML.</summary>
[ProtoContract]
public class DuiHuanData
{
    [ProtoMember(1)] public string? DuiHuanItemsData;
    [ProtoMember(2)] public string? DuiHuanItemTypeData;
    [ProtoMember(3)] public int Version;
}

/// <summary>The tables of the raffle shop as XML.</summary>
[ProtoContract]
public class CloudBuyCfg
{
    [ProtoMember(1)] public int Version;
    [ProtoMember(2)] public string? CloudBuyXML;
    [ProtoMember(3)] public string? CloudBuyGoodsXML;
    [ProtoMember(4)] public int Flag;
}

/// <summary>The table of the server-wide group purchase as XML.</summary>
[ProtoContract]
public class QuanFuTuanGouPufData
{
    [ProtoMember(1)] public string? xmlData;
    [ProtoMember(2)] public int version;
    [ProtoMember(3)] public int chargeNum;
    [ProtoMember(4)] public int chargeZuanShi;
    [ProtoMember(5)] public string? awardFlag;
    [ProtoMember(6)] public int activityType;
}
