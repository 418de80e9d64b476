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
}

/// <summary>Loads a sound for the objects that will play it.</summary>
public sealed class LoadAudioAssetOperation(string bundleID)
    : LoadAssetOperation(bundleID, QdResourceManager.GetAudioNameByBundleID(bundleID))
{
    public readonly List<(SceneObject Owner, Action<AudioClip>? Callback)> callBackList = [];

    public override Type Kind => typeof(AudioClip);
}

/// <summary>Keeps a sound loaded as long as the object that plays it exists.</summary>
public sealed class ManagedAudioClip : Behaviour
{
    [NotSerialized] public AudioClip? res;
    [NotSerialized] public Action<ManagedAudioClip>? onDestroyed;

    protected override void OnDestroyed() => onDestroyed?.Invoke(this);
}
