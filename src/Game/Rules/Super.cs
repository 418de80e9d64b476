namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Functions that all screens use: hints, overlays and item look-ups.</summary>
public static partial class Super;
