namespace Dawnmere.Game;

/// <summary>Rules that panels and the world share.</summary>
[Pending]
public static partial class UIGlobal
{
    /// <summary>Ends the countdown to riding.</summary>
    public static void StopHorseTimeTic()
    {
    }
}
