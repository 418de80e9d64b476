using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>A gate: it shines while the leader is near, and takes him elsewhere.</summary>
public class GTeleport(string resName) : PlacedObject
{
    private const int Sight = 1400, Ring = 210;
    private const float NoGround = 50;

    private SceneObject? _root;
    private ManagedObject? _effect;
    private string? _loading;
    private bool _started, _destroyed, _isShow = true;

    public string ResName { get; set; } = resName;

    /// <summary>10 to 99: what the cells it stands on hold.</summary>
    public byte Key { get; set; }

    /// <summary>The map it leads to; for an entry to a task's dungeon the task.</summary>
    public int To { get; set; }

    public double ToX { get; set; }
    public double ToY { get; set; }
    public double ToDirection { get; set; }

    /// <summary>1 for the entry to a task's dungeon.</summary>
    public int TeleportType { get; set; }

    public double Radius { get; set; }
    public string Tip { get; set; } = "";
    public bool CanTeleport { get; set; } = true;

    public Transform? Trans => _root.OrNull()?.Transform;

    public override SceneObject? The3DGameObject => _root.OrNull();

    /// <summary>Whether the leader is near enough to read what stands over something at that place.</summary>
    public static bool IsRead(double x, double y) => Global.Data.GameScene?.Leader is { } leader && Math.Abs(leader.cx - x) <= Sight && Math.Abs(leader.cy - y) <= Sight;

    /// <summary>Whether a place lies in its ring of light.</summary>
    public bool Holds(Point place) => IsShow && Global.InCircle(place, Coordinate, Ring);

    public bool IsShow
    {
        get => _isShow;
        set
        {
            _isShow = value;
            if (_root.Exists()) _root!.SetActive(value);
            ShowLabel(value);
        }
    }

    public override void Start()
    {
        if (_started)
            return;
        _started = InitStatus = true;
        RenderManager.AddObject(this);
        _root = new SceneObject("Teleport");
        OnMoved();
        ShowLabel(true);
        if (ResName.Length > 0)
            QdResourceManager.Instance.GameObjectInstantiate(_loading = QdResourceManager.GetBundleID("Decoration", ResName), OnLoaded);
    }

    public override bool ShowObject() => Switch(true);

    public override bool HideObject() => Switch(false);

    public override void OnFrameRender()
    {
        if (!_isShow || Global.Data.GameScene?.Leader == null)
            return;
        if (IsRead(cx, cy)) ShowObject();
        else HideObject();
    }

    public override void Add(IObject obj) => OBDebug.LogError(string.Format(Global.GetLang("{0}.Add 函数不能被执行!"), GetType().FullName));

    public override void Destroy()
    {
        if (_destroyed)
            return;
        _destroyed = true;
        ShowLabel(false);
        if (_loading != null) QdResourceManager.Instance.RemoveLoader(_loading, OnLoaded);
        RenderManager.RemoveObject(this);
        _effect.OrNull()?.Release();
        _effect = null;
        EngineObject.Destroy(_root);
        _root = null;
    }

    protected override void OnMoved()
    {
        if (_root.Exists())
            _root!.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, NoGround);
    }

    private bool Switch(bool on)
    {
        if (!_effect.Exists())
            return false;
        if (_effect.fxCtl.Exists()) _effect.fxCtl.Enabled = on;
        if (Nameplates.Instance?.Find(this) != null != on) ShowLabel(on);
        return true;
    }

    private void ShowLabel(bool on)
    {
        if (on) HUDTextManager.Instance.ShowTeleportInfo(this);
        else HUDTextManager.Instance.HideTeleportInfo(this);
    }

    private void OnLoaded(string bundleID, SceneObject? instance)
    {
        _loading = null;
        var effect = instance.OrNull()?.GetComponent<ManagedObject>();
        if (effect == null)
            return;
        if (_destroyed || !_root.Exists())
        {
            effect.Release();
            return;
        }
        _effect = effect;
        instance!.Transform.SetParent(_root!.Transform, keepWorld: false);
        instance.Transform.LocalPosition = Vector3.Zero;
    }
}
