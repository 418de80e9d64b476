namespace Dawnmere.Game;

/// <summary>Switches of the whole game.</summary>
public static partial class GlobalConst
{
    /// <summary>Whether the app store has a page for the player's account.</summary>
    public static bool IsShowUserCenter;

    /// <summary>Pauses auto-travel. Scripts can set it while the character changes to another line of the server.</summary>
    public static bool WaitChangeLine;
}
