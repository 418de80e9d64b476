using System.Collections;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Downloads a bundle from a URL, attaches its object below this one, and unloads the bundle.</summary>
public sealed class AssetbundleLoader2 : VoZadaRezavidiv
{
    public string Url = "";
    public int Version;

    /// <summary>Empty: the bundle's main asset.</summary>
    public string AssetName = "";

    public static string GetAssetPath(string path) => PathUtils.WebPath(path);

    public static string GetWWWPath(string path) => PathUtils.GetWWWPath(path);

    public static string GetPersistentPath(string path) => PathUtils.GetPersistentPath(path);

    /// <summary>Attaches a child to a parent. Its former world position and rotation become its local ones.</summary>
    public static void SetParent(Transform parent, Transform child)
    {
        var position = child.Position;
        var rotation = child.Rotation;
        var scale = child.LocalScale;
        child.SetParent(parent, keepWorld: false);
        child.SetLocal(position, rotation, scale);
        child.Host.SetActive(true);
    }

    /// <summary>Loads a bundle from a file and attaches its object, without waiting.</summary>
    /// <param name="assetType">Ignored, because only scene objects can be attached.</param>
    public static SceneObject? LocalLoadAssetbundle(string url, Type? assetType, string assetName, Transform parent)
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
        if (Make(bundle, AssetName, Transform) is { } instance)
            instance.Layer = Host.Layer;
    }

    private static SceneObject? Make(Bundle bundle, string assetName, Transform parent)
    {
        var template = assetName.Length == 0 ? bundle.LoadAll<SceneObject>().FirstOrDefault() : bundle.Load<SceneObject>(assetName);
        var instance = template == null ? null : SceneObject.Instantiate(template);
        if (instance != null)
            SetParent(parent, instance.Transform);
        bundle.Unload(withLoadedAssets: false);
        return instance;
    }
}
