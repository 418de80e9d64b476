namespace Dawnmere.Game;

/// <summary>Switches of the whole game.</summary>
public static partial class GlobalConst
{
    /// <summary>Whether the shop has a page about the player's account.</summary>
    public static bool IsShowUserCenter;
}
