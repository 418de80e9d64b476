namespace Dawnmere.Game;

/// <summary>Scripts that put a figure together by themselves get an empty object for it, and one for each of its parts.</summary>
public static class RoleSkeletonManager
{
    public static SceneObject LoadSkeleton(int occupation) => new();

    public static SceneObject LoadBodyPartGameObject(int occupation, int bodyPart) => new();
}
