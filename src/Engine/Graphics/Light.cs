using System.Numerics;

namespace Dawnmere.Engine;

public enum LightKind { Directional, Point }

/// <summary>The scene's light; the object tagged "MainLight" counts.</summary>
public sealed class Light : Behaviour
{
    public LightKind Kind;
    public Color Color = Color.White;
    public float Intensity = 1;
    public float Range = 10;
    public bool CastsShadows = true;

    /// <summary>What stands on other layers throws none, or has a shadow of its own making.</summary>
    public int ShadowLayers = Layers.Everything;

    private static readonly List<Light> Active = [];

    /// <summary>The first one on an object tagged "MainLight".</summary>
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

/// <summary>What lies over the whole scene: ambient light and fog.</summary>
public static class Atmosphere
{
    // A mild day, as it is until a scene says otherwise.
    internal static readonly Color DayAmbient = new(0.45f, 0.48f, 0.55f), DayGround = new(0.3f, 0.28f, 0.27f);
    internal static readonly Color DaySky = new(0.36f, 0.58f, 0.86f), DayFog = new(0.83f, 0.86f, 0.83f);
    internal const float DayFogStart = 30, DayFogEnd = 120;

    static Atmosphere() => Reset();

    /// <summary>What comes from above.</summary>
    public static Color Ambient { get; set; }

    /// <summary>What the ground throws back from below.</summary>
    public static Color GroundAmbient { get; set; }

    /// <summary>The top of the sky; toward the horizon it turns into the fog's colour.</summary>
    public static Color Sky { get; set; }

    /// <summary>How much of the main light is missing in its shadows; 0 throws none.</summary>
    public static float ShadowStrength { get; set; }

    /// <summary>Shadows that drift over the land: how much of the main light is missing in them, how many metres they are wide, and
    /// how many they move in a second.</summary>
    public static Vector3 Clouds { get; set; }

    public static bool Fog { get; set; }

    public static Color FogColor { get; set; }

    public static float FogStart { get; set; }

    public static float FogEnd { get; set; }

    /// <summary>Above 0 the fog begins at the eye and is the thicker the higher it is, whatever start and end say.</summary>
    public static float FogDensity { get; set; }

    /// <summary>Drawn in place of the sky with its clouds.</summary>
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
