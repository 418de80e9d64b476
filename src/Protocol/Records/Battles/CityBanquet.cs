/*
 * Carries the banquet's overall state and the two steps of taking food from a table as
 * protobuf-net messages. The begin and finish results share numbers 1 and 2 for the result and the
 * table, and the finish result adds the item as number 3.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>State of the city banquet.</summary>
[ProtoContract]
public class DuChengYanHuiActivityData
{
    [ProtoMember(1)] public int MessageType;
    [ProtoMember(2)] public int OpenStatu;
    [ProtoMember(3)] public int HuoDongType;
    [ProtoMember(4)] public List<TableNpcInfo>? NormalTableIDCounts;
    [ProtoMember(5)] public long LastAddTime;
    [ProtoMember(6)] public int AddCounts;
    [ProtoMember(7)] public int LastToastDay;
    [ProtoMember(8)] public int NormalToastCount;
    [ProtoMember(9)] public int LuxuryToastCount;
    [ProtoMember(10)] public long OpenTime;
    [ProtoMember(11)] public int LastFightDay;
    [ProtoMember(12)] public int LastOpenDay;
    [ProtoMember(13)] public int ToastTotalCount;
    [ProtoMember(14)] public int ChengZhuId;
    [ProtoMember(15)] public string? ChengZhuName;
}

/// <summary>Result of starting to take food from a banquet table.</summary>
[ProtoContract]
public class DuChengYanHuiCaiJiBeginData
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int TableNpcId;
}

/// <summary>The item taken from a banquet table.</summary>
[ProtoContract]
public class DuChengYanHuiCaiJiFinishData
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int TableNpcId;
    /// <summary>
    /// Stays null when the sender sets no item, because protobuf-net leaves out null members; check
    /// it before use.
    /// </summary>
    [ProtoMember(3)] public GoodsData? gd;
}
