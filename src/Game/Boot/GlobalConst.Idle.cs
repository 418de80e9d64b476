namespace Dawnmere.Game;

// What follows when the player leaves the game alone.
public static partial class GlobalConst
{
    /// <summary>The view that saves power is shown; it sets this itself.</summary>
    public static bool isLowPower;

    public static bool CanOpenMingXiang;

    /// <summary>The scripts have put the awards of meditation away.</summary>
    public static bool IsHideing;
}
