namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>A loaded template or sound with the number of its users.</summary>
public sealed class CachedRes(EngineObject res, string bundleID, CacheType cacheType)
{
    public EngineObject? res = res;
    public int refCount;
    public readonly string bundleID = bundleID;
    public readonly CacheType cacheType = cacheType;

    /// <summary>Game time from which it may go.</summary>
    public double unloadTime = GameTime.Time + QdResourceManager.ResourceProtectTime;

    /// <summary>A copy that belongs to no pool; it holds the template until it is destroyed.</summary>
    public SceneObject? Instantiate()
    {
        if (res is not SceneObject template || !template.Exists())
            return null;
        refCount++;
        var copy = SceneObject.Instantiate(template);
        var managed = ManagedObject.Prepare(copy);
        managed.instanceID = copy.Id;
        managed.onDestroyed += _ => RemoveRef();
        return copy;
    }

    public void RemoveRef()
    {
        refCount--;
        if (refCount <= 0)
            unloadTime = GameTime.Time + (cacheType == CacheType.NotCache ? 2 : QdResourceManager.ResourceProtectTime);
    }
}
