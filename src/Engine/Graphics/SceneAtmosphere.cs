using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Brings a scene's own ambient light, sky and fog with it.</summary>
public sealed class SceneAtmosphere : Behaviour
{
    public Color Ambient = Atmosphere.DayAmbient;
    public Color GroundAmbient = Atmosphere.DayGround;

    /// <summary>Clear where there is none: below the ground one sees fog instead.</summary>
    public Color Sky = Atmosphere.DaySky;

    public Color FogColor = Atmosphere.DayFog;
    public float FogStart = Atmosphere.DayFogStart;

    /// <summary>Their shadows: see <see cref="Atmosphere.Clouds"/>.</summary>
    public Vector3 Clouds;

    /// <summary>Where the fog hides everything; 0 for clear air.</summary>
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
