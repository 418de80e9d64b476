using System.Diagnostics;

namespace Dawnmere.Bench;

/// <summary>Plays the story for three hours of game time with each class, without a window.</summary>
public static class PlaythroughBench
{
    private const int LastLevel = 15;
    private const double Minute = 60, SettlingTime = 30 * Minute, Duration = 180 * Minute;

    /// <summary>Minimum speed compared with real time, and the expected range in minutes for reaching level 15. The bot always knows the
    /// way; a new player takes longer.</summary>
    private const double MinSpeed = 30, FirstMinute = 50, LastMinute = 100;

    /// <summary>Maximum growth of the memory in MB after the first half hour. Later maps are about 20 MB larger; a map that is never
    /// released would exceed the limit.</summary>
    private const long MaxGrowth = 30;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        foreach (var (occupation, name) in new[] { "warrior", "mage", "ranger" }.Index()) PlayStory(table, occupation, name);
    }

    /// <summary>Returns the lowest memory use within five minutes, because maps are released with a delay.</summary>
    private static long Memory(StoryBot bot) => Enumerable.Range(0, 5).Min(_ =>
    {
        bot.Play(Minute);
        return GC.GetTotalMemory(forceFullCollection: true);
    });

    private static void PlayStory(BenchTable table, int occupation, string name)
    {
        var start = Stopwatch.GetTimestamp();
        using var bot = new StoryBot(occupation);
        var before = 0L;
        var after = 0L;
        var trouble = "";
        try
        {
            bot.Play(SettlingTime);
            before = Memory(bot);
            for (var quest = bot.Quest; bot.Seconds < Duration; quest = bot.Quest)
            {
                bot.Play(Duration - bot.Seconds, () => bot.Quest != quest);
                if (Environment.GetEnvironmentVariable("DIARY") != null)
                    Console.Error.WriteLine($"{name}, {bot.Seconds / Minute:0.0} min: {bot}");
            }
            after = Memory(bot);
        }
        catch (TimeoutException stuck)
        {
            trouble = stuck.Message;
        }
        var speed = bot.Seconds / Stopwatch.GetElapsedTime(start).TotalSeconds;
        var grown = bot.LevelAt.TryGetValue(LastLevel, out var second) ? second / Minute : double.PositiveInfinity;
        table.Row($"three hours of a new {name}", $"{speed:0} times real time", $"at least {MinSpeed}", speed >= MinSpeed);
        table.Row($"{name}: time to level {LastLevel}", $"{grown:0} minutes, {bot.Defeats} defeats, quest {bot.Quest}",
            $"{FirstMinute} to {LastMinute} minutes", grown is >= FirstMinute and <= LastMinute);
        table.Row($"{name}: never stuck, nothing in the log",
            $"{(trouble.Length > 0 ? "stuck" : "never stuck")}, {bot.Problems.Count} log entries",
            "none", trouble.Length == 0 && bot.Problems.Count == 0);
        table.Row($"{name}: memory after half an hour and at the end", $"{before >> 20} and {after >> 20} MB",
            $"at most {MaxGrowth} MB more",
            after > 0 && after - before <= MaxGrowth << 20);
        if (trouble.Length > 0) Console.Error.WriteLine(trouble);
        foreach (var complaint in bot.Problems.Take(5)) Console.Error.WriteLine(complaint);
    }
}
