using ProtoBuf;

namespace Server.Data;

/// <summary>An item on the market.</summary>
[ProtoContract]
public class SaleGoodsData
{
    [ProtoMember(1)] public long GoodsDbID;
    [ProtoMember(2)] public GoodsData? SalingGoodsData;
    [ProtoMember(3)] public int RoleID;
    [ProtoMember(4)] public string RoleName = "";
    [ProtoMember(5)] public int RoleLevel;
}

/// <summary>A page of search results on the market.</summary>
[ProtoContract]
public class SaleGoodsSearchResultData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int ID;
    [ProtoMember(3)] public int MoneyFlags;
    [ProtoMember(4)] public int ColorFlags;
    [ProtoMember(5)] public int OrderByMoney;
    [ProtoMember(6)] public int StartIndex;
    [ProtoMember(7)] public int TotalCount;
    [ProtoMember(8)] public List<SaleGoodsData>? saleGoodsDataList;
}

/// <summary>A seller on the market.</summary>
[ProtoContract]
public class SaleRoleData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int RoleLevel;
    [ProtoMember(4)] public int SaleGoodsNum;
}

/// <summary>Result of putting an item on the market.</summary>
[ProtoContract]
public class S2C_Proto_SaleGoods
{
    [ProtoMember(1)] public int ErrCode;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public long GoodsDbID;
    [ProtoMember(4)] public int Site;
    [ProtoMember(5)] public int BagIndex;
    [ProtoMember(6)] public int SaleMoney1;
    [ProtoMember(7)] public int SaleYuanBao;
    [ProtoMember(8)] public int SaleYinPiao;
}

/// <summary>The items that another player sells.</summary>
[ProtoContract]
public class Protocol_OtherSaleInfo
{
    [ProtoMember(1)] public string? RoleName;
    [ProtoMember(2)] public List<GoodsData>? SaleDataList;
}

/// <summary>Items for sale that were announced in the chat.</summary>
[ProtoContract]
public class Protocol_ReleaseSaleInfo
{
    [ProtoMember(1)] public int Channel;
    [ProtoMember(2)] public List<GoodsData>? GoodsDataList;
    [ProtoMember(3)] public int BHID;
    [ProtoMember(4)] public string? OtherName;
    [ProtoMember(5)] public int ErrorCode;
}
