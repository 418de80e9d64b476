using ProtoBuf;

namespace Server.Data;

/// <summary>A task that the secretary can do for the player, with its price.</summary>
[ProtoContract]
public class TieShenMiShuData
{
    [ProtoMember(1)] public int id;
    [ProtoMember(2)] public int type;
    [ProtoMember(3)] public int lastTimes;
    [ProtoMember(4)] public Dictionary<int, int>? costMoney;
    [ProtoMember(5)] public Dictionary<int, int>? costGoods;
}

/// <summary>All tasks that the secretary can do.</summary>
[ProtoContract]
public class TieShenMiShuRefreshData
{
    [ProtoMember(1)] public List<TieShenMiShuData>? dataList;
    [ProtoMember(2)] public int errorcode;
}

/// <summary>Request to let the secretary do tasks.</summary>
[ProtoContract]
public class TieShenMiShuSendData
{
    [ProtoMember(1)] public int roleId;
    [ProtoMember(2)] public List<int>? functions;
}
