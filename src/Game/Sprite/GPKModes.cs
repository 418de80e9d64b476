namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Whom a role may attack.</summary>
public enum GPKModes
{
    Normal = 0,
    Whole = 1,
    Faction = 2,
    Team = 3,
    Kind = 4,
    TongFu_SameServer = 5,
}
