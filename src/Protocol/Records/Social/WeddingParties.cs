/*
 * Lists wedding parties for one player: MyPartyInfo holds the player's own counters and a
 * PartyInfo for each party. HunYanList is null when there are none, since an empty list is not
 * written.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Wedding parties that the player can join.</summary>
[ProtoContract]
public class MyPartyInfo
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public List<PartyInfo>? HunYanList;
    [ProtoMember(4)] public int AttentCount;
    [ProtoMember(5)] public int TokenAttentCount;
}

/// <summary>A wedding party and its couple.</summary>
[ProtoContract]
public class PartyInfo
{
    [ProtoMember(1)] public int HusbandRoleId;
    [ProtoMember(2)] public string? HusbandName;
    [ProtoMember(3)] public int WifeRoleId;
    [ProtoMember(4)] public int LeaveTimes;
    [ProtoMember(5)] public int CanAttendTheParty;
    [ProtoMember(6)] public string? WifeName;
    /// <summary>
    /// May be null, as may WifeSelector; the ids and names above are separate fields and can be
    /// read without it.
    /// </summary>
    [ProtoMember(7)] public RoleData4Selector? HusbandSelector;
    [ProtoMember(8)] public RoleData4Selector? WifeSelector;
}
