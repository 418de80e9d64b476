using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>Changes the map many times and checks that no objects, textures, bundles or memory are left behind.</summary>
public static class MapChangeBench
{
    private const int Warrior = 0, Town = 1, FirstRounds = 3, Rounds = 17;

    /// <summary>Seconds until everything that is cached for a limited time has been released.</summary>
    private const double SettlingTime = 45;

    /// <summary>The memory varies by some megabytes with the number of monsters, but not with the number of map changes.</summary>
    private const double MaxGrowth = 1.1;

    private static readonly int[] Maps = [2, 3, 4, 5, 6, Town];

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        // Do not measure the first rounds: shared resources are loaded at their first use and then stay, and so do nameplates.
        VisitMaps(bot, FirstRounds);
        var before = Count(bot);
        VisitMaps(bot, Rounds);
        var after = Count(bot);
        table.Row($"{Rounds * Maps.Length} map changes",
            $"{after.Objects} objects, {after.Textures} textures, {after.Bundles} bundles, {after.Megabytes} MB",
            $"{before.Objects}, {before.Textures}, {before.Bundles}, {before.Megabytes} as before",
            after.Objects <= before.Objects * MaxGrowth && after.Textures <= before.Textures * MaxGrowth
                && after.Bundles <= before.Bundles && after.Megabytes <= before.Megabytes * MaxGrowth);
        foreach (var complaint in bot.Problems.Take(5)) Console.Error.WriteLine(complaint);
    }

    private static void VisitMaps(StoryBot bot, int rounds)
    {
        for (var round = 0; round < rounds; round++)
            foreach (var map in Maps)
                bot.TeleportTo(map);
    }

    private static (int Objects, int Textures, int Bundles, long Megabytes) Count(StoryBot bot)
    {
        for (var end = bot.Seconds + SettlingTime; bot.Seconds < end;) bot.Step();
        // Finalizers release textures, so run them first.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var memory = GC.GetTotalMemory(forceFullCollection: true) >> 20;
        return (World.FindAll<Transform>(includeInactive: true).Count, RenderStats.Textures, Bundle.AllOpen.Count, memory);
    }
}
