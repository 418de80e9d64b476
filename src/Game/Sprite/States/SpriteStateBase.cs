namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>One thing that the body of a monster or pet does, from its first picture to its last.</summary>
public abstract class SpriteStateBase(GSprite sprite)
{
    /// <summary>Seconds before its last picture at which a movement counts as done.</summary>
    protected const float EndTolerance = 0.1f;

    protected readonly GSprite mSprite = sprite;

    public virtual SpriteAnimState State => SpriteAnimState.None;

    /// <summary>Only called while there is a body.</summary>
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
