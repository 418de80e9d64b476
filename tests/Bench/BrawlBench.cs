using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>A fight of sixty on one spot as a player sees it, in a window of 1280 x 720, with what this machine can afford.</summary>
public static class BrawlBench
{
    private const int Players = 25, Monsters = 35;

    private const int FrameRate = 30, WarmUp = 8 * FrameRate, Frames = 12 * FrameRate;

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
        var (fighters, times, before) = (Brawl.Gather(Players, Monsters), new double[Frames], TimeSpan.Zero);
        for (var frame = -WarmUp; frame < Frames; frame++)
        {
            if (frame == 0) before = Process.GetCurrentProcess().TotalProcessorTime;
            life.Pass(1.0 / FrameRate);
            // Bodies and effects are read by other threads.
            if (frame < 0) Thread.Sleep(1);
            var start = Stopwatch.GetTimestamp();
            for (var beat = 0; beat < Brawl.BeatRate / FrameRate; beat++)
                foreach (var fighter in fighters) fighter.Act((frame + WarmUp) * Brawl.BeatRate / FrameRate + beat);
            window.Step(1.0 / FrameRate);
            if (frame >= 0) times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var work = (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / Frames;
        var (middle, late) = (times.Order().ElementAt(Frames / 2), times.Order().ElementAt(Frames * 95 / 100));
        table.Row($"brawl: {Players} players and {Monsters} monsters at 1280 x 720", $"{middle:0.0} ms, {late:0.0} at worst but for 1 in 20, {work:0} of all cores",
            $"at most {Most} ms", middle <= Most && fighters.TrueForAll(static fighter => fighter.IsShown));
    }
}
