using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Fits the interface, which is laid out for one size, to the window: every unit covers the same number of pixels.</summary>
public sealed class MyAnchorCamera : Behaviour
{
    /// <summary>Which side decides: the one that differs more from the design, the height, or the one with less room.</summary>
    public enum AnchorModel { Auto, Tall, Width }

    public AnchorModel Model;

    /// <summary>The size that the interface is laid out for.</summary>
    public float suitableUI_width, suitableUI_height;

    public bool ShowResolution;

    /// <summary>The camera shows what hangs below the interface's root, which has a scale of its own.</summary>
    public bool isToolkitHierarchy;

    /// <summary>Pixels a unit.</summary>
    [NotSerialized] public float resolutionScale = 1;

    /// <summary>The same for a unit of the world.</summary>
    [NotSerialized] public float scale = 1;

    [NotSerialized] public Camera? cam;

    private Transform? _interfaceRoot;
    private (int, int) _lastWindowSize;
    private (int, int, float, float) _lastView;

    /// <summary>Chooses the scale for the window's size.</summary>
    public void SelectMode()
    {
        var width = (float)Screen.WindowWidth;
        var height = (float)Screen.WindowHeight;
        var byWidth = width / suitableUI_width;
        var byHeight = height / suitableUI_height;
        switch (Model)
        {
            case AnchorModel.Auto:
                scale = suitableUI_width == 0 || suitableUI_height == 0 ? 1
                    : MathF.Abs(width - suitableUI_width) > MathF.Abs(height - suitableUI_height) ? byWidth : byHeight;
                break;
            case AnchorModel.Tall:
                scale = suitableUI_height == 0 ? 1 : byHeight;
                break;
            case AnchorModel.Width:
                if (suitableUI_width != 0)
                    OBDebug.Log($"width | {byWidth}  | height |{byHeight}");
                scale = suitableUI_width == 0 ? 1 : Math.Min(byWidth, byHeight);
                break;
        }
        resolutionScale = scale;
        if (!isToolkitHierarchy)
            return;
        _interfaceRoot = _interfaceRoot.OrNull() ?? MyAnchorCameraTool.FindInParents<UIRoot>(Host)?.Transform;
        if (_interfaceRoot != null)
            scale /= _interfaceRoot.LocalScale.X;
    }

    /// <summary>Makes the lens for the scale.</summary>
    public void UpdateCameraMatrix()
    {
        SelectMode();
        if (!cam.Exists())
            return;
        cam.ProjectionOverride = new Matrix4x4
        {
            M11 = 2f / cam.PixelWidth * scale,
            M22 = 2f / cam.PixelHeight * scale,
            M33 = -2 / (cam.Far - cam.Near),
            M34 = isToolkitHierarchy ? 0 : -1,
            M44 = 1,
        };
    }

    public void SetCameraOrthographSize()
    {
        var design = suitableUI_height / suitableUI_width;
        var now = (float)Screen.WindowHeight / Screen.WindowWidth;
        if (cam.Exists() && design > now)
            cam.OrthographicSize = design / now;
    }

    protected override void OnCreated()
    {
        cam = GetComponent<Camera>();
        if (cam == null)
            return;
        UpdateCameraMatrix();
        SetCameraOrthographSize();
    }

    protected override void OnUpdate()
    {
        if (!cam.Exists())
            return;
        var screen = (Screen.WindowWidth, Screen.WindowHeight);
        var lens = (cam.PixelWidth, cam.PixelHeight, cam.Far, cam.Near);
        if (screen == _lastWindowSize && lens == _lastView)
            return;
        _lastWindowSize = screen;
        _lastView = lens;
        UpdateCameraMatrix();
    }
}
