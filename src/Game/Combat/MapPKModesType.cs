namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Which fights between players a map allows.</summary>
public enum MapPKModesType
{
    Normal = 0,
    Liberty = 1,
    NoPK = 2,
    Faction = 3,
    Team = 4,
    Whole = 5,
    Battle = 6,
}
