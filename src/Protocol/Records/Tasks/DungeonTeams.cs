/*
 * Describes the lobby of the dungeons in three levels: a CopySearchTeamData page holds teams, and
 * a CopyTeamData holds its members. The same classes serve as messages and as sources for
 * SimpleClone, which copies only some of the fields. Whoever adds a field must therefore give it
 * an unused tag and decide whether the copies should have it.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A team in the lobby of a dungeon.</summary>
[ProtoContract]
public partial class CopyTeamData
{
    [ProtoMember(1)] public long TeamID;
    [ProtoMember(2)] public int LeaderRoleID;
    /// <summary>
    /// Null until assigned. SimpleClone turns null into an empty list, so a copied team can be
    /// looped over without a check.
    /// </summary>
    [ProtoMember(3)] public List<CopyTeamMemberData>? TeamRoles;
    [ProtoMember(4)] public long StartTime;
    [ProtoMember(5)] public int GetThingOpt;
    [ProtoMember(6)] public int SceneIndex;
    [ProtoMember(7)] public int FuBenSeqID;
    [ProtoMember(8)] public int MinZhanLi;
    [ProtoMember(9)] public bool AutoStart;
    /// <summary>
    /// Stored apart from TeamRoles and not computed from its length, so code that adds or removes a
    /// member must set it as well.
    /// </summary>
    [ProtoMember(10)] public int MemberCount;
    [ProtoMember(11)] public string? TeamName;
    [ProtoMember(12)] public int KFServerId;
    [ProtoMember(13)] public int RoleSex;
    [ProtoMember(14)] public int Occupation;
    [ProtoMember(15)] public int AutoKick;
    [ProtoMember(16)] public int YuanSu;
    [ProtoMember(17)] public int LeaderZoneID;
}

/// <summary>A member of a team in the lobby of a dungeon.</summary>
[ProtoContract]
public partial class CopyTeamMemberData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public int RoleSex;
    [ProtoMember(4)] public int Level;
    [ProtoMember(5)] public int Occupation;
    [ProtoMember(6)] public int RolePic;
    /// <summary>
    /// SimpleClone leaves this field and those up to PosY at 0, so only the source object has real
    /// values.
    /// </summary>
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
    [ProtoMember(17)] public bool IsReady;
    [ProtoMember(18)] public int ServerId;
    [ProtoMember(19)] public int ZoneId;
    [ProtoMember(20)] public int Suit;
    [ProtoMember(21)] public int YuanSu;
    [ProtoMember(22)] public int Faction;
}

/// <summary>A page of the dungeon teams that look for members.</summary>
[ProtoContract]
public partial class CopySearchTeamData
{
    [ProtoMember(1)] public int StartIndex;
    [ProtoMember(2)] public int TotalTeamsCount;
    /// <summary>
    /// The page and total counts are plain numbers that do not follow TeamDataList; set them
    /// together with the list.
    /// </summary>
    [ProtoMember(3)] public int PageTeamsCount;
    /// <summary>
    /// An empty page arrives as null, because protobuf-net writes no entry for it.
    /// </summary>
    [ProtoMember(4)] public List<CopyTeamData>? TeamDataList;
    [ProtoMember(5)] public int FuBenID;
}
