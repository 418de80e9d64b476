using System.Diagnostics;
using System.Numerics;
using Dawnmere.Engine;

namespace Dawnmere.Bench;

/// <summary>Measures a frame with 300 animated characters and their names, without a window and in a small one. Compares it with a plain
/// program that draws as many.</summary>
public static class CrowdBench
{
    private const int Count = 300, Frames = 200, Width = 320, Height = 180;

    private static readonly string[] ModelNames = ["man", "woman", "man_plate", "man_leather", "woman_robe"];

    public static void Run(BenchTable table)
    {
        Build();
        using var reference = new ReferenceFrames();
        var bare = Measure(Frames, out var garbage, reference: reference);
        var reckoned = bare / reference.CoreSlowness;
        table.Row("crowd: frame with 300 characters, no window", $"{reckoned:0.0} ms", "2 ms", reckoned <= 2);
        table.Row("crowd: draw calls", $"{RenderStats.DrawCalls}", "below 40", RenderStats.DrawCalls < 40);
        table.Row("crowd: garbage of a frame", $"{garbage} B", "0 B", garbage == 0);
        try
        {
            var whole = 0.0;
            var card = "";
            using (var window = new Window("crowd", Width, Height))
                (whole, card) = (Measure(20, out _, window), Device.GraphicsName);
            World.Clear(survivorsToo: true);
            var plain = MeasurePlain(20);
            table.Row("crowd: animation in a frame",
                $"{bare:0.0} ms, {bare / plain.Updates:P0} of raylib's {plain.Updates:0.0}",
                "at most 25%", bare <= plain.Updates / 4);
            table.Row($"crowd: whole frames at {Width} x {Height}", $"{whole:0} ms, raylib {plain.Frame:0}", card, true);
        }
        catch (InvalidOperationException)
        {
            table.Row("crowd: the same in a window", "-", "no window here", true);
        }
        World.Clear(survivorsToo: true);
    }

    /// <summary>Returns the median times of the plain program in ms: for the animation alone, and for the whole frame.</summary>
    private static (double Updates, double Frame) MeasurePlain(int frames)
    {
        using var crowd = new ReferenceCrowd(Find("man"), "M_D_Run", Count, Width, Height);
        var times = Enumerable.Range(0, frames).Select(_ => crowd.Step()).ToList();
        return (times.Select(static time => time.Poses).Order().ElementAt(frames / 2), times
            .Select(static time => time.Frame).Order().ElementAt(frames / 2));
    }

    private static void Build()
    {
        World.Clear(survivorsToo: true);
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { FieldOfView = 40 });
        eye.Transform.LocalEulerAngles = new Vector3(45, 45, 0);
        eye.Transform.Position = -eye.Transform.Forward * 24;
        new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>().Transform.LocalEulerAngles = new Vector3(50, -10, 0);
        Screen.SetWindowSize(Width, Height);
        var root = UIRoot.Create();
        var models = ModelNames.Select(static name => Model.Read(File.ReadAllBytes(Find(name)), name)!).ToArray();
        for (var i = 0; i < Count; i++)
        {
            var hero = SceneObject.Instantiate(models[i % models.Length].Prototype);
            hero.Transform.Position = new Vector3(i % 18 - 9, 0, i / 18 - 8);
            // Clothes have no clips of their own. They use those of the base model.
            var baseModel = models[ModelNames[i % ModelNames.Length].StartsWith("man") ? 0 : 1];
            var clip = baseModel.Clips.First(static clip => clip.Name.EndsWith("D_Run"));
            var player = hero.AddComponent(new ClipPlayer { Clips = [clip] });
            player.Play(clip.Name);
            (player.Current!.Wrap, player.Current.Time) = (ClipWrapMode.Loop, i * 0.037);
            var name = new SceneObject("name",
                root.Host).AddComponent(new UILabel { text = "Hero " + i, fontSize = 16, overflowMethod = UIOverflow.ResizeFreely });
            var at = eye.WorldToScreen(hero.Transform.Position + Vector3.UnitY * 2.2f);
            name.Transform.LocalPosition = new Vector3((at.X / Width - 0.5f) * 1280, (at.Y / Height - 0.5f) * 720, 0);
        }
    }

    /// <summary>Returns the median time of a frame in ms.</summary>
    private static double Measure(int frames, out long garbage, Window? window = null, ReferenceFrames? reference = null)
    {
        var times = new double[frames];
        // Wait until the JIT compiler has optimised the code.
        for (var since = Stopwatch.GetTimestamp(); window == null && Stopwatch.GetElapsedTime(since).TotalSeconds < 1;)
            GameLoop.Step(0.016);
        window?.Step(0.016);
        garbage = 0;
        for (var i = 0; i < frames; i++)
        {
            if (i % 10 == 0) reference?.Draw();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            if (window == null)
                GameLoop.Step(0.016);
            else
                window.Step(0.016);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        garbage /= frames;
        return times.Order().ElementAt(frames / 2);
    }

    internal static string Find(string model)
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Path.Combine(at.FullName, "content", "models", "characters", model + ".glb") is var path && File.Exists(path))
                return path;
        throw new FileNotFoundException($"content/models/characters/{model}.glb does not exist");
    }
}
