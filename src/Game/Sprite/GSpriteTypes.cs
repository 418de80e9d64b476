namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What kind of being stands on the map.</summary>
public enum GSpriteTypes
{
    /// <summary>A place, not a being.</summary>
    TargetPos = -2,
    None = -1,

    /// <summary>The player's own role.</summary>
    Leader = 0,

    /// <summary>Another player's role.</summary>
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

    /// <summary>A companion that looks like a role.</summary>
    Hero = 9,
}
