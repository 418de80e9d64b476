/*
 * Carries friend lists and friend suggestions as protobuf-net contracts. A TotalFriendData holds
 * the FriendData entries, while OneKeyFindFriendData is used without them. The ProtoMember numbers
 * identify the fields on the wire and the names are not sent, so a number must stay unique in its
 * class and keep its meaning.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An entry in a friend list, enemy list or the like. Players who are online come first.</summary>
[ProtoContract]
public partial class FriendData
{
    [ProtoMember(1)] public int DbID;
    [ProtoMember(2)] public int OtherRoleID;
    [ProtoMember(3)] public string? OtherRoleName;
    [ProtoMember(4)] public int OtherLevel;
    [ProtoMember(5)] public int Occupation;
    /// <summary>
    /// Sole sort key of CompareTo. Entries with equal values compare as equal, and List.Sort may
    /// put those in any order.
    /// </summary>
    [ProtoMember(6)] public int OnlineState;
    [ProtoMember(7)] public string? Position;
    [ProtoMember(8)] public int FriendType;
    [ProtoMember(9)] public int FriendChangeLifeLev;
    [ProtoMember(10)] public int FriendCombatForce;
    [ProtoMember(11)] public int ChongZhiZuanShi;
    [ProtoMember(12)] public long LogOffTime;
    [ProtoMember(13)] public string strFeeling = "";
    [ProtoMember(14)] public int Sex;
    [ProtoMember(15)] public long ExploreTicks;
    [ProtoMember(16)] public string? hanghuiname;
}

/// <summary>All friend lists of the player.</summary>
[ProtoContract]
public class TotalFriendData
{
    /// <summary>
    /// Can be null on arrival even if the sender had a list, because protobuf-net writes nothing
    /// for an empty one.
    /// </summary>
    [ProtoMember(1)] public List<FriendData>? FriendDataList;
    [ProtoMember(2)] public long ExploreCDTicks;
}

/// <summary>A suggested friend.</summary>
[ProtoContract]
public class OneKeyFindFriendData
{
    [ProtoMember(1)] public int m_nRoleID;
    [ProtoMember(2)] public string m_nRoleName = "";
    [ProtoMember(3)] public int m_nLevel;
    [ProtoMember(4)] public int m_nChangeLifeLev;
    [ProtoMember(5)] public int m_nOccupation;
    [ProtoMember(6)] public int m_nCombatForce;
    [ProtoMember(7)] public int m_nSex;
    [ProtoMember(8)] public int m_nZoneID;
}
