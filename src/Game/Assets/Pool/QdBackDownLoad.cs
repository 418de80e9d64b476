using System.Collections;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Opens a bundle for one load, from its file or else from the content network, and takes the asset out of it.</summary>
public sealed class QdBackDownLoad : VoZadaRezavidiv
{
    private static QdBackDownLoad? _instance;

    private readonly Dictionary<string, SharedBundle> mSharedAssetbundles = [];

    public static QdBackDownLoad Instanced => Sole.Of(ref _instance);

    public void LoadAsset(LoadAssetOperation request, OnAssetBundleLoadComplete callback) => StartTask(Load(request, callback));

    private IEnumerator Load(LoadAssetOperation request, OnAssetBundleLoadComplete callback)
    {
        SharedBundle? shared = null;
        if (request.mSharedBundleID.Length > 0)
        {
            if (!mSharedAssetbundles.TryGetValue(request.mSharedBundleID, out shared))
            {
                var opening = new BundleOpening(request.mSharedBundleID);
                yield return opening.Run();
                // Another load may have opened it meanwhile.
                if (mSharedAssetbundles.TryGetValue(request.mSharedBundleID, out shared))
                    opening.Close();
                else if (opening.Bundle != null)
                    mSharedAssetbundles[request.mSharedBundleID] = shared = new SharedBundle(request.mSharedBundleID, opening);
                else
                {
                    callback(request, null);
                    yield break;
                }
            }
            shared.reference++;
        }
        var own = new BundleOpening(request.mBundleID);
        yield return own.Run();
        if (own.Bundle != null)
            yield return own.Bundle.ReadAsync<Model>();
        try
        {
            var asset = own.Bundle?.Load(request.mAssetName, request.Kind);
            if (own.Bundle != null && asset == null)
                OBDebug.LogError($"{request.mBundleID}.awb holds no {request.Kind.Name} \"{request.mAssetName}\"");
            if (shared != null && asset is SceneObject template)
                QdResourceManager.Instance.AddSharedAssets(QdResourceManager.PartsOf(template));
            callback(request, asset);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
        own.Close();
        if (shared != null && --shared.reference < 1)
        {
            mSharedAssetbundles.Remove(shared.id);
            shared.opening.Close();
        }
    }

    /// <summary>A bundle of assets that several templates need, open while one of their loads runs.</summary>
    private sealed class SharedBundle(string id, BundleOpening opening)
    {
        public readonly string id = id;
        public readonly BundleOpening opening = opening;
        public int reference;
    }
}
