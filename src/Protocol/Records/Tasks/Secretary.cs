using ProtoBuf;

namespace Server.Data;

/// <summary>One chore that the secretary can do, and its price.</summary>
[ProtoContract]
public class TieShenMiShuData
{
    [ProtoMember(1)] public int id;
    [ProtoMember(2)] public int type;
    [ProtoMember(3)] public int lastTimes;
    [ProtoMember(4)] public Dictionary<int, int>? costMoney;
    [ProtoMember(5)] public Dictionary<int, int>? costGoods;
}

/// <summary>The chores that are open.</summary>
[ProtoContract]
public class TieShenMiShuRefreshData
{
    [ProtoMember(1)] public List<TieShenMiShuData>? dataList;
    [ProtoMember(2)] public int errorcode;
}

/// <summary>Asks the secretary to do chores.</summary>
[ProtoContract]
public class TieShenMiShuSendData
{
    [ProtoMember(1)] public int roleId;
    [ProtoMember(2)] public List<int>? functions;
}
