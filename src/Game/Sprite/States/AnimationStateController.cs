namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Plays what a monster does on its body.</summary>
[Pending]
public sealed class AnimationStateController(GSprite sprite)
{
    public GSprite Sprite { get; } = sprite;

    public void SetState(SpriteAnimState state)
    {
    }

    public void Update()
    {
    }

    public void ExitState()
    {
    }
}
