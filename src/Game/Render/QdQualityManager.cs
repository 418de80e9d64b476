namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What a machine or its graphics card can do.</summary>
public enum KyDeviceLevel { High, Middle, Low }

/// <summary>What the player has chosen.</summary>
public enum KyQualitySetting { High, Middle, Low }

/// <summary>What is drawn; it indexes the lists of <see cref="KyRenderSettings"/>.</summary>
public enum KyRenderQuality { High, Middle, Low, ExtremelyLow }

/// <summary>How much of the picture the machine can afford. Its level decides at the first start, later the player's choice;
/// what only a good card can do stays off without one.</summary>
public static partial class QdQualityManager
{
    private const string ConfigFile = "quality_config.xml";

    private static KyRenderSettings _settings = new();

    /// <summary>For the tools that try them out.</summary>
    internal static KyRenderSettings Settings => _settings;
    private static int _maxShaderDetail = 300;

    public static event Action? OnShadowSettingChanged;

    /// <summary>Grabbed pictures, outlines and distortion may have come or gone.</summary>
    public static event Action? OnPostEffectSettingChanged;

    public static event Action? OnBloomSettingChanged;

    /// <summary>The whole level was applied.</summary>
    public static event Action? OnQualitySettingChanged;

    public static KyDeviceLevel DeviceLevel { get; private set; }

    /// <summary>What the machine can do by itself, whatever the command line wants: who has chosen nothing plays so.</summary>
    public static KyDeviceLevel DetectedLevel { get; private set; }

    public static KyDeviceLevel GPULevel { get; private set; }

    /// <summary>What the player has chosen; it is drawn from then on, unless the command line wants something else.</summary>
    public static KyQualitySetting QualitySetting
    {
        get;
        set
        {
            field = value;
            CurrentQuality = (KyRenderQuality)(CommandLineQuality ?? value);
        }
    }

    /// <summary>What the command line wants for this time, whoever is played: each role's own choice stays as it is. The next choice ends it.</summary>
    public static KyQualitySetting? CommandLineQuality { get; set; }

    public static KyRenderQuality CurrentQuality
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ApplyCurrentSetting();
        }
    }

    /// <summary>How many effects of skills play at once, and how many weapons glow.</summary>
    public static int MaxSkillEffectCount
    {
        get;
        set => field = MaxVisibleWeaponEff = value;
    } = 1000;

    /// <summary>Outlines and pictures that distort what is behind them.</summary>
    public static bool PostEffectEnabled { get; set; } = true;

    public static bool WaterDistortEnabled { get; set; } = true;

    /// <summary>Off: only the leader's effects have particles.</summary>
    public static bool ParticleEnabled { get; set; } = true;

    public static int MaxVisiblePlayer
    {
        get;
        set
        {
            if (field != value)
                (field, MaxVisibleSprite, MaxVisibleWings) = (value, value / 2, value / 2);
        }
    } = 1000;

    public static int MaxVisibleWings { get; set; } = 1000;

    public static int MaxVisibleWeaponEff { get; set; } = 1000;

    /// <summary>How many pets are shown.</summary>
    public static int MaxVisibleSprite { get; set; } = 1000;

    public static bool CameraBloomEnabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnBloomSettingChanged?.Invoke();
        }
    } = true;

    /// <summary>Simpler copies of things are loaded where there are some.</summary>
    public static bool LowMem { get; set; }

    /// <summary>No screen needs more frames, and a machine without a card has its cores for other things too.</summary>
    public static int TargetFPS { get; set; } = 120;

    /// <summary>Bodies throw the shadow of their own shape.</summary>
    public static bool ShadowEnabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = Rendering.BodyShadows = value;
            OnShadowSettingChanged?.Invoke();
        }
    } = true;

    /// <summary>Finds out what the machine can do and applies it. Needs the window, whose driver tells its name.</summary>
    public static void InitializeWithConfigEx()
    {
        _settings = new KyRenderSettings();
        if (Read(ConfigFile) is { } config)
            _settings.LoadFrom(config);
        InitDeviceLevel();
    }

    /// <summary>Applies the level: what follows from the choice, and from the card.</summary>
    public static void ApplyCurrentSetting()
    {
        ApplyCurrentSettingEx();
        ResetResolution();
    }

    /// <summary>The same, with the size of the picture as it is.</summary>
    public static void ApplyCurrentSettingEx()
    {
        var level = (int)CurrentQuality;
        var isStrong = GPULevel == KyDeviceLevel.High;
        Rendering.ShaderDetail = Math.Min(_settings.ShaderLOD[level], _maxShaderDetail);
        Rendering.SmoothEdges = GPULevel != KyDeviceLevel.Low && CurrentQuality < KyRenderQuality.Low;
        Rendering.SoftenEdges = !Rendering.SmoothEdges && CurrentQuality < KyRenderQuality.ExtremelyLow;
        ParticleEnabled = _settings.ParticleEnable[level];
        PostEffectEnabled = _settings.PostEffectEnable[level] && isStrong;
        WaterDistortEnabled = _settings.WaterDistortEnable[level] && isStrong;
        MaxVisiblePlayer = _settings.MaxVisiblePlayer[level];
        MaxSkillEffectCount = _settings.MaxVisibleSkillEffect[level];
        CameraBloomEnabled = _settings.CameraBloomEnable[level] && isStrong;
        ShadowEnabled = _settings.ShadowEnable[level] && isStrong;
        OBDebug.Log("ShadowEnabled |　" + ShadowEnabled);
        OnPostEffectSettingChanged?.Invoke();
        OnQualitySettingChanged?.Invoke();
        ApplyBumpMaps();
    }

    /// <summary>What a scene that only shows that something loads can do without.</summary>
    public static void ApplyLoaderSceneSettingsEx()
    {
        var level = (int)CurrentQuality;
        Rendering.ShaderDetail = Math.Min(_settings.ShaderLODOnLoading[level], _maxShaderDetail);
        ParticleEnabled = _settings.ParticleEnabledOnLoading[level];
        PostEffectEnabled = GPULevel != KyDeviceLevel.Low;
        WaterDistortEnabled = false;
        OnPostEffectSettingChanged?.Invoke();
    }

    public static void ApplySetResolution()
    {
        ApplyLoaderSceneSettingsEx();
        ResetResolution();
    }

    public static void ResetResolutionEx() => ResetResolution();

    /// <summary>A card draws the window's own pixels. Without one a large window shows a smaller picture of the scene; the
    /// interface stays sharp in either.</summary>
    public static void ResetResolution()
    {
        var level = (int)CurrentQuality;
        var full = Screen.WindowHeight;
        var height = Math.Min(full, Math.Max(MinSceneHeight,
            (int)Math.Round(Math.Min(_settings.MaxScreenHeight[level], full * _settings.ScreenScale[level]))));
        if (GPULevel != KyDeviceLevel.Low || height == full)
            Screen.SetResolution(0, 0);
        else
            Screen.SetResolution((int)Math.Round((double)Screen.WindowWidth * height / full), height);
    }

    public static void Init_SetResolution(int width, int height, bool fullScreen) => Screen.SetResolution(width, height);

    private static XElement? Read(string file)
    {
        using var request = WebRequest.Get(PathUtils.WebPath(file));
        return request.Error == null ? XElement.Parse(request.Bytes) : null;
    }
}
