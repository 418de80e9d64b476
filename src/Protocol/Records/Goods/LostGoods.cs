/*
 * Holds the records of lost items in two forms. EquipFallRecordDetail wraps a list of
 * EquipFallRecordData as a history of losses, while GoodsRansomInfo sorts GoodsRansomDetail
 * entries into two lists by who may buy the item back. Both kinds of entry carry their own copy of
 * the item's attributes, so they can be shown without a GoodsData.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An item that a role has lost.</summary>
[ProtoContract]
public class EquipFallRecordData
{
    [ProtoMember(1)] public long id;
    [ProtoMember(2)] public int rid;
    [ProtoMember(3)] public int goodsid;
    /// <summary>
    /// Not to be confused with goodsid, which is an int, or with id, the other long in this record.
    /// </summary>
    [ProtoMember(4)] public long goodsdbid;
    [ProtoMember(5)] public int Binding;
    [ProtoMember(6)] public int InsureCount;
    [ProtoMember(7)] public int EquipRecordType;
    [ProtoMember(8)] public int mapid;
    [ProtoMember(9)] public int KillerID;
    [ProtoMember(10)] public string RoleName = "";
    [ProtoMember(11)] public string RecTime = "";
    [ProtoMember(12)] public int Quality;
    [ProtoMember(13)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(14)] public int Lucky;
    [ProtoMember(15)] public int GCount;
    [ProtoMember(16)] public int UsingOrBag;
}

/// <summary>Recently lost items.</summary>
[ProtoContract]
public class EquipFallRecordDetail
{
    [ProtoMember(1)] public long id;
    /// <summary>
    /// Protobuf does not write an empty list, so the receiver sees null when there are no entries.
    /// </summary>
    [ProtoMember(2)] public List<EquipFallRecordData>? datalist;
}

/// <summary>A lost item that can be bought back.</summary>
[ProtoContract]
public class GoodsRansomDetail
{
    [ProtoMember(1)] public long GoodsDBId;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public long RansomEndTime;
    /// <summary>
    /// Unlike RoleName in EquipFallRecordData, this name has no initial value and can be null.
    /// </summary>
    [ProtoMember(4)] public string? ObtainRoleName;
    [ProtoMember(5)] public int ObtainRoleID;
    [ProtoMember(6)] public string? LossRoleName;
    [ProtoMember(7)] public int LossRoleID;
    [ProtoMember(8)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(9)] public int Lucky;
    [ProtoMember(10)] public int WhetherJianDing;
    [ProtoMember(11)] public int ExcellenceInfo;
    /// <summary>
    /// Number 12 is skipped. Keep 13, because moving this member would make it unreadable to a peer
    /// that still uses 13.
    /// </summary>
    [ProtoMember(13)] public int NeedMoney;
}

/// <summary>Items that the player can buy back, and items that others can buy back from him.</summary>
[ProtoContract]
public class GoodsRansomInfo
{
    /// <summary>
    /// Here the player is the one who lost the item; in the other list someone else is. Both use
    /// the same record type, so only the list tells the two cases apart.
    /// </summary>
    [ProtoMember(1)] public List<GoodsRansomDetail>? myLossRecordList;
    [ProtoMember(2)] public List<GoodsRansomDetail>? othersLossRecordList;
}
