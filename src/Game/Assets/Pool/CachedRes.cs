namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>A loaded template or sound, and how many users it has.</summary>
public sealed class CachedRes(EngineObject res, string bundleID, CacheType cacheType)
{
    public EngineObject? res = res;
    public int refCount;
    public readonly string bundleID = bundleID;
    public readonly CacheType cacheType = cacheType;

    /// <summary>Game time from which it may be unloaded.</summary>
    public double unloadTime = GameTime.Time + QdResourceManager.ResourceProtectTime;

    /// <summary>Returns a copy that belongs to no pool. The template stays loaded until the copy is destroyed.</summary>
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
