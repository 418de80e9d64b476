using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Play.Gallery;

namespace Dawnmere.Bench;

/// <summary>Measures frames on each map, with a hero walking in a small circle, in a window of 1280 x 720 pixels, with the graphics
/// settings chosen for this machine.</summary>
public static class MapRenderBench
{
    private const int Frames = 160;

    /// <summary>Milliseconds per frame on eight cores without a graphics card, scaled by <see cref="ReferenceFrames"/>.</summary>
    private const double MaxFrameTime = 12;

    /// <summary>Names, and arguments of <see cref="MapScene"/>: the map and a place in metres.</summary>
    private static readonly (string Name, string Place)[] Maps =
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
            using var reference = new ReferenceFrames();
            foreach (var (name, place) in Maps)
                Measure(table, window, reference, name, new MapScene { Arguments = place.Split(' ') });
        }
        catch (InvalidOperationException)
        {
            table.Row("maps in a window", "-", "no window here", true);
        }
        World.Clear(survivorsToo: true);
    }

    private static void Measure(BenchTable table, Window window, ReferenceFrames reference, string name, MapScene scene)
    {
        GameHost.Start("en");
        scene.Build();
        for (var i = 0; i < 30 || !scene.IsReady; i++)
            Step();
        var work = TimeSpan.Zero;
        var times = new double[Frames];
        reference.Begin();
        for (var i = 0; i < Frames; i++)
        {
            reference.Draw();
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            var start = Stopwatch.GetTimestamp();
            Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            work += Process.GetCurrentProcess().TotalProcessorTime - before;
        }
        var middle = times.Order().ElementAt(Frames / 2);
        var slowness = reference.Slowness;
        table.Row($"{name}: a frame at 1280 x 720",
            $"{middle / slowness:0.0} ms ({middle:0.0} not scaled), {work.TotalMilliseconds / Frames:0} on all cores",
            $"at most {MaxFrameTime} ms", middle / slowness <= MaxFrameTime);
        GameHost.End();

        void Step()
        {
            scene.Update();
            window.Step(1 / 60.0);
        }
    }
}
