namespace Dawnmere.Game;

/// <summary>What those who look after the realm put on the screen and into the land. All of it goes with their right to it, with a logout,
/// and with the land.</summary>
public static class GmTools
{
    private static readonly PerRole<List<string>> Told = new();

    private static SceneObject? _all;

    /// <summary>The server says who is one.</summary>
    public static bool IsGameMaster => Global.Data.roleData is { GMAuth: not 0 };

    /// <summary>What the realm lets them order, each with what it needs: "additem NAME GOODS COUNT". Only the realm knows, and tells it when it is asked.</summary>
    public static List<string> Commands { get => Told.Value; set => Told.Value = value; }

    /// <summary>Whether the realm knows this order. One that has told nothing may know them all.</summary>
    public static bool CanOrder(string line) => Commands.Count == 0 || Commands.Exists(order => order.Split(' ')[0] == line.Split(' ')[0][1..]);

    /// <summary>Answers them on the screen: the log is shut when the game is started as usual.</summary>
    public static void Tell(string text)
    {
        OBDebug.Log(text);
        Super.HintMainText(text);
    }

    /// <summary>The one with that name, made at its first use.</summary>
    public static T Put<T>(string name) where T : Component, new() => Find<T>(name) ?? Keep(new SceneObject(name)).AddComponent<T>();

    public static T? Find<T>(string name) where T : class => _all.OrNull()?.Transform.Find(name)?.Host.GetComponent<T>();

    /// <summary>Takes in something that stands in the land.</summary>
    public static SceneObject Keep(SceneObject thing)
    {
        if (!_all.Exists()) _all = new SceneObject("GameMaster") { SurvivesSceneChange = true };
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
