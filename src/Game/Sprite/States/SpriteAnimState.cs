namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animation states of monsters and pets.</summary>
public enum SpriteAnimState
{
    WakeUp = 0,
    Sleep = 1,
    Birth = 2,
    Stand = 3,
    Walk = 4,
    Attack = 5,
    Injured = 6,
    Death = 7,
    StandUp = 8,
    SitDown = 9,

    /// <summary>A pet plays.</summary>
    Relax = 10,
    None = 11,
}
