namespace Dawnmere.Game;

/// <summary>Copies objects that do not come from the resource manager.</summary>
public static class SpawnManager
{
    public static SceneObject? Instantiate(SceneObject? original) => original.Exists() ? SceneObject.Instantiate(original) : null;
}
