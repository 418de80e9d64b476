namespace Dawnmere.Game;

/// <summary>Look-ups for anchored elements.</summary>
public static class MyAnchorCameraTool
{
    /// <summary>Returns the first camera that renders this layer, or null.</summary>
    public static Camera? FindCameraForLayer(int layer)
    {
        var all = Camera.All;
        for (var i = 0; i < all.Count; i++)
            if ((all[i].CullingMask >> layer & 1) != 0)
                return all[i];
        return null;
    }

    /// <summary>Returns the component of the object or of its nearest ancestor that has one, or null.</summary>
    public static T? FindInParents<T>(SceneObject? go) where T : class => go.OrNull()?.GetComponentInParent<T>();
}
