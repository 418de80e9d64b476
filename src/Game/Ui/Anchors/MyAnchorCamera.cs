using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scales the interface to the window. It is laid out for one fixed size, and every unit covers the same number of
/// pixels.</summary>
public sealed class MyAnchorCamera : Behaviour
{
    /// <summary>Which side sets the scale. Auto: the side that differs more from the layout size, in pixels. Tall: the height. Width: the
    /// side with the smaller scale.</summary>
    public enum AnchorModel { Auto, Tall, Width }

    public AnchorModel Model;

    /// <summary>The window size that the interface is laid out for.</summary>
    public float suitableUI_width, suitableUI_height;

    public bool ShowResolution;

    /// <summary>Whether the camera shows what is below the <see cref="UIRoot"/>. That root has its own scale.</summary>
    public bool isToolkitHierarchy;

    /// <summary>Pixels per interface unit.</summary>
    [NotSerialized] public float resolutionScale = 1;

    /// <summary>Scale of the camera. With <see cref="isToolkitHierarchy"/> it is divided by the scale of the
    /// <see cref="UIRoot"/>.</summary>
    [NotSerialized] public float scale = 1;

    [NotSerialized] public Camera? cam;

    private Transform? _interfaceRoot;
    private (int, int) _lastWindowSize;
    private (int, int, float, float) _lastView;

    /// <summary>Computes the scale for the current window size.</summary>
    public void SelectMode()
    {
        var width = (float)Screen.WindowWidth;
        var height = (float)Screen.WindowHeight;
        var byWidth = width / suitableUI_width;
        var byHeight = height / suitableUI_height;
        switch (Model)
        {
            case AnchorModel.Auto:
                var differsMoreInWidth = MathF.Abs(width - suitableUI_width) > MathF.Abs(height - suitableUI_height);
                if (suitableUI_width == 0 || suitableUI_height == 0)
                    scale = 1;
                else
                    scale = differsMoreInWidth ? byWidth : byHeight;
                break;
            case AnchorModel.Tall:
                scale = suitableUI_height == 0 ? 1 : byHeight;
                break;
            case AnchorModel.Width:
                if (suitableUI_width != 0)
                    OBDebug.Log($"Interface scale by width {byWidth}, by height {byHeight}");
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

    /// <summary>Computes the scale and sets the camera's projection for it.</summary>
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
