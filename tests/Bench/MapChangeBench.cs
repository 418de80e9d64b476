using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>A master has himself carried from land to land for long: what stays behind of them.</summary>
public static class MapChangeBench
{
    private const int Warrior = 0, Town = 1, FirstRounds = 3, Rounds = 17;

    /// <summary>Seconds until whatever is kept for a while has gone.</summary>
    private const double Settled = 45;

    /// <summary>Monsters come and go meanwhile: the memory swings by some megabytes, after 300 changes no more than after 100.</summary>
    private const double MostGrowth = 1.1;

    private static readonly int[] Lands = [2, 3, 4, 5, 6, Town];

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        using var life = new StoryBot(Warrior, StoryBot.Account);
        // What all lands share stays for good once it has been seen, and so do the plates over the heads of the largest crowd.
        GoRound(life, FirstRounds);
        var before = Count(life);
        GoRound(life, Rounds);
        var after = Count(life);
        table.Row($"{Rounds * Lands.Length} changes of the land",
            $"{after.Objects} objects, {after.Textures} textures, {after.Bundles} bundles, {after.Megabytes} MB",
            $"{before.Objects}, {before.Textures}, {before.Bundles}, {before.Megabytes} as before",
            after.Objects <= before.Objects * MostGrowth && after.Textures <= before.Textures * MostGrowth
                && after.Bundles <= before.Bundles && after.Megabytes <= before.Megabytes * MostGrowth);
        foreach (var complaint in life.Problems.Take(5)) Console.Error.WriteLine(complaint);
    }

    private static void GoRound(StoryBot life, int rounds)
    {
        for (var round = 0; round < rounds; round++)
            foreach (var land in Lands)
                life.TeleportTo(land);
    }

    private static (int Objects, int Textures, int Bundles, long Megabytes) Count(StoryBot life)
    {
        for (var end = life.Seconds + Settled; life.Seconds < end;) life.Step();
        // What was dropped gives back its pictures first.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var memory = GC.GetTotalMemory(forceFullCollection: true) >> 20;
        return (World.FindAll<Transform>(includeInactive: true).Count, RenderStats.Textures, Bundle.AllOpen.Count, memory);
    }
}
