namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>How much of the picture the machine can afford.</summary>
[Pending]
public static class QdQualityManager
{
    private const int Lowest = 2;

    public static bool ParticleEnabled { get; set; } = true;

    /// <summary>What the player has chosen: 0 high, 1 middle, 2 low.</summary>
    public static int QualitySetting
    {
        get;
        set
        {
            field = value;
            // Weak machines draw nearly twice as fast without.
            Rendering.SmoothEdges = value < Lowest;
        }
    }

    /// <summary>What suits the machine, in the same numbers.</summary>
    public static int DeviceLevel => 0;

    /// <summary>The machine has little memory.</summary>
    public static bool LowMem => false;

    public static bool PostEffectEnabled => true;
}
