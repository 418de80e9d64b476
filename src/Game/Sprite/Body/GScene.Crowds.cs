namespace ZaVidaRideva.GameEngine.Scene;

// Splendour costs time: only so many other players show theirs at once. Each sprite that has a place knows it, and gives it back.
public partial class GScene
{
    public static int VisibleOtherWings { get; internal set; }
    public static int VisibleOtherWeaponEff { get; internal set; }
    public static int VisibleHorseCount { get; internal set; }
}
