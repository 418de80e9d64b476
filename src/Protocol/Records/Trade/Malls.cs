using ProtoBuf;

namespace Server.Data;

/// <summary>The tables of the mall as XML.</summary>
[ProtoContract]
public class MallSaleData
{
    [ProtoMember(1)] public string MallXmlString = "";
    [ProtoMember(2)] public string MallTabXmlString = "";
    [ProtoMember(3)] public string QiangGouXmlString = "";
    [ProtoMember(4)] public string MallFenYeXmlString = "";
    [ProtoMember(5)] public List<int>? LisRecommendMallID;
}

/// <summary>A tab of the mall.</summary>
[ProtoContract]
public class MallTabData
{
    [ProtoMember(1)] public int TabID;
    [ProtoMember(2)] public string? TabName;
    [ProtoMember(3)] public List<MallTypeData>? TypeList;
    [ProtoMember(4)] public string? TabIcon;
}

/// <summary>A category in a tab of the mall.</summary>
[ProtoContract]
public class MallTypeData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public string? TypeName;
}

/// <summary>The tabs of one mall panel.</summary>
[ProtoContract]
public class UIMallTabData
{
    [ProtoMember(1)] public int BelongUI;
    [ProtoMember(2)] public List<MallTabData> MallTabDataList = [];
}

/// <summary>Offers to buy a missing item directly.</summary>
[ProtoContract]
public class KuaiJieGouMaiData
{
    [ProtoMember(1)] public int MoneyType;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public List<MallItemData> MallItemList = [];
    [ProtoMember(4)] public List<int> AutoUseList = [];
}

/// <summary>Tells that a player has bought an item in a flash sale.</summary>
[ProtoContract]
public class QiangGouBuyItemData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int GoodsID;
    [ProtoMember(4)] public int GoodsNum;
    [ProtoMember(5)] public int QiangGouID;
}

/// <summary>An item in the treasure pavilion.</summary>
[ProtoContract]
public class QiZhenGeItemData
{
    [ProtoMember(1)] public int ItemID;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public int OrigPrice;
    [ProtoMember(4)] public int Price;
    [ProtoMember(5)] public string Description = "";
    [ProtoMember(6)] public int BaseProbability;
    [ProtoMember(7)] public int SelfProbability;
}
