namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Kinds of sprites.</summary>
public enum GSpriteTypes
{
    /// <summary>A place, not a sprite.</summary>
    TargetPos = -2,
    None = -1,

    /// <summary>The player's own character.</summary>
    Leader = 0,

    /// <summary>The character of another player.</summary>
    Other = 1,
    Monster = 2,
    NPC = 3,
    Pet = 4,

    /// <summary>An escorted cart.</summary>
    BiaoChe = 5,

    /// <summary>A banner.</summary>
    JunQi = 6,
    FakeRole = 7,
    BOSS = 8,

    /// <summary>A companion that looks like a character.</summary>
    Hero = 9,
}
