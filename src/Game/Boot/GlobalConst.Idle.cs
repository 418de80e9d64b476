namespace Dawnmere.Game;

// State while the player is away.
public static partial class GlobalConst
{
    /// <summary>Whether the power-saving screen is open. It sets this itself.</summary>
    public static bool isLowPower;

    public static bool CanOpenMingXiang;

    /// <summary>Set by the scripts while they show no display for meditation. The program then opens the panel with the rewards.</summary>
    public static bool IsHideing;
}
