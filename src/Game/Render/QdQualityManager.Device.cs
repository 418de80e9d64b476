namespace ZaVidaRideva.GameEngine.Logic;

// Detects the performance of the machine from the name of its graphics driver.
public static partial class QdQualityManager
{
    private const string GpuListFile = "android_dev.xml";

    /// <summary>In pixels: rendering the scene at a lower height saves no time, because it has to be scaled up again.</summary>
    private const int MinSceneHeight = 720;

    private const int SoftwareFrameRate = 40;
    private const int GpuFrameRate = 120;

    /// <summary>Detects the machine and applies its quality level.</summary>
    public static void InitDeviceLevel()
    {
        InitDeviceByAndriod();
        DetectedLevel = DeviceLevel;
        InitDeviceLevel(GPULevel);
    }

    /// <summary>Detects the level by the driver's name and a list of graphics cards.</summary>
    public static void InitDeviceByAndriod()
    {
        var gpuList = Read(GpuListFile);
        if (gpuList == null)
            OBDebug.Log($"Cannot read the list of graphics cards {GpuListFile}");
        GPULevel = DeviceLevel = GetDeviceLevel(Device.GraphicsName, gpuList);
    }

    /// <summary>Applies the settings for a device level.</summary>
    public static void InitDeviceLevel(KyDeviceLevel machine)
    {
        GPULevel = DeviceLevel = machine;
        TargetFPS = GPULevel == KyDeviceLevel.Low ? SoftwareFrameRate : GpuFrameRate;
        GameTime.TargetFrameRate = TargetFPS;
        _maxShaderDetail = GPULevel switch { KyDeviceLevel.High => 300, KyDeviceLevel.Middle => 200, _ => 150 };
        LowMem = !_settings.UseHighQualityRes[(int)DeviceLevel];
        if (CurrentQuality == (KyRenderQuality)machine)
            ApplyCurrentSetting();
        else
            CurrentQuality = (KyRenderQuality)machine;
    }

    /// <summary>Returns the level of a graphics card. Mobile chips are rated by their model number, others by a list. Unknown cards count
    /// as software rendering.</summary>
    internal static KyDeviceLevel GetDeviceLevel(string gpuName, XElement? gpuList)
    {
        if (gpuName.Length == 0)
            return KyDeviceLevel.High; // without a window nothing is drawn
        var level = KyDeviceLevel.Low;
        var number = ParseDigits(gpuName);
        if (gpuName.Contains("Adreno", StringComparison.Ordinal))
            level = number > 530 ? KyDeviceLevel.High : number > 429 ? KyDeviceLevel.Middle : KyDeviceLevel.Low;
        else if (gpuName.Contains("Mali", StringComparison.Ordinal) && (gpuName.Contains('T') ? number > 879 : gpuName.Contains('G')))
            level = KyDeviceLevel.Middle;
        if (IsListed("HighLevel"))
            level = KyDeviceLevel.High;
        if (IsListed("MiddleLevel"))
            level = KyDeviceLevel.Middle;
        return level;

        bool IsListed(string list) => gpuList?.Element(list)?.Elements("GPU")
            .Any(entry => entry.GetAttributeStr("Name") is { Length: > 0 } name
                && gpuName.Contains(name, StringComparison.Ordinal)) == true;
    }

    /// <summary>Returns all digits of a name as one number. -1 if there are none, 0 if there are too many.</summary>
    private static int ParseDigits(string name) =>
        string.Concat(name.Where(char.IsAsciiDigit)) is { Length: > 0 } digits ? int.TryParse(digits, out var number) ? number : 0 : -1;
}
