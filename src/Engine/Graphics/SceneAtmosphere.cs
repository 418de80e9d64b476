using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Applies the ambient light, sky and fog of a scene when it is loaded.</summary>
public sealed class SceneAtmosphere : Behaviour
{
    public Color Ambient = Atmosphere.DayAmbient;
    public Color GroundAmbient = Atmosphere.DayGround;

    /// <summary>Transparent for scenes without a sky, such as caves, which show the fog instead.</summary>
    public Color Sky = Atmosphere.DaySky;

    public Color FogColor = Atmosphere.DayFog;
    public float FogStart = Atmosphere.DayFogStart;

    /// <summary>Cloud shadows, as in <see cref="Atmosphere.Clouds"/>.</summary>
    public Vector3 Clouds;

    /// <summary>Distance at which fog hides everything. 0 for no fog.</summary>
    public float FogEnd;

    protected internal override void OnEnabled()
    {
        Atmosphere.Ambient = Ambient;
        Atmosphere.GroundAmbient = GroundAmbient;
        Atmosphere.Sky = Sky;
        Atmosphere.Fog = FogEnd > 0;
        Atmosphere.FogColor = FogColor;
        Atmosphere.FogStart = FogStart;
        Atmosphere.Clouds = Clouds;
        if (FogEnd > 0)
            Atmosphere.FogEnd = FogEnd;
    }
}
