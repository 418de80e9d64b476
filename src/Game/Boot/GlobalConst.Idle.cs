namespace Dawnmere.Game;

// State while the player is away.
public static partial class GlobalConst
{
    /// <summary>Whether the power-saving screen is open. It sets this itself.</summary>
    public static bool isLowPower;

    public static bool CanOpenMingXiang;

    /// <summary>Whether the scripts have closed the rewards for meditation.</summary>
    public static bool IsHideing;
}
