namespace Dawnmere.Game;

/// <summary>For scripts that assemble a character themselves: creates an empty object for it and one for each part.</summary>
public static class RoleSkeletonManager
{
    public static SceneObject LoadSkeleton(int occupation) => new();

    public static SceneObject LoadBodyPartGameObject(int occupation, int bodyPart) => new();
}
