namespace Dawnmere.Game;

/// <summary>What those who look after the realm put on the screen and into the land. All of it goes with their right to it, with a logout,
/// and with the land.</summary>
public static class Masters
{
    private static SceneObject? _all;

    /// <summary>The server says who is one.</summary>
    public static bool Allowed => Global.Data.roleData is { GMAuth: not 0 };

    /// <summary>The one with that name, made at its first use.</summary>
    public static T Put<T>(string name) where T : Component, new() => Find<T>(name) ?? Keep(new SceneObject(name)).AddComponent<T>();

    public static T? Find<T>(string name) where T : class => _all.OrNull()?.Transform.Find(name)?.Host.GetComponent<T>();

    /// <summary>Takes in something that stands in the land.</summary>
    public static SceneObject Keep(SceneObject thing)
    {
        if (!_all.Exists()) _all = new SceneObject("Masters") { SurvivesSceneChange = true };
        thing.Transform.SetParent(_all.Transform, keepWorld: true);
        return thing;
    }

    public static void End()
    {
        if (_all == null)
            return;
        EngineObject.Destroy(_all);
        _all = null;
        PlayZone.ClearZuDangCube();
        PlayZone.ClearMarks();
    }
}
