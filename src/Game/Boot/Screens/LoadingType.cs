namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Why a map is loaded.</summary>
public enum LoadingType
{
    None = 0,
    EnterGame = 1,
    ChangMap = 2,
}
