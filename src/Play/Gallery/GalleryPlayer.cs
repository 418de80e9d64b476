using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Shows one scene after another; the arrow keys lead on and back, and so does time while nobody does anything.</summary>
internal static class GalleryPlayer
{
    private const double SceneDuration = 8;

    /// <summary>Every scene there is, by name. None of them is ever built: that is for <see cref="GalleryScene.CreateNew"/>.</summary>
    public static IReadOnlyList<GalleryScene> Scenes { get; } =
    [
        .. typeof(GalleryScene).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(GalleryScene)) && !type.IsAbstract)
            .Select(static type => (GalleryScene)Activator.CreateInstance(type)!)
            .OrderBy(static scene => scene.Name, StringComparer.Ordinal),
    ];

    public static int Run(Window window, Options options)
    {
        var at = options.Gallery == "" ? 0 : Scenes.ToList().FindIndex(scene => scene.Name == options.Gallery);
        if (at < 0 && (at = Scenes.ToList().FindIndex(scene => options.Gallery!.StartsWith(scene.Name + " ", StringComparison.Ordinal))) >= 0)
            Scenes[at].Arguments = options.Gallery![Scenes[at].Name.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (at < 0)
        {
            Console.Error.WriteLine($"there is no \"{options.Gallery}\" in the gallery; play --gallery list shows what there is");
            return 2;
        }
        PackageTables.Open();
        var isAlone = options.Gallery != "";
        var since = 0.0;
        var scene = Open(at, options);
        while (options.ShotFile != null && !scene.IsReady)
        {
            if (!window.Step(0)) return WindowLoop.InterruptedExitCode;
            Thread.Sleep(5);
        }
        return WindowLoop.Run(window, options, () =>
        {
            // Unless a panel or a text box has a use for the key. Time leads on there, too.
            if (Input.IsDown(Key.Escape))
                return false;
            since = Input.IsBusy ? 0 : since + GameTime.RealDelta;
            var way = Input.IsDown(Key.Right) ? 1 : Input.IsDown(Key.Left) ? -1 : !isAlone && since > SceneDuration ? 1 : 0;
            if (way != 0)
            {
                at = (at + way + Scenes.Count) % Scenes.Count;
                since = 0;
                GameHost.End();
                scene.Close();
                scene = Open(at, options);
            }
            scene.Update();
            return true;
        });
    }

    private static GalleryScene Open(int at, Options options)
    {
        GameHost.Start(options.Language ?? "en");
        if (options.Quality is { } quality)
        {
            QdQualityManager.InitDeviceLevel(quality);
            QdQualityManager.QualitySetting = (KyQualitySetting)quality;
        }
        PrintErrors();
        var scene = Scenes[at].CreateNew();
        scene.Build();
        if (options.ShotFile == null)
            ShowName(scene.Name);
        return scene;
    }

    /// <summary>Whoever looks through the gallery reads what went wrong, and nothing else.</summary>
    private static void PrintErrors()
    {
        OBDebug.IsOpenDebug = true;
        OBDebug.EngineLog = static (message, _, type) =>
        {
            if (type != LogType.Log)
                Console.Error.WriteLine(message);
        };
    }

    /// <summary>The scene's name in the corner.</summary>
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
        (label.effectStyle, label.effectColor) = (UITextEffect.Outline, new Color(0, 0, 0, 0.6f));
    }
}
