namespace Dawnmere.Widgets;

/// <summary>Lays out text with HTML-like tags. Supported tags: a, img, p, spin, br, font, code, b, i, u, s, strike.</summary>
public sealed partial class MarkupLayout
{
    /// <summary>A part of a line with one style, or an image.</summary>
    private readonly record struct Run(int Style, string Text, MarkupImage? Image, MarkupRect Place);

    private readonly List<Run> _runs = [];
    private RichTextRenderer _renderer = null!;
    private int _width, _left, _top;

    /// <summary>Longer texts end with "…" after this number of lines. 0 for no limit.</summary>
    public int MaxLines { get; set; }

    public int Height { get; private set; }

    public int LineCount { get; private set; }

    /// <summary>Computes the layout. With a width below 1, lines are only broken where the text says so.</summary>
    /// <param name="isVoice">A voice message is not wrapped, so that its icon and its duration stay together.</param>
    public void Compile(string markup, int width, bool isVoice, RichTextRenderer device)
    {
        _renderer = device;
        _width = isVoice ? 0 : width;
        Height = 0;
        LineCount = 0;
        _left = 0;
        _top = 0;
        _runs.Clear();
        _units.Clear();
        StartStyles();
        var reader = new MarkupReader(markup);
        while (reader.Read())
            if (reader.IsText)
                AddText(reader.Text);
            else if (reader.IsEndTag)
                EndTag(reader.Tag);
            else
                StartTag(reader);
        if (_units.Count > 0)
            EndParagraph();
    }

    /// <summary>Moves the whole text to the right and down.</summary>
    public void Offset(int x, int y) => (_left, _top) = (_left + x, _top + y);

    public void Draw(object context)
    {
        foreach (var run in _runs)
        {
            var style = _styles[run.Style];
            var place = run.Place with { X = run.Place.X + _left, Y = run.Place.Y + _top };
            if (run.Image != null)
            {
                run.Image.Draw(style.Id, place, Color.White, style.Link, context);
                continue;
            }
            style.Font.Draw(style.Id, place, style.Color, run.Text, style.Link, context);
            if (style.Underline)
                _renderer.FillRect(new MarkupRect(place.X, place.Y + place.Height * 7 / 8, place.Width, 2), style.Color, context);
            if (style.Strike)
                _renderer.FillRect(new MarkupRect(place.X, place.Y + place.Height * 9 / 16, place.Width, 2), style.Color, context);
        }
    }
}
