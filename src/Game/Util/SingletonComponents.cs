namespace Dawnmere.Game;

/// <summary>Components that the game has one of, each made at its first use on an object that outlives the scenes.</summary>
internal static class SingletonComponents
{
    /// <summary>The known one, or a new one when there is none or it was destroyed.</summary>
    public static T GetOrCreate<T>(ref T? known) where T : Component, new() =>
        known.Exists() ? known : known = new SceneObject(typeof(T).Name) { SurvivesSceneChange = true }.AddComponent<T>();
}
