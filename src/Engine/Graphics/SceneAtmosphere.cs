namespace Dawnmere.Engine;

/// <summary>Brings a scene's own ambient light, sky and fog with it.</summary>
public sealed class SceneAtmosphere : Behaviour
{
    public Color Ambient = Atmosphere.Ambient;
    public Color GroundAmbient = Atmosphere.GroundAmbient;
    public Color Sky = Atmosphere.Sky;
    public Color FogColor = Atmosphere.FogColor;
    public float FogStart = Atmosphere.FogStart;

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
        if (FogEnd > 0)
            Atmosphere.FogEnd = FogEnd;
    }
}
