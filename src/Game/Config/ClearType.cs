namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>When a loaded table is dropped, so that its next use loads it again.</summary>
public enum ClearType
{
    ClearOnChangeScene = 1,
    ClearOnLondConfig = 2,
}
