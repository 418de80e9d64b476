using Dawnmere.Engine;
using Dawnmere.Play.Gallery;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Everything in the gallery is built, shown and used for two seconds without a word in the log.</summary>
public sealed class GalleryTests : IDisposable
{
    private readonly List<string> _said = [];
    private readonly bool _wasOpen = OBDebug.IsOpenDebug;
    private readonly LogCallback _log = OBDebug.EngineLog;
    private GalleryScene? _scene;

    public GalleryTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        // Panels keep their faults to themselves: only this log knows them.
        OBDebug.IsOpenDebug = true;
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type == LogType.Exception) _said.Add(message + stack);
        };
        EngineLog.Written += Listen;
    }

    public static TheoryData<string> Scenes => [.. GalleryPlayer.Scenes.Select(static scene => scene.Name)];

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        GameHost.End();
        _scene?.Close();
        OBDebug.IsOpenDebug = _wasOpen;
        OBDebug.EngineLog = _log;
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void A_scene_works_without_a_complaint(string name)
    {
        var scene = _scene = GalleryPlayer.Scenes.First(scene => scene.Name == name).CreateNew();
        scene.Build();
        Run(scene, 120);
        scene.TryOut();
        Run(scene, 30);
        Assert.Empty(_said);
    }

    private static void Run(GalleryScene scene, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            scene.Update();
            Input.BeginFrame();
        }
    }

    private void Listen(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _said.Add(message);
    }
}
