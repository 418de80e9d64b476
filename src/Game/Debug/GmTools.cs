namespace Dawnmere.Game;

/// <summary>Tools and marks of game masters, on the screen and on the map. They disappear with the GM rights, at a logout, and when the map
/// changes.</summary>
public static class GmTools
{
    private static readonly PerRole<List<string>> CurrentCommands = new();

    private static SceneObject? _root;

    /// <summary>Whether the server has given the character GM rights.</summary>
    public static bool IsGameMaster => Global.Data.roleData is { GMAuth: not 0 };

    /// <summary>GM commands that the server supports, each with its arguments: "additem NAME GOODS COUNT". Empty until the server was asked
    /// for them.</summary>
    public static List<string> Commands { get => CurrentCommands.Value; set => CurrentCommands.Value = value; }

    /// <summary>Whether the server supports a command. True if it has not sent a list.</summary>
    public static bool IsCommandKnown(string command) =>
        Commands.Count == 0 || Commands.Exists(order => order.Split(' ')[0] == command.Split(' ')[0][1..]);

    /// <summary>Shows a result on the screen, too, because the log is usually off.</summary>
    public static void ShowResult(string text)
    {
        OBDebug.Log(text);
        Super.HintMainText(text);
    }

    /// <summary>Returns the component with this name. It is created at its first use.</summary>
    public static T GetOrCreate<T>(string name) where T : Component, new() =>
        Find<T>(name) ?? AddObject(new SceneObject(name)).AddComponent<T>();

    public static T? Find<T>(string name) where T : class => _root.OrNull()?.Transform.Find(name)?.Host.GetComponent<T>();

    /// <summary>Adds an object of the scene, so that it disappears with the other tools.</summary>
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
