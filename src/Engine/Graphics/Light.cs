using System.Numerics;

namespace Dawnmere.Engine;

public enum LightKind { Directional, Point }

/// <summary>A light. The scene is lit by the one whose object is tagged "MainLight".</summary>
public sealed class Light : Behaviour
{
    public LightKind Kind;
    public Color Color = Color.White;
    public float Intensity = 1;
    public float Range = 10;
    public bool CastsShadows = true;

    /// <summary>Objects on other layers cast no shadow from this light, for example because they draw their own.</summary>
    public int ShadowLayers = Layers.Everything;

    private static readonly List<Light> Active = [];

    /// <summary>The first enabled light on an object tagged "MainLight", or null.</summary>
    public static Light? Main
    {
        get
        {
            foreach (var light in Active)
                if (light.Host.Tag == "MainLight")
                    return light;
            return null;
        }
    }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);
}

/// <summary>Ambient light, sky and fog of the whole scene.</summary>
public static class Atmosphere
{
    // Defaults for scenes without settings of their own: a mild day.
    internal static readonly Color DayAmbient = new(0.45f, 0.48f, 0.55f), DayGround = new(0.3f, 0.28f, 0.27f);
    internal static readonly Color DaySky = new(0.36f, 0.58f, 0.86f), DayFog = new(0.83f, 0.86f, 0.83f);
    internal const float DayFogStart = 30, DayFogEnd = 120;

    static Atmosphere() => Reset();

    /// <summary>Ambient light from above.</summary>
    public static Color Ambient { get; set; }

    /// <summary>Ambient light reflected by the ground.</summary>
    public static Color GroundAmbient { get; set; }

    /// <summary>Colour of the sky at its top. It fades to the colour of the fog at the horizon.</summary>
    public static Color Sky { get; set; }

    /// <summary>How much of the main light is missing in its shadows, from 0 (no shadows) to 1.</summary>
    public static float ShadowStrength { get; set; }

    /// <summary>Cloud shadows: how much of the main light is missing in them, their size in metres, and their speed in m/s.</summary>
    public static Vector3 Clouds { get; set; }

    public static bool Fog { get; set; }

    public static Color FogColor { get; set; }

    public static float FogStart { get; set; }

    public static float FogEnd { get; set; }

    /// <summary>Above 0, the fog begins at the camera and gets thicker with this value. <see cref="FogStart"/> and <see cref="FogEnd"/> are
    /// ignored then.</summary>
    public static float FogDensity { get; set; }

    /// <summary>Draws the sky instead of the default shader. Null for the default.</summary>
    public static Material? SkyMaterial { get; set; }

    public static void Reset()
    {
        Ambient = DayAmbient;
        GroundAmbient = DayGround;
        Sky = DaySky;
        ShadowStrength = 0.75f;
        Fog = false;
        FogColor = DayFog;
        FogStart = DayFogStart;
        FogEnd = DayFogEnd;
        FogDensity = 0;
        SkyMaterial = null;
        Clouds = default;
    }
}
