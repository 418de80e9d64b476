/*
 * Describes loot in two steps: GoodsPackData_Protocal gives the item on the map, and
 * GoodsPackListData gives the items inside a container as full GoodsData records.
 * IgnoreUnknownSubTypes lets an object of an undeclared derived class be written with just the
 * members of the base class instead of failing.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A dropped item, with the roles that may take it.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public class GoodsPackData_Protocal
{
    [ProtoMember(1)] public int ownerRoleID;
    [ProtoMember(2)] public int autoID;
    [ProtoMember(3)] public int mapCode;
    [ProtoMember(4)] public int toX;
    [ProtoMember(5)] public int toY;
    [ProtoMember(6)] public int goodsID;
    [ProtoMember(7)] public long productTicks;
    [ProtoMember(8)] public int teamID;
    /// <summary>
    /// Starts as an empty string, so a message without it does not give null.
    /// </summary>
    [ProtoMember(9)] public string teamRoleIDs = "";
    [ProtoMember(10)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(11)] public int GoodsPackType;
    [ProtoMember(12)] public int groupid;
    [ProtoMember(13)] public int WhetherJianDing;
}

/// <summary>The content of an opened loot container.</summary>
[ProtoContract]
public class GoodsPackListData
{
    /// <summary>
    /// Stays -1 if the message does not contain it.
    /// </summary>
    [ProtoMember(1)] public int AutoID = -1;
    /// <summary>
    /// Can be null, so check it before looping.
    /// </summary>
    [ProtoMember(2)] public List<GoodsData>? GoodsDataList;
    [ProtoMember(3)] public int OpenState = -1;
    [ProtoMember(4)] public int RetError;
    [ProtoMember(5)] public long LeftTicks;
    [ProtoMember(6)] public long PackTicks = -1;
}
