namespace Dawnmere.Widgets;

/// <summary>A rectangle in a text, in units to the right and down from its top left.</summary>
public readonly record struct MarkupRect(int X, int Y, int Width, int Height);

/// <summary>Measures and draws the parts of a text with tags. The game provides the implementation.</summary>
public abstract class RichTextRenderer
{
    /// <summary>The renderer for all texts.</summary>
    public static RichTextRenderer? Current { get; set; }

    /// <summary>Font size and colour for text without a font tag.</summary>
    public static int DefaultSize { get; set; } = 15;

    public static Color DefaultColor { get; set; } = Color.FromArgb(0xFFF6ECD4);

    /// <summary>Colour of a link under the pointer.</summary>
    public static Color LinkHoverColor { get; set; } = Color.FromArgb(0xFFFF4444);

    /// <summary>Factor for the brightness of a link while it is pressed.</summary>
    public static float LinkPressedFactor { get; set; } = 0.5f;

    /// <summary>Method that is called on the text's object when a link is clicked, with the clicked object as its argument.</summary>
    public static string LinkMethod { get; set; } = "onLinkClicked";

    public abstract MarkupFont LoadFont(string face, int size, bool bold, bool italic, int spacingX, int spacingY, bool changeSize);

    /// <summary>A frame rate below 0 means that the image is not animated.</summary>
    public abstract MarkupImage LoadImage(string source, int framesPerSecond);

    public abstract void FillRect(MarkupRect rect, Color color, object context);
}

public abstract class MarkupFont
{
    /// <summary>Distance between two lines.</summary>
    public abstract int LineSpacing { get; }

    /// <summary>Width of a blank.</summary>
    public abstract float WhiteSize { get; }

    /// <summary>Not rounded, because the width of a line is the sum of many words.</summary>
    public abstract float Measure(string text);

    /// <summary>`link` is empty for plain text.</summary>
    public abstract void Draw(string id, MarkupRect rect, Color color, string text, string link, object context);
}

public abstract class MarkupImage
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    public abstract void Draw(string id, MarkupRect rect, Color color, string link, object context);
}
