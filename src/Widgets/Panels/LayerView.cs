namespace Dawnmere.Widgets;

/// <summary>Finds the camera that shows a layer, and its scale.</summary>
internal static class LayerView
{
    /// <summary>Returns the first camera that shows the layer. Interface cameras take precedence.</summary>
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

    /// <summary>Returns the pixels per world unit, or 0 for a perspective camera.</summary>
    public static float PixelsPerUnit(Camera camera) =>
        camera.Projection is var lens && lens.M34 == 0 ? camera.PixelHeight * MathF.Abs(lens.M22) / 2 : 0;
}
