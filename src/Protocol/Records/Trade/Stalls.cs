using ProtoBuf;

namespace Server.Data;

/// <summary>A player's stall with its items and prices.</summary>
[ProtoContract]
public class StallData
{
    [ProtoMember(1)] public int StallID;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public string? StallName;
    [ProtoMember(4)] public string? StallMessage;
    [ProtoMember(5)] public List<GoodsData>? GoodsList;
    [ProtoMember(6)] public Dictionary<int, int>? GoodsPriceDict;
    [ProtoMember(7)] public long AddDateTime;
    [ProtoMember(8)] public int Start;
}

/// <summary>An entry in the sales log of a stall.</summary>
[ProtoContract]
public class BaiTanLogItemData
{
    [ProtoMember(1)] public int rid;
    [ProtoMember(2)] public int OtherRoleID;
    [ProtoMember(3)] public string OtherRName = "";
    [ProtoMember(4)] public int GoodsID;
    [ProtoMember(5)] public int GoodsNum;
    [ProtoMember(6)] public int ForgeLevel;
    [ProtoMember(7)] public int TotalPrice;
    [ProtoMember(8)] public int LeftYuanBao;
    [ProtoMember(9)] public string BuyTime = "";
    [ProtoMember(10)] public int YinLiang;
    [ProtoMember(11)] public int LeftYinLiang;
    [ProtoMember(12)] public int Tax;
    [ProtoMember(13)] public int Excellenceinfo;
    [ProtoMember(14)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(16)] public int WhetherJianDing;
}
