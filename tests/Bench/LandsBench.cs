using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Play.Gallery;

namespace Dawnmere.Bench;

/// <summary>The lands as a player sees them, in a window of 1280 x 720, with what this machine can afford.</summary>
public static class LandsBench
{
    private const int Frames = 60;

    /// <summary>Milliseconds for a frame of a machine without a graphics card.</summary>
    private const double Most = 16;

    public static void Run(BenchTable table)
    {
        try
        {
            using var window = new Window("lands", 1280, 720);
            foreach (GalleryScene scene in new GalleryScene[] { new TownScene(), new ForestScene(), new MeadowScene() })
                Measure(table, window, scene);
        }
        catch (InvalidOperationException)
        {
            table.Row("lands in a window", "-", "no window here", true);
        }
        World.Clear(survivorsToo: true);
    }

    private static void Measure(BenchTable table, Window window, GalleryScene scene)
    {
        GameHost.Start("en");
        scene.Build();
        for (var i = 0; i < 30; i++)
            window.Step(1 / 60.0);
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            window.Step(1 / 60.0);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        table.Row($"{scene.Name}: a frame at 1280 x 720", $"{times[Frames / 2]:0.0} ms, the slowest {times[^1]:0.0}", $"at most {Most} ms", times[Frames / 2] <= Most);
        GameHost.End();
    }
}
