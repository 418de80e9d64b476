namespace Dawnmere.Game;

/// <summary>On a body of water: makes the view blue for characters that dive. Restores the map's atmosphere afterwards.</summary>
public sealed class UnderWaterEffect : Behaviour
{
    private const string DiverTag = "WaterColler";
    private const float WaterFogDensity = 0.04f;

    private static readonly Color Blue = new(0, 0.4f, 0.7f, 0.6f);

    // Atmosphere of the map outside the water.
    [NotSerialized] public bool defaultFog;
    [NotSerialized] public Color defaultFogColor;
    [NotSerialized] public float defaultFogDensity;
    [NotSerialized] public Material? defaultSkybox;

    /// <summary>Replaces the sky.</summary>
    public Material? noSkybox;

    private bool _isUnderWater;

    protected override void OnCreated() =>
        (defaultFog, defaultFogColor, defaultFogDensity, defaultSkybox) = (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity,
            Atmosphere.SkyMaterial);

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Host.Tag != DiverTag)
            return;
        _isUnderWater = true;
        SetAtmosphere(true, Blue, WaterFogDensity, noSkybox);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Host.Tag == DiverTag)
            RestoreAtmosphere();
    }

    /// <summary>Restores the atmosphere, because the player can leave the map while diving.</summary>
    protected override void OnDisabled() => RestoreAtmosphere();

    private void RestoreAtmosphere()
    {
        if (_isUnderWater)
            SetAtmosphere(defaultFog, defaultFogColor, defaultFogDensity, defaultSkybox);
        _isUnderWater = false;
    }

    private static void SetAtmosphere(bool fog, Color color, float density, Material? sky) =>
        (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogDensity, Atmosphere.SkyMaterial) = (fog, color, density, sky);
}
