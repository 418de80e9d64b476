namespace Dawnmere.Widgets;

// Tags and the text styles that they set.
public sealed partial class MarkupLayout
{
    private const int MaxFontSize = 200, MaxImageSize = 2000;

    private enum TextAlignment { Left, Center, Right, Justify }

    private enum VerticalAlignment { Top, Middle, Bottom }

    private sealed record Style
    {
        public string Face = "default";
        public int Size = RichTextRenderer.DefaultSize, SpacingX, SpacingY;
        public bool Bold, Italic, Underline, Strike;
        public Color Color = RichTextRenderer.DefaultColor;
        public string Id = "", Link = "";
        public TextAlignment Align;
        public VerticalAlignment Valign = VerticalAlignment.Bottom;
        public MarkupFont Font = null!;
    }

    /// <summary>All styles of the text, and the open tags with the style before each.</summary>
    private readonly List<Style> _styles = [];
    private readonly List<(string Tag, int Before)> _openTags = [];
    private int _style;

    private void StartStyles()
    {
        _styles.Clear();
        _openTags.Clear();
        PushStyle(new Style());
    }

    private void StartTag(MarkupReader tag)
    {
        var now = _styles[_style];
        switch (tag.Tag)
        {
            case "br":
                EndParagraph();
                return;
            case "img":
                AddImage(tag);
                return;
            case "p" when _units.Count > 0:
                EndParagraph();
                break;
        }
        var next = tag.Tag switch
        {
            "a" => now with { Link = tag["href"] ?? "", Id = tag["id"] ?? "" },
            "b" => now with { Bold = true },
            "i" => now with { Italic = true },
            "u" => now with { Underline = true },
            "s" or "strike" => now with { Strike = true },
            "code" => now with { Face = "code" },
            "font" => now with
            {
                Face = tag["face"] ?? now.Face,
                Size = Math.Clamp(Number(tag["size"], now.Size), 1, MaxFontSize),
                Color = Color.TryParse((tag["color"] ?? "").Trim().TrimStart('#'), out var color) ? color : now.Color,
                SpacingX = Number(tag["spacing-x"], now.SpacingX),
                SpacingY = Number(tag["spacing-y"], now.SpacingY),
            },
            "p" or "spin" => now with { Align = Read(tag["align"], now.Align), Valign = Read(tag["valign"], now.Valign) },
            _ => null,
        };
        if (next == null)
            return;
        _openTags.Add((tag.Tag, _style));
        PushStyle(next);
    }

    /// <summary>Closes a tag and all tags left open inside it.</summary>
    private void EndTag(string tag)
    {
        var index = _openTags.FindLastIndex(open => open.Tag == tag);
        if (index < 0)
            return;
        if (tag == "p" && _units.Count > 0)
            EndParagraph();
        _style = _openTags[index].Before;
        _openTags.RemoveRange(index, _openTags.Count - index);
    }

    private void PushStyle(Style style)
    {
        style.Font = _renderer.LoadFont(style.Face, style.Size, style.Bold, style.Italic, style.SpacingX, style.SpacingY, false);
        _style = _styles.Count;
        _styles.Add(style);
    }

    private void AddImage(MarkupReader tag)
    {
        if (tag["src"] is not { Length: > 0 } source)
            return;
        var image = _renderer.LoadImage(source, Number(tag["fps"], -1));
        var level = Read(tag["valign"], VerticalAlignment.Middle);
        if (level != _styles[_style].Valign)
            _styles.Add(_styles[_style] with { Valign = level });
        _units.Add(new BreakUnit
        {
            Style = level != _styles[_style].Valign ? _styles.Count - 1 : _style,
            Image = image,
            Width = Math.Clamp(Number(tag["width"], image.Width), 0, MaxImageSize),
            Height = Math.Clamp(Number(tag["height"], image.Height), 0, MaxImageSize),
            CanStartLine = true,
        });
    }

    private static int Number(string? text, int defaultValue) => int.TryParse(text, out var number) ? number : defaultValue;

    private static T Read<T>(string? text, T defaultValue) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var value) && Enum.IsDefined(value) ? value : defaultValue;
}
