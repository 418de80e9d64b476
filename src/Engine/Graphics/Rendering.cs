namespace Dawnmere.Engine;

/// <summary>Draws the frame: every enabled camera in order, each from one list sorted by render queue.
/// Scene cameras share one picture. When it has another size than the window, it is laid into the window's picture before
/// the first interface camera draws; else they are one.</summary>
public static partial class Rendering
{
    internal static readonly DrawList List = new();
    private static readonly List<Camera> Cameras = [];
    private static RenderTexture? _scene, _window, _target, _grabbed;
    private static bool _sceneWasDrawn, _windowWasBegun;

    /// <summary>Several samples a pixel. Weak machines draw nearly twice as fast without.</summary>
    public static bool SmoothEdges { get; set; } = true;

    /// <summary>Without those samples: stairs along the edges of the scene are softened afterwards, which costs little.</summary>
    public static bool SoftenEdges { get; set; }

    /// <summary>How much the surfaces of the scene may cost: from 300 on each pixel has light of its own, below that the
    /// corners of its triangle have it, and below 200 shadows have hard edges.</summary>
    public static int ShaderDetail { get; set; } = 300;

    /// <summary>Bodies throw the shadow of their shape, else that of a simple one.</summary>
    public static bool BodyShadows { get; set; } = true;

    /// <summary>The finished frame in the window's pixels.</summary>
    internal static RenderTexture WindowImage => EnsureSize(ref _window, Screen.WindowWidth, Screen.WindowHeight, "window");

    private static bool HasWindowsSize => Screen.Width == Screen.WindowWidth && Screen.Height == Screen.WindowHeight;

    private static RenderTexture SceneImage => HasWindowsSize && !SoftenEdges
        ? WindowImage
        : EnsureSize(ref _scene, Screen.Width, Screen.Height, "scene");

    internal static void DrawFrame()
    {
        RenderStats.Reset();
        Gpu.FreeDiscarded();
        RenderTexture.FreeUnused();
        DrawList.BeginFrame();
        Shadows.Reset();
        _sceneWasDrawn = _windowWasBegun = WindowImage.SkipsMultisampling = false;
        Cameras.Clear();
        foreach (var camera in Camera.Sorted())
            Cameras.Add(camera);
        foreach (var camera in Cameras)
            if (camera.IsOn)
                LifeCycle.CallSafely(camera, static it => Draw(it));
        BeginWindow();
        SceneRenderers.RaiseVisibility();
    }

    /// <summary>Makes what the camera drew so far the global picture "_GrabTexture".</summary>
    internal static void Grab()
    {
        var target = _target!;
        var image = EnsureSize(ref _grabbed, target.Width, target.Height, "grabbed", 0);
        Blit(target, image);
        SetGlobal("_GrabTexture", image);
        Framebuffers.Use(target);
    }

    /// <summary>Draws into a picture, hidden by what another one shows. Pictures between two image effects have no depth of
    /// their own: they stand for the camera's.</summary>
    internal static void UseWithDepthOf(RenderTexture target, RenderTexture other)
    {
        var depth = other.DepthBits > 0 ? other : _target ?? WindowImage;
        Framebuffers.Resolve(depth, withDepth: true);
        Framebuffers.Use(target, depth);
    }

    private static void Draw(Camera camera)
    {
        LifeCycle.CallSafely(camera, static it => it.RaiseBeforeRender());
        OcclusionFader.Begin(camera);
        if (camera.Host.Tag == "MainCamera")
            Shadows.Draw(List, camera);
        var target = camera.Target.OrNull() ?? SharedTarget(camera);
        _target = target;
        List.Draw(camera, target);
        ApplyEffects(camera, target);
        if (camera.Target.Exists())
            Framebuffers.Resolve(target);
    }

    /// <summary>The picture that cameras without a target of their own draw into.</summary>
    private static RenderTexture SharedTarget(Camera camera)
    {
        if (camera.IsInterface || _windowWasBegun)
        {
            if (camera.IsInterface && camera.Orthographic && camera.ModelsDrawnInFrame != GameTime.Frame)
                DisableMultisampling(WindowImage);
            BeginWindow();
            return WindowImage;
        }
        if (!_sceneWasDrawn && camera.Clear is ClearMode.Depth or ClearMode.Nothing)
            ClearToBlack(SceneImage);
        _sceneWasDrawn = true;
        return SceneImage;
    }

    /// <summary>Pictures and letters are drawn over what stands there at a fraction of the cost.</summary>
    private static void DisableMultisampling(RenderTexture image)
    {
        Framebuffers.Resolve(image);
        image.SkipsMultisampling = true;
    }

    private static void BeginWindow()
    {
        if (_windowWasBegun)
            return;
        _windowWasBegun = true;
        if (!_sceneWasDrawn)
            ClearToBlack(WindowImage);
        else if (SceneImage != WindowImage)
            Blit(SceneImage, WindowImage, SoftenEdges && HasWindowsSize ? SoftEdgesMaterial : null);
    }

    private static void ClearToBlack(RenderTexture image)
    {
        Framebuffers.Use(image);
        Gpu.Clear(Color.Black, depth: true);
    }

    private static RenderTexture EnsureSize(ref RenderTexture? image, int width, int height, string name, int depthBits = 24)
    {
        if (image != null && image.Width == width && image.Height == height)
            return image;
        image?.FreeAsset();
        return image = new RenderTexture(width, height, depthBits) { Name = name };
    }
}
