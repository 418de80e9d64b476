namespace ZaVidaRideva.GameFramework.Logic;

public sealed partial class ChatSymbolConfig
{
    private const int ColourLength = 6; // of the digits between the braces

    /// <summary>Removes everything in brackets.</summary>
    public string FormatString(string content) => GetSymbolsList(content).Aggregate(content, static (text, code) => text.Replace(code, ""));

    /// <summary>Converts a colour at the beginning of a message, such as "{FF0000}", to a tag.</summary>
    public string FormatColorToHtml(string content) =>
        StartsWithColour(content) ? $"<font color=#{content[1..(1 + ColourLength)]}>{content[(ColourLength + 2)..]}</font>" : content;

    /// <summary>Returns the message as plain text for measuring its width: each symbol becomes blanks of the same width.</summary>
    public string FormatSourceForSize(string content, float imageWidth, float charWidth)
    {
        var blanks = new string(' ', charWidth > 0 ? Math.Max(0, (int)MathF.Ceiling(imageWidth / charWidth)) : 1);
        return Replace(StartsWithColour(content) ? content[(ColourLength + 2)..] : content, _ => blanks);
    }

    private static bool StartsWithColour(string content) => content.StartsWith('{') && content.IndexOf('}') == ColourLength + 1;
}
