namespace Dawnmere.Game;

/// <summary>Look-ups that anchored things share.</summary>
public static class MyAnchorCameraTool
{
    /// <summary>The first camera that shows a layer.</summary>
    public static Camera? FindCameraForLayer(int layer)
    {
        var all = Camera.All;
        for (var i = 0; i < all.Count; i++)
            if ((all[i].CullingMask >> layer & 1) != 0)
                return all[i];
        return null;
    }

    /// <summary>The component on the object or on the nearest one above it.</summary>
    public static T? FindInParents<T>(SceneObject? go) where T : class => go.OrNull()?.GetComponentInParent<T>();
}
