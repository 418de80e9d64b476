using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a 3D model between the widgets of a panel. With a collider the player can rotate it by dragging. The display owns its
/// model and destroys it when the next one is shown.</summary>
public partial class Modal3DShow : Behaviour, IPointerTarget
{
    /// <summary>In degrees per pixel.</summary>
    private const float TurnSpeed = 1;

    private const string IdleClip = "Stand";

    private readonly List<SceneObject> _childObjectList = [];
    private SceneObject? _target;

    /// <summary>Whether the model is a character. Its golden materials then get their shader for panels.</summary>
    public bool is2DRoleModal;

    /// <summary>Whether effects restart, and the idle animation continues, when the display is shown again.</summary>
    public bool ResetFxPlayController, ResetAnimator = true;

    [NotSerialized] public string PlayingAnimator = "";

    /// <summary>Whether the display and its effects were hidden before.</summary>
    [NotSerialized] public bool isDisableFxPlayController;

    /// <summary>The monster that is shown. Set by the code that loads it.</summary>
    [NotSerialized] public int MonsterID;

    /// <summary>The latest load request that is not finished. Results of older requests are discarded.</summary>
    [NotSerialized] public object? PendingRequest;

    /// <summary>Raised for each new model, and when something is attached to it that may change its size.</summary>
    [NotSerialized] public Action<SceneObject>? ModelChanged;

    [NotSerialized] public DPSelectedItemEventHandler? ClickCallBack;

    /// <summary>Called when the weapons of a character are loaded, or if it has none.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? LoadCompleteCallBack;

    public bool IsCanDrag { get; set; } = true;

    /// <summary>The model. A new one replaces it and fades in.</summary>
    public SceneObject? Target
    {
        get => _target.OrNull();
        set
        {
            if (value == _target)
                return;
            EndFading();
            RestoreMaterials();
            Destroy(_target);
            _target = value.OrNull();
            if (_target == null)
                return;
            CopyMaterials(_target);
            BeginFading();
            ModelChanged?.Invoke(_target);
        }
    }

    /// <summary>A model in the 3D scene behind the panels that this display controls. Null if the model is in the panel.</summary>
    internal SceneObject? SceneModel { get; set; }

    private SceneObject? ShownModel => Target ?? SceneModel.OrNull();

    public bool Show { set => EngineUtils.SetActive(ShownModel, value); }

    bool IPointerTarget.TakesDrag => IsCanDrag;

    public bool IsTarget(int id) => Target != null && id == MonsterID;

    /// <summary>Shows a model, with its own transform or at the centre.</summary>
    public void Add(SceneObject model, bool keepTransform)
    {
        Clear();
        // A pooled model may still be in the pose in which it died. Callers measure the model in its normal pose.
        foreach (var animator in model.GetComponentsInChildren<Animator>(includeInactive: true)) animator.Evaluate(0);
        EngineUtils.AddChild(Host, model, keepTransform);
        Target = model;
    }

    /// <summary>Shows a carrier, such as a mount, that the current model was placed on. All attached parts are kept.</summary>
    public void ReplaceByCarrier(SceneObject carrier)
    {
        EndFading();
        RestoreMaterials();
        _target = null;
        Target = carrier;
        _childObjectList.RemoveAll(static child => !child.Exists());
        _childObjectList.ForEach(CopyMaterials);
    }

    /// <summary>Adds a part that is attached to the model, such as a weapon.</summary>
    public void AddChild(SceneObject? child)
    {
        if (!child.Exists())
            return;
        _childObjectList.Add(child);
        CopyMaterials(child);
        // A held item may be larger than the model itself.
        if (_target.Exists() && child.Transform.IsBelow(_target.Transform)) ModelChanged?.Invoke(_target);
    }

    /// <summary>Adds a part to the display above an object. Returns false if there is none.</summary>
    public static bool AddChildToList(SceneObject parent, SceneObject? child, Modal3DShow? show = null)
    {
        show = show.OrNull() ?? UITools.FindInParents<Modal3DShow>(parent);
        if (show == null || !child.Exists())
            return false;
        show.AddChild(child);
        return true;
    }

    /// <summary>Releases a part without destroying it.</summary>
    public void RemoveChildFromList(SceneObject child) => _childObjectList.Remove(child);

    /// <summary>Returns the display that still waits for this load request, or null if it is gone or has a newer request.</summary>
    public static Modal3DShow? FindWaitingDisplay(object request, SceneObject? parent) =>
        parent.OrNull()?.GetComponent<Modal3DShow>() is { } display && display.PendingRequest == request ? display : null;

    /// <summary>Destroys the model and its parts, and cancels the pending request.</summary>
    public void Clear()
    {
        PendingRequest = null;
        foreach (var child in _childObjectList)
            Destroy(child);
        _childObjectList.Clear();
        Target = null;
        Destroy(SceneModel);
        SceneModel = null;
        // Parts may have been added without a model.
        RestoreMaterials();
    }

    /// <summary>Releases the model and its parts without destroying them, and restores their materials.</summary>
    public void ClearAllChildren()
    {
        EndFading();
        RestoreMaterials();
        _childObjectList.Clear();
        _target = null;
    }

    public void OnDrag(Vector2 delta)
    {
        if (IsCanDrag && ShownModel is { } model)
            model.Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, -delta.X * TurnSpeed * MathF.PI / 180);
    }

    /// <summary>Returns the model to its idle animation after another one has ended.</summary>
    public void EndAnimation(object? sender, EventArgs e) =>
        (sender as AnimationManager).OrNull()?.ChangeAnimation(IdleClip, ClipWrapMode.Loop, false, null, 0);

    public void OnClick()
    {
        var point = UIPointer.lastTouchPosition;
        ClickCallBack?.Invoke(this, new DPSelectedItemEventArgs
        { ID = (int)(point.X / Global.Data.ScreenScaleX), IDType = (int)(point.Y / Global.Data.ScreenScaleY) });
    }

    protected override void OnEnabled()
    {
        if (ResetFxPlayController && isDisableFxPlayController)
            foreach (var effect in Host.GetComponentsInChildren<FxPlayController>(includeInactive: true))
                effect.Enabled = true;
        if (ResetAnimator && PlayingAnimator.Length > 0)
            Host.GetComponentInChildren<Animator>(includeInactive: true)?.SetBool(PlayingAnimator, true);
    }

    protected override void OnDisabled()
    {
        PlayingAnimator = IdleClip;
        isDisableFxPlayController = true;
        EndFading();
    }

    protected override void OnDestroyed() => ClearAllChildren();
}
