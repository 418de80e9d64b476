namespace Dawnmere.Game;

/// <summary>Whoever charges leaves himself behind for a moment, in the colour of the morning sky; only cards have time for it.</summary>
internal static class Afterimages
{
    private const int ImageCount = 5;
    private const float Interval = 0.06f;

    private static readonly Color TrailColor = new(0.72f, 0.92f, 1, 0.7f);

    public static void Begin(GSprite sprite)
    {
        if (!QdQualityManager.PostEffectEnabled || sprite.BodyObject.OrNull() is not { } whole)
            return;
        // Wings hang on his back before the body itself, on bones of their own.
        var bones = whole.GetComponentInChildren<Skeleton>();
        if (whole.GetComponentsInChildren<SkinnedMeshRenderer>().FirstOrDefault(mesh => mesh.Skeleton == bones) is not { } body)
            return;
        if (sprite.SpriteType == GSpriteTypes.Leader)
            FadeSilhouetteRenderManager.EnableLeaderRenderer(body, TrailColor, ImageCount, Interval);
        else
            FadeSilhouetteRenderManager.EnableRenderer(sprite.RoleID, body, TrailColor, ImageCount, Interval);
    }

    public static void End(GSprite sprite)
    {
        if (sprite.SpriteType == GSpriteTypes.Leader)
            FadeSilhouetteRenderManager.DisableLeaderRenderer();
        else
            FadeSilhouetteRenderManager.DisableRenderer(sprite.RoleID);
    }
}
