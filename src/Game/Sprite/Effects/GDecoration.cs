using System.Numerics;

namespace ZaVidaRideva.GameEngine.Decoration;

/// <summary>Called when an effect is loaded or destroyed.</summary>
public delegate void DecorationDestroyNotifyHandler(object sender, GDecoration e);

/// <summary>An effect on the map. It is removed when it has ended.</summary>
public class GDecoration : PlacedObject
{
    private const float DefaultHeight = 51;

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

    /// <summary>Name of the sprite that has caused the effect.</summary>
    public string OwnerName { get; set; } = "";

    /// <summary>Where the effect must be attached, according to its table. The caller attaches it.</summary>
    public int HangPos { get; set; }

    /// <summary>Called once, when the effect is destroyed.</summary>
    public DecorationDestroyNotifyHandler? DecorationDestroyNotify;

    /// <summary>Called when the effect is visible. The sender is the loaded object.</summary>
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
        // Clear the field first, because the end of the effect calls this method again.
        var effect = _effect.OrNull();
        _effect = null;
        effect?.Release();
        EngineObject.Destroy(_root);
        _root = null;
        DecorationDestroyNotify?.Invoke(this, this);
    }

    protected override void OnMoved()
    {
        if (_root.Exists()) _root.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, DefaultHeight);
    }

    private void OnLoadFinish(string bundleID, SceneObject? instance)
    {
        _loading = null;
        if (!instance.Exists())
        {
            // Remove the effect, because a caller may wait for the end of a cutscene that cannot be loaded.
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
