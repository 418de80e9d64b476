namespace Dawnmere.Play.Gallery;

/// <summary>One thing to look at by itself: it builds what it shows and may move it.</summary>
public abstract class GalleryScene
{
    private readonly Dictionary<string, Bundle?> _bundles = [];

    public abstract string Name { get; }

    /// <summary>What stood behind the name on the command line.</summary>
    public string[] Arguments { get; set; } = [];

    /// <summary>The same scene, not yet built: each showing has its own, and what it reads goes with it.</summary>
    public GalleryScene CreateNew()
    {
        var scene = (GalleryScene)Activator.CreateInstance(GetType())!;
        scene.Arguments = Arguments;
        return scene;
    }

    /// <summary>False while it still loads; the clock of a picture stands until then.</summary>
    public virtual bool IsReady => true;

    public abstract void Build();

    /// <summary>Once a frame.</summary>
    public virtual void Update()
    {
    }

    /// <summary>What its test does with it after a while: clicks, and looks at what came of it.</summary>
    public virtual void TryOut()
    {
    }

    /// <summary>Closes what it has opened, once its objects are gone.</summary>
    public virtual void Close()
    {
        foreach (var bundle in _bundles.Values)
            bundle?.Unload(withLoadedAssets: true);
    }

    /// <summary>A bundle of the package, by its place there without ".awb".</summary>
    protected Bundle? OpenBundle(string file) => _bundles.TryGetValue(file, out var known) ? known : _bundles[file] = Bundle.Open($"{Device.StreamingAssetsPath}/{file}.awb");

    /// <summary>The template that such a bundle is made for.</summary>
    protected SceneObject? LoadTemplate(string file) => OpenBundle(file)?.Load<SceneObject>(Path.GetFileName(file));

    /// <summary>Plays the server: the command takes the same road as one from the wire.</summary>
    protected static void SimulateServerMessage<T>(TCPGameServerCmds command, T record) =>
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)command, DataHelper.ObjectToBytes(record)));

    /// <summary>Reads what the game reads on its way into the world.</summary>
    protected static void LoadRecords()
    {
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)?.Load<TextAsset>("config") is { } monsters) ConfigMonsters.LoadRecords(monsters.Bytes);
        if (AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)?.Load<TextAsset>("config") is { } quests && ConfigTasks.TaskXmlNodeDict.Count == 0)
            ConfigTasks.LoadRecords(quests.Bytes);
    }

    /// <summary>A file or folder of the game's own content.</summary>
    protected static string ContentPath(params ReadOnlySpan<string> path) => Path.Combine([ContentBuild.Sources, .. path]);
}
