namespace Dawnmere.Widgets;

/// <summary>The top of an interface. It is laid out for one size; the root scales so that this size fills the window.</summary>
public sealed class UIRoot : Behaviour
{
    /// <summary>All live roots; the first one counts for the game.</summary>
    public static readonly List<UIRoot> list = [];

    /// <summary>The size that the interface is laid out for.</summary>
    public int manualWidth = 1280, manualHeight = 720;

    /// <summary>Units that the window is high now: the design height, or more on narrow windows.</summary>
    public float activeHeight => Math.Max(manualHeight, (float)manualWidth * Screen.WindowHeight / Screen.WindowWidth);

    public float activeWidth => activeHeight * Screen.WindowWidth / Screen.WindowHeight;

    /// <summary>Units a pixel of the window.</summary>
    public float pixelSizeAdjustment => activeHeight / Screen.WindowHeight;

    /// <summary>Makes a root with a panel and a camera that shows it: all that an interface needs to be seen.</summary>
    public static UIRoot Create(int width = 1280, int height = 720)
    {
        var layer = Layers.ByName("OBUI");
        var host = new SceneObject("UI Root") { Layer = layer };
        var root = host.AddComponent(new UIRoot { manualWidth = width, manualHeight = height });
        host.AddComponent<UIPanel>();
        var eye = new SceneObject("Camera", host) { Tag = "MainUICamera" };
        eye.Transform.LocalPosition = new Vector3(0, 0, -20000);
        eye.AddComponent(new Camera
        {
            IsInterface = true,
            Orthographic = true,
            OrthographicSize = 1,
            CullingMask = 1 << layer,
            Clear = ClearMode.Depth,
            Depth = 10,
            Near = 0,
            Far = 200,
        });
        return root;
    }

    /// <summary>The visible size in the units of a panel that clips nothing.</summary>
    internal static Vector2 SizeFor(UIPanel panel) =>
        panel.GetComponentInParent<UIRoot>() is { } root
            ? new Vector2(root.activeWidth, root.activeHeight)
            : new Vector2(Screen.WindowWidth, Screen.WindowHeight);

    protected override void OnEnabled()
    {
        list.Add(this);
        GameLoop.UpdatePointer = ReadPointer;
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisabled()
    {
        list.Remove(this);
        Screen.Resized -= Fit;
    }

    private static void ReadPointer() => UIPointer.Update(list is [var first, ..] ? LayerView.CameraOf(first.Host.Layer) : null);

    private void Fit() => Transform.LocalScale = new Vector3(2 / activeHeight);
}
