using ProtoBuf;

namespace Server.Data;

/// <summary>Result of a treasure event.</summary>
[ProtoContract]
public class EndTreasureResult
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int eventID;
    [ProtoMember(3)] public int fuBenID;
    [ProtoMember(4)] public int isZuDui;
    [ProtoMember(5)] public List<GoodsData>? goodsDataList;
}

/// <summary>The player's progress in the deep sea exploration.</summary>
[ProtoContract]
public class DeepSeaExplorationData
{
    [ProtoMember(1)] public int Layer;
    [ProtoMember(2)] public int Position;
    [ProtoMember(3)] public int FreeDiceCount;
    [ProtoMember(4)] public int DayCoin;
    [ProtoMember(5)] public int GiveCoin;
    [ProtoMember(6)] public List<int>? EventPosList;
    [ProtoMember(7)] public int LeftStep;
    [ProtoMember(8)] public int ArdelDiceBuyCount;
    [ProtoMember(9)] public int EventID;
}

/// <summary>An event on a field of the deep sea.</summary>
[ProtoContract]
public class DeepSeaExplorationEventData
{
    [ProtoMember(1)] public int EventType;
    [ProtoMember(2)] public string? EventValue;
    [ProtoMember(3)] public List<GoodsData>? GoodsDataList;
}

/// <summary>The player's new field in the deep sea after a throw of the dice.</summary>
[ProtoContract]
public class DeepSeaExplorationWalkData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int CurrLayer;
    [ProtoMember(3)] public int CurrPosition;
    [ProtoMember(4)] public DeepSeaExplorationEventData? EventData;
}
