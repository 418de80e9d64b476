using ProtoBuf;

namespace Server.Data;

/// <summary>State of the group purchase.</summary>
[ProtoContract]
public class TGShowData
{
    [ProtoMember(1)] public int MyChargeMoney;
    [ProtoMember(2)] public string StartTime = "";
    [ProtoMember(3)] public string EndTime = "";
    [ProtoMember(4)] public int TotalChargeNum;
    [ProtoMember(5)] public List<TGDWItem> DWList = [];
}

/// <summary>Rewards for a number of participants in the group purchase.</summary>
[ProtoContract]
public class TGDWItem
{
    [ProtoMember(1)] public int RenShu;
    [ProtoMember(2)] public int DWID;
    [ProtoMember(3)] public List<TGShowItemData> ItemList = [];
}

/// <summary>A reward of the group purchase.</summary>
[ProtoContract]
public class TGShowItemData
{
    [ProtoMember(1)] public int AwardID;
    [ProtoMember(2)] public List<GoodsData>? AwardGoods;
    [ProtoMember(3)] public int NeedMoney;
    [ProtoMember(4)] public int AwardFlag;
    [ProtoMember(5)] public int DWID;
    [ProtoMember(6)] public int RenShu;
}
