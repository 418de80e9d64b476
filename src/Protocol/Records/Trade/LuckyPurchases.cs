using ProtoBuf;

namespace Server.Data;

/// <summary>State of the lucky purchase.</summary>
[ProtoContract]
public class SV_CBData
{
    [ProtoMember(1)] public int PlateSaleCount;
    [ProtoMember(2)] public int MyTotalBuyCnt;
    [ProtoMember(3)] public GoodsData? LuckyGoods;
    [ProtoMember(4)] public int LuckyPrice;
    [ProtoMember(5)] public List<SV_Item_Data> ItemList = [];
    [ProtoMember(6)] public string StartTime = "";
    [ProtoMember(7)] public string EndTime = "";
}

/// <summary>An offer of the lucky purchase.</summary>
[ProtoContract]
public class SV_Item_Data
{
    [ProtoMember(1)] public List<GoodsData>? BiDeGoods;
    [ProtoMember(2)] public List<GoodsData>? RandomGoods;
    [ProtoMember(3)] public int MyLvCnt;
    [ProtoMember(4)] public int Price;
    [ProtoMember(5)] public int ID;
}

/// <summary>A festival offer.</summary>
[ProtoContract]
public class JieriCZQGData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int PurchaseNum;
    [ProtoMember(3)] public List<GoodsData>? GoodsOne;
    [ProtoMember(4)] public List<GoodsData>? GoodsTwo;
}
