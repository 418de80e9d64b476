namespace Dawnmere.Widgets;

/// <summary>How a layer lies on the window: the camera that shows it and how many pixels a unit of the world covers.</summary>
internal static class LayerView
{
    /// <summary>The first camera that shows the layer, interface cameras before others.</summary>
    public static Camera? CameraOf(int layer)
    {
        Camera? other = null;
        var all = Camera.All;
        for (var i = 0; i < all.Count; i++)
            if ((all[i].CullingMask >> layer & 1) != 0)
            {
                if (all[i].IsInterface)
                    return all[i];
                other ??= all[i];
            }
        return other;
    }

    /// <summary>Pixels a unit of the world, or 0 for a camera that draws near things larger.</summary>
    public static float PixelsPerUnit(Camera camera) =>
        camera.Projection is var lens && lens.M34 == 0 ? camera.PixelHeight * MathF.Abs(lens.M22) / 2 : 0;
}
