namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>When a table is dropped and read anew.</summary>
public enum ClearType
{
    ClearOnChangeScene = 1,
    ClearOnLondConfig = 2,
}
