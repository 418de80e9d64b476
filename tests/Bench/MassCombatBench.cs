using System.Diagnostics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>A fight of sixty on one spot as a player sees it, in a window of 1280 x 720, with what this machine can afford.</summary>
public static class MassCombatBench
{
    private const int Players = 25, Monsters = 35;

    /// <summary>In one round everybody steps aside and strikes more than once.</summary>
    private const int FrameRate = 30, Frames = 4 * FrameRate, WarmUp = 2, Rounds = 2;

    /// <summary>Milliseconds for a frame of a machine without a graphics card, by the <see cref="ReferenceFrames"/>.</summary>
    private const double Most = 25;

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        try
        {
            using var window = new Window("brawl", 1280, 720);
            using var life = new StoryBot(0);
            using var yardstick = new ReferenceFrames();
            Measure(table, window, yardstick, life);
        }
        catch (InvalidOperationException)
        {
            table.Row("brawl in a window", "-", "no window here", true);
        }
    }

    private static void Measure(BenchTable table, Window window, ReferenceFrames yardstick, StoryBot life)
    {
        var fighters = MassCombat.Gather(Players, Monsters);
        var times = new List<double>();
        var work = TimeSpan.Zero;
        for (var i = -WarmUp * Frames; i < Rounds * Frames; i++)
        {
            life.AdvanceClock(1.0 / FrameRate);
            // Bodies and effects are read by other threads.
            if (i < 0) Thread.Sleep(1);
            else yardstick.Draw();
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            var start = Stopwatch.GetTimestamp();
            for (var beat = 0; beat < MassCombat.BeatRate / FrameRate; beat++)
                foreach (var fighter in fighters) fighter.Act((WarmUp * Frames + i) * MassCombat.BeatRate / FrameRate + beat);
            window.Step(1.0 / FrameRate);
            if (i < 0)
                continue;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            work += Process.GetCurrentProcess().TotalProcessorTime - before;
        }
        times.Sort();
        var middle = times[times.Count / 2];
        var late = times[times.Count * 95 / 100];
        var slowness = yardstick.Slowness;
        table.Row($"brawl: {Players} players and {Monsters} monsters at 1280 x 720",
            $"{middle / slowness:0.0} ms ({middle:0.0} by the clock), {late / slowness:0.0} at worst but for 1 in 20, {work.TotalMilliseconds / times.Count:0} of all cores",
            $"at most {Most} ms", middle / slowness <= Most && fighters.TrueForAll(static fighter => fighter.IsShown));
    }
}
