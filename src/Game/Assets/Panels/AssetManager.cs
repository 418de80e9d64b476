namespace Dawnmere.Game;

/// <summary>Keeps the bundles of the interface open while somebody uses them, each with those it depends on.</summary>
public sealed class AssetManager
{
    private const string Folder = "/UI/", AssetFolder = "Assets/";

    /// <summary>Seconds that a bundle stays open after its last use: players often open the same panel again.</summary>
    private const float UnusedLifetime = 30;

    private sealed class OpenBundle(Bundle bundle, uint form)
    {
        public readonly Bundle Bundle = bundle;

        /// <summary>The checksum of the download that was opened; 0 for the package's copy.</summary>
        public readonly uint Checksum = form;

        /// <summary>The ones that were opened for it; they are given back when it closes, whatever the manifest says then.</summary>
        public readonly List<string> Dependencies = [];
        public int UseCount = 1;
        public double UnusedSince;
    }

    private readonly Dictionary<string, OpenBundle> _open = [];

    /// <summary>The names of the bundles that are open now.</summary>
    public IReadOnlyCollection<string> OpenBundles => _open.Keys;

    /// <summary>One bundle for each folder: "Prefabs/UI/Login/Box.prefab" lies in "prefabs/ui/login.awb".</summary>
    public static string GetBundleName(string assetPath) => assetPath[..Math.Max(0, assetPath.LastIndexOf('/'))].ToLowerInvariant() + ".awb";

    /// <summary>The asset itself; its bundle is in use until <see cref="Release"/>.</summary>
    public EngineObject? LoadObjectSync(string path, bool isforceLoadPackage)
    {
        var name = GetBundleName(path);
        if (Open(name, isforceLoadPackage) is not { } bundle)
            return null;
        if (Load(bundle, AssetFolder + path) is { } asset)
            return asset;
        OBDebug.LogError($"{name} has no {AssetFolder}{path}");
        Release(name);
        return null;
    }

    /// <summary>Gives back one use. Some time after the last one the bundle closes, and its assets go.</summary>
    public void Release(string assetbundleName)
    {
        if (!_open.TryGetValue(assetbundleName, out var entry) || entry.UseCount == 0)
        {
            OBDebug.LogError("Release Error " + assetbundleName);
            return;
        }
        if (--entry.UseCount > 0)
            return;
        entry.UnusedSince = GameTime.RealTime;
        Matrix.TaskManager.DelayTime(CloseExpired, UnusedLifetime);
    }

    /// <summary>Closes what nobody has used for so many seconds.</summary>
    public void CloseUnused(float seconds = 0)
    {
        while (_open.FirstOrDefault(entry => entry.Value.UseCount == 0 && GameTime.RealTime - entry.Value.UnusedSince >= seconds) is { Value: { } old } found)
            Close(found.Key, old);
        if (_open.Values.Any(static entry => entry.UseCount == 0))
            Matrix.TaskManager.DelayTime(CloseExpired, UnusedLifetime);
    }

    /// <summary>The bundles of the asset's tree that are neither in the package nor downloaded in their newest form.</summary>
    public List<BundleObject> CollectChildAssetBundle(string path)
    {
        var missing = new List<BundleObject>();
        var seen = new HashSet<string>();
        var pending = new Stack<string>();
        // Until the server's manifest was read, the package is all there is.
        if (UIAssetManifest.RemoteInstance.IsRead)
            pending.Push(GetBundleName(path));
        while (pending.TryPop(out var name))
        {
            if (!seen.Add(name))
                continue;
            var remote = UIAssetManifest.RemoteInstance.GetAssetBundleInfo(name);
            var packaged = UIAssetManifest.LocalInstance.GetAssetBundleInfo(name);
            // What the server does not know is not older than what it has.
            if (remote == AssetBundleInfo.Default && packaged.IsLocal)
                remote = packaged;
            if (!(packaged.IsLocal && packaged.Crc == remote.Crc && KyAssetBundleLoader.Exists(Folder + name)) && !DownloadedAssetManifest.Instance.VerifyFile(name, remote.Crc))
                missing.Add(new BundleObject(name, remote.Crc));
            foreach (var dependency in Enumerable.Reverse(remote.Deps))
                pending.Push(dependency.Name);
        }
        return missing;
    }

    private Bundle? Open(string name, bool forceLocal)
    {
        var file = Folder + name;
        var form = forceLocal || DownloadedFiles.Find(file) == null ? 0 : DownloadedAssetManifest.Instance.FormOf(name);
        if (_open.TryGetValue(name, out var known) && known.UseCount == 0 && known.Checksum != form)
        {
            Close(name, known);
            known = null;
        }
        if (known != null)
        {
            known.UseCount++;
            return known.Bundle;
        }
        if ((forceLocal ? KyAssetBundleLoader.OpenPackaged(file) : KyAssetBundleLoader.Open(file)) is not { } bundle)
        {
            OBDebug.LogError("load assetBundle fail with path :" + name);
            return null;
        }
        var entry = _open[name] = new OpenBundle(bundle, form);
        var manifest = forceLocal || !UIAssetManifest.RemoteInstance.IsRead ? UIAssetManifest.LocalInstance : UIAssetManifest.RemoteInstance;
        foreach (var dependency in manifest.GetDirectDependencies(name) ?? [])
            if (Open(dependency.Name, forceLocal) != null)
                entry.Dependencies.Add(dependency.Name);
        return bundle;
    }

    private void Close(string name, OpenBundle entry)
    {
        _open.Remove(name);
        entry.Bundle.Unload(withLoadedAssets: true);
        foreach (var dependency in entry.Dependencies)
            Release(dependency);
    }

    private void CloseExpired() => CloseUnused(UnusedLifetime);

    private static EngineObject? Load(Bundle bundle, string path) => Path.GetExtension(path).ToLowerInvariant() switch
    {
        ".prefab" => bundle.Load<SceneObject>(path),
        ".mat" or ".material" => bundle.Load<Material>(path),
        ".png" or ".jpg" => bundle.Load<Texture2D>(path),
        ".atlas" => bundle.Load<UIAtlas>(path),
        _ => bundle.Load<TextAsset>(path),
    };
}
