namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Performance of the machine or its graphics card.</summary>
public enum KyDeviceLevel { High, Middle, Low }

/// <summary>The quality that the player has selected.</summary>
public enum KyQualitySetting { High, Middle, Low }

/// <summary>The quality that is applied. It is an index into the lists of <see cref="KyRenderSettings"/>.</summary>
public enum KyRenderQuality { High, Middle, Low, ExtremelyLow }

/// <summary>Manages the graphics quality. It is the player's choice or, without one, the detected device level. Some effects always need a
/// fast graphics card.</summary>
public static partial class QdQualityManager
{
    private const string ConfigFile = "quality_config.xml";

    private static KyRenderSettings _settings = new();

    /// <summary>For debug tools.</summary>
    internal static KyRenderSettings Settings => _settings;
    private static int _maxShaderDetail = 300;

    public static event Action? OnShadowSettingChanged;

    /// <summary>Raised when outlines, distortion or screen captures may have been switched on or off.</summary>
    public static event Action? OnPostEffectSettingChanged;

    public static event Action? OnBloomSettingChanged;

    /// <summary>Raised when a quality level was applied.</summary>
    public static event Action? OnQualitySettingChanged;

    public static KyDeviceLevel DeviceLevel { get; private set; }

    /// <summary>The detected level, without command-line options. It is the default for players who have not selected a quality.</summary>
    public static KyDeviceLevel DetectedLevel { get; private set; }

    public static KyDeviceLevel GPULevel { get; private set; }

    /// <summary>The quality selected by the player. It is applied at once, unless the command line sets another one.</summary>
    public static KyQualitySetting QualitySetting
    {
        get;
        set
        {
            field = value;
            CurrentQuality = (KyRenderQuality)(CommandLineQuality ?? value);
        }
    }

    /// <summary>Quality set by the command line, for this run only. It does not change the saved settings. It ends when the player selects
    /// a quality, or when the quality is reduced because of a low frame rate.</summary>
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

    /// <summary>Maximum number of skill effects at once. Also limits the glowing weapons.</summary>
    public static int MaxSkillEffectCount
    {
        get;
        set => field = MaxVisibleWeaponEff = value;
    } = 1000;

    /// <summary>Whether outlines and distortion effects are enabled.</summary>
    public static bool PostEffectEnabled { get; set; } = true;

    public static bool WaterDistortEnabled { get; set; } = true;

    /// <summary>If false, only the leader's effects keep all their particles. Others lose those that <see cref="FxDelayActiveObj"/> starts,
    /// and limited effects lose all.</summary>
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

    /// <summary>Not used: pets count towards <see cref="MaxVisiblePlayer"/>.</summary>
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

    /// <summary>Whether to load the simplified copies of visual effects ("NAME_Low").</summary>
    public static bool LowMem { get; set; }

    /// <summary>Frame rate limit. It is lower without a graphics card, so that the processor has time for other work.</summary>
    public static int TargetFPS { get; set; } = 120;

    /// <summary>Whether characters cast real shadows.</summary>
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

    /// <summary>Detects the machine and applies its quality level. Needs the window, because it reads the driver's name.</summary>
    public static void InitializeWithConfigEx()
    {
        _settings = new KyRenderSettings();
        if (Read(ConfigFile) is { } config)
            _settings.LoadFrom(config);
        InitDeviceLevel();
    }

    /// <summary>Applies the current quality level and the image size.</summary>
    public static void ApplyCurrentSetting()
    {
        ApplyCurrentSettingEx();
        ResetResolution();
    }

    /// <summary>Applies the current quality level without changing the image size.</summary>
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
        OBDebug.Log($"Shadows enabled: {ShadowEnabled}");
        OnPostEffectSettingChanged?.Invoke();
        OnQualitySettingChanged?.Invoke();
        ApplyBumpMaps();
    }

    /// <summary>Sets the image size of the scene. With a graphics card it is the window size. Otherwise large windows render the scene
    /// smaller and scale it up; the interface stays sharp.</summary>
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

    private static XElement? Read(string file)
    {
        using var request = WebRequest.Get(PathUtils.WebPath(file));
        return request.Error == null ? XElement.Parse(request.Bytes) : null;
    }
}
