using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Play.Gallery;

namespace Dawnmere.Bench;

/// <summary>A walk through each land as a player sees it, in a window of 1280 x 720, with what this machine can afford.</summary>
public static class LandsBench
{
    private const int Rounds = 16, Frames = 20;

    /// <summary>Milliseconds for a frame, on eight cores without a graphics card.</summary>
    private const double Most = 12;

    /// <summary>Where one arrives.</summary>
    private static readonly (string Name, string Place)[] Lands =
    [
        ("town", "1 31 22"), ("meadow", "2 38 29"), ("forest", "3 31 32"), ("cave", "4 32 20"),
        ("dry mere", "5 56 108"), ("mere", "6 64 104"), ("well", "7 24 36"), ("belfry", "8 24 37"),
    ];

    public static void Run(BenchTable table)
    {
        PackedGame.OpenTested();
        try
        {
            using var window = new Window("lands", 1280, 720);
            foreach (var (name, place) in Lands)
                Measure(table, window, name, new MapScene { Words = place.Split(' ') });
        }
        catch (InvalidOperationException)
        {
            table.Row("lands in a window", "-", "no window here", true);
        }
        World.Clear(survivorsToo: true);
    }

    private static void Measure(BenchTable table, Window window, string name, MapScene scene)
    {
        GameHost.Start("en");
        scene.Build();
        for (var i = 0; i < 30 || !scene.IsReady; i++)
            Step();
        // Other programs make frames longer, never shorter: the best round counts.
        var (best, work, times) = (double.MaxValue, double.MaxValue, new double[Frames]);
        for (var round = 0; round < Rounds; round++)
        {
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            for (var i = 0; i < Frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                Step();
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Array.Sort(times);
            best = Math.Min(best, times[Frames / 2]);
            work = Math.Min(work, (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / Frames);
        }
        table.Row($"{name}: a frame at 1280 x 720", $"{best:0.0} ms, {work:0} of all cores", $"at most {Most} ms", best <= Most);
        GameHost.End();

        void Step()
        {
            scene.Step();
            window.Step(1 / 60.0);
        }
    }
}
