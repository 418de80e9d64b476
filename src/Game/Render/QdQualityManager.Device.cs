namespace ZaVidaRideva.GameEngine.Logic;

// What the driver's name tells of a machine.
public static partial class QdQualityManager
{
    private const string CardsFile = "android_dev.xml";

    /// <summary>Fewer lines than this save nothing: the picture has to be scaled up again.</summary>
    private const int SmallestPicture = 720;

    private const int FramesWithoutCard = 40, FramesWithCard = 120;

    /// <summary>Draws as a machine of this level does.</summary>
    public static void InitDeviceLevel(KyDeviceLevel machine)
    {
        GPULevel = DeviceLevel = machine;
        TargetFPS = GPULevel == KyDeviceLevel.Low ? FramesWithoutCard : FramesWithCard;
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
    internal static KyDeviceLevel LevelOf(string card, XElement? cards)
    {
        if (card.Length == 0)
            return KyDeviceLevel.High; // no window: nothing is drawn
        var level = KyDeviceLevel.Low;
        var number = int.TryParse(string.Concat(card.Where(char.IsAsciiDigit)), out var value) ? value : 0;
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
}
