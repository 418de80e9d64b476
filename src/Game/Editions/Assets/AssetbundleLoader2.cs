using System.Collections;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Fetches a bundle from an address, hangs its object under this one and lets the bundle go.</summary>
public sealed class AssetbundleLoader2 : VoZadaRezavidiv
{
    public string Url = "";
    public int Version;

    /// <summary>Empty: the bundle's main asset.</summary>
    public string AssetName = "";

    public static string GetAssetPath(string path) => PathUtils.WebPath(path);

    public static string GetWWWPath(string path) => PathUtils.GetWWWPath(path);

    public static string GetPersistentPath(string path) => PathUtils.GetPersistentPath(path);

    /// <summary>Hangs the child under the parent; what were its place and turn in the world become those in the parent.</summary>
    public static void SetParent(Transform parent, Transform child)
    {
        var position = child.Position;
        var rotation = child.Rotation;
        var scale = child.LocalScale;
        child.SetParent(parent, keepWorld: false);
        child.SetLocal(position, rotation, scale);
        child.Host.SetActive(true);
    }

    /// <summary>The same at once, from a file.</summary>
    public static SceneObject? LocalLoadAssetbundle(string url, string assetName, Transform parent)
    {
        if (url.Length == 0 || KyAssetBundleLoader.Open(url) is not { } bundle)
            return null;
        return Make(bundle, assetName, parent);
    }

    public AssetbundleLoader2 Init(string url, int version)
    {
        Url = url;
        Version = version;
        return this;
    }

    protected override void OnStarted() => StartTask(MyStart());

    private IEnumerator MyStart()
    {
        if (Url.Length == 0)
            yield break;
        using var request = WebRequest.Get(Url);
        yield return request;
        if (request.Bundle is not { } bundle)
            yield break;
        if (Make(bundle, AssetName, Transform) is { } made)
            made.Layer = Host.Layer;
    }

    private static SceneObject? Make(Bundle bundle, string assetName, Transform parent)
    {
        var template = assetName.Length == 0 ? bundle.LoadAll<SceneObject>().FirstOrDefault() : bundle.Load<SceneObject>(assetName);
        var made = template == null ? null : SceneObject.Instantiate(template);
        if (made != null)
            SetParent(parent, made.Transform);
        bundle.Unload(withLoadedAssets: false);
        return made;
    }
}
