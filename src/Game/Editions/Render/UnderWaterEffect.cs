namespace Dawnmere.Game;

/// <summary>On a body of water: makes the view blue for characters that dive. Restores the map's atmosphere afterwards.</summary>
public sealed class UnderWaterEffect : Behaviour
{
    private const string Diver = "WaterColler";
    private const float Thick = 0.04f;

    private static readonly Color Blue = new(0, 0.4f, 0.7f, 0.6f);

    // Atmosphere of the map outside the water.
    [NotSerialized] public bool defaultFog;
    [NotSerialized] public Color defaultFogColor;
    [NotSerialized] public float defaultFogDensity;
    [NotSerialized] public Material? defaultSkybox;

    /// <summary>Replaces the sky.</summary>
    public Material? noSkybox;

    private bool _isWet;

    protected override void OnCreated() =>
        (defaultFog, defaultFogColor, defaultFogDensity, defaultSkybox) = (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity,
            Atmosphere.SkyMaterial);

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Host.Tag != Diver)
            return;
        _isWet = true;
        Breathe(true, Blue, Thick, noSkybox);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Host.Tag == Diver)
            Surface();
    }

    /// <summary>Restores the atmosphere, because the player can leave the map while diving.</summary>
    protected override void OnDisabled() => Surface();

    private void Surface()
    {
        if (_isWet)
            Breathe(defaultFog, defaultFogColor, defaultFogDensity, defaultSkybox);
        _isWet = false;
    }

    private static void Breathe(bool fog, Color color, float density, Material? sky) =>
        (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity, Atmosphere.SkyMaterial) = (fog, color, density, sky);
}
