namespace Dawnmere.Game;

/// <summary>Extension methods for scene objects and images.</summary>
public static class EngineExt
{
    public static T? SafeGetComponent<T>(this SceneObject? sceneObject) where T : class => sceneObject.OrNull()?.GetComponent<T>();

    /// <summary>Sets the sprite to its original size without moving it.</summary>
    public static void xMakePerfect(this UISprite sprite)
    {
        var position = sprite.Transform.LocalPosition;
        sprite.MakePixelPerfect();
        sprite.Transform.LocalPosition = position;
    }

    public static void xMakePerfect(this ShowNetImage image) => image.Texture?.MakePixelPerfect();
}
