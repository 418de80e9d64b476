namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Which players a character may attack.</summary>
public enum GPKModes
{
    Normal = 0,
    Whole = 1,
    Faction = 2,
    Team = 3,
    Kind = 4,
    TongFu_SameServer = 5,
}
