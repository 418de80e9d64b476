namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Instances of one template: those in use, and idle ones for the next request.</summary>
public sealed class QdObjectPool
{
    private const double CacheTime = 15, LongCacheTime = 40;

    private readonly Dictionary<int, ManagedObject> _active = [];
    private readonly List<(ManagedObject Object, int Frame)> _idle = new(8);
    private readonly CachedRes _template;
    private readonly string _name;

    public QdObjectPool(CachedRes res, CacheType cacheType)
    {
        _template = res;
        this.cacheType = cacheType;
        _name = res.res?.Name ?? res.bundleID;
        res.refCount++;
    }

    public CacheType cacheType { get; }

    public SceneObject? Resource => _template.res as SceneObject;

    public string Name => _name;

    public int ActiveCount => _active.Count;

    /// <summary>Game time from which the pool may be removed, if no instance is in use.</summary>
    public double UnloadTime { get; set; }

    /// <summary>Returns the instance that became idle last, except in this frame; otherwise a new one. Null without a template.</summary>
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
        _active[managed.instanceID] = managed;
        return managed.Host;
    }

    public void OnObjectDisactive(ManagedObject mo)
    {
        if (!_active.Remove(mo.instanceID))
            return;
        _idle.Add((mo, GameTime.Frame));
        UpdateUnloadTime();
    }

    public void OnObjectDestroyed(ManagedObject mo)
    {
        if (_active.Remove(mo.instanceID))
            UpdateUnloadTime();
        else
            _idle.RemoveAll(idle => !idle.Object.Exists() || idle.Object == mo);
    }

    /// <summary>Destroys the idle instances and releases the template. Does nothing while an instance is in use.</summary>
    public void ClearPool()
    {
        if (_active.Count > 0)
        {
            OBDebug.LogError("Clear an active Pool " + _name);
            return;
        }
        foreach (var (idle, _) in _idle.ToArray())
            if (idle.Exists())
                EngineObject.DestroyNow(idle.Host);
        _idle.Clear();
        _template.RemoveRef();
    }

    private ManagedObject? TakeIdle()
    {
        for (var i = _idle.Count - 1; i >= 0; i--)
        {
            var (idle, frame) = _idle[i];
            if (idle.Exists() && frame == GameTime.Frame)
                continue;
            _idle.RemoveAt(i);
            if (!idle.Exists())
                continue;
            // The object may have been hidden when it was released.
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

    private void UpdateUnloadTime()
    {
        if (_active.Count == 0)
            UnloadTime = GameTime.Time + (cacheType == CacheType.CacheLongRelease ? LongCacheTime : CacheTime);
    }
}
