namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What each level of quality carries, from the highest down. "quality_config.xml" may say it otherwise; a list that is
/// too short, or missing there, keeps what is written here.</summary>
public sealed class KyRenderSettings
{
    public int[] ShaderLODOnLoading = [300, 300, 200, 200];
    public bool[] ParticleEnabledOnLoading = [true, true, false, false];

    /// <summary>See <see cref="Rendering.ShaderDetail"/>.</summary>
    public int[] ShaderLOD = [300, 200, 200, 150];

    /// <summary>How many other players are shown; half as many pets and wings.</summary>
    public int[] MaxVisiblePlayer = [1000, 30, 10, 0];
    public int[] MaxVisibleSkillEffect = [1000, 10, 5, 0];

    /// <summary>The most lines that the scene's picture has.</summary>
    public int[] MaxScreenHeight = [1080, 1080, 960, 720];
    public float[] ScreenScale = [1, 1, 1, 0.7f];
    public bool[] ShadowEnable = [true, true, true, false];

    /// <summary>Whether everybody's effects have particles, or the leader's alone.</summary>
    public bool[] ParticleEnable = [true, true, false, false];
    public bool[] PostEffectEnable = [true, true, false, false];
    public bool[] WaterDistortEnable = [true, false, false, false];
    public bool[] CameraBloomEnable = [true, false, false, false];

    /// <summary>By the level of the machine: whether it loads things in full, or their simpler copies.</summary>
    public bool[] UseHighQualityRes = [true, false, false, false];

    public bool LoadFrom(XElement root)
    {
        Read("ShaderOnLoad", ref ShaderLODOnLoading, static value => value);
        Read("ParticleOnLoad", ref ParticleEnabledOnLoading, IsOn);
        Read("Shadow", ref ShadowEnable, IsOn);
        Read("ShaderLOD", ref ShaderLOD, static value => value);
        Read("VisiblePlayer", ref MaxVisiblePlayer, static value => value);
        Read("MaxSkillCount", ref MaxVisibleSkillEffect, static value => value);
        Read("MaxRes", ref MaxScreenHeight, static value => value);
        Read("ScreenScale", ref ScreenScale, static value => value * 0.01f);
        Read("Particle", ref ParticleEnable, IsOn);
        Read("PostEffect", ref PostEffectEnable, IsOn);
        Read("WaterDistort", ref WaterDistortEnable, IsOn);
        Read("CameraBloom", ref CameraBloomEnable, IsOn);
        Read("ResQuality", ref UseHighQualityRes, IsOn);
        return true;

        static bool IsOn(int value) => value > 0;

        void Read<T>(string name, ref T[] levels, Func<int, T> read)
        {
            var values = root.GetAttributeIntArray(name, ',') ?? [];
            levels = [.. levels.Select((old, level) => level < values.Length ? read(values[level]) : old)];
        }
    }
}
