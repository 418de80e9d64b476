using ProtoBuf;

namespace Server.Data;

/// <summary>State of a trade between two players.</summary>
[ProtoContract]
public class ExchangeData
{
    [ProtoMember(1)] public int ExchangeID;
    [ProtoMember(2)] public int RequestRoleID;
    [ProtoMember(3)] public int AgreeRoleID;
    [ProtoMember(4)] public Dictionary<int, List<GoodsData>>? GoodsDict;
    [ProtoMember(5)] public Dictionary<int, int>? MoneyDict;
    [ProtoMember(6)] public Dictionary<int, int>? LockDict;
    [ProtoMember(7)] public Dictionary<int, int>? DoneDict;
    [ProtoMember(8)] public long AddDateTime;
    [ProtoMember(9)] public int Done;
    [ProtoMember(10)] public Dictionary<int, int>? YuanBaoDict;
}

/// <summary>A player's daily trade limit.</summary>
[ProtoContract]
public class F2FTradeDetail
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int TodayTradeCnt;
    [ProtoMember(3)] public int MaxGrid;
}

/// <summary>Start of a trade between two players.</summary>
[ProtoContract]
public class F2FTradeInfo
{
    [ProtoMember(1)] public int ErrCode;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public int OtherRoleID;
    [ProtoMember(4)] public int ExchangeType;
    [ProtoMember(5)] public Dictionary<int, F2FTradeDetail>? F2FTradeDetailDic;
}
