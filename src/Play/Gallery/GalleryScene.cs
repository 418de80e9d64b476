namespace Dawnmere.Play.Gallery;

/// <summary>A scene of the gallery that shows one feature. Tests also build and run each of them.</summary>
public abstract class GalleryScene
{
    private readonly Dictionary<string, Bundle?> _bundles = [];

    public abstract string Name { get; }

    /// <summary>The words after the name on the command line.</summary>
    public string[] Arguments { get; set; } = [];

    /// <summary>Returns a new scene of this type with these arguments. Each is built only once, because <see cref="Close"/> unloads its
    /// bundles.</summary>
    public GalleryScene CreateNew()
    {
        var scene = (GalleryScene)Activator.CreateInstance(GetType())!;
        scene.Arguments = Arguments;
        return scene;
    }

    /// <summary>False while the scene loads. The time until a screenshot starts after that.</summary>
    public virtual bool IsReady => true;

    public abstract void Build();

    /// <summary>Runs before each frame.</summary>
    public virtual void Update()
    {
    }

    /// <summary>Runs in the scene's test after two seconds: uses the controls, and throws if the result is wrong.</summary>
    public virtual void TryOut()
    {
    }

    /// <summary>Unloads the bundles. Call it after the objects of the scene are destroyed.</summary>
    public virtual void Close()
    {
        foreach (var bundle in _bundles.Values)
            bundle?.Unload(withLoadedAssets: true);
    }

    /// <summary>Opens a bundle of the package. Returns null if it is missing.</summary>
    /// <param name="file">Path in the package without ".awb".</param>
    protected Bundle? OpenBundle(string file)
    {
        if (!_bundles.TryGetValue(file, out var bundle))
            _bundles[file] = bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{file}.awb");
        return bundle;
    }

    /// <summary>Loads the template that has the name of its bundle. Returns null if it is missing.</summary>
    /// <param name="file">See <see cref="OpenBundle"/>.</param>
    protected SceneObject? LoadTemplate(string file) => OpenBundle(file)?.Load<SceneObject>(Path.GetFileName(file));

    /// <summary>Handles a command as if the server had sent it.</summary>
    protected static void SimulateServerMessage<T>(TCPGameServerCmds command, T record) =>
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)command, DataHelper.ObjectToBytes(record)));

    /// <summary>Loads the tables of monsters and quests, as the game does before it enters the world.</summary>
    protected static void LoadRecords()
    {
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)?.Load<TextAsset>("config") is { } monsters)
            ConfigMonsters.LoadRecords(monsters.Bytes);
        if (AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)?.Load<TextAsset>("config") is { } quests
            && ConfigTasks.TaskXmlNodeDict.Count == 0)
            ConfigTasks.LoadRecords(quests.Bytes);
    }

    /// <summary>Loads the scripts of the game with their panels. Returns false if they are missing.</summary>
    protected static bool LoadScripts()
    {
        HotfixManager.Instance.Initialize();
        if (ScriptModuleLoader.Load() is not { } module)
            return false;
        HotfixManager.Instance.InitApp(module);
        HotfixManager.Instance.InitHotfixUI();
        return true;
    }

    /// <summary>Loads a texture of the effects from its source file.</summary>
    protected static Texture2D LoadEffectTexture(string name) =>
        Texture2D.Decode(File.ReadAllBytes(ContentPath("pictures", "effects", name + ".png")), name)!;

    /// <summary>Returns the path of a file or folder in the project's "content" folder.</summary>
    protected static string ContentPath(params ReadOnlySpan<string> path) => Path.Combine([ContentBuild.ContentFolder, .. path]);
}
