namespace Dawnmere.Game;

/// <summary>What those who look after the realm put on the screen and into the land. All of it goes with their right to it, with a logout,
/// and with the land.</summary>
public static class GmTools
{
    private static readonly PerRole<List<string>> CurrentCommands = new();

    private static SceneObject? _root;

    /// <summary>The server says who is one.</summary>
    public static bool IsGameMaster => Global.Data.roleData is { GMAuth: not 0 };

    /// <summary>What the realm lets them order, each with what it needs: "additem NAME GOODS COUNT". Only the realm knows, and tells it when it is asked.</summary>
    public static List<string> Commands { get => CurrentCommands.Value; set => CurrentCommands.Value = value; }

    /// <summary>Whether the realm knows this order. One that has told nothing may know them all.</summary>
    public static bool IsCommandKnown(string command) => Commands.Count == 0 || Commands.Exists(order => order.Split(' ')[0] == command.Split(' ')[0][1..]);

    /// <summary>Answers them on the screen: the log is shut when the game is started as usual.</summary>
    public static void ShowResult(string text)
    {
        OBDebug.Log(text);
        Super.HintMainText(text);
    }

    /// <summary>The one with that name, made at its first use.</summary>
    public static T GetOrCreate<T>(string name) where T : Component, new() => Find<T>(name) ?? AddObject(new SceneObject(name)).AddComponent<T>();

    public static T? Find<T>(string name) where T : class => _root.OrNull()?.Transform.Find(name)?.Host.GetComponent<T>();

    /// <summary>Takes in something that stands in the land.</summary>
    public static SceneObject AddObject(SceneObject sceneObject)
    {
        if (!_root.Exists()) _root = new SceneObject("GameMaster") { SurvivesSceneChange = true };
        sceneObject.Transform.SetParent(_root.Transform, keepWorld: true);
        return sceneObject;
    }

    public static void Clear()
    {
        if (_root == null)
            return;
        EngineObject.Destroy(_root);
        _root = null;
        PlayZone.ClearZuDangCube();
        PlayZone.ClearCellMarks();
    }
}
