namespace Dawnmere.Widgets;

/// <summary>Measures text without a label.</summary>
public static class UITextPrinter
{
    private static readonly TextLayout Layout = new();

    /// <summary>Returns width and height in units. Without a maximum width, lines are only broken where the text says so.</summary>
    public static Vector2 Measure(string text, UIFont? font, float size, UIFontStyle style = UIFontStyle.Normal,
        Vector2 spacing = default, bool readsTags = false, float maxWidth = 0)
    {
        Layout.Font = font.OrNull() ?? UIFont.Default;
        Layout.Size = size;
        Layout.Style = style;
        Layout.Spacing = spacing;
        Layout.ReadsTags = readsTags;
        Layout.MaxWidth = maxWidth;
        Layout.LayOut(text);
        return new Vector2(Layout.Width, Layout.Height);
    }

    /// <summary>Returns the line height in units.</summary>
    public static float LineHeight(UIFont? font, float size)
    {
        Layout.Size = size;
        return Layout.LineHeight;
    }
}
