namespace Dawnmere.Game;

/// <summary>Components that exist only once. Each is created at its first use and survives a change of scene.</summary>
internal static class SingletonComponents
{
    /// <summary>Returns the known component, or a new one if there is none.</summary>
    public static T GetOrCreate<T>(ref T? known) where T : Component, new() =>
        known.Exists() ? known : known = new SceneObject(typeof(T).Name) { SurvivesSceneChange = true }.AddComponent<T>();
}
