using ProtoBuf;

namespace Server.Data;

/// <summary>The player's team.</summary>
[ProtoContract]
public class TeamData
{
    [ProtoMember(1)] public int TeamID;
    [ProtoMember(2)] public int LeaderRoleID;
    [ProtoMember(3)] public List<TeamMemberData>? TeamRoles;
    [ProtoMember(4)] public long AddDateTime;
    [ProtoMember(5)] public int GetThingOpt;
    [ProtoMember(6)] public int PosX;
    [ProtoMember(7)] public int PosY;
    [ProtoMember(8)] public int LeaderZoneID;
}

/// <summary>A member of a team.</summary>
[ProtoContract]
public class TeamMemberData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public int RoleSex;
    [ProtoMember(4)] public int Level;
    [ProtoMember(5)] public int Occupation;
    [ProtoMember(6)] public int RolePic;
    [ProtoMember(7)] public int MapCode;
    [ProtoMember(8)] public int OnlineState;
    [ProtoMember(9)] public int MaxLifeV;
    [ProtoMember(10)] public int CurrentLifeV;
    [ProtoMember(11)] public int MaxMagicV;
    [ProtoMember(12)] public int CurrentMagicV;
    [ProtoMember(13)] public int PosX;
    [ProtoMember(14)] public int PosY;
    [ProtoMember(15)] public int CombatForce;
    [ProtoMember(16)] public int ChangeLifeLev;
    [ProtoMember(17)] public int FactionID;
    [ProtoMember(18)] public int VIPLevel;
    [ProtoMember(19)] public int ZoneID;

    /// <summary>The ID of the member's dungeon instance. Negative if the other members would enter another instance: because the boss is
    /// dead, or because another player opened this one.</summary>
    [ProtoMember(20)] public int FuBenSeqID;
}
