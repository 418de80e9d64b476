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

    private readonly Dictionary<EngineObject, AssetReference> _loans = [];

    public static GameLoader Instance { get; } = new();

    /// <summary>How many things are on loan.</summary>
    public int Loans => _loans.Count;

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
        foreach (var gone in _loans.Keys.Where(static thing => !thing.Exists()).ToArray())
            UnLoad(gone);
        if (Assets.LoadObjectSync(assetPath, forcelocal) is not { } asset)
        {
            OBDebug.LogError("Can't find " + assetPath);
            return null;
        }
        var loaded = !inst ? asset : extension switch
        {
            ".prefab" when asset is SceneObject template => Copy(template),
            ".mat" or ".material" when asset is Material material => new Material(material),
            _ => asset,
        };
        if (_loans.TryGetValue(loaded, out var loan))
            loan.Count++;
        else
            _loans[loaded] = new AssetReference(assetPath, isOriginal: loaded == asset);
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
        if (obj == null || !_loans.TryGetValue(obj, out var loan))
            return;
        if (!loan.IsOriginal)
            EngineObject.Destroy(obj);
        UnLoad(loan.Path);
        if (--loan.Count == 0)
            _loans.Remove(obj);
    }

    /// <summary>Takes back everything, for the end of a game.</summary>
    public void UnLoadAll()
    {
        foreach (var thing in _loans.Keys.ToArray())
            while (_loans.ContainsKey(thing))
                UnLoad(thing);
        Assets.CloseUnused();
    }

    /// <summary>Gives back one use of the asset's bundle.</summary>
    public void UnLoad(string assetPath) => Assets.Release(AssetManager.BundleOf(assetPath));

    private static SceneObject Copy(SceneObject template)
    {
        var copy = SceneObject.Instantiate(template);
        TemplateLocalizer.Localize(copy);
        return copy;
    }
}
