namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Creates objects of the scene from the templates in their bundles. Each template is loaded once, instances come from pools, and
/// unused ones are unloaded after a while. One load starts per frame; any number can run.</summary>
public sealed partial class QdResourceManager : VoZadaRezavidiv
{
    public const double MinUnloadInterval = 10;
    public const double ResourceProtectTime = 4;

    public static readonly Dictionary<string, QdObjectPool> CachedPools = [];
    public static readonly Dictionary<string, CachedRes> CachedResources = [];
    public static readonly List<LoadAssetOperation> mLoaderWaitingQueue = [];
    public static readonly Dictionary<string, LoadAssetOperation> DownloadingWWWs = [];

    private static QdResourceManager? _instance;

    /// <summary>Bundles that are unloaded as soon as no instance is in use.</summary>
    private readonly HashSet<string> _pendingRemovals = [];

    private double _lastUnloadTime;

    public static QdResourceManager Instance => SingletonComponents.GetOrCreate(ref _instance);

    /// <summary>Returns folder and name without the extension. On small machines the name can be that of a simpler model.</summary>
    public static string GetBundleID(string folder, string name, UIModelType ModelType = UIModelType.None)
    {
        if (ModelType != UIModelType.UIHigh)
            name = DownLoadUtils.GetResName(folder, name);
        var id = folder.EndsWith('/') ? folder + name : folder + "/" + name;
        return id.EndsWith(".awb", StringComparison.Ordinal) ? id[..^4] : id;
    }

    public static string GetNameByBundleID(string bundleID) => PathUtils.GetAssetName(GetAudioNameByBundleID(bundleID));

    public static string GetAudioNameByBundleID(string bundleID) => bundleID[(bundleID.LastIndexOf('/') + 1)..];

    public static string GetUrl(string bundleID) => PathUtils.streamingAssetsPath + "/" + bundleID + ".awb";

    public static bool HasCachedResource(string bundleID) => CachedResources.ContainsKey(bundleID) || CachedPools.ContainsKey(bundleID);

    /// <summary>Requests an instance. The callback runs within the call if the template is loaded, otherwise in a later frame.</summary>
    public void GameObjectInstantiate(string bundleID, OnInstantiateLoadComplete? endInstantiate,
        CacheType cacheObject = CacheType.CacheAutoRelease, CacheType cacheResource = CacheType.CacheAutoRelease,
        InstanceType instanceType = InstanceType.Default)
    {
        if (string.IsNullOrEmpty(bundleID))
            return;
        if (FindFactory(bundleID, cacheObject) is { } make)
        {
            if (endInstantiate != null)
                InvokeCallback(bundleID, endInstantiate, make(instanceType));
            return;
        }
        if (FindOperation<LoadNamedAssetOperation>(bundleID) is not { } operation)
            mLoaderWaitingQueue.Add(operation = new LoadNamedAssetOperation(bundleID, cacheObject, cacheResource, instanceType));
        if (endInstantiate != null)
            operation.callBackList.Add(endInstantiate);
    }

    /// <summary>Removes a callback. The load itself continues.</summary>
    public void RemoveLoader(string bundleID, OnInstantiateLoadComplete endInstantiate)
    {
        if (!string.IsNullOrEmpty(bundleID))
            FindOperation<LoadNamedAssetOperation>(bundleID)?.callBackList.Remove(endInstantiate);
    }

    /// <summary>Unloads pools without an instance in use, then templates without a user, if their time has come.</summary>
    public void UnloadUnusedResources()
    {
        _lastUnloadTime = GameTime.Time;
        _pendingRemovals.RemoveWhere(TryRemove);
        foreach (var (id, pool) in CachedPools.ToArray())
            if (pool.ActiveCount == 0 && pool.UnloadTime <= GameTime.Time && pool.cacheType != CacheType.CacheNotRelease)
            {
                CachedPools.Remove(id);
                pool.ClearPool();
            }
        foreach (var (id, cached) in CachedResources.ToArray())
            if (cached.refCount <= 0 && cached.unloadTime <= GameTime.Time && cached.cacheType != CacheType.CacheNotRelease
                && !PreLoadManage.IsHeld(id))
                ReleaseTemplate(id, cached);
    }

