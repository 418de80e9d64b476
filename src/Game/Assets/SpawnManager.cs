namespace Dawnmere.Game;

/// <summary>Copies objects that the resource manager does not own.</summary>
public static class SpawnManager
{
    public static SceneObject? Instantiate(SceneObject? original) => original.Exists() ? SceneObject.Instantiate(original) : null;
}
