namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static bool IsAllowCache => FPSCounter.CountMemory > 900 && FPSCounter.ResidualMemory > OnLoadMoney;
}
