namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Controllers of the sprite's animations. Its kind of body decides which one is used.</remarks>
public partial class GSprite
{
    /// <summary>For characters.</summary>
    public AnimationManager? AnimationMgr { get; set; }

    public RoleWingAnimationController? WingAnimController;

    /// <summary>For monsters, except bombs.</summary>
    public AnimationStateController? AnimationController;

    public ChangeBodyAnimationStateController? ChangeBodyAnimationController;
    public NpcStateController? NpcStateMgr;
    public PetAnimationStateController? PetAimStateController;

    /// <summary>Connects the animations of the body with this sprite.</summary>
    public void RefreshAnimationMgr()
    {
        if (AnimationMgr.OrNull() is not { } manager)
            return;
        manager.Init();
        manager.PrepareAnimation = PrepareAnimation;
        manager.PlayingAnimation = PlayingAnimation;
        manager.EndAnimation = EndAnimation;
        manager.gSprite = this;
    }
}
