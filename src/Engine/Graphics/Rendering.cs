namespace Dawnmere.Engine;

/// <summary>Draws a frame: all enabled cameras in order. Scene cameras share one image. If its resolution differs from the window's, it is
/// scaled into the window before the first interface camera draws.</summary>
public static partial class Rendering
{
    internal static readonly DrawList List = new();
    private static readonly List<Camera> Cameras = [];
    private static RenderTexture? _scene, _window, _target, _grabbed;
    private static bool _sceneWasDrawn, _windowWasBegun;

    /// <summary>Draws with multisampling. Slow machines are much faster without it.</summary>
    public static bool SmoothEdges { get; set; } = true;

    /// <summary>Smooths edges in a cheap pass after the scene was drawn. For use without <see cref="SmoothEdges"/>.</summary>
    public static bool SoftenEdges { get; set; }

    /// <summary>Quality of surface shaders. From 300 on, lighting is computed for each pixel, below that for each vertex. Below 200,
    /// shadows have hard edges.</summary>
    public static int ShaderDetail { get; set; } = 300;

    /// <summary>Whether characters cast shadows of their own shape. Otherwise they cast a simple ellipsoid.</summary>
    public static bool BodyShadows { get; set; } = true;

    /// <summary>The finished frame in the window's resolution.</summary>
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

    /// <summary>Copies what the camera has drawn so far to the global texture "_GrabTexture".</summary>
    internal static void Grab()
    {
        var target = _target!;
        var image = EnsureSize(ref _grabbed, target.Width, target.Height, "grabbed", 0);
        Blit(target, image);
        SetGlobal("_GrabTexture", image);
        Framebuffers.Use(target);
    }

    /// <summary>Selects `target` for drawing, with the depth of `other`. If `other` has none, as between two image effects, uses the depth
    /// that the current camera has drawn.</summary>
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

    /// <summary>Returns the image for a camera without its own target: that of the scene or of the window.</summary>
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

    /// <summary>Images and text need no multisampling, and are drawn much faster without it.</summary>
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
