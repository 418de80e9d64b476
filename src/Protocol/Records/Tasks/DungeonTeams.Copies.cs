/*
 * Copies team pages, teams and members for the dungeon lobby. A page clones its teams and a team
 * clones its members, so changes to the lists or members of a copy do not reach the source. A
 * field that is not named in an initializer keeps its default in the copy, so a new field must be
 * added here to be passed on.
 */
namespace Server.Data;

/// <remarks>SimpleClone copies what other players may see: the members, but not their position and life.</remarks>
public partial class CopyTeamData
{
    /// <summary>
    /// The copy has a member list even if TeamRoles is null: it is then empty.
    /// </summary>
    public CopyTeamData SimpleClone() => new()
    {
        TeamID = TeamID,
        LeaderRoleID = LeaderRoleID,
        TeamRoles = (TeamRoles ?? []).ConvertAll(member => member.SimpleClone()),
        StartTime = StartTime,
        GetThingOpt = GetThingOpt,
        SceneIndex = SceneIndex,
        FuBenSeqID = FuBenSeqID,
        MinZhanLi = MinZhanLi,
        AutoStart = AutoStart,
        MemberCount = MemberCount,
        TeamName = TeamName,
        LeaderZoneID = LeaderZoneID,
    };
}

public partial class CopyTeamMemberData
{
    /// <summary>
    /// MapCode, OnlineState, life, magic, position and Suit are 0 in the copy, so do not read them
    /// from it.
    /// </summary>
    public CopyTeamMemberData SimpleClone() => new()
    {
        RoleID = RoleID,
        RoleName = RoleName,
        RoleSex = RoleSex,
        Level = Level,
        Occupation = Occupation,
        RolePic = RolePic,
        CombatForce = CombatForce,
        ChangeLifeLev = ChangeLifeLev,
        IsReady = IsReady,
        ServerId = ServerId,
        ZoneId = ZoneId,
        YuanSu = YuanSu,
        Faction = Faction,
    };
}

public partial class CopySearchTeamData
{
    /// <summary>
    /// A null TeamDataList stays null here, unlike TeamRoles in a team.
    /// </summary>
    public CopySearchTeamData SimpleClone() => new()
    {
        StartIndex = StartIndex,
        TotalTeamsCount = TotalTeamsCount,
        PageTeamsCount = PageTeamsCount,
        TeamDataList = TeamDataList?.ConvertAll(team => team.SimpleClone()),
    };
}
