namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>One animation state of a monster or pet.</summary>
public abstract class SpriteStateBase(GSprite sprite)
{
    /// <summary>In seconds: an animation counts as finished this long before its last frame.</summary>
    protected const float EndTolerance = 0.1f;

    protected readonly GSprite mSprite = sprite;

    public virtual SpriteAnimState State => SpriteAnimState.None;

    /// <summary>Only used while the body exists.</summary>
    protected Animator Body => mSprite.AnimatorComponent!;

    public virtual void EnterState()
    {
    }

    public virtual void Update()
    {
    }

    public virtual void ExitState()
    {
    }
}
