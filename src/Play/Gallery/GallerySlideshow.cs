using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Shows the scenes of the gallery: one of them, or all in turn. The arrow keys switch, and a timer if all are shown.</summary>
internal static class GallerySlideshow
{
    /// <summary>In seconds without a click or a key press, until the next scene.</summary>
    private const double SceneDuration = 8;

    /// <summary>All scenes, ordered by name. Only for their names: build copies from <see cref="GalleryScene.CreateNew"/>.</summary>
    public static IReadOnlyList<GalleryScene> Scenes { get; } =
    [
        .. typeof(GalleryScene).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(GalleryScene)) && !type.IsAbstract)
            .Select(static type => (GalleryScene)Activator.CreateInstance(type)!)
            .OrderBy(static scene => scene.Name, StringComparer.Ordinal),
    ];

    /// <summary>Returns the exit code of the program.</summary>
    public static int Run(Window window, Options options)
    {
        var showsAll = options.Gallery == "";
        var index = showsAll ? 0 : FindScene(options.Gallery!);
        if (index < 0)
        {
            Console.Error.WriteLine($"the gallery has no scene \"{options.Gallery}\"; play --gallery list shows all names");
            return 2;
        }
        PackageTables.Open();
        var idleTime = 0.0;
        var scene = Open(index, options);
        while (options.ScreenshotFile != null && !scene.IsReady)
        {
            if (!window.Step(0)) return WindowLoop.InterruptedExitCode;
            Thread.Sleep(5);
        }
        return WindowLoop.Run(window, options, () =>
        {
            // A panel or a text box that uses the key hides it from this check.
            if (Input.IsDown(Key.Escape))
                return false;
            idleTime = Input.IsBusy ? 0 : idleTime + GameTime.RealDelta;
            var change = Input.IsDown(Key.Right) || showsAll && idleTime > SceneDuration ? 1 : 0;
            if (Input.IsDown(Key.Left)) change = -1;
            if (change != 0)
            {
                index = (index + change + Scenes.Count) % Scenes.Count;
                idleTime = 0;
                GameHost.End();
                scene.Close();
                scene = Open(index, options);
            }
            scene.Update();
            return true;
        });
    }

    /// <summary>Finds a scene by its name, which arguments may follow, and sets them. Returns its index, or -1 if there is none.</summary>
    private static int FindScene(string text)
    {
        var scene = Scenes.Where(scene => $"{text} ".StartsWith($"{scene.Name} ", StringComparison.Ordinal))
            .MaxBy(static scene => scene.Name.Length);
        if (scene == null)
            return -1;
        scene.Arguments = text[scene.Name.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return Scenes.ToList().IndexOf(scene);
    }

    private static GalleryScene Open(int index, Options options)
    {
        GameHost.Start(options.Language ?? "en");
        if (options.Quality is { } quality)
        {
            QdQualityManager.InitDeviceLevel(quality);
            QdQualityManager.QualitySetting = (KyQualitySetting)quality;
        }
        PrintErrors();
        var scene = Scenes[index].CreateNew();
        scene.Build();
        if (options.ScreenshotFile == null)
            ShowName(scene.Name);
        return scene;
    }

    /// <summary>Prints warnings and errors of the log, but no information.</summary>
    private static void PrintErrors()
    {
        OBDebug.IsOpenDebug = true;
        OBDebug.EngineLog = static (message, _, type) =>
        {
            if (type != LogType.Log)
                Console.Error.WriteLine(message);
        };
    }

    private static void ShowName(string name)
    {
        var corner = new SceneObject("Name", UIRoot.list[0].Host);
        corner.AddComponent(new UIPanel { depth = 9000 });
        corner.AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.LowerRightCorner, offset = new Vector2(-16, 12) });
        var label = UITools.AddChild<UILabel>(corner, "Text");
        label.pivot = UIPivot.BottomRight;
        label.overflowMethod = UIOverflow.ResizeFreely;
        label.fontSize = 16;
        label.text = name;
        label.effectStyle = UITextEffect.Outline;
        label.effectColor = new Color(0, 0, 0, 0.6f);
    }
}
