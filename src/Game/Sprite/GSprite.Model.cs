using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What is seen of it: a root that stands on the ground, a body below that, and what the body holds.</remarks>
public partial class GSprite
{
    /// <summary>Degrees that a body turns in a second.</summary>
    private const float TurningSpeed = 720;

    private const string RootTemplate = "Prefabs/SpriteRoot", HandBone = "youshou", WeaponGroup = "Equip";

    private readonly List<(string Bundle, OnInstantiateLoadComplete Loaded)> _loading = [];
    private readonly List<ManagedObject> _held = [];
    private ManagedObject? _body;
    private Animator? _animator;
    private bool _started, _destroyed;

    /// <summary>The kinds of goods that a role wears and shows.</summary>
    public List<int> Wears = [];

    /// <summary>The root of its model, null while it has none.</summary>
    public SceneObject? The3DGameObject { get; private set; }

    public Transform? CurrTrans => The3DGameObject.OrNull()?.Transform;

    public Transform? Parent
    {
        get => CurrTrans?.Parent;
        set
        {
            if (CurrTrans.Exists() && value.Exists()) CurrTrans.SetParent(value, keepWorld: false);
        }
    }

    public bool CurrentObjectState => The3DGameObject.OrNull()?.ActiveSelf == true;

    public void Start()
    {
        if (_started)
            return;
        _started = InitStatus = true;
        var root = Resources.Load<SceneObject>(RootTemplate) is { } template ? SceneObject.Instantiate(template) : new SceneObject(Name);
        (root.Name, The3DGameObject) = (Name, root);
        if (SpriteType == GSpriteTypes.Leader) root.Tag = "Leader";
        if (root.GetComponent<OwnerTypeManager>() is { } owner) owner.OwnerObject = this;
        (CurrTrans!.LocalPosition, CurrTrans.Rotation) = (GetGroundPos(cx / 100f, cy / 100f, SkyHeight), Rotation);
        LoadRoleRes();
        RenderManager.AddObject(this);
    }

    /// <summary>Loads the body that its row or its clothes ask for; an old one goes when the new one is there.</summary>
    public void LoadRoleRes() => Load(BodyBundle(), OnBodyLoaded);

    /// <summary>Gives back what it shows; it is on the map no more.</summary>
    public void Destroy()
    {
        if (_destroyed)
            return;
        _destroyed = true;
        foreach (var (bundle, loaded) in _loading) QdResourceManager.Instance.RemoveLoader(bundle, loaded);
        _loading.Clear();
        Global.CurrentMapData?._MapGrid?.RemoveObject(this);
        RenderManager.RemoveObject(this);
        SetLockDecoVisible(0, false);
        Undress();
        LeaveBody();
        _body.OrNull()?.Release();
        EngineObject.Destroy(The3DGameObject);
        (_body, _animator, The3DGameObject) = (null, null, null);
    }

    public void OnFrameRender()
    {
        WatchAction();
        ProcessDead();
        if (CurrTrans is not { } place)
            return;
        var angle = Angles.Between(place.Rotation, Rotation);
        if (angle > 0.1f) place.Rotation = Quaternion.Slerp(place.Rotation, Rotation, Math.Min(1, TurningSpeed * GameTime.Delta / angle));
    }

    /// <summary>Tells the map's grid on which cell it is.</summary>
    public void MoveOnGrid()
    {
        var (x, y) = (Global.CentiMeter2Grid(cx), Global.CentiMeter2Grid(cy));
        if ((x, y) == (OldGridX, OldGridY))
            return;
        (OldGridX, OldGridY) = (x, y);
        Global.CurrentMapData?._MapGrid?.MoveObject(x, y, this);
    }

    public bool ShowObject() => Switch(true);

    public bool HideObject() => Switch(false);

    private bool Switch(bool on)
    {
        The3DGameObject.OrNull()?.SetActive(on);
        return true;
    }

    private string BodyBundle() => SpriteType switch
    {
        GSpriteTypes.Monster => QdResourceManager.GetBundleID("Monster", ConfigMonsters.GetMonster3DResNameByID(ExtensionID)),
        GSpriteTypes.NPC => QdResourceManager.GetBundleID("NPC", ConfigNPCs.GetNPC3DResNameByID(ExtensionID)),
        _ => QdResourceManager.GetBundleID(WeaponGroup, Worn(static item => item.Categoriy == 1) ?? (RoleSex == 0 ? "man" : "woman")),
    };

    /// <summary>The model of the first thing of a kind that it wears, in the form made for its sex.</summary>
    private string? Worn(Func<GoodVO, bool> isWanted) => Wears.Select(ConfigGoods.GetGoodsXmlNodeByID)
        .FirstOrDefault(item => item is { ResName.Length: > 0 } && isWanted(item))?.ResName.Split('|') is { } forms ? forms[Math.Min(RoleSex, forms.Length - 1)] : null;

    private void Load(string bundle, Action<ManagedObject> take)
    {
        OnInstantiateLoadComplete loaded = null!;
        loaded = (_, instance) =>
        {
            _loading.RemoveAll(one => one.Loaded == loaded);
            if (instance.OrNull()?.GetComponent<ManagedObject>() is not { } thing)
                return;
            if (_destroyed) thing.Release();
            else take(thing);
        };
        _loading.Add((bundle, loaded));
        QdResourceManager.Instance.GameObjectInstantiate(bundle, loaded);
    }

    private void OnBodyLoaded(ManagedObject body)
    {
        Undress();
        _body.OrNull()?.Release();
        _body = body;
        body.ManualEnable();
        body.Transform.SetParent(CurrTrans, keepWorld: false);
        var scale = (float)(SpriteType == GSpriteTypes.Monster ? ConfigMonsters.GetMonster3DResScaleByID(ExtensionID)
            : SpriteType == GSpriteTypes.NPC ? ConfigNPCs.GetNPC3DResScaleByID(ExtensionID) : 1);
        body.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, body.InitScale * scale);
        EngineUtils.ReplaceLayerInChildren(body.Host, The3DGameObject!.Layer);
        _animator = body.Host.GetComponentInChildren<Animator>();
        if (IsRole && _animator != null) _animator.Controller = Resources.Load<AnimatorController>($"Skeleton/Anim/{RoleSex}/0/Controller");
        ChangeAction(Action);
        if (IsRole && Worn(static item => item.Categoriy is >= 11 and <= 21 and not (int)ItemCategories.WuQi_Dun) is { } weapon)
            Load(QdResourceManager.GetBundleID(WeaponGroup, weapon), Hold);
    }

    private void Hold(ManagedObject weapon)
    {
        if (_body.OrNull()?.Transform.Find(HandBone) is not { } hand)
        {
            weapon.Release();
            return;
        }
        weapon.ManualEnable();
        weapon.Transform.SetParent(hand, keepWorld: false);
        weapon.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        EngineUtils.ReplaceLayerInChildren(weapon.Host, The3DGameObject!.Layer);
        _held.Add(weapon);
    }

    private void Undress()
    {
        foreach (var thing in _held) thing.OrNull()?.Release();
        _held.Clear();
    }

    private bool IsRole => SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other;
}
