using System.Numerics;

namespace ZaVidaRideva.GameEngine.Decoration;

/// <summary>Something has become of an effect.</summary>
public delegate void DecorationDestroyNotifyHandler(object sender, GDecoration e);

/// <summary>An effect that stands on the map by itself. It goes when it has played to its end.</summary>
public class GDecoration : PlacedObject
{
    private const float NoGround = 51;

    private string? _loading;
    private ManagedObject? _effect;
    private SceneObject? _root;
    private bool _started, _destroyed;

    public GDecoration(string resName)
    {
        Name = resName;
        InitStatus = true;
        if (resName.Length > 0) _loading = QdResourceManager.GetBundleID("Decoration", resName);
    }

    /// <summary>The being it belongs to.</summary>
    public string OwnerName { get; set; } = "";

    /// <summary>Where its row hangs it; whoever makes it sees to that.</summary>
    public int HangPos { get; set; }

    /// <summary>It is gone. Told once.</summary>
    public DecorationDestroyNotifyHandler? DecorationDestroyNotify;

    /// <summary>It is there to be seen; the sender is what was loaded.</summary>
    public DecorationDestroyNotifyHandler? DecorationLoadCompleteNotify;

    public override SceneObject? The3DGameObject => _root.OrNull();

    public override void Start()
    {
        if (_started)
            return;
        _started = true;
        _root = new SceneObject("DecoRoot") { Layer = Layers.ByName("Decoration") };
        OnMoved();
        if (_loading != null) QdResourceManager.Instance.GameObjectInstantiate(_loading, OnLoadFinish, CacheType.CacheLongRelease);
    }

    public override void Destroy()
    {
        if (_destroyed)
            return;
        _destroyed = true;
        if (_started && _loading != null) QdResourceManager.Instance.RemoveLoader(_loading, OnLoadFinish);
        // What ends an effect asks for the end of its decoration again.
        var effect = _effect.OrNull();
        _effect = null;
        effect?.Release();
        EngineObject.Destroy(_root);
        _root = null;
        DecorationDestroyNotify?.Invoke(this, this);
    }

    protected override void OnMoved()
    {
        if (_root.Exists()) _root.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, NoGround);
    }

    private void OnLoadFinish(string bundleID, SceneObject? instance)
    {
        _loading = null;
        if (!instance.Exists())
        {
            // Somebody may wait for the end of a film that cannot be had.
            Global.RemoveObject(this, true);
            return;
        }
        if (_destroyed || !_root.Exists())
        {
            ManagedObject.RemoveObject(instance);
            return;
        }
        instance.Transform.SetParent(_root.Transform, keepWorld: false);
        instance.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        _effect = instance.GetComponent<ManagedObject>();
        if (_effect?.fxCtl is { } player) player.onEnd = (_, _) => Global.RemoveObject(this, true);
        DecorationLoadCompleteNotify?.Invoke(instance, this);
    }
}
