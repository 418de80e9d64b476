namespace Dawnmere.Widgets;

/// <summary>The panel in the window's pixels: how large it is there, where it stands, and what of it is visible.</summary>
public sealed partial class UIPanel
{
    private const string SoftClipSuffix = " (SoftClip)";

    private float _lastScale;

    /// <summary>Pixels of the window that a unit of this panel covers, or will cover when it has grown.</summary>
    internal float PixelScale { get; private set; } = 1;

    /// <summary>What is visible of this panel, as shaders clip by it: the middle, and 2 / size, across the picture from -1 to 1.</summary>
    public Vector4 ClipRange { get; private set; }

    /// <summary>How sharp its edges are.</summary>
    public Vector4 ClipArgs { get; private set; }

    internal bool IsClipped { get; private set; }

    /// <summary>Ends a material at the edges of this panel, in the clipping variant of its own shader.</summary>
    public void Clip(Material material, Shader? own)
    {
        if ((material.Shader?.Name.EndsWith(SoftClipSuffix, StringComparison.Ordinal) ?? false) != IsClipped)
            material.Shader = IsClipped && own != null ? Shader.Find(own.Name + SoftClipSuffix) ?? own : own;
        if (!IsClipped)
            return;
        material.SetVector("_ClipRange0", ClipRange);
        material.SetVector("_ClipArgs0", ClipArgs);
    }

    /// <summary>Finds how large a unit is on the window. While the panel grows or shrinks otherwise, text keeps the size it has.</summary>
    private void MeasurePixels()
    {
        var scale = _camera == null ? 1 : LayerView.PixelsPerUnit(_camera) * Transform.WorldScale.Y * TweenScale.GrowthOf(Transform);
        if (scale <= 0 || MathF.Abs(scale - PixelScale) < PixelScale * 0.0005f)
            return;
        var rests = MathF.Abs(scale - _lastScale) < scale * 0.0005f || _lastScale == 0;
        _lastScale = scale;
        if (!rests)
            return;
        PixelScale = scale;
        for (var i = 0; i < _widgets.Count; i++)
            if (_widgets[i].DrawRank > 0)
                _widgets[i].IsChanged = true;
    }

    /// <summary>The panel's place, moved onto whole pixels so that text stays sharp while it scrolls.</summary>
    private Vector3 SnappedPosition()
    {
        var place = Transform.Position;
        if (_camera == null || LayerView.PixelsPerUnit(_camera) is not (> 0 and var pixels))
            return place;
        var at = _camera.WorldToScreen(place);
        return place + new Vector3(MathF.Round(at.X) - at.X, MathF.Round(at.Y) - at.Y, 0) / pixels;
    }

    /// <summary>Brings the visible part of this panel and all above it into the coordinates that shaders clip by.</summary>
    private void MeasureClip()
    {
        IsClipped = false;
        var low = new Vector2(float.MinValue);
        var high = new Vector2(float.MaxValue);
        var soft = Vector2.Zero;
        for (var panel = this; panel != null; panel = panel.parentPanel)
        {
            if (!panel.hasClipping)
                continue;
            IsClipped = true;
            var corners = panel.worldCorners;
            var a = ToClipSpace(corners[0]);
            var b = ToClipSpace(corners[2]);
            low = Vector2.Max(low, Vector2.Min(a, b));
            high = Vector2.Min(high, Vector2.Max(a, b));
            soft = Vector2.Max(soft, panel.clipSoftness);
        }
        if (!IsClipped)
            return;
        var size = Vector2.Max(high - low, new Vector2(1e-5f));
        var middle = high.X < low.X || high.Y < low.Y ? new Vector2(10) : (low + high) / 2;
        var width = _camera?.PixelWidth ?? Screen.WindowWidth;
        var height = _camera?.PixelHeight ?? Screen.WindowHeight;
        var edge = Vector2.Max(soft * PixelScale, new Vector2(0.5f));
        ClipRange = new Vector4(middle.X, middle.Y, 2 / size.X, 2 / size.Y);
        ClipArgs = new Vector4(size.X * width / 4 / edge.X, size.Y * height / 4 / edge.Y, isRound ? 1 : 0, 0);
    }

    /// <summary>-1 to 1 across the picture.</summary>
    private Vector2 ToClipSpace(Vector3 world)
    {
        if (_camera == null)
            return new Vector2(world.X, world.Y);
        var screen = _camera.WorldToScreen(world);
        return new Vector2(screen.X / _camera.PixelWidth * 2 - 1, screen.Y / _camera.PixelHeight * 2 - 1);
    }
}
