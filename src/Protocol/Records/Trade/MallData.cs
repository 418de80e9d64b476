using ProtoBuf;

namespace Server.Data;

/// <summary>The items in one tab of the mall.</summary>
[ProtoContract]
public partial class MallData
{
    [ProtoMember(1)] public int TabID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public List<MallItemData>? MallItemList;
    [ProtoMember(4)] public int RefreshSecs;
    [ProtoMember(5)] public int RefreshPrice;
    [ProtoMember(6)] public int RefreshTimes;
}

/// <summary>An item in the mall.</summary>
[ProtoContract]
public partial class MallItemData
{
    [ProtoMember(1)] public int MallID;
    [ProtoMember(2)] public string? goodsData;
    [ProtoMember(3)] public int MoneyType;
    [ProtoMember(4)] public int Price;
    [ProtoMember(5)] public double rebate;
    [ProtoMember(6)] public int GuildLevel;
    [ProtoMember(7)] public int BuyCount;
    [ProtoMember(8)] public int BuyLimit;
    [ProtoMember(9)] public int NeedVipLevel;
    [ProtoMember(12)] public long TimeLimit;
    [ProtoMember(13)] public int KaiQi;
    [ProtoMember(14)] public int Jiange;
    [ProtoMember(17)] public int TabID;

    // Not serialized.
    public object? Tag;
}
