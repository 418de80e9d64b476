namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Settings for each quality level, from high to low. "quality_config.xml" may override them. Where a list is missing or too short
/// there, the defaults are used.</summary>
public sealed class KyRenderSettings
{
    public int[] ShaderLODOnLoading = [300, 300, 200, 200];
    public bool[] ParticleEnabledOnLoading = [true, true, false, false];

    /// <summary>See <see cref="Rendering.ShaderDetail"/>.</summary>
    public int[] ShaderLOD = [300, 200, 200, 150];

    /// <summary>Number of other players and pets that are visible. For wings and mounts it is half of that.</summary>
    public int[] MaxVisiblePlayer = [1000, 30, 10, 0];
    public int[] MaxVisibleSkillEffect = [1000, 10, 5, 0];

    // Only for scripts. The game derives its own limits from the two lists above.
    public int[] MaxVisibleNvShen = [1000, 30, 10, 0], MaxVisibleWings = [1000, 30, 10, 0], MaxVisibleWeaponEffect = [1000, 30, 10, 0];
    public int[] MaxVisibleMonster = [50, 30, 20, 0];
    public string SetResolution = "";

    /// <summary>Maximum height of the scene image in pixels.</summary>
    public int[] MaxScreenHeight = [1080, 1080, 960, 720];
    public float[] ScreenScale = [1, 1, 1, 0.7f];
    public bool[] ShadowEnable = [true, true, true, false];

    /// <summary>Whether skills of other players have particles.</summary>
    public bool[] ParticleEnable = [true, true, false, false];
    public bool[] PostEffectEnable = [true, true, false, false];
    public bool[] WaterDistortEnable = [true, false, false, false];
    public bool[] CameraBloomEnable = [true, false, false, false];

    /// <summary>Indexed by device level: whether to load full visual effects, or simplified ones.</summary>
    public bool[] UseHighQualityRes = [true, false, false, false];

    public bool LoadFrom(XElement root)
    {
        Read("ShaderOnLoad", ref ShaderLODOnLoading);
        Switch("ParticleOnLoad", ref ParticleEnabledOnLoading);
        Switch("Shadow", ref ShadowEnable);
        Read("ShaderLOD", ref ShaderLOD);
        Read("VisiblePlayer", ref MaxVisiblePlayer);
        Read("MaxSkillCount", ref MaxVisibleSkillEffect);
        Read("MaxRes", ref MaxScreenHeight);
        Read("VisibleMonster", ref MaxVisibleMonster);
        SetResolution = root.GetAttributeStr("SetResolution");
        ScreenScale = Override(ScreenScale, [.. ReadNumbers(root, "ScreenScale").Select(static percent => percent * 0.01f)]);
        Switch("Particle", ref ParticleEnable);
        Switch("PostEffect", ref PostEffectEnable);
        Switch("WaterDistort", ref WaterDistortEnable);
        Switch("CameraBloom", ref CameraBloomEnable);
        Switch("ResQuality", ref UseHighQualityRes);
        return true;

        void Read(string name, ref int[] levels) => levels = Override(levels, ReadNumbers(root, name));

        void Switch(string name, ref bool[] levels)
        {
            GetAttributeBoolArray(root, name, out var values);
            levels = Override(levels, values);
        }
    }

    /// <summary>Reads a list of numbers as switches. Numbers above 0 are true.</summary>
    public static void GetAttributeBoolArray(XElement element, string name, out bool[] values) =>
        values = Array.ConvertAll(ReadNumbers(element, name), static value => value > 0);

    private static int[] ReadNumbers(XElement element, string name) => element.GetAttributeIntArray(name, ',') ?? [];

    private static T[] Override<T>(T[] levels, T[] read) => [.. levels.Select((old, level) => level < read.Length ? read[level] : old)];
}
