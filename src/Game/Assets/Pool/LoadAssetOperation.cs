namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Receives an instance, or null if its template could not be loaded.</summary>
public delegate void OnInstantiateLoadComplete(string bundleID, SceneObject? instance);

/// <summary>Called at the end of a load. The asset is null if it has failed.</summary>
public delegate void OnAssetBundleLoadComplete(LoadAssetOperation request, EngineObject? asset);

/// <summary>A load that waits or runs. Further requests for the same asset join it.</summary>
public abstract class LoadAssetOperation(string bundleID, string assetName)
{
    public readonly string mBundleID = bundleID;
    public readonly string mAssetName = assetName;

    /// <summary>Bundle of shared assets that must be open first, or "".</summary>
    public string mSharedBundleID = "";

    /// <summary>Required type of the asset.</summary>
    public abstract Type Kind { get; }

    /// <summary>How long the loaded asset stays in the cache.</summary>
    internal virtual CacheType AssetCacheType => CacheType.CacheAutoRelease;

    /// <summary>Passes the asset to all callbacks. Returns false if it is not loaded.</summary>
    internal abstract bool TryInvokeCallbacks();

    internal virtual void OnFailed()
    {
    }
}

/// <summary>Loads a template of scene objects.</summary>
public sealed class LoadNamedAssetOperation : LoadAssetOperation
{
    public readonly CacheType mCacheObject, mCacheResource;
    public readonly InstanceType mInstanceType;
    public readonly List<OnInstantiateLoadComplete> callBackList = [];

    public LoadNamedAssetOperation(string bundleID, CacheType cacheObject, CacheType cacheResource, InstanceType instanceType)
        : base(bundleID, QdResourceManager.GetNameByBundleID(bundleID))
    {
        mCacheObject = cacheObject;
        mCacheResource = cacheResource;
        mInstanceType = instanceType;
        if (ConfigBundleDependencies.TryGetDependencies(mAssetName, out var shared))
            mSharedBundleID = bundleID.Replace(mAssetName, shared);
    }

    public override Type Kind => typeof(SceneObject);

    /// <summary>A template that should not be cached is kept for the callbacks that wait for it now.</summary>
    internal override CacheType AssetCacheType =>
        mCacheObject == CacheType.NotCache && mCacheResource == CacheType.NotCache ? CacheType.CacheAutoRelease : mCacheResource;

    internal override bool TryInvokeCallbacks()
    {
        if (QdResourceManager.FindFactory(mBundleID, mCacheObject) is not { } make)
            return false;
        InvokeCallbacks(make);
        return true;
    }

    internal override void OnFailed() => InvokeCallbacks(static _ => null);

    private void InvokeCallbacks(Func<InstanceType, SceneObject?> make)
    {
        foreach (var callback in callBackList.ToArray())
            QdResourceManager.InvokeCallback(mBundleID, callback, make(mInstanceType));
    }
}
