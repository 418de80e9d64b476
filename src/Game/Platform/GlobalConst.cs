namespace Dawnmere.Game;

/// <summary>Switches of the whole game.</summary>
public static partial class GlobalConst
{
    /// <summary>Whether the shop has a page about the player's account.</summary>
    public static bool IsShowUserCenter;

    /// <summary>The player is on his way to another line of the realm: nobody walks on until he is there.</summary>
    public static bool WaitChangeLine;
}
