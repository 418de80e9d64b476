namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>How much of the picture the machine can afford.</summary>
[Pending]
public static class QdQualityManager
{
    public static bool ParticleEnabled => true;

    /// <summary>The machine has little memory.</summary>
    public static bool LowMem => false;

    public static bool PostEffectEnabled => true;

    /// <summary>Most skill effects at once.</summary>
    public static int MaxSkillEffectCount => 20;

    /// <summary>Most other players shown at once.</summary>
    public static int MaxVisibleSprite => 100;
}
