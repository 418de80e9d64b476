namespace Dawnmere.Game;

/// <summary>Plays the animations of one role's model.</summary>
[Pending]
public sealed class AnimationManager : ManualUpdateBehaviour
{
    public void ChangeAnimation(string animationName, ClipWrap wrapMode, bool onceLoop, GSprite? gSprite, float animTime)
    {
    }
}
