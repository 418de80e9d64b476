namespace Dawnmere.Game;

/// <summary>Leaves afterimages behind a charging character. Disabled together with the post effects.</summary>
internal static class Afterimages
{
    private const int ImageCount = 5;
    private const float Interval = 0.06f;

    private static readonly Color TrailColor = new(0.72f, 0.92f, 1, 0.7f);

    public static void Begin(GSprite sprite)
    {
        if (!QdQualityManager.PostEffectEnabled || sprite.BodyObject.OrNull() is not { } model)
            return;
        // Wings come before the body in the hierarchy, so look for the mesh that uses the body's skeleton.
        var bones = model.GetComponentInChildren<Skeleton>();
        if (model.GetComponentsInChildren<SkinnedMeshRenderer>().FirstOrDefault(mesh => mesh.Skeleton == bones) is not { } body)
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
