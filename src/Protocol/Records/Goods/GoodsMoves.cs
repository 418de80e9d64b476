/*
 * Carries the outcome of item moves and equipment changes as protobuf messages, in which a member
 * is known by its number and not by its name.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Result of moving an item.</summary>
[ProtoContract]
public class Protocal_MoveGoods
{
    [ProtoMember(1)] public int ErrorCode;
    /// <summary>
    /// Item IDs are long here, as in GoodsData.Id; an int could cut them off.
    /// </summary>
    [ProtoMember(2)] public long ID;
    [ProtoMember(3)] public int FromSite;
    [ProtoMember(4)] public int ToSite;
    [ProtoMember(5)] public int BagIndex;
}

/// <summary>Result of equipping or unequipping an item.</summary>
[ProtoContract]
public class WearEquipData
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public long ID;
    /// <summary>
    /// Has the same type as ID because it also names a single item, not a kind of item.
    /// </summary>
    [ProtoMember(3)] public long UnLoadID;
    [ProtoMember(4)] public int HandType;
    [ProtoMember(5)] public int BagType;
    [ProtoMember(6)] public long SplitDBID;
    [ProtoMember(7)] public long MergeDBID;
    [ProtoMember(8)] public int UnLoadBagIndex;
}
