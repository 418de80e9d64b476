using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>Marks where a hero or boss died: a lamp with the hero's name, or the body of a boss that each winner may loot once.</summary>
/// <param name="appearance">The row of the NPC table with its model.</param>
internal sealed class DeathMarker(int id, MapInstance map, Position position, int appearance) : Actor(id, map, position)
{
    private const int GraveLampType = 4, BossCorpseType = 5;

    /// <summary>0 for a boss.</summary>
    public int HeroID { get; init; }

    public string Name { get; init; } = "";

    /// <summary>Null for a hero.</summary>
    public MonsterDefinition? Boss { get; init; }

    /// <summary>When the boss respawns, in ticks of the server's time.</summary>
    public long RespawnTicks { get; init; }

    /// <summary>False while the corpse is sent to players who saw the boss die, because their clients first show the boss's own body.
    /// Players who arrive later see the corpse at once.</summary>
    public bool IsShownAtOnce { get; set; }

    /// <summary>Winners by ID. The value is null once the winner has looted the corpse.</summary>
    public Dictionary<int, Hero?> Looters { get; init; } = [];

    public override int Level => 0;

    public override int Life { get; set; } = 1;

    public override int MaxLife => 1;

    public override CombatStats Stats => default;

    /// <summary>Heroes no longer see a corpse that they have looted.</summary>
    public override bool IsVisibleTo(Hero viewer) => !Looters.TryGetValue(viewer.ID, out var winner) || winner != null;

    protected override void SendAppearance(ClientSession session, TimeSpan now)
    {
        var position = PositionAt(now);
        session.Send(CMD_SPR_NEWFAKEROLE, new FakeRoleData
        {
            FakeRoleID = ID,
            FakeRoleType = Boss == null ? GraveLampType : BossCorpseType,
            ToExtensionID = appearance,
            BossID = Boss?.ID ?? 0,
            // Winners see no respawn timer.
            lParam1 = Looters.ContainsKey(session.Role!.Data.RoleID) ? 0 : RespawnTicks,
            isFirst = Boss == null || IsShownAtOnce ? 1 : 0,
            MyRoleDataMini = new RoleDataMini
            {
                RoleID = ID,
                RoleName = Name,
                PosX = position.X,
                PosY = position.Y,
                RoleDirection = Direction,
                LifeV = 1,
                MaxLifeV = 1,
                MapCode = Map.Data.Code,
            },
        });
    }
}
