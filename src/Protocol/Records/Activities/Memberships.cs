/*
 * Holds protobuf records for the monthly card, the daily use of VIP privileges and discount
 * offers. They are independent of each other and contain only data.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>State of the monthly card.</summary>
[ProtoContract]
public class YueKaData
{
    [ProtoMember(1)] public bool HasYueKa;
    [ProtoMember(2)] public int CurrDay;
    [ProtoMember(3)] public string AwardInfo = "";
    [ProtoMember(4)] public int RemainDay;
}

/// <summary>How often the player has used a VIP privilege today.</summary>
[ProtoContract]
public class VipDailyData
{
    [ProtoMember(1)] public int PriorityType;
    [ProtoMember(2)] public int DayID;
    [ProtoMember(3)] public int UsedTimes;
}

/// <summary>A random discount offer.</summary>
[ProtoContract]
public class QiYuTeHuiConfig
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public int ZhiGouID;
    [ProtoMember(4)] public int ChongZhiID;
    /// <summary>
    /// This list and the next stay null if the message has no items for them.
    /// </summary>
    [ProtoMember(5)] public List<GoodsData>? goodsDataOneList;
    [ProtoMember(6)] public List<GoodsData>? goodsDataTwoList;
    /// <summary>
    /// The initializer runs before the members are read, so an offer that arrives without a cost
    /// type or value keeps -1, not 0.
    /// </summary>
    [ProtoMember(7)] public int CostType = -1;
    [ProtoMember(8)] public int CostValue = -1;
    [ProtoMember(9)] public string? Text1;
    [ProtoMember(10)] public string? Text2;
    [ProtoMember(11)] public int EndSeconds;
    [ProtoMember(12)] public int IconBlink;
}
