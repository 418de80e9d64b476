/*
 * Replaces the global fog and the main light with the values of a cutscene in OnStarted, after
 * saving the previous ones, and writes those back in OnDestroyed. The static _current tells other
 * code through IsLit that a cutscene is in control.
 */
namespace Dawnmere.Game;

/// <summary>Light and fog settings of a cutscene. They apply while this object exists.</summary>
public sealed class CGLightSettings : Behaviour
{
    public Color lightColor = Color.White;
    public float lightIntensity = 1;
    public bool fog = true;
    public Color fogColor = new(0.5f, 0.5f, 0.5f);
    public float fogStart = 15, fogEnd = 60;

    private static CGLightSettings? _current;

    /// <summary>
    /// Stays null if there was no main light at the start, and then no light is restored.
    /// </summary>
    private (Light Light, Color Color, float Intensity, LightKind Kind)? _light;
    private (bool On, Color Color, float Start, float End) _fog;

    /// <summary>Whether cutscene lighting is active. The lighting of the map then waits.</summary>
    internal static bool IsLit => _current != null;

    protected override void OnStarted()
    {
        _current = this;
        _fog = (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogStart, Atmosphere.FogEnd);
        Atmosphere.Fog = fog;
        Atmosphere.FogColor = fogColor;
        Atmosphere.FogStart = fogStart;
        Atmosphere.FogEnd = fogEnd;
        if (Light.Main is not { } light)
            return;
        _light = (light, light.Color, light.Intensity, light.Kind);
        ApplyLight(light, lightColor, lightIntensity, LightKind.Directional);
    }

    protected override void OnDestroyed()
    {
        // A later instance may have taken over, and must stay the current one.
        if (_current == this)
            _current = null;
        // Still default if OnStarted never ran. Writing it back would then turn the fog off.
        if (_fog != default)
            (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogStart, Atmosphere.FogEnd) = _fog;
        if (_light is var (light, color, intensity, kind) && light.Exists())
            ApplyLight(light, color, intensity, kind);
    }

    private static void ApplyLight(Light light, Color color, float intensity, LightKind kind)
    {
        light.Color = color;
        light.Intensity = intensity;
        light.Kind = kind;
        // Follows the kind, so restoring a point light also switches the shaders back to it.
        Rendering.SetGlobalKeyword("_POINT_LIGHT", kind == LightKind.Point);
    }
}
