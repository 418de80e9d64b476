namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What stands in for a role that is not there.</summary>
public enum FakeRoleTypes
{
    /// <summary>A statue.</summary>
    DiaoXiang = 0,

    /// <summary>The stall of a player who is away.</summary>
    LiXiaBaiTan = 1,

    /// <summary>A player who is away and fights on.</summary>
    LiXianGuaJi = 2,
    DiaoXiang2 = 3,
    MuBei = 4,
    DeadBody = 5,
    BaoKuang = 6,
}
