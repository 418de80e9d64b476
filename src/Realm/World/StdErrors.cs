namespace Dawnmere.Realms.World;

/// <summary>Why something is refused; clients know the sentences.</summary>
internal static class StdErrors
{
    public const int Missing = -6, NotFound = -8, Coins = -9, Resting = -12, Denied = -13, Level = -19, BagFull = -100, TooFar = -301, Occupation = -410;
}
