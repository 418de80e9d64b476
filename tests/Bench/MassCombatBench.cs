using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>Measures frames of a fight of 60 players and monsters in one place, in a window of 1280 x 720 pixels, with the graphics
/// settings chosen for this machine.</summary>
public static class MassCombatBench
{
    private const int Players = 25, Monsters = 35;

    /// <summary>In one round each player and monster moves aside once and attacks several times.</summary>
    private const int FrameRate = 30, Frames = 4 * FrameRate, WarmUp = 2, Rounds = 2;

    /// <summary>Milliseconds per frame on a machine without a graphics card, scaled by <see cref="ReferenceFrames"/>.</summary>
    private const double MaxFrameTime = 25;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        try
        {
            using var window = new Window("brawl", 1280, 720);
            using var bot = new StoryBot(0);
            using var reference = new ReferenceFrames();
            Measure(table, window, reference, bot);
        }
        catch (InvalidOperationException)
        {
            table.Row("brawl in a window", "-", "no window here", true);
        }
    }

    private static void Measure(BenchTable table, Window window, ReferenceFrames reference, StoryBot bot)
    {
        var fighters = MassCombat.Gather(Players, Monsters);
        var times = new List<double>();
        var work = TimeSpan.Zero;
        for (var i = -WarmUp * Frames; i < Rounds * Frames; i++)
        {
            bot.AdvanceClock(1.0 / FrameRate);
            // Models and effects are loaded on other threads.
            if (i < 0) Thread.Sleep(1);
            else reference.Draw();
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            var start = Stopwatch.GetTimestamp();
            for (var step = 0; step < MassCombat.StepRate / FrameRate; step++)
                foreach (var fighter in fighters) fighter.Act((WarmUp * Frames + i) * MassCombat.StepRate / FrameRate + step);
            window.Step(1.0 / FrameRate);
            if (i < 0)
                continue;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            work += Process.GetCurrentProcess().TotalProcessorTime - before;
        }
        times.Sort();
        var middle = times[times.Count / 2];
        var late = times[times.Count * 95 / 100];
        var slowness = reference.Slowness;
        table.Row($"brawl: {Players} players and {Monsters} monsters at 1280 x 720",
            $"{middle / slowness:0.0} ms ({middle:0.0} not scaled), {late / slowness:0.0} for the slowest 5%, "
                + $"{work.TotalMilliseconds / times.Count:0} on all cores",
            $"at most {MaxFrameTime} ms", middle / slowness <= MaxFrameTime && fighters.TrueForAll(static fighter => fighter.IsShown));
    }
}
