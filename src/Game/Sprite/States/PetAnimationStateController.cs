namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Plays what a pet does on its body.</summary>
[Pending]
public sealed class PetAnimationStateController(GSprite sprite)
{
    public GSprite Sprite { get; } = sprite;

    public SpriteAnimState LastAnimState { get; set; } = SpriteAnimState.None;

    public void SetState(SpriteAnimState state)
    {
    }

    public void Update()
    {
    }
}
