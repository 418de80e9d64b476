namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>The instances of one template: those in use, and the idle ones that are handed out again.</summary>
public sealed class QdObjectPool
{
    private const double CacheTime = 15, LongCacheTime = 40;

    private readonly Dictionary<int, ManagedObject> _activeList = [];
    private readonly List<(ManagedObject Object, int Frame)> _disactiveList = new(8);
    private readonly CachedRes _res;
    private readonly string _name;

    public QdObjectPool(CachedRes res, CacheType cacheType)
    {
        _res = res;
        this.cacheType = cacheType;
        _name = res.res?.Name ?? res.bundleID;
        res.refCount++;
    }

    public CacheType cacheType { get; }

    public SceneObject? Resource => _res.res as SceneObject;

    public string Name => _name;

    public int ActiveCount => _activeList.Count;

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
        _activeList[managed.instanceID] = managed;
        return managed.Host;
    }

    public void OnObjectDisactive(ManagedObject mo)
    {
        if (!_activeList.Remove(mo.instanceID))
            return;
        _disactiveList.Add((mo, GameTime.Frame));
        NoteIdle();
    }

    public void OnObjectDestroyed(ManagedObject mo)
    {
        if (_activeList.Remove(mo.instanceID))
            NoteIdle();
        else
            _disactiveList.RemoveAll(idle => !idle.Object.Exists() || idle.Object == mo);
    }

    /// <summary>Destroys the idle instances and lets the template go; refused while one is in use.</summary>
    public void ClearPool()
    {
        if (_activeList.Count > 0)
        {
            OBDebug.LogError("Clear an active Pool " + _name);
            return;
        }
        foreach (var (idle, _) in _disactiveList.ToArray())
            if (idle.Exists())
                EngineObject.DestroyNow(idle.Host);
        _disactiveList.Clear();
        _res.RemoveRef();
    }

    private ManagedObject? TakeIdle()
    {
        for (var i = _disactiveList.Count - 1; i >= 0; i--)
        {
            var (idle, frame) = _disactiveList[i];
            if (idle.Exists() && frame == GameTime.Frame)
                continue;
            _disactiveList.RemoveAt(i);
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
        if (_activeList.Count == 0)
            UnloadTime = GameTime.Time + (cacheType == CacheType.CacheLongRelease ? LongCacheTime : CacheTime);
    }
}
