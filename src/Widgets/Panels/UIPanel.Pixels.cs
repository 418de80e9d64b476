namespace Dawnmere.Widgets;

/// <summary>Size, position and clipping of a panel in pixels of the window.</summary>
public sealed partial class UIPanel
{
    private const string SoftClipSuffix = " (SoftClip)";

    private static readonly Vector4 WholeScreen = new(0, 0, 1, 1);
    private static readonly Vector4 SharpEdges = new(1000, 1000, 0, 0);

    private float _lastScale;

    /// <summary>Pixels per unit of this panel. During a <see cref="TweenScale"/>, the value at its larger end.</summary>
    internal float PixelScale { get; private set; } = 1;

    /// <summary>The visible region as shaders need it: centre and 2 / size, in clip space from -1 to 1. The whole screen if no panel
    /// clips.</summary>
    public Vector4 ClipRange { get; private set; } = WholeScreen;

    /// <summary>Sharpness of the edges in x and y. z is 1 for a round panel.</summary>
    public Vector4 ClipArgs { get; private set; } = SharpEdges;

    internal bool IsClipped { get; private set; }

    /// <summary>Clips a material to this panel by switching to the clipping variant of its shader.</summary>
    public void Clip(Material material, Shader? own)
    {
        if ((material.Shader?.Name.EndsWith(SoftClipSuffix, StringComparison.Ordinal) ?? false) != IsClipped)
            material.Shader = IsClipped && own != null ? Shader.Find(own.Name + SoftClipSuffix) ?? own : own;
        if (!IsClipped)
            return;
        material.SetVector("_ClipRange0", ClipRange);
        material.SetVector("_ClipArgs0", ClipArgs);
    }

    /// <summary>Measures the pixels per unit. While the panel is scaled by something else than a tween, text keeps its previous size until
    /// the scale has settled.</summary>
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

    /// <summary>Returns the position of the panel, rounded to whole pixels so that text stays sharp while it scrolls.</summary>
    private Vector3 SnappedPosition()
    {
        var position = Transform.Position;
        if (_camera == null || LayerView.PixelsPerUnit(_camera) is not (> 0 and var pixels))
            return position;
        var at = _camera.WorldToScreen(position);
        return position + new Vector3(MathF.Round(at.X) - at.X, MathF.Round(at.Y) - at.Y, 0) / pixels;
    }

    /// <summary>Computes the visible region of this panel, clipped by all its parent panels.</summary>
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
        {
            ClipRange = WholeScreen;
            ClipArgs = SharpEdges;
            return;
        }
        var size = Vector2.Max(high - low, new Vector2(1e-5f));
        var middle = high.X < low.X || high.Y < low.Y ? new Vector2(10) : (low + high) / 2;
        var width = _camera?.PixelWidth ?? Screen.WindowWidth;
        var height = _camera?.PixelHeight ?? Screen.WindowHeight;
        var edge = Vector2.Max(soft * PixelScale, new Vector2(0.5f));
        ClipRange = new Vector4(middle.X, middle.Y, 2 / size.X, 2 / size.Y);
        ClipArgs = new Vector4(size.X * width / 4 / edge.X, size.Y * height / 4 / edge.Y, isRound ? 1 : 0, 0);
    }

    /// <summary>Converts world to clip space, from -1 to 1.</summary>
    private Vector2 ToClipSpace(Vector3 world)
    {
        if (_camera == null)
            return new Vector2(world.X, world.Y);
        var screen = _camera.WorldToScreen(world);
        return new Vector2(screen.X / _camera.PixelWidth * 2 - 1, screen.Y / _camera.PixelHeight * 2 - 1);
    }
}
