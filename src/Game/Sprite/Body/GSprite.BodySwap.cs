using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How one body takes the place of another: roles dress anew, beasts change their form, villagers begin to work.</remarks>
public partial class GSprite
{
    /// <summary>Seconds after which it asks again for a body that could not be had.</summary>
    private const float Later = 10;

    /// <summary>Puts a body on, or with none takes off the one that it has.</summary>
    /// <param name="isRole">It moves like a role, not like a beast or a villager.</param>
    /// <param name="size">None: as it hangs there.</param>
    /// <param name="asMade">It keeps the place and the turn that it was made with.</param>
    private void Exchange(SceneObject? body, bool isRole, Vector3? size = null, bool asMade = false)
    {
        body?.SetActive(true); // sleepers come out of sight, so that nobody sees them stand
        // What it does goes on in the new body; the old one must not tell of an end.
        var before = AnimationMgr.OrNull();
        MoveWith(body, isRole);
        AnimationMgr?.GoOn(before);
        before?.Forget();
        TakeOffOutfit();
        // The old body takes along what hangs on it.
        if (BodyObject != body) GiveBack(ref BodyObject);
        (BodyObject, mManagedBody) = (body, body?.GetComponent<ManagedObject>());
        hitPoint = EngineUtils.FindChildInHierarchy(body?.Transform, HitPoint)?.Host;
        if (body == null)
            return;
        if (mManagedBody != null) mManagedBody.IsClearColor = true;
        Hang(body, The3DGameObject!, asMade);
        if (size is { } wanted) body.Transform.LocalScale = wanted;
        MeshSize = EngineUtils.GetMeshSize(body.Transform);
        SetParentAgain(CurrTrans!);
        StatusEffects.Dress();
    }

    /// <summary>Who moves the body depends on what it is.</summary>
    private void MoveWith(SceneObject? body, bool isRole)
    {
        AnimatorComponent = body?.GetComponentInChildren<Animator>();
        AnimationMgr = null;
        ChangeBodyAnimationController = null;
        AnimComponent = null;
        if (body == null || !isRole)
            return;
        if (CurrentTraState == TransformationState.TaiTanTra)
        {
            (ChangeBodyAnimationController, AnimComponent) = (new ChangeBodyAnimationStateController(this), body.GetComponentInChildren<ClipPlayer>());
            return;
        }
        AnimationMgr = body.GetOrAddComponent<AnimationManager>();
        if (body.GetComponent<ManagedObject>() is { } pooled) pooled.AnimaManager = AnimationMgr;
        RefreshAnimationMgr();
    }

    /// <summary>A body did not come: it stays as it is, and tries later.</summary>
    private void AskLater(Action ask) => UIHelper.DelayInvoke(Later, (_, _) =>
    {
        if (!mDestroyed) ask();
    });
}
