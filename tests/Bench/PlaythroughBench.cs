using System.Diagnostics;

namespace Dawnmere.Bench;

/// <summary>Three hours in the life of a new player of each calling, without a window.</summary>
public static class PlaythroughBench
{
    private const int LastLevel = 15;
    private const double Minute = 60, Settled = 30 * Minute, End = 180 * Minute;

    /// <summary>How many times as fast as life, and when the level 15 is reached by somebody who always knows the way. A newcomer takes twice as long.</summary>
    private const double LeastSpeed = 30, FirstMinute = 50, LastMinute = 100;

    /// <summary>In megabytes, after half an hour. The last lands are larger than the first, by some twenty; one that is left and stays weighs more.</summary>
    private const long MostGrowth = 30;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        foreach (var (occupation, name) in new[] { "warrior", "mage", "ranger" }.Index()) Live(table, occupation, name);
    }

    /// <summary>The least within five minutes: what a land leaves behind goes a little later.</summary>
    private static long Memory(StoryBot life) => Enumerable.Range(0, 5).Min(_ =>
    {
        life.Play(Minute);
        return GC.GetTotalMemory(forceFullCollection: true);
    });

    private static void Live(BenchTable table, int occupation, string name)
    {
        var start = Stopwatch.GetTimestamp();
        using var life = new StoryBot(occupation);
        var before = 0L;
        var after = 0L;
        var trouble = "";
        try
        {
            life.Play(Settled);
            before = Memory(life);
            for (var quest = life.Quest; life.Seconds < End; quest = life.Quest)
            {
                life.Play(End - life.Seconds, () => life.Quest != quest);
                if (Environment.GetEnvironmentVariable("DIARY") != null) Console.Error.WriteLine($"{name}, {life.Seconds / Minute:0.0} min: {life}");
            }
            after = Memory(life);
        }
        catch (TimeoutException stuck)
        {
            trouble = stuck.Message;
        }
        var speed = life.Seconds / Stopwatch.GetElapsedTime(start).TotalSeconds;
        var grown = life.LevelAt.TryGetValue(LastLevel, out var second) ? second / Minute : double.PositiveInfinity;
        table.Row($"three hours of a new {name}", $"{speed:0} times as fast as life", $"at least {LeastSpeed}", speed >= LeastSpeed);
        table.Row($"{name}: the way to level {LastLevel}", $"{grown:0} minutes, {life.Defeats} defeats, quest {life.Quest}",
            $"{FirstMinute} to {LastMinute} minutes", grown is >= FirstMinute and <= LastMinute);
        table.Row($"{name}: never stuck, nothing in the log", $"{(trouble.Length > 0 ? "stuck" : "never stuck")}, {life.Problems.Count} complaints",
            "none", trouble.Length == 0 && life.Problems.Count == 0);
        table.Row($"{name}: memory after half an hour and at the end", $"{before >> 20} and {after >> 20} MB", $"at most {MostGrowth} MB more",
            after > 0 && after - before <= MostGrowth << 20);
        if (trouble.Length > 0) Console.Error.WriteLine(trouble);
        foreach (var complaint in life.Problems.Take(5)) Console.Error.WriteLine(complaint);
    }
}
