using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What its model is made of. The loaders of models fill this in; whoever moves, colours or ends the being reads it.</remarks>
public partial class GSprite
{
    /// <summary>Where it stands in the scene; the leader has an object of his own instead.</summary>
    public RoleRoot? mRoleRoot;

    public SceneObject? BodyObject;
    public ManagedObject? mManagedBody;

    /// <summary>Where blows land and shots arrive.</summary>
    public SceneObject? hitPoint;

    public SceneObject? BodyTitle;
    public ManagedObject? mFakeShadow;

    /// <summary>How big its body is.</summary>
    public Vector3 MeshSize;

    /// <summary>Its body, and what it holds, are there.</summary>
    public bool Load3DResOK, LoadReal3DWeaponOk;

    // What moves the body: one of them.
    public Animator? AnimatorComponent;
    public ClipPlayer? AnimComponent;

    // What it wears and holds
    public int EquipmentBody, EquipmentWeapon, EquipmentShouHu, EquipmentWing;
    public WeaponStates WeaponState = WeaponStates.D;
    public List<SceneObject?>? WeaponList;
    public readonly List<ManagedObject> WeaponEffectList = [];
    public List<string>? NotSafeEmptyNamesList, SafeEmptyNamesList;
    public SceneObject? Wings;

    /// <summary>It has one of the places that other players' wings, weapon effects and mounts share.</summary>
    public bool WingVisiblity, WeaponEffVisiblity, mVisibleHorse;

    // What it rides
    public SceneObject? mHorseObject;
    public Animator? mHorseAnimator;
    public bool OnHorse;

    /// <summary>The movements of a rider.</summary>
    public string roleRideRunActionName = "", roleRideStandActionName = "";

    // What it is turned into
    public TransformationState CurrentTraState;
    public int IsGoodsBianShen;

    /// <summary>A villager at work.</summary>
    public bool IsGatherStateModel;

    /// <summary>What it was doing when it came into sight; shown as soon as its body is there.</summary>
    public GActions currAction;

    /// <summary>The root of its model, null while it has none.</summary>
    public SceneObject? The3DGameObject { get; private set; }

    public Transform? CurrTrans => The3DGameObject.OrNull()?.Transform;

    public Transform? Parent
    {
        get => CurrTrans?.Parent;
        set
        {
            if (CurrTrans is { } own && value.Exists()) EngineUtils.AddChild(value.Host, own.Host, takeOldTransform: true);
        }
    }

    public bool CurrentObjectState => The3DGameObject.OrNull()?.ActiveSelf == true;

    /// <summary>Gives it another root.</summary>
    public void SetThe3DGameObjectValue(SceneObject? root) => The3DGameObject = root;

    /// <summary>What a role is turned into.</summary>
    public enum TransformationState
    {
        None = 0,

        /// <summary>A giant.</summary>
        TaiTanTra = 1,

        /// <summary>The bearer of a divine weapon.</summary>
        ShenQiTra = 2,

        /// <summary>By a thing from the bag.</summary>
        DaoJuTra = 3,

        /// <summary>By a mount.</summary>
        ZuoQiTra = 4,
    }
}
