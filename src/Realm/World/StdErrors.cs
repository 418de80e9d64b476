namespace Dawnmere.Realms.World;

/// <summary>Error codes for which clients have a text.</summary>
internal static class StdErrors
{
    public const int ItemMissing = -6, NotFound = -8, NotEnoughCoins = -9, OnCooldown = -12, Denied = -13, LevelTooLow = -19,
        BagFull = -100, TooFar = -301, WrongOccupation = -410;
}
