namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>The instances of one template: those in use, and the idle ones that are handed out again.</summary>
public sealed class QdObjectPool
{
    private const double CacheTime = 15, LongCacheTime = 40;

    private readonly Dictionary<int, ManagedObject> mActiveList = [];
    private readonly List<(ManagedObject Object, int Frame)> mDisactiveList = new(8);
    private readonly CachedRes mRes;
    private readonly string _name;

    public QdObjectPool(CachedRes res, CacheType cacheType)
    {
        (mRes, this.cacheType) = (res, cacheType);
        _name = res.res?.Name ?? res.bundleID;
        res.refCount++;
    }

    public CacheType cacheType { get; }

    public SceneObject? Resource => mRes.res as SceneObject;

    public string Name => _name;

    public int ActiveCount => mActiveList.Count;

    /// <summary>Game time from which it may go, once nothing of it is in use.</summary>
    public double UnloadTime { get; set; }

    /// <summary>The instance that became idle last, though not in this frame; else a new one. Null without a template.</summary>
    public SceneObject? Instantiate(InstanceType instanceType = InstanceType.Default)
    {
        ManagedObject? managed = null;
        try
        {
            managed = (instanceType == InstanceType.ForceNew ? null : TakeIdle()) ?? MakeNew();
        }
        catch (Exception error)
        {
            OBDebug.LogError("对象池错误 实例化失败 " + _name, error.Message);
        }
        if (managed == null)
            return null;
        mActiveList[managed.instanceID] = managed;
        return managed.Host;
    }

    public void OnObjectDisactive(ManagedObject mo)
    {
        if (!mActiveList.Remove(mo.instanceID))
            return;
        mDisactiveList.Add((mo, GameTime.Frame));
        NoteIdle();
    }

    public void OnObjectDestroyed(ManagedObject mo)
    {
        if (mActiveList.Remove(mo.instanceID))
            NoteIdle();
        else
            mDisactiveList.RemoveAll(idle => !idle.Object.Exists() || idle.Object == mo);
    }

    /// <summary>Destroys the idle instances and lets the template go; refused while one is in use.</summary>
    public void ClearPool()
    {
        if (mActiveList.Count > 0)
        {
            OBDebug.LogError("Clear an active Pool " + _name);
            return;
        }
        foreach (var (idle, _) in mDisactiveList.ToArray())
            if (idle.Exists())
                EngineObject.DestroyNow(idle.Host);
        mDisactiveList.Clear();
        mRes.RemoveRef();
    }

    private ManagedObject? TakeIdle()
    {
        for (var i = mDisactiveList.Count - 1; i >= 0; i--)
        {
            var (idle, frame) = mDisactiveList[i];
            if (idle.Exists() && frame == GameTime.Frame)
                continue;
            mDisactiveList.RemoveAt(i);
            if (!idle.Exists())
                continue;
            // Whoever hid it last may have given it back like that.
            idle.Host.SetActive(true);
            idle.Enabled = true;
            idle.ManualEnable();
            idle.isNewInstantiate = false;
            return idle;
        }
        return null;
    }

    private ManagedObject? MakeNew()
    {
        if (!Resource.Exists())
            return null;
        var managed = ManagedObject.Prepare(SceneObject.Instantiate(Resource));
        managed.instanceID = managed.Id;
        managed.onDestroyed = OnObjectDestroyed;
        managed.onDisabled = OnObjectDisactive;
        return managed;
    }

    private void NoteIdle()
    {
        if (mActiveList.Count == 0)
            UnloadTime = GameTime.Time + (cacheType == CacheType.CacheLongRelease ? LongCacheTime : CacheTime);
    }
}