    /// <summary>Unloads a pool and its template without waiting for their time. If an instance is in use, this happens later.</summary>
    public void ForceRemoveCache(string bundleId)
    {
        if (!TryRemove(bundleId))
            _pendingRemovals.Add(bundleId);
    }

    /// <summary>Ends all loads. Otherwise requests to the next manager would wait for them.</summary>
    protected override void OnDestroyed()
    {
        mLoaderWaitingQueue.Clear();
        DownloadingWWWs.Clear();
    }

    protected override void OnUpdate()
    {
        if (mLoaderWaitingQueue.Count > 0)
        {
            var next = mLoaderWaitingQueue[0];
            mLoaderWaitingQueue.RemoveAt(0);
            Start(next);
        }
        if (GameTime.Time - _lastUnloadTime > MinUnloadInterval)
            UnloadUnusedResources();
    }

    private static void Start(LoadAssetOperation operation)
    {
        // The asset may have been loaded meanwhile.
        if (operation.TryInvokeCallbacks())
            return;
        DownloadingWWWs[operation.mBundleID] = operation;
        QdBackDownLoad.Instanced.LoadAsset(operation, Complete);
    }

    private static void Complete(LoadAssetOperation operation, EngineObject? asset)
    {
        DownloadingWWWs.Remove(operation.mBundleID);
        if (asset.Exists())
        {
            CachedResources[operation.mBundleID] = new CachedRes(asset, operation.mBundleID, operation.AssetCacheType);
            operation.TryInvokeCallbacks();
        }
        else
            operation.OnFailed();
    }

    /// <summary>Returns a function that creates an instance: from a pool, or as a plain copy of the template. Null if the template is not
    /// loaded.</summary>
    internal static Func<InstanceType, SceneObject?>? FindFactory(string bundleID, CacheType cacheObject)
    {
        if (cacheObject != CacheType.NotCache && CachedPools.TryGetValue(bundleID, out var pool))
            return pool.Instantiate;
        if (!CachedResources.TryGetValue(bundleID, out var cached))
            return null;
        if (cacheObject == CacheType.NotCache)
            return _ => cached.Instantiate();
        CachedPools[bundleID] = pool = new QdObjectPool(cached, cacheObject);
        return pool.Instantiate;
    }

    private static T? FindOperation<T>(string bundleID) where T : LoadAssetOperation =>
        mLoaderWaitingQueue.Find(operation => operation is T && operation.mBundleID == bundleID) as T ??
        DownloadingWWWs.GetValueOrDefault(bundleID) as T;

    /// <summary>Passes an instance to a callback. Catches errors, so that the other callbacks still get their instances.</summary>
    internal static void InvokeCallback(string bundleID, OnInstantiateLoadComplete callback, SceneObject? instance)
    {
        try
        {
            callback(bundleID, instance);
        }
        catch (Exception error)
        {
            OBDebug.LogError("加载bundle实例化后出现错误 " + bundleID + " " + error);
        }
    }

    /// <summary>Returns false if an instance is in use, because it would lose its meshes.</summary>
    private bool TryRemove(string id)
    {
        var pool = CachedPools.GetValueOrDefault(id);
        var cached = CachedResources.GetValueOrDefault(id);
        if (pool?.ActiveCount > 0 || cached?.refCount > (pool == null ? 0 : 1))
            return false;
        CachedPools.Remove(id);
        pool?.ClearPool();
        if (cached != null)
            ReleaseTemplate(id, cached);
        return true;
    }

    private void ReleaseTemplate(string id, CachedRes cached)
    {
        CachedResources.Remove(id);
        if (cached.res.Exists())
            ReleaseResource(cached.res);
        else
            OBDebug.LogError("资源被意外的删除了 " + id);
        cached.res = null;
    }
}
