namespace Dawnmere.Game;

/// <summary>A text, with the properties that older screens set.</summary>
public class LxTextField : TextBlock
{
    public const int LEFT = 0;
    public const int CENTER = 1;
    public const int RIGHT = 2;

    /// <summary>Set from <see cref="FontSizeMgr"/>.</summary>
    public static string fontName = "SimSun";
    public static int defaultFontSize = 12;

    public StyleSheet? styleSheet { get; set; }
    public double width { get; set; }
    public double height { get; set; }
    public double textWidth { get; set; }
    public double textHeight { get; set; }
    public uint borderColor { get; set; }
}
