namespace Dawnmere.Game;

/// <summary>Colour constants, and conversion to grey.</summary>
public static partial class ColorCode
{
    // Packed as 0xAARRGGBB.
    public const uint
        Orange = 0xFFFF9D08, Green = 0xFF00FF00, Gray = 0xFF666666, White = 0xFFFFFFFE,
        Red = 0xFFFD010C, White2 = 0xFFDAC7AE, Yellow = 0xFFFFD460, Yellow3 = 0xFFC39550,
        Blue1 = 0xFF99CCFF, Blue2 = 0xFF2262CC, Blue3 = 0xFF4997BC, Green2 = 0xFF3AAB1F,
        Cyan = 0xFF00B9C5, Gray2 = 0xFF5E5E5E, Cyan2 = 0xFF4997BC, Blue = 0xFF0000FF,
        Purple = 0xFF8A0AF5;

    public const string
        orange = "ff9d08", orange2 = "e3b36c", green = "00ff00", gray = "666666",
        white = "fffffe", red = "fd010c", white2 = "dac7ae", white3 = "ffffff",
        yellow = "f9f702", yellow2 = "ffd460", yellow3 = "c39550", yellow4 = "F2E2BD",
        yellow5 = "e3a124", blue1 = "99ccff", blue2 = "2262cc", blue3 = "4997bc",
        green2 = "3aab1f", cyan = "00b9c5", gray2 = "5e5e5e", cyan2 = "4997bc",
        blue = "0000ff", purple = "8a0af5", close = "-";

    /// <summary>Converts a colour to grey with at least this brightness. Brighter colours are darkened to at most 0.6.</summary>
    public static Color GetGrayColor(Color color, float luminance)
    {
        var gray = Luminance(color);
        gray = gray < luminance ? luminance : Math.Min(gray, 0.6f);
        return new Color(gray, gray, gray);
    }

    /// <summary>Perceived brightness, from 0 to 1.</summary>
    internal static float Luminance(Color color) => 0.299f * color.R + 0.587f * color.G + 0.114f * color.B;
}
