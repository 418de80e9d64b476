namespace Dawnmere.Game;

/// <summary>Loads the templates of panels and effects by their paths. Counts what is in use, so that a bundle closes when all its assets
/// were released.</summary>
public sealed class GameLoader
{
    /// <summary>A loaded asset: its path, how often it is in use, and whether it is the bundle's own object or a copy.</summary>
    private sealed class AssetReference(string path, bool isOriginal)
    {
        public readonly string Path = path;
        public readonly bool IsOriginal = isOriginal;
        public int Count = 1;
    }

    private readonly Dictionary<EngineObject, AssetReference> _loadedAssets = [];

    public static GameLoader Instance { get; } = new();

    /// <summary>Number of loaded assets that are in use.</summary>
    public int LoadedCount => _loadedAssets.Count;

    public AssetManager Assets { get; } = new();

    public EngineObject? LoadEffectSync(string assetPath) => LoadAssetSync($"UIResources/Effects/{assetPath}.prefab");

    public EngineObject? LoadUIFullPathSync(string assetPath) => LoadAssetSync($"UIResources/{assetPath}.prefab");

    /// <summary>Loads a template from the package, also if there is a downloaded copy.</summary>
    public EngineObject? LoadForceLocalUIFullPathSync(string assetPath) => LoadAssetSync($"UIResources/{assetPath}.prefab", true, true);

    /// <summary>Loads an asset. Null, with an error in the log, if it does not exist.</summary>
    /// <param name="inst">Returns a copy of a template or material.</param>
    /// <param name="forcelocal">Uses the package only.</param>
    public EngineObject? LoadAssetSync(string assetPath, bool inst = true, bool forcelocal = false)
    {
        var extension = Path.GetExtension(assetPath).ToLowerInvariant();
        if (extension.Length == 0)
        {
            OBDebug.LogError($"cannot load {assetPath}: the path must end with a file type such as .prefab");
            return null;
        }
        // A copy may have been destroyed directly or with its window. Then it is no longer in use.
        foreach (var destroyed in _loadedAssets.Keys.Where(static thing => !thing.Exists()).ToArray())
            UnLoad(destroyed);
        if (Assets.LoadObjectSync(assetPath, forcelocal) is not { } asset)
        {
            OBDebug.LogError("Can't find " + assetPath);
            return null;
        }
        var loaded = !inst ? asset : extension switch
        {
            ".prefab" when asset is SceneObject template => CreateLocalizedCopy(template),
            ".mat" or ".material" when asset is Material material => new Material(material),
            _ => asset,
        };
        if (_loadedAssets.TryGetValue(loaded, out var reference))
            reference.Count++;
        else
            _loadedAssets[loaded] = new AssetReference(assetPath, isOriginal: loaded == asset);
        return loaded;
    }

    /// <summary>Loads an asset at once and passes it to the callback.</summary>
    public void LoadAssetASync(string assetPath, Action<EngineObject?>? afterCBHandler, bool inst = true, bool forcelocal = false)
    {
        var loaded = LoadAssetSync(assetPath, inst, forcelocal);
        afterCBHandler?.Invoke(loaded);
    }

    /// <summary>Returns the bundles that must be downloaded before the asset can be loaded.</summary>
    public List<BundleObject> CollectAssetBundle(string path) => Assets.CollectChildAssetBundle(path);

    /// <summary>Releases a loaded asset, also if its object is already destroyed. Copies are destroyed.</summary>
    public void UnLoad(EngineObject? obj)
    {
        if (obj == null || !_loadedAssets.TryGetValue(obj, out var reference))
            return;
        if (!reference.IsOriginal)
            EngineObject.Destroy(obj);
        UnLoad(reference.Path);
        if (--reference.Count == 0)
            _loadedAssets.Remove(obj);
    }

    /// <summary>Releases all assets at the end of a game.</summary>
    public void UnLoadAll()
    {
        foreach (var asset in _loadedAssets.Keys.ToArray())
            while (_loadedAssets.ContainsKey(asset))
                UnLoad(asset);
        Assets.CloseUnused();
    }

    /// <summary>Ends one use of the asset's bundle.</summary>
    public void UnLoad(string assetPath) => Assets.Release(AssetManager.GetBundleName(assetPath));

    private static SceneObject CreateLocalizedCopy(SceneObject template)
    {
        var copy = SceneObject.Instantiate(template);
        TemplateLocalizer.Localize(copy);
        return copy;
    }
}
