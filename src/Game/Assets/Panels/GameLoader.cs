namespace Dawnmere.Game;

/// <summary>Loads the templates of panels and of their effects by their paths, at once. It counts what it hands out, so
/// that a bundle closes when the last thing from it was given back.</summary>
public sealed class GameLoader
{
    /// <summary>One entry for each thing handed out: where it came from, how often, and whether it is the bundle's own.</summary>
    private sealed class AssetReference(string path, bool isOriginal)
    {
        public readonly string Path = path;
        public readonly bool IsOriginal = isOriginal;
        public int Count = 1;
    }

    private readonly Dictionary<EngineObject, AssetReference> _loadedAssets = [];

    public static GameLoader Instance { get; } = new();

    /// <summary>How many things are on loan.</summary>
    public int LoadedCount => _loadedAssets.Count;

    public AssetManager Assets { get; } = new();

    public EngineObject? LoadEffectSync(string assetPath) => LoadAssetSync($"UIResources/Effects/{assetPath}.prefab");

    public EngineObject? LoadUIFullPathSync(string assetPath) => LoadAssetSync($"UIResources/{assetPath}.prefab");

    /// <summary>The same from the package, whatever was downloaded.</summary>
    public EngineObject? LoadForceLocalUIFullPathSync(string assetPath) => LoadAssetSync($"UIResources/{assetPath}.prefab", true, true);

    /// <summary>Loads an asset; of templates and materials it gives a copy when asked to. Null, with a line in the log,
    /// when it is not there.</summary>
    public EngineObject? LoadAssetSync(string assetPath, bool inst = true, bool forcelocal = false)
    {
        var extension = Path.GetExtension(assetPath).ToLowerInvariant();
        if (extension.Length == 0)
        {
            OBDebug.LogError($"can't found {assetPath}: an asset's path ends with its kind, such as .prefab");
            return null;
        }
        // Whoever destroys a copy himself, or the window in which it hangs, has given it back too.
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

    /// <summary>The same, handed to the callback.</summary>
    public void LoadAssetASync(string assetPath, Action<EngineObject?>? afterCBHandler, bool inst = true, bool forcelocal = false)
    {
        var loaded = LoadAssetSync(assetPath, inst, forcelocal);
        afterCBHandler?.Invoke(loaded);
    }

    /// <summary>The bundles that have to be downloaded before the asset can be loaded.</summary>
    public List<BundleObject> CollectAssetBundle(string path) => Assets.CollectChildAssetBundle(path);

    /// <summary>Takes back what was loaded here, also when its object is gone already. Copies are destroyed.</summary>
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

    /// <summary>Takes back everything, for the end of a game.</summary>
    public void UnLoadAll()
    {
        foreach (var asset in _loadedAssets.Keys.ToArray())
            while (_loadedAssets.ContainsKey(asset))
                UnLoad(asset);
        Assets.CloseUnused();
    }

    /// <summary>Gives back one use of the asset's bundle.</summary>
    public void UnLoad(string assetPath) => Assets.Release(AssetManager.GetBundleName(assetPath));

    private static SceneObject CreateLocalizedCopy(SceneObject template)
    {
        var copy = SceneObject.Instantiate(template);
        TemplateLocalizer.Localize(copy);
        return copy;
    }
}
