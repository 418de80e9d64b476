using System.Collections;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Opens the bundle for a load and reads the asset.</summary>
public sealed class QdBackDownLoad : VoZadaRezavidiv
{
    private static QdBackDownLoad? _instance;

    private readonly Dictionary<string, SharedBundle> _sharedAssetbundles = [];

    public static QdBackDownLoad Instanced => SingletonComponents.GetOrCreate(ref _instance);

    public void LoadAsset(LoadAssetOperation request, OnAssetBundleLoadComplete callback) => StartTask(Load(request, callback));

    private IEnumerator Load(LoadAssetOperation request, OnAssetBundleLoadComplete callback)
    {
        SharedBundle? shared = null;
        if (request.mSharedBundleID.Length > 0)
        {
            if (!_sharedAssetbundles.TryGetValue(request.mSharedBundleID, out shared))
            {
                var sharedOpening = KyAssetBundleLoader.OpenAsync(request.mSharedBundleID + ".awb");
                yield return sharedOpening;
                // Another load may have opened it meanwhile.
                if (_sharedAssetbundles.TryGetValue(request.mSharedBundleID, out shared))
                    sharedOpening.Result?.Unload(withLoadedAssets: false);
                else if (sharedOpening.Result is { } opened)
                    _sharedAssetbundles[request.mSharedBundleID] = shared = new SharedBundle(request.mSharedBundleID, opened);
                else
                {
                    OBDebug.LogError($"cannot load {request.mSharedBundleID}.awb");
                    callback(request, null);
                    yield break;
                }
            }
            shared.reference++;
        }
        var opening = KyAssetBundleLoader.OpenAsync(request.mBundleID + ".awb");
        yield return opening;
        var bundle = opening.Result;
        if (bundle != null)
            yield return bundle.ReadAsync<Model>();
        Deliver(request, bundle, shared != null, callback);
        bundle?.Unload(withLoadedAssets: false);
        if (shared != null && --shared.reference < 1)
        {
            _sharedAssetbundles.Remove(shared.id);
            shared.bundle.Unload(withLoadedAssets: false);
        }
    }

    private static void Deliver(LoadAssetOperation request, Bundle? bundle, bool hasSharedAssets, OnAssetBundleLoadComplete callback)
    {
        try
        {
            var asset = bundle?.Load(request.mAssetName, request.Kind);
            if (asset == null)
                OBDebug.LogError(bundle == null
                    ? $"cannot load {request.mBundleID}.awb"
                    : $"{request.mBundleID}.awb has no {request.Kind.Name} \"{request.mAssetName}\"");
            if (hasSharedAssets && asset is SceneObject template)
                QdResourceManager.Instance.AddSharedAssets(QdResourceManager.GetAssets(template));
            callback(request, asset);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>A bundle with assets that several templates need. It is open while one of their loads runs.</summary>
    private sealed class SharedBundle(string id, Bundle bundle)
    {
        public readonly string id = id;
        public readonly Bundle bundle = bundle;
        public int reference;
    }
}
