namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What a role that is turned into a giant is doing.</summary>
public enum ChangeBodySpriteAnimState
{
    Birth = 0,
    Stand = 1,
    Walk = 2,
    Run = 3,
    Attack = 4,
    Injured = 5,
    Death = 6,
    None = 7,
}

/// <summary>Plays what a role that is turned into a giant does.</summary>
[Pending]
public sealed class ChangeBodyAnimationStateController(GSprite sprite)
{
    public GSprite Sprite { get; } = sprite;

    public void SetState(ChangeBodySpriteAnimState state)
    {
    }

    public void Update()
    {
    }

    public void OnDestory()
    {
    }
}
