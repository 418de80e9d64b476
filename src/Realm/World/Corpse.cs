using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>What stays for a while where somebody fell: a lamp under a hero's name, or the body of a boss, which each who has won may search once.</summary>
/// <param name="look">The row of villagers that tells how it looks.</param>
internal sealed class Corpse(int id, MapInstance ground, Position place, int look) : Actor(id, ground, place)
{
    private const int Grave = 4, Body = 5;

    /// <summary>For whom the lamp burns; 0 for the body of a boss.</summary>
    public int Fallen { get; init; }

    public string Name { get; init; } = "";

    /// <summary>None for a hero.</summary>
    public MonsterDefinition? Boss { get; init; }

    /// <summary>When the boss comes back, as clients count it.</summary>
    public long Return { get; init; }

    /// <summary>Those who have seen the boss fall let it lie there in its place. All others see it at once.</summary>
    public bool IsLaidOut { get; set; }

    /// <summary>Those who may search it; null for whoever has done so.</summary>
    public Dictionary<int, Hero?> Winners { get; init; } = [];

    public override int Level => 0;

    public override int Life { get; set; } = 1;

    public override int MaxLife => 1;

    public override CombatStats Strength => default;

    /// <summary>Whoever has emptied it sees it no more.</summary>
    public override bool IsThereFor(Hero watcher) => !Winners.TryGetValue(watcher.ID, out var winner) || winner != null;

    protected override void Describe(ClientSession watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_SPR_NEWFAKEROLE, new FakeRoleData
        {
            FakeRoleID = ID,
            FakeRoleType = Boss == null ? Grave : Body,
            ToExtensionID = look,
            BossID = Boss?.ID ?? 0,
            // Who has just won waits for nothing.
            lParam1 = Winners.ContainsKey(watcher.Role!.Data.RoleID) ? 0 : Return,
            isFirst = Boss == null || IsLaidOut ? 1 : 0,
            MyRoleDataMini = new RoleDataMini
            {
                RoleID = ID,
                RoleName = Name,
                PosX = at.X,
                PosY = at.Y,
                RoleDirection = Direction,
                LifeV = 1,
                MaxLifeV = 1,
                MapCode = Ground.Land.Code,
            },
        });
    }
}
