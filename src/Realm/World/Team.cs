namespace Dawnmere.Realms.World;

/// <summary>Players who go together. The first one leads.</summary>
internal sealed class Team(int id, long founded)
{
    private const int MostMembers = 5;

    /// <summary>For clients: a member is there, or has gone of his own will; else his connection was lost.</summary>
    private const int Online = 1, HasQuit = -1;

    public int ID => id;

    public List<Member> Members { get; } = [];

    /// <summary>0 when nobody is left.</summary>
    public int Leader => Members is [var first, ..] ? first.Hero.ID : 0;

    public bool IsFull => Members.Count >= MostMembers;

    /// <summary>What its members know of it.</summary>
    public byte[] Told { get; set; } = [];

    public Member? Find(int role) => Members.Find(member => member.Hero.ID == role);

    /// <summary>Gives the lead to a member.</summary>
    public void Follow(Member leader)
    {
        Members.Remove(leader);
        Members.Insert(0, leader);
    }

    public TeamData ToSend(Life life) => new()
    {
        TeamID = id,
        LeaderRoleID = Leader,
        AddDateTime = founded,
        LeaderZoneID = Members[0].Hero.Data.ZoneID,
        TeamRoles = Members.ConvertAll(member =>
        {
            var (role, at, ground) = (member.Hero.Data, member.Hero.At(life.Now), member.Hero.Ground);
            return new TeamMemberData
            {
                RoleID = role.RoleID,
                RoleName = role.RoleName,
                RoleSex = role.RoleSex,
                Occupation = role.Occupation,
                Level = role.Level,
                ChangeLifeLev = role.ChangeLifeCount,
                MapCode = ground.Land.Code,
                PosX = at.X,
                PosY = at.Y,
                OnlineState = member.IsHere ? Online : member.Hero.Visitor.HasQuit ? HasQuit : 0,
                CurrentLifeV = role.LifeV,
                MaxLifeV = role.MaxLifeV,
                CurrentMagicV = role.MagicV,
                MaxMagicV = role.MaxMagicV,
                CombatForce = role.CombatForce,
                FactionID = role.HangHuiID,
                ZoneID = role.ZoneID,
                FuBenSeqID = ground.Dungeon is { } dungeon && life.FindCopy(dungeon, id) != ground ? -ground.Copy : ground.Copy,
            };
        }),
    };
}

/// <summary>One of a team, with the hero as he was last in the world.</summary>
internal sealed class Member(Hero hero)
{
    public Hero Hero { get; set; } = hero;

    /// <summary>When he was missed first.</summary>
    public TimeSpan? MissedAt { get; set; }

    /// <summary>Also while he goes from one map to another.</summary>
    public bool IsHere => Hero.Visitor.Stage != Visitors.Stage.Gone;
}
