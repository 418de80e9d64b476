namespace Dawnmere.Game;

/// <summary>Loads the templates of the interface.</summary>
[Pending]
public partial class GameLoader : Behaviour
{
    private static GameLoader? instance;

    /// <summary>Made at its first use.</summary>
    public static GameLoader Instance
    {
        get
        {
            if (!instance.Exists())
                instance = new SceneObject(nameof(GameLoader)) { SurvivesSceneChange = true }.AddComponent<GameLoader>();
            return instance;
        }
    }

    public EngineObject? LoadAssetSync(string path, bool instantiate, bool forceLocal) => null;
}
