namespace ZaVidaRideva.GameEngine.Scene;

// How many other players show their wings, weapon effects and mounts now. These numbers are limited, because the effects are expensive.
public partial class GScene
{
    public static int VisibleOtherWings { get; internal set; }
    public static int VisibleOtherWeaponEff { get; internal set; }
    public static int VisibleHorseCount { get; internal set; }
}
