using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>A gate that takes the leader to another place. Its effect is visible while he is near.</summary>
public class GTeleport(string resName) : PlacedObject
{
    private const int LabelRange = 1400, RingRadius = 210;
    private const float DefaultHeight = 50;

    private SceneObject? _root;
    private ManagedObject? _effect;
    private string? _loading;
    private bool _started, _destroyed, _isShow = true;

    public string ResName { get; set; } = resName;

    /// <summary>10 to 99. The cells of the gate have this value in the terrain grid.</summary>
    public byte Key { get; set; }

    /// <summary>Id of the map to which the gate leads. For the entrance of a quest dungeon it is the id of the quest.</summary>
    public int To { get; set; }

    public double ToX { get; set; }
    public double ToY { get; set; }
    public double ToDirection { get; set; }

    /// <summary>1 for the entrance of a quest dungeon.</summary>
    public int TeleportType { get; set; }

    public double Radius { get; set; }
    public string Tip { get; set; } = "";
    public bool CanTeleport { get; set; } = true;

    public Transform? Trans => _root.OrNull()?.Transform;

    public override SceneObject? The3DGameObject => _root.OrNull();

    /// <summary>Whether the leader is close enough to read a label at this place.</summary>
    public static bool IsLabelVisibleAt(double x, double y) =>
        Global.Data.GameScene?.Leader is { } leader && Math.Abs(leader.cx - x) <= LabelRange && Math.Abs(leader.cy - y) <= LabelRange;

    /// <summary>Whether a place lies in the ring of the gate. Always false while the gate is hidden.</summary>
    public bool Contains(Point place) => IsShow && Global.InCircle(place, Coordinate, RingRadius);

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

    public override bool ShowObject() => SetEffectEnabled(true);

    public override bool HideObject() => SetEffectEnabled(false);

    public override void OnFrameRender()
    {
        if (!_isShow || Global.Data.GameScene?.Leader == null)
            return;
        if (IsLabelVisibleAt(cx, cy)) ShowObject();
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
            _root!.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, DefaultHeight);
    }

    private bool SetEffectEnabled(bool on)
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
