using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>How strong a role is by its level, and by what it wears.</summary>
internal static class HeroStats
{
    private const int Warrior = 0, Mage = 1;

    // Where attributes stand in the row of a thing.
    private const int Defence = 3, MagicDefence = 5, Life = 13, Magic = 15, AllAttack = 45, AllDefence = 46, Hit = 18, Dodge = 19;

    /// <summary>Each occupation has an attack of its own.</summary>
    private static readonly int[] Attack = [7, 9, 47];

    /// <summary>How many attributes there are for a client to know.</summary>
    private const int Count = 49;

    public static int LifeAt(int occupation, int level) => occupation switch
    {
        Warrior => 160 + 36 * level,
        Mage => 120 + 25 * level,
        _ => 140 + 30 * level,
    };

    public static int MagicAt(int occupation, int level) => (60 + 12 * level) * (occupation == Mage ? 3 : 2) / 2;

    /// <summary>Reckons a role anew, and keeps life and magic within it.</summary>
    /// <returns>Its attributes by their numbers.</returns>
    public static double[] Reckon(Role saved, GameData atlas)
    {
        var role = saved.Data;
        var sheet = new double[Count];
        foreach (var (_, part) in Sources(saved, atlas))
            for (var i = 0; i < Count; i++)
                sheet[i] += part[i];
        for (var i = 0; i < 2; i++)
        {
            sheet[Attack[role.Occupation] + i] += sheet[AllAttack];
            sheet[Defence + i] += sheet[AllDefence];
        }
        role.TaoZhuangIDs = SetOf(role, atlas) is { } set ? new() { [set.Effect] = 1 } : [];
        role.MaxLifeV = (int)sheet[Life];
        role.MaxMagicV = (int)sheet[Magic];
        role.LifeV = Math.Min(role.LifeV, role.MaxLifeV);
        role.MagicV = Math.Min(role.MagicV, role.MaxMagicV);
        role.CombatForce = (int)(sheet[Attack[role.Occupation] + 1] * 4 + sheet[Defence + 1] * 4 + sheet[Life] / 4);
        return sheet;
    }

    /// <summary>Where a role's attributes come from, and how much comes from there.</summary>
    public static (string Title, double[] Sheet)[] Sources(Role saved, GameData atlas)
    {
        var role = saved.Data;
        var medals = atlas.Medals.Gains(saved.MedalSteps);
        var level = new double[Count];
        var gear = new double[Count];
        var merits = new double[Count];
        var attack = Attack[role.Occupation];
        (level[attack], level[attack + 1]) = (6 + 2 * role.Level, 6 + 2 * role.Level);
        (level[Defence], level[Defence + 1]) = (role.Level, role.Level);
        (level[Life], level[Magic]) = (LifeAt(role.Occupation, role.Level), MagicAt(role.Occupation, role.Level));
        foreach (var item in role.GoodsDataList ?? [])
        {
            if (item.Using <= 0 || !atlas.Things.TryGetValue(item.GoodsID, out var thing))
                continue;
            for (var i = 0; i < Math.Min(Count, thing.Attributes.Length); i++)
                gear[i] += thing.Attributes[i];
            foreach (var star in item.ExcellenceList ?? [])
                if (star.AttrID is >= 0 and < Count) gear[star.AttrID] += star.AttrValue;
        }
        (merits[Life], merits[AllAttack], merits[AllDefence], merits[Hit]) = (medals[0], medals[1], medals[2], medals[3]);
        foreach (var step in atlas.Sets)
            if (Wears(role, atlas, step)) gear[step.Attribute] += step.Value;
        return [("等级", level), ("装备", gear), ("勋章", merits)];
    }

    /// <summary>The best set of which a role wears enough.</summary>
    public static GearSet? SetOf(RoleData role, GameData atlas) => atlas.Sets.FindLast(set => Wears(role, atlas, set));

    private static bool Wears(RoleData role, GameData atlas, GearSet set) =>
        role.GoodsDataList?.Count(item => item.Using > 0 && atlas.Things.TryGetValue(item.GoodsID, out var thing) && thing.Grade == set.Grade) >= set.Pieces;

    public static CombatStats StrengthOf(Role role, double[] sheet, GameData atlas) => new(
        new ValueRange((int)sheet[Attack[role.Data.Occupation]], (int)sheet[Attack[role.Data.Occupation] + 1]),
        new ValueRange((int)sheet[Defence], (int)sheet[Defence + 1]), (int)sheet[Hit], (int)sheet[Dodge])
    { MagicDefence = new ValueRange((int)sheet[MagicDefence], (int)sheet[MagicDefence + 1]), DoubleBlows = atlas.Medals.DoubleBlows(role.MedalSteps) };

    /// <summary>The attributes as the role's own client wants them: whole numbers, and which ones they are.</summary>
    public static EquipPropsDataFromServer ToSend(RoleData role, double[] sheet)
    {
        var set = Enumerable.Range(0, Count).Where(i => sheet[i] != 0).ToArray();
        return new EquipPropsDataFromServer
        {
            RoleID = role.RoleID,
            IntPropsArry = Array.ConvertAll(set, i => (int)sheet[i]),
            IntPropsArryIdx = Array.ConvertAll(set, static i => (byte)i),
            ChangeLifeCount = role.ChangeLifeCount,
            CombatForce = role.CombatForce,
        };
    }
}

internal readonly record struct ValueRange(int Least, int Most)
{
    public int Draw(Random chance) => chance.Next(Least, Math.Max(Least, Most) + 1);
}

/// <summary>What counts in a fight.</summary>
internal readonly record struct CombatStats(ValueRange Attack, ValueRange Defence, int Hit = 0, int Dodge = 0)
{
    /// <summary>What is taken off a monster's tricks.</summary>
    public ValueRange MagicDefence { get; init; }

    /// <summary>How much more often it strikes doubly, and how much less often it is struck so, as shares.</summary>
    public (double Strikes, double Resists) DoubleBlows { get; init; }
}
