namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Who moves its body: one of these, by the kind of body. Whoever loads the body chooses.</remarks>
public partial class GSprite
{
    /// <summary>Moves roles.</summary>
    public AnimationManager? AnimationMgr { get; set; }

    public RoleWingAnimationController? WingAnimController;

    /// <summary>Moves monsters, from their start on.</summary>
    public AnimationStateController? AnimationController;

    public ChangeBodyAnimationStateController? ChangeBodyAnimationController;
    public NpcStateController? NpcStateMgr;
    public PetAnimationStateController? PetAimStateController;

    /// <summary>Lets the body tell this being how its movements go.</summary>
    public void RefreshAnimationMgr()
    {
        if (AnimationMgr.OrNull() is not { } manager)
            return;
        manager.Init();
        (manager.PrepareAnimation, manager.PlayingAnimation, manager.EndAnimation) = (PrepareAnimation, PlayingAnimation, EndAnimation);
        manager.gSprite = this;
    }
}
