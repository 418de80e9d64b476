namespace Dawnmere.Game;

/// <summary>Keeps the bundles of the interface open while they are in use, with the bundles on which they depend.</summary>
public sealed class AssetManager
{
    private const string Folder = "/UI/", AssetFolder = "Assets/";

    /// <summary>In seconds. A bundle stays open for a while after its last use, because players often open the same panel again.</summary>
    private const float UnusedLifetime = 30;

    private sealed class OpenBundle(Bundle bundle, uint checksum)
    {
        public readonly Bundle Bundle = bundle;

        /// <summary>Checksum of the downloaded copy that was opened; 0 for the packaged one.</summary>
        public readonly uint Checksum = checksum;

        /// <summary>Bundles that were opened for this one. They are released when it closes, even if the manifest has changed by
        /// then.</summary>
        public readonly List<string> Dependencies = [];
        public int UseCount = 1;
        public double UnusedSince;
    }

    private readonly Dictionary<string, OpenBundle> _open = [];

    /// <summary>Names of the bundles that are open now.</summary>
    public IReadOnlyCollection<string> OpenBundles => _open.Keys;

    /// <summary>Returns the bundle of an asset. Each folder is one bundle: "Prefabs/UI/Login/Box.prefab" is in
    /// "prefabs/ui/login.awb".</summary>
    public static string GetBundleName(string assetPath) =>
        assetPath[..Math.Max(0, assetPath.LastIndexOf('/'))].ToLowerInvariant() + ".awb";

    /// <summary>Loads an asset. Its bundle is in use until <see cref="Release"/>.</summary>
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

    /// <summary>Ends one use of a bundle. Some time after the last one, the bundle closes and its assets are destroyed.</summary>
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

    /// <summary>Closes bundles that were not used for this many seconds.</summary>
    public void CloseUnused(float seconds = 0)
    {
        while (_open.FirstOrDefault(entry => entry.Value.UseCount == 0
            && GameTime.RealTime - entry.Value.UnusedSince >= seconds) is { Value: { } old } found)
            Close(found.Key, old);
        if (_open.Values.Any(static entry => entry.UseCount == 0))
            Matrix.TaskManager.DelayTime(CloseExpired, UnusedLifetime);
    }

    /// <summary>Returns the bundles that must be downloaded for an asset: those that are missing or outdated, with dependencies.</summary>
    public List<BundleObject> CollectChildAssetBundle(string path)
    {
        var missing = new List<BundleObject>();
        var seen = new HashSet<string>();
        var pending = new Stack<string>();
        // Before the server's manifest was read, only the package counts.
        if (UIAssetManifest.RemoteInstance.IsRead)
            pending.Push(GetBundleName(path));
        while (pending.TryPop(out var name))
        {
            if (!seen.Add(name))
                continue;
            var remote = UIAssetManifest.RemoteInstance.GetAssetBundleInfo(name);
            var packaged = UIAssetManifest.LocalInstance.GetAssetBundleInfo(name);
            // A bundle that the server does not know is never outdated.
            if (remote == AssetBundleInfo.Default && packaged.IsLocal)
                remote = packaged;
            if (!(packaged.IsLocal && packaged.Crc == remote.Crc && KyAssetBundleLoader.Exists(Folder + name))
                && !DownloadedAssetManifest.Instance.VerifyFile(name, remote.Crc))
                missing.Add(new BundleObject(name, remote.Crc));
            foreach (var dependency in Enumerable.Reverse(remote.Deps))
                pending.Push(dependency.Name);
        }
        return missing;
    }

    private Bundle? Open(string name, bool forceLocal)
    {
        var file = Folder + name;
        var checksum = forceLocal || DownloadedFiles.Find(file) == null ? 0 : DownloadedAssetManifest.Instance.ChecksumOf(name);
        if (_open.TryGetValue(name, out var known) && known.UseCount == 0 && known.Checksum != checksum)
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
        var entry = _open[name] = new OpenBundle(bundle, checksum);
        var manifest = forceLocal || !UIAssetManifest.RemoteInstance.IsRead
            ? UIAssetManifest.LocalInstance : UIAssetManifest.RemoteInstance;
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
