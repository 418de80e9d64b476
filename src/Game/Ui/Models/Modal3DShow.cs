using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a model between the widgets of a panel. The player turns it by dragging; it needs a collider for that.
/// What is shown belongs to it and goes with the next.</summary>
public partial class Modal3DShow : Behaviour, IPointerTarget
{
    /// <summary>Degrees for each pixel of a drag.</summary>
    private const float TurnSpeed = 1;

    private const string IdleClip = "Stand";

    private readonly List<SceneObject> _childObjectList = [];
    private SceneObject? _target;

    /// <summary>A role: what is golden of it shines as gold does in panels.</summary>
    public bool is2DRoleModal;

    /// <summary>When it is shown again its effects begin anew, and the model stands as it stood.</summary>
    public bool ResetFxPlayController, ResetAnimator = true;

    [NotSerialized] public string PlayingAnimator = "";

    /// <summary>It was hidden before, and its effects with it.</summary>
    [NotSerialized] public bool isDisableFxPlayController;

    /// <summary>Which monster is shown; whoever loads it sets it.</summary>
    [NotSerialized] public int MonsterID;

    /// <summary>What was asked for last and has not come yet. Answers to earlier wishes come too late.</summary>
    [NotSerialized] public object? PendingRequest;

    /// <summary>Hears of each new model before anything hangs on it.</summary>
    [NotSerialized] public Action<SceneObject>? ModelChanged;

    [NotSerialized] public DPSelectedItemEventHandler? ClickCallBack;

    /// <summary>The model has its weapons.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? LoadCompleteCallBack;

    public bool IsCanDrag { get; set; } = true;

    /// <summary>The model. Another one takes its place and fades in.</summary>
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

    public bool Show { set => EngineUtils.SetActive(Target, value); }

    bool IPointerTarget.TakesDrag => IsCanDrag;

    public bool IsTarget(int id) => Target != null && id == MonsterID;

    /// <summary>Shows a model, placed as it is or at the middle.</summary>
    public void Add(SceneObject model, bool keepTransform)
    {
        Clear();
        // A body that was used before still lies as it fell. What it holds is measured where it stands with it.
        foreach (var animator in model.GetComponentsInChildren<Animator>(includeInactive: true)) animator.Evaluate(0);
        EngineUtils.AddChild(Host, model, keepTransform);
        Target = model;
    }

    /// <summary>The model sits on another one now. That is shown in its place, with all that was there.</summary>
    public void ReplaceByCarrier(SceneObject carrier)
    {
        EndFading();
        RestoreMaterials();
        _target = null;
        Target = carrier;
        _childObjectList.RemoveAll(static child => !child.Exists());
        _childObjectList.ForEach(CopyMaterials);
    }

    /// <summary>Takes in something that hangs on the model, such as a weapon.</summary>
    public void AddChild(SceneObject? child)
    {
        if (!child.Exists())
            return;
        _childObjectList.Add(child);
        CopyMaterials(child);
        // What somebody holds may be longer than himself.
        if (_target.Exists() && child.Transform.IsBelow(_target.Transform)) ModelChanged?.Invoke(_target);
    }

    /// <summary>The same for the display above an object; false when there is none.</summary>
    public static bool AddChildToList(SceneObject parent, SceneObject? child, Modal3DShow? show = null)
    {
        show = show.OrNull() ?? UITools.FindInParents<Modal3DShow>(parent);
        if (show == null || !child.Exists())
            return false;
        show.AddChild(child);
        return true;
    }

    /// <summary>Lets go of a part without destroying it.</summary>
    public void RemoveChildFromList(SceneObject child) => _childObjectList.Remove(child);

    /// <summary>The display that still waits for the answer to a wish; null when it is gone or wishes for something else by now.</summary>
    public static Modal3DShow? FindWaitingDisplay(object wish, SceneObject? parent) =>
        parent.OrNull()?.GetComponent<Modal3DShow>() is { } display && display.PendingRequest == wish ? display : null;

    /// <summary>Destroys what is shown, and waits for nothing more.</summary>
    public void Clear()
    {
        PendingRequest = null;
        foreach (var child in _childObjectList)
            Destroy(child);
        _childObjectList.Clear();
        Target = null;
        // Parts may have come without a model.
        RestoreMaterials();
    }

    /// <summary>Forgets what is shown; it stays as it is, in its own materials.</summary>
    public void ClearAllChildren()
    {
        EndFading();
        RestoreMaterials();
        _childObjectList.Clear();
        _target = null;
    }

    public void OnDrag(Vector2 delta)
    {
        if (IsCanDrag && Target is { } model)
            model.Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, -delta.X * TurnSpeed * MathF.PI / 180);
    }

    /// <summary>For whoever plays a movement of the model: it stands again afterwards.</summary>
    public void EndAnimation(object? sender, EventArgs e) =>
        (sender as AnimationManager).OrNull()?.ChangeAnimation(IdleClip, ClipWrapMode.Loop, false, null, 0);

    public void OnClick()
    {
        var at = UIPointer.lastTouchPosition;
        ClickCallBack?.Invoke(this, new DPSelectedItemEventArgs
        { ID = (int)(at.X / Global.Data.ScreenScaleX), IDType = (int)(at.Y / Global.Data.ScreenScaleY) });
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
