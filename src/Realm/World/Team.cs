namespace Dawnmere.Realms.World;

/// <summary>A team of players. The first member is the leader.</summary>
internal sealed class Team(int id, long founded)
{
    private const int MaxMembers = 5;

    /// <summary>States for clients. 0 means that the connection is lost.</summary>
    private const int Online = 1, HasQuit = -1;

    public int ID => id;

    public List<Member> Members { get; } = [];

    /// <summary>0 if the team is empty.</summary>
    public int Leader => Members is [var first, ..] ? first.ID : 0;

    /// <summary>The leader that others see; 0 for a team of one, whose member can still join others.</summary>
    public int VisibleLeader => Members.Count > 1 ? Leader : 0;

    public bool IsFull => Members.Count >= MaxMembers;

    public byte[] LastSentData { get; set; } = [];

    public Member? Find(int role) => Members.Find(member => member.ID == role);

    public void MakeLeader(Member leader)
    {
        Members.Remove(leader);
        Members.Insert(0, leader);
    }

    public TeamData ToMessage(WorldSimulation world) => new()
    {
        TeamID = id,
        LeaderRoleID = Leader,
        AddDateTime = founded,
        LeaderZoneID = Members[0].Data.ZoneID,
        TeamRoles = Members.ConvertAll(member =>
        {
            var role = member.Data;
            var map = member.Hero?.Map;
            var position = member.Hero?.PositionAt(world.Now) ?? new Position(role.PosX, role.PosY);
            return new TeamMemberData
            {
                RoleID = role.RoleID,
                RoleName = role.RoleName,
                RoleSex = role.RoleSex,
                Occupation = role.Occupation,
                Level = role.Level,
                ChangeLifeLev = role.ChangeLifeCount,
                MapCode = map?.Data.Code ?? role.MapCode,
                PosX = position.X,
                PosY = position.Y,
                OnlineState = member is { IsConnected: true, Hero.Session.IsSilent: false } ? Online : member.HasQuit ? HasQuit : 0,
                CurrentLifeV = role.LifeV,
                MaxLifeV = role.MaxLifeV,
                CurrentMagicV = role.MagicV,
                MaxMagicV = role.MaxMagicV,
                CombatForce = role.CombatForce,
                FactionID = role.HangHuiID,
                ZoneID = role.ZoneID,
                FuBenSeqID = map is not { InstanceID: var copy }
                    ? 0 : map.Dungeon is { } dungeon && world.FindTeamDungeon(dungeon, id) != map ? -copy : copy,
            };
        }),
    };
}

internal sealed class Member(RoleData role, Hero? hero = null)
{
    public int ID => role.RoleID;

    public RoleData Data => role;

    /// <summary>Null after a server restart, until the player comes back.</summary>
    public Hero? Hero { get; set; } = hero;

    public TimeSpan? MissingSince { get; set; }

    /// <summary>Also true while the hero changes maps.</summary>
    public bool IsConnected => Hero is { Session.Stage: not Visitors.SessionState.Gone };

    public bool HasQuit => Hero?.Session.HasQuit == true;
}
