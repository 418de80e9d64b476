namespace Dawnmere.Realms.World;

/// <summary>A team of players. The first member is the leader.</summary>
internal sealed class Team(int id, long founded)
{
    private const int MaxMembers = 5;

    public int ID => id;

    public List<TeamMember> Members { get; } = [];

    /// <summary>0 if the team is empty.</summary>
    public int Leader => Members is [var first, ..] ? first.ID : 0;

    /// <summary>The leader that others see; 0 for a team of one, whose member can still join others.</summary>
    public int VisibleLeader => Members.Count > 1 ? Leader : 0;

    public bool IsFull => Members.Count >= MaxMembers;

    public byte[] LastSentData { get; set; } = [];

    public TeamMember? Find(int role) => Members.Find(member => member.ID == role);

    public void MakeLeader(TeamMember leader)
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
                OnlineState = member.OnlineState,
                CurrentLifeV = role.LifeV,
                MaxLifeV = role.MaxLifeV,
                CurrentMagicV = role.MagicV,
                MaxMagicV = role.MaxMagicV,
                CombatForce = role.CombatForce,
                FactionID = role.HangHuiID,
                ZoneID = role.ZoneID,
                FuBenSeqID = map == null ? 0 : InstanceIDFor(world, map),
            };
        }),
    };

    /// <summary>Returns the ID of a member's dungeon instance; negative if it is not the instance that the team enters.</summary>
    private int InstanceIDFor(WorldSimulation world, MapInstance map) =>
        map.Dungeon is { } dungeon && world.FindTeamDungeon(dungeon, id) != map ? -map.InstanceID : map.InstanceID;
}

internal sealed class TeamMember(RoleData role, Hero? hero = null)
{
    /// <summary>States for clients.</summary>
    private const int Online = 1, ConnectionLost = 0, Quit = -1;

    public int ID => role.RoleID;

    public RoleData Data => role;

    /// <summary>Null after a server restart, until the player comes back.</summary>
    public Hero? Hero { get; set; } = hero;

    public TimeSpan? MissingSince { get; set; }

    /// <summary>Also true while the hero changes maps.</summary>
    public bool IsConnected => Hero is { Session.State: not Sessions.SessionState.Disconnected };

    public bool HasQuit => Hero?.Session.HasQuit == true;

    public int OnlineState
    {
        get
        {
            if (IsConnected && !Hero!.Session.IsSilent)
                return Online;
            return HasQuit ? Quit : ConnectionLost;
        }
    }
}
