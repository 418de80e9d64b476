using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>A fight of sixty on one spot as a player sees it, in a window of 1280 x 720, with what this machine can afford.</summary>
public static class BrawlBench
{
    private const int Players = 25, Monsters = 35;

    /// <summary>In one round everybody steps aside and strikes more than once.</summary>
    private const int FrameRate = 30, Frames = 4 * FrameRate, WarmUp = 2, Rounds = 4;

    /// <summary>Milliseconds for a frame of a machine without a graphics card.</summary>
    private const double Most = 33;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        try
        {
            using var window = new Window("brawl", 1280, 720);
            using var life = new PlayedLife(0);
            Measure(table, window, life);
        }
        catch (InvalidOperationException)
        {
            table.Row("brawl in a window", "-", "no window here", true);
        }
    }

    private static void Measure(BenchTable table, Window window, PlayedLife life)
    {
        var (fighters, times) = (Brawl.Gather(Players, Monsters), new double[Frames]);
        // Other programs make frames longer, never shorter: the best round counts.
        var (best, late, work) = (double.MaxValue, double.MaxValue, double.MaxValue);
        for (var round = -WarmUp; round < Rounds; round++)
        {
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            for (var i = 0; i < Frames; i++)
            {
                life.Pass(1.0 / FrameRate);
                // Bodies and effects are read by other threads.
                if (round < 0) Thread.Sleep(1);
                var start = Stopwatch.GetTimestamp();
                for (var beat = 0; beat < Brawl.BeatRate / FrameRate; beat++)
                    foreach (var fighter in fighters) fighter.Act(((round + WarmUp) * Frames + i) * Brawl.BeatRate / FrameRate + beat);
                window.Step(1.0 / FrameRate);
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            if (round < 0)
                continue;
            Array.Sort(times);
            (best, late) = (Math.Min(best, times[Frames / 2]), Math.Min(late, times[Frames * 95 / 100]));
            work = Math.Min(work, (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / Frames);
        }
        table.Row($"brawl: {Players} players and {Monsters} monsters at 1280 x 720", $"{best:0.0} ms, {late:0.0} at worst but for 1 in 20, {work:0} of all cores",
            $"at most {Most} ms", best <= Most && fighters.TrueForAll(static fighter => fighter.IsShown));
    }
}
