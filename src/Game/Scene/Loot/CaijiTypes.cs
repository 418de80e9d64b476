namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What the gather button gathers.</summary>
public enum CaijiTypes
{
    None = -1,
    ByLife = 0,
    ByTime = 1,

    /// <summary>The treasure of a map.</summary>
    XunBao = 2,

    /// <summary>The drinks of a banquet.</summary>
    YanHuiJiuZuo = 3,

    /// <summary>Ore in the wild.</summary>
    YeWaiCaiKuang = 4,
}
