using ProtoBuf;

namespace Server.Data;

/// <summary>Tells that the player has received an item.</summary>
[ProtoContract]
public class AddGoodsData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public long id;
    [ProtoMember(3)] public int goodsID;
    [ProtoMember(4)] public int forgeLevel;
    [ProtoMember(5)] public int quality;
    [ProtoMember(6)] public int goodsNum;
    [ProtoMember(7)] public int binding;
    [ProtoMember(8)] public int site;
    [ProtoMember(9)] public int WhetherJianDing;
    [ProtoMember(10)] public int newHint;
    [ProtoMember(11)] public int newEndTime;
    [ProtoMember(14)] public int lucky;
    [ProtoMember(15)] public int strong;
    [ProtoMember(16)] public int ExcellenceProperty;
    [ProtoMember(19)] public int bagIndex;
    [ProtoMember(22)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(23)] public int InsureCount;
    [ProtoMember(25)] public int XiYouDu;
    [ProtoMember(27)] public int Using;
    [ProtoMember(28)] public int Reason;
}

/// <summary>Result of destroying items.</summary>
[ProtoContract]
public class GoodsDestroyData
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public List<long>? DestroyGoodsList;
    [ProtoMember(3)] public int Result;
}

/// <summary>Tells that a role in view has equipped or taken off an item.</summary>
[ProtoContract]
public class ChangeEquipData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public GoodsData? EquipGoodsData;
}

/// <summary>Result of adding a star to an item.</summary>
[ProtoContract]
public class EquipStarUpData
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public long DBID;
    [ProtoMember(3)] public int Binding;
    [ProtoMember(4)] public List<ExAttrData>? ExcellenceList;
}

/// <summary>Request to advance several items.</summary>
[ProtoContract]
public class JinJieApplyData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public List<long>? DBidList;
}

/// <summary>Active equipment sets of a role.</summary>
[ProtoContract]
public class TaoZhuangData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public Dictionary<int, byte>? TaoZhuangIDs;
}

/// <summary>A number of items needed for refining.</summary>
[ProtoContract]
public class HaveZhuLianNeedGoods
{
    [ProtoMember(1)] public int GoodsId;
    [ProtoMember(2)] public int GoodsCount;
}
