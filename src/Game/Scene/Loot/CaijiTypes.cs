namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What the gather button does.</summary>
public enum CaijiTypes
{
    None = -1,
    ByLife = 0,
    ByTime = 1,

    /// <summary>Digs up a treasure.</summary>
    XunBao = 2,

    /// <summary>Takes a drink at a banquet.</summary>
    YanHuiJiuZuo = 3,

    /// <summary>Mines ore.</summary>
    YeWaiCaiKuang = 4,
}
