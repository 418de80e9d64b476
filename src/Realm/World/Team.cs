namespace Dawnmere.Realms.World;

/// <summary>Players who go together. The first one leads.</summary>
internal sealed class Team(int id, long founded)
{
    private const int MaxMembers = 5;

    /// <summary>For clients: a member is there, or has gone of his own will; else his line is dead or lost.</summary>
    private const int Online = 1, HasQuit = -1;

    public int ID => id;

    public List<Member> Members { get; } = [];

    /// <summary>0 when nobody is left.</summary>
    public int Leader => Members is [var first, ..] ? first.ID : 0;

    /// <summary>Whom others see its members follow: nobody, while there is only one. He can still go with others.</summary>
    public int VisibleLeader => Members.Count > 1 ? Leader : 0;

    public bool IsFull => Members.Count >= MaxMembers;

    /// <summary>What its members know of it.</summary>
    public byte[] LastSentData { get; set; } = [];

    public Member? Find(int role) => Members.Find(member => member.ID == role);

    /// <summary>Gives the lead to a member.</summary>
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

/// <summary>One of a team.</summary>
internal sealed class Member(RoleData role, Hero? hero = null)
{
    public int ID => role.RoleID;

    public RoleData Data => role;

    /// <summary>As he was last in the world; null until he comes back into a realm that was started again.</summary>
    public Hero? Hero { get; set; } = hero;

    /// <summary>When he was missed first.</summary>
    public TimeSpan? MissingSince { get; set; }

    /// <summary>Also while he goes from one map to another.</summary>
    public bool IsConnected => Hero is { Session.Stage: not Visitors.SessionState.Gone };

    public bool HasQuit => Hero?.Session.HasQuit == true;
}
