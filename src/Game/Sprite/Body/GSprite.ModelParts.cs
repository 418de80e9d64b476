using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Parts of the sprite's model. The loaders fill them in.</remarks>
public partial class GSprite
{
    /// <summary>The root object from the pool.</summary>
    public RoleRoot? mRoleRoot;

    public SceneObject? BodyObject;
    public ManagedObject? mManagedBody;

    /// <summary>The part of the body that marks where hits are shown.</summary>
    public SceneObject? hitPoint;

    public SceneObject? BodyTitle;
    public ManagedObject? mFakeShadow;

    /// <summary>Size of the body, in m.</summary>
    public Vector3 MeshSize;

    /// <summary>Whether the body is loaded, and whether the weapons are.</summary>
    public bool Load3DResOK, LoadReal3DWeaponOk;

    // Animators of the body. Only one of them is used.
    public Animator? AnimatorComponent;
    public ClipPlayer? AnimComponent;

    // Equipment
    public int EquipmentBody, EquipmentWeapon, EquipmentShouHu, EquipmentWing;
    public WeaponStates WeaponState = WeaponStates.D;
    public List<SceneObject?>? WeaponList;
    public readonly List<ManagedObject> WeaponEffectList = [];
    public List<string>? NotSafeEmptyNamesList, SafeEmptyNamesList;
    public SceneObject? Wings;

    /// <summary>Whether the sprite's wings, weapon effects and mount are counted among those of other players.</summary>
    public bool WingVisiblity, WeaponEffVisiblity, mVisibleHorse;

    // Mount
    public SceneObject? mHorseObject;
    public Animator? mHorseAnimator;
    public bool OnHorse;

    /// <summary>Clips of the rider.</summary>
    public string roleRideRunActionName = "", roleRideStandActionName = "";

    // Transformation
    public TransformationState CurrentTraState;
    public int IsGoodsBianShen;

    /// <summary>Whether an NPC shows the model that it has after a quest.</summary>
    public bool IsGatherStateModel;

    /// <summary>What the sprite was doing when it came into sight. It is shown as soon as the body is loaded.</summary>
    public GActions currAction;

    /// <summary>The root of the model; null without one.</summary>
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

    public void SetThe3DGameObjectValue(SceneObject? root) => The3DGameObject = root;

    /// <summary>Forms into which a character can be transformed.</summary>
    public enum TransformationState
    {
        None = 0,

        /// <summary>A giant.</summary>
        TaiTanTra = 1,

        /// <summary>The bearer of a divine weapon.</summary>
        ShenQiTra = 2,

        /// <summary>Transformed by an item.</summary>
        DaoJuTra = 3,

        /// <summary>Transformed by a mount.</summary>
        ZuoQiTra = 4,
    }
}
