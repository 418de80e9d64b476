namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What every screen of the game calls: hints, overlays, look-ups of the player's things.</summary>
public static partial class Super;
