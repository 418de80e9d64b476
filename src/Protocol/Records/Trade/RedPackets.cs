using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>An entry in the list of red envelopes.</summary>
[ProtoContract]
public class HongBaoItemData
{
    [ProtoMember(1)] public int hongBaoStatus;
    [ProtoMember(2)] public int hongBaoID;
    [ProtoMember(3)] public string? sender;
    [ProtoMember(4)] public long beginTime;
    [ProtoMember(5)] public long endTime;
    [ProtoMember(6)] public int diamondCount;
    [ProtoMember(7)] public int diamondSumCount;
    [ProtoMember(8)] public int type;
    [ProtoMember(9)] public int leftCount;
    [ProtoMember(10)] public int sumCount;
}

/// <summary>Details of a red envelope, with the share of each player.</summary>
[ProtoContract]
public class HongBaoDeatilsData
{
    [ProtoMember(1)] public int hongBaoStatus;
    [ProtoMember(2)] public int type;
    [ProtoMember(3)] public string? sender;
    [ProtoMember(4)] public long sendTime;
    [ProtoMember(5)] public string? message;
    [ProtoMember(6)] public int diamondNum;
    [ProtoMember(7)] public int sumDiamondNum;
    [ProtoMember(8)] public int leftCount;
    [ProtoMember(9)] public int sumCount;
    [ProtoMember(10)] public List<SingleHongBaoRankInfo>? infos;
    [ProtoMember(11)] public int hongBaoID;
    [ProtoMember(12)] public int hongBaoType;
}

/// <summary>A player's share of a red envelope.</summary>
[ProtoContract]
public class SingleHongBaoRankInfo
{
    [ProtoMember(1)] public string? roleName;
    [ProtoMember(2)] public int diamondNum;
    [ProtoMember(3)] public int zuiJia;
    [ProtoMember(4)] public long recvTime;
    [ProtoMember(5)] public int roleID;
}

/// <summary>The ranking of givers of red envelopes.</summary>
[ProtoContract]
public class HongBaoRankData
{
    [ProtoMember(1)] public int type;
    [ProtoMember(2)] public List<HongBaoRankItemData>? items;
    [ProtoMember(3)] public long flag;
}

/// <summary>An entry in the ranking of givers of red envelopes.</summary>
[ProtoContract]
public class HongBaoRankItemData
{
    [ProtoMember(1)] public int rankID;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public int daimondNum;
    [ProtoMember(4)] public int roleID;
}

/// <summary>Red envelopes that the client still has to show. Not serialized.</summary>
public class HongBaoTipData
{
    public int type { get; set; }
    public int hongBaoID { get; set; }
    public int num { get; set; }
}

/// <summary>Tells that a red envelope can be opened.</summary>
[ProtoContract]
public class ShowHongBaoData
{
    [ProtoMember(1)] public int type;
    [ProtoMember(2)] public int hongBaoID;
    [ProtoMember(3)] public string? sender;
    [ProtoMember(4)] public string? message;
    [ProtoMember(5)] public int yiLingNum;
    [ProtoMember(6)] public int SumHongBaoNum;
    [ProtoMember(7)] public int result;
    [ProtoMember(8)] public int tips;
}

/// <summary>Red envelopes that the player can open.</summary>
[ProtoContract]
public class MyHongBaoData
{
    [ProtoMember(1)] public int type;
    [ProtoMember(2)] public List<HongBaoItemData>? items;
    [ProtoMember(3)] public long flag;
}

/// <summary>Request to give a red envelope.</summary>
[ProtoContract]
public class FaHongBaoData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int type;
    [ProtoMember(3)] public int count;
    [ProtoMember(4)] public int diamondNum;
    [ProtoMember(5)] public string? message;
}
