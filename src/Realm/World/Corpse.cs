using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>What stays for a while where somebody fell: a lamp under a hero's name, or the body of a boss, which each who has won may search once.</summary>
/// <param name="appearance">The row of villagers that tells how it looks.</param>
internal sealed class Corpse(int id, MapInstance map, Position position, int appearance) : Actor(id, map, position)
{
    private const int GraveLampType = 4, BossType = 5;

    /// <summary>For whom the lamp burns; 0 for the body of a boss.</summary>
    public int HeroID { get; init; }

    public string Name { get; init; } = "";

    /// <summary>None for a hero.</summary>
    public MonsterDefinition? Boss { get; init; }

    /// <summary>When the boss comes back, as clients count it.</summary>
    public long RespawnTicks { get; init; }

    /// <summary>Those who have seen the boss fall let it lie there in its place. All others see it at once.</summary>
    public bool IsShownAtOnce { get; set; }

    /// <summary>Those who may search it; null for whoever has done so.</summary>
    public Dictionary<int, Hero?> Looters { get; init; } = [];

    public override int Level => 0;

    public override int Life { get; set; } = 1;

    public override int MaxLife => 1;

    public override CombatStats Stats => default;

    /// <summary>Whoever has emptied it sees it no more.</summary>
    public override bool IsVisibleTo(Hero viewer) => !Looters.TryGetValue(viewer.ID, out var winner) || winner != null;

    protected override void SendAppearance(ClientSession session, TimeSpan now)
    {
        var position = PositionAt(now);
        session.Send(CMD_SPR_NEWFAKEROLE, new FakeRoleData
        {
            FakeRoleID = ID,
            FakeRoleType = Boss == null ? GraveLampType : BossType,
            ToExtensionID = appearance,
            BossID = Boss?.ID ?? 0,
            // Who has just won waits for nothing.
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
