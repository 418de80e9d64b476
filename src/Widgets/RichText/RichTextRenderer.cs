namespace Dawnmere.Widgets;

/// <summary>A place in a text: right and down from where it begins, in units.</summary>
public readonly record struct MarkupRect(int X, int Y, int Width, int Height);

/// <summary>Measures and draws what a text with tags is made of. Whoever shows such texts has one.</summary>
public abstract class RichTextRenderer
{
    /// <summary>The one that all texts are drawn with.</summary>
    public static RichTextRenderer? Current { get; set; }

    /// <summary>The size and colour of texts that name none.</summary>
    public static int DefaultSize { get; set; } = 15;

    public static Color DefaultColor { get; set; } = Color.FromArgb(0xFFF6ECD4);

    /// <summary>The colour of a link under the pointer.</summary>
    public static Color LinkHoverColor { get; set; } = Color.FromArgb(0xFFFF4444);

    /// <summary>How bright a link stays while it is pressed.</summary>
    public static float LinkPressedFactor { get; set; } = 0.5f;

    /// <summary>What a click calls on the text's own object, with the object that was clicked.</summary>
    public static string LinkMethod { get; set; } = "onLinkClicked";

    public abstract MarkupFont LoadFont(string face, int size, bool bold, bool italic, int spacingX, int spacingY, bool changeSize);

    /// <summary>A frame rate below 0 is that of a picture that stands still.</summary>
    public abstract MarkupImage LoadImage(string source, int framesPerSecond);

    public abstract void FillRect(MarkupRect rect, Color color, object context);
}

public abstract class MarkupFont
{
    /// <summary>From one line to the next.</summary>
    public abstract int LineSpacing { get; }

    /// <summary>The width of a blank.</summary>
    public abstract float WhiteSize { get; }

    /// <summary>Not rounded: a line is the sum of many words.</summary>
    public abstract float Measure(string text);

    /// <summary>A link is empty for plain text.</summary>
    public abstract void Draw(string id, MarkupRect rect, Color color, string text, string link, object context);
}

public abstract class MarkupImage
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    public abstract void Draw(string id, MarkupRect rect, Color color, string link, object context);
}
