namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What a sprite of the type <see cref="GSpriteTypes.FakeRole"/> is.</summary>
public enum FakeRoleTypes
{
    /// <summary>A statue.</summary>
    DiaoXiang = 0,

    /// <summary>The stall of a player who is away.</summary>
    LiXiaBaiTan = 1,

    /// <summary>A player who is away, but whose character keeps fighting.</summary>
    LiXianGuaJi = 2,
    DiaoXiang2 = 3,
    MuBei = 4,
    DeadBody = 5,
    BaoKuang = 6,
}
