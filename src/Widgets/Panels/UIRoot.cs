namespace Dawnmere.Widgets;

/// <summary>Root of an interface. Its layout is made for one size, and it is scaled to fit the window.</summary>
public sealed class UIRoot : Behaviour
{
    /// <summary>All enabled roots. The game uses the first one.</summary>
    public static readonly List<UIRoot> list = [];

    /// <summary>The size that the layout is made for, in units.</summary>
    public int manualWidth = 1280, manualHeight = 720;

    /// <summary>Height of the window in units: the design height, or more if the window is narrower than the design.</summary>
    public float activeHeight => Math.Max(manualHeight, (float)manualWidth * Screen.WindowHeight / Screen.WindowWidth);

    public float activeWidth => activeHeight * Screen.WindowWidth / Screen.WindowHeight;

    /// <summary>Units per pixel of the window.</summary>
    public float pixelSizeAdjustment => activeHeight / Screen.WindowHeight;

    /// <summary>Creates a root with a panel and a camera: the minimum for a visible interface.</summary>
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

    /// <summary>Returns the visible size for a panel without clipping, in units.</summary>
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
