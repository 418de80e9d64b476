namespace Dawnmere.Game;

/// <summary>Shorthands on scene objects and pictures.</summary>
public static class EngineExt
{
    public static T? SafeGetComponent<T>(this SceneObject? thing) where T : class => thing.OrNull()?.GetComponent<T>();

    /// <summary>Gives the sprite the size of its picture; it stays where it is.</summary>
    public static void xMakePerfect(this UISprite sprite)
    {
        var position = sprite.Transform.LocalPosition;
        sprite.MakePixelPerfect();
        sprite.Transform.LocalPosition = position;
    }

    public static void xMakePerfect(this ShowNetImage image) => image.Texture?.MakePixelPerfect();
}
