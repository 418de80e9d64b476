namespace ZaVidaRideva.GameEngine.Logic;

// What the driver's name tells of a machine.
public static partial class QdQualityManager
{
    private const string GpuListFile = "android_dev.xml";

    /// <summary>Fewer lines than this save nothing: the picture has to be scaled up again.</summary>
    private const int MinSceneHeight = 720;

    private const int SoftwareFrameRate = 40;
    private const int GpuFrameRate = 120;

    /// <summary>Finds out what the machine can do, and draws so.</summary>
    public static void InitDeviceLevel()
    {
        InitDeviceByAndriod();
        DetectedLevel = DeviceLevel;
        InitDeviceLevel(GPULevel);
    }

    /// <summary>By the driver's name and the list of cards.</summary>
    public static void InitDeviceByAndriod()
    {
        var cards = Read(GpuListFile);
        if (cards == null)
            OBDebug.Log("读取配置 " + GpuListFile + " 报错");
        GPULevel = DeviceLevel = GetDeviceLevel(Device.GraphicsName, cards);
    }

    /// <summary>By the number of a chip that has no rivals.</summary>
    public static void InitDeviceByIOS()
    {
        var version = ParseDigits(Device.GraphicsName);
        GPULevel = DeviceLevel = version > 10 ? KyDeviceLevel.High : version > 8 ? KyDeviceLevel.Middle : KyDeviceLevel.Low;
        OBDebug.Log($"version | {version} | mDeviceLevel | {DeviceLevel} | mGPULevel | {GPULevel}");
        TargetFPS = 30;
    }

    /// <summary>Draws as a machine of this level does.</summary>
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

    /// <summary>Names of phones' chips carry their strength as a number; all others are listed. Who is in neither draws with its
    /// processor, as far as we know.</summary>
    internal static KyDeviceLevel GetDeviceLevel(string card, XElement? cards)
    {
        if (card.Length == 0)
            return KyDeviceLevel.High; // no window: nothing is drawn
        var level = KyDeviceLevel.Low;
        var number = ParseDigits(card);
        if (card.Contains("Adreno", StringComparison.Ordinal))
            level = number > 530 ? KyDeviceLevel.High : number > 429 ? KyDeviceLevel.Middle : KyDeviceLevel.Low;
        else if (card.Contains("Mali", StringComparison.Ordinal) && (card.Contains('T') ? number > 879 : card.Contains('G')))
            level = KyDeviceLevel.Middle;
        if (IsListed("HighLevel"))
            level = KyDeviceLevel.High;
        if (IsListed("MiddleLevel"))
            level = KyDeviceLevel.Middle;
        return level;

        bool IsListed(string list) => cards?.Element(list)?.Elements("GPU")
            .Any(entry => entry.GetAttributeStr("Name") is { Length: > 0 } name && card.Contains(name, StringComparison.Ordinal)) == true;
    }

    /// <summary>All its digits in a row: -1 without any, 0 when they are too many.</summary>
    private static int ParseDigits(string name) =>
        string.Concat(name.Where(char.IsAsciiDigit)) is { Length: > 0 } digits ? int.TryParse(digits, out var number) ? number : 0 : -1;
}
