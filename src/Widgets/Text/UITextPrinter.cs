namespace Dawnmere.Widgets;

/// <summary>Measures texts without a label.</summary>
public static class UITextPrinter
{
    private static readonly TextLayout Layout = new();

    /// <summary>Width and height in units. Without a maximum width the text breaks only where it says so.</summary>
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

    /// <summary>From one line to the next, in units.</summary>
    public static float LineHeight(UIFont? font, float size)
    {
        Layout.Size = size;
        return Layout.LineHeight;
    }
}
