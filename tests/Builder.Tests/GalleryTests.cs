using Dawnmere.Engine;
using Dawnmere.Play.Gallery;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Builds every scene of the gallery, runs it and tries it out. None may log a warning or an error.</summary>
public sealed class GalleryTests : IDisposable
{
    private readonly List<string> _errors = [];
    private readonly bool _wasDebugOpen = OBDebug.IsOpenDebug;
    private readonly LogCallback _savedLog = OBDebug.EngineLog;
    private GalleryScene? _scene;

    public GalleryTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        // Panels catch their exceptions and only write them to this log.
        OBDebug.IsOpenDebug = true;
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type == LogType.Exception) _errors.Add(message + stack);
        };
        EngineLog.Written += OnEngineLog;
    }

    public static TheoryData<string> Scenes => [.. GallerySlideshow.Scenes.Select(static scene => scene.Name)];

    public void Dispose()
    {
        EngineLog.Written -= OnEngineLog;
        GameHost.End();
        _scene?.Close();
        // The login would take the scene's hero for its own.
        GameInstance.Game.CurrentSession = new();
        OBDebug.IsOpenDebug = _wasDebugOpen;
        OBDebug.EngineLog = _savedLog;
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Gallery_scene_logs_no_errors(string name)
    {
        var scene = _scene = GallerySlideshow.Scenes.First(scene => scene.Name == name).CreateNew();
        scene.Build();
        Run(scene, 120);
        scene.TryOut();
        Run(scene, 30);
        Assert.Empty(_errors);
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

    private void OnEngineLog(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _errors.Add(message);
    }
}
