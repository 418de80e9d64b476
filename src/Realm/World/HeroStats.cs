using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.World;

/// <summary>Computes a hero's stats from his level, gear and medals.</summary>
internal static class HeroStats
{
    private const int Warrior = 0, Mage = 1;

    // Indexes in the attribute lists of the item table. Defence, MagicDefence and Attack are minimums, followed by their maximums.
    private const int Defence = 3, MagicDefence = 5, Life = 13, Magic = 15, AllAttack = 45, AllDefence = 46, HitRating = 18, Dodge = 19;

    /// <summary>The index of the attack attribute by occupation.</summary>
    private static readonly int[] Attack = [7, 9, 47];

    private const int Count = 49;

    public static int LifeAt(int occupation, int level) => occupation switch
    {
        Warrior => 160 + 36 * level,
        Mage => 120 + 25 * level,
        _ => 140 + 30 * level,
    };

    public static int MagicAt(int occupation, int level) => (60 + 12 * level) * (occupation == Mage ? 3 : 2) / 2;

    /// <summary>Updates the role's stats and limits its life and magic to the new maximum.</summary>
    /// <returns>All attributes by index.</returns>
    public static double[] Compute(Role savedRole, GameData gameData)
    {
        var role = savedRole.Data;
        var attributes = new double[Count];
        foreach (var (_, part) in Sources(savedRole, gameData))
            for (var i = 0; i < Count; i++)
                attributes[i] += part[i];
        for (var i = 0; i < 2; i++)
        {
            attributes[Attack[role.Occupation] + i] += attributes[AllAttack];
            attributes[Defence + i] += attributes[AllDefence];
        }
        role.TaoZhuangIDs = BestGearSet(role, gameData) is { } set ? new() { [set.Effect] = 1 } : [];
        role.MaxLifeV = (int)attributes[Life];
        role.MaxMagicV = (int)attributes[Magic];
        role.LifeV = Math.Min(role.LifeV, role.MaxLifeV);
        role.MagicV = Math.Min(role.MagicV, role.MaxMagicV);
        role.CombatForce = (int)(attributes[Attack[role.Occupation] + 1] * 4 + attributes[Defence + 1] * 4 + attributes[Life] / 4);
        return attributes;
    }

    /// <summary>Returns the attributes from level, gear and medals.</summary>
    public static (string Title, double[] Attributes)[] Sources(Role savedRole, GameData gameData)
    {
        var role = savedRole.Data;
        var medals = gameData.Medals.TotalBonus(savedRole.MedalSteps);
        var level = new double[Count];
        var gear = new double[Count];
        var medalBonus = new double[Count];
        var attack = Attack[role.Occupation];
        level[attack] = 6 + 2 * role.Level;
        level[attack + 1] = 6 + 2 * role.Level;
        level[Defence] = role.Level;
        level[Defence + 1] = role.Level;
        level[Life] = LifeAt(role.Occupation, role.Level);
        level[Magic] = MagicAt(role.Occupation, role.Level);
        foreach (var item in role.GoodsDataList ?? [])
        {
            if (item.Using <= 0 || !gameData.Items.TryGetValue(item.GoodsID, out var definition))
                continue;
            for (var i = 0; i < Math.Min(Count, definition.Attributes.Length); i++)
                gear[i] += definition.Attributes[i];
            foreach (var affix in item.ExcellenceList ?? [])
                if (affix.AttrID is >= 0 and < Count) gear[affix.AttrID] += affix.AttrValue;
        }
        medalBonus[Life] = medals[0];
        medalBonus[AllAttack] = medals[1];
        medalBonus[AllDefence] = medals[2];
        medalBonus[HitRating] = medals[3];
        foreach (var step in gameData.GearSets)
            if (WearsSet(role, gameData, step)) gear[step.Attribute] += step.Value;
        return [("等级", level), ("装备", gear), ("勋章", medalBonus)];
    }

    /// <summary>Returns the best gear set of which the hero wears enough pieces.</summary>
    public static GearSet? BestGearSet(RoleData role, GameData gameData) =>
        gameData.GearSets.FindLast(set => WearsSet(role, gameData, set));

    private static bool WearsSet(RoleData role, GameData gameData, GearSet set) =>
        role.GoodsDataList?.Count(item => item.Using > 0 && gameData.Items.TryGetValue(item.GoodsID, out var definition)
            && definition.Quality == set.Quality) >= set.PieceCount;

    public static CombatStats CombatStatsOf(Role role, double[] attributes, GameData gameData)
    {
        var attack = Attack[role.Data.Occupation];
        return new CombatStats(RangeAt(attack), RangeAt(Defence), (int)attributes[HitRating], (int)attributes[Dodge])
        {
            MagicDefence = RangeAt(MagicDefence),
            Critical = gameData.Medals.CriticalBonus(role.MedalSteps),
        };

        ValueRange RangeAt(int index) => new((int)attributes[index], (int)attributes[index + 1]);
    }

    /// <summary>Returns the message with all attributes that are not 0.</summary>
    public static EquipPropsDataFromServer ToMessage(RoleData role, double[] attributes)
    {
        var set = Enumerable.Range(0, Count).Where(i => attributes[i] != 0).ToArray();
        return new EquipPropsDataFromServer
        {
            RoleID = role.RoleID,
            IntPropsArry = Array.ConvertAll(set, i => (int)attributes[i]),
            IntPropsArryIdx = Array.ConvertAll(set, static i => (byte)i),
            ChangeLifeCount = role.ChangeLifeCount,
            CombatForce = role.CombatForce,
        };
    }
}

internal readonly record struct ValueRange(int Min, int Max)
{
    public int Roll(Random random) => random.Next(Min, Math.Max(Min, Max) + 1);
}

internal readonly record struct CombatStats(ValueRange Attack, ValueRange Defence, int Hit = 0, int Dodge = 0)
{
    /// <summary>Reduces the damage of abilities that take a share of the hero's life.</summary>
    public ValueRange MagicDefence { get; init; }

    /// <summary>Added to the chance to land a critical hit, and subtracted from the chance to take one.</summary>
    public (double Chance, double Resistance) Critical { get; init; }
}
