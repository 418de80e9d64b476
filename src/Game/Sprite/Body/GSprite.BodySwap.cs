using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Replaces the body of a sprite, for example when its equipment or its shape changes.</remarks>
public partial class GSprite
{
    /// <summary>In seconds: delay before a body that could not be loaded is requested again.</summary>
    private const float RetryDelay = 10;

    /// <summary>Replaces the body, or removes it if there is no new one.</summary>
    /// <param name="isRole">Whether the body has the animations of a character.</param>
    /// <param name="size">Null keeps the scale.</param>
    /// <param name="keepsTransform">Whether the body keeps its own position and rotation.</param>
    private void ReplaceBody(SceneObject? body, bool isRole, Vector3? size = null, bool keepsTransform = false)
    {
        // Bodies of sleeping monsters are loaded inactive, so that they are never shown standing.
        body?.SetActive(true);
        // The new body continues the current animation. The old one must not report an end.
        var before = AnimationMgr.OrNull();
        ChooseAnimator(body, isRole);
        AnimationMgr?.ContinueFrom(before);
        before?.Detach();
        RemoveOutfit();
        // Everything that is attached to the old body is released with it.
        if (BodyObject != body) ReturnToPool(ref BodyObject);
        BodyObject = body;
        mManagedBody = body?.GetComponent<ManagedObject>();
        hitPoint = EngineUtils.FindChildInHierarchy(body?.Transform, HitPoint)?.Host;
        if (body == null)
            return;
        if (mManagedBody != null) mManagedBody.IsClearColor = true;
        AttachPart(body, The3DGameObject!, keepsTransform);
        if (size is { } wanted) body.Transform.LocalScale = wanted;
        MeshSize = EngineUtils.GetMeshSize(body.Transform);
        SetParentAgain(CurrTrans!);
        StatusEffects.ShowAll();
    }

    /// <summary>Chooses what animates the body.</summary>
    private void ChooseAnimator(SceneObject? body, bool isRole)
    {
        AnimatorComponent = body?.GetComponentInChildren<Animator>();
        AnimationMgr = null;
        ChangeBodyAnimationController = null;
        AnimComponent = null;
        if (body == null || !isRole)
            return;
        if (CurrentTraState == TransformationState.TaiTanTra)
        {
            ChangeBodyAnimationController = new ChangeBodyAnimationStateController(this);
            AnimComponent = body.GetComponentInChildren<ClipPlayer>();
            return;
        }
        AnimationMgr = body.GetOrAddComponent<AnimationManager>();
        if (body.GetComponent<ManagedObject>() is { } pooled) pooled.AnimaManager = AnimationMgr;
        RefreshAnimationMgr();
    }

    /// <summary>Requests a body again after a while, because it could not be loaded.</summary>
    private void RetryLater(Action ask) => UIHelper.DelayInvoke(RetryDelay, (_, _) =>
    {
        if (!mDestroyed) ask();
    });
}
