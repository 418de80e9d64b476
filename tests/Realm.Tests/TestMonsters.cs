namespace Dawnmere.Realms.Tests;

/// <summary>IDs of the monsters in the test map file. Their values are in MapFile/tables/Monsters.xml.</summary>
internal static class TestMonsters
{
    public const int
        WeakMonster = 5,
        DeadlyMonster = 6,
        ToughMonster = 7,
        Herb = 8,
        DungeonBoss = 9,
        DrainingBoss = 10,
        SummoningBoss = 11,
        LargeMonster = 12,
        AggressiveMonster = 14,
        HarmlessBoss = 15,
        Boss = 16,
        Elite = 17,
        TripleAttackBoss = 18,
        DoubleAttackBoss = 19,
        CrushingBoss = 20,
        HealingMonster = 21,
        ShieldedMonster = 22,
        KnockbackBoss = 23,
        RushingBoss = 24,
        SummoningMonster = 25,
        AggressiveHealingMonster = 26,
        LargeBoss = 27,
        QuestPlant = 28;
}
