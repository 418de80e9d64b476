namespace Dawnmere.Widgets;

// Line breaking and alignment.
public sealed partial class MarkupLayout
{
    /// <summary>A part of a line that is never broken: a word with the blanks after it, a Chinese character, or an image.</summary>
    private struct BreakUnit
    {
        public int Style, First, End, Height;
        public float Width, TrailingSpace;
        public string Text;
        public MarkupImage? Image;

        /// <summary>Whether a line may start with it.</summary>
        public bool CanStartLine;
    }

    /// <summary>The units of the current paragraph.</summary>
    private readonly List<BreakUnit> _units = [];

    private void AddText(string text)
    {
        var font = _styles[_style].Font;
        // Keep links on one line if they fit.
        var isWhole = _styles[_style].Link.Length > 0 && font.Measure(text) <= _width;
        for (int first = 0, next; first < text.Length; first = next)
        {
            next = first + 1;
            if (text[first] == '\n')
                EndParagraph();
            if (text[first] is '\n' or '\r')
                continue;
            while (next < text.Length && text[next] is not ('\n' or '\r') && !LineBreaking.CanBreak(text[next - 1], text[next]))
                next++;
            var last = next;
            while (last > first && LineBreaking.IsBlank(text[last - 1]))
                last--;
            var width = font.Measure(text[first..last]);
            while (_width > 0 && width > _width && last - first > 1)
            {
                // Split a word that is longer than a line.
                last = first + Math.Clamp((int)((last - first) * _width / width), 1, last - first - 1);
                last -= last - first > 1 && char.IsHighSurrogate(text[last - 1]) ? 1 : 0;
                width = font.Measure(text[first..last]);
                next = last;
            }
            _units.Add(new BreakUnit
            {
                Style = _style,
                Text = text,
                First = first,
                End = next,
                Width = width,
                TrailingSpace = (next - last) * font.WhiteSize + _styles[_style].SpacingX,
                Height = font.LineSpacing,
                CanStartLine = first > 0 ? !isWhole : _units.Count == 0 || _units[^1] is not { Image: null } before ||
                    LineBreaking.CanBreak(before.Text[before.End - 1], text[first]),
            });
        }
    }

    private void EndParagraph()
    {
        var first = 0;
        do
        {
            var next = first;
            var chance = first;
            var x = 0f;
            for (; next < _units.Count; next++)
            {
                var piece = _units[next];
                chance = piece.CanStartLine ? next : chance;
                if (_width > 0 && next > first && x + piece.Width > _width)
                {
                    // This is the last line: fill it with as much as fits before the "…", so that a link that begins there can be clicked.
                    if (LineCount == MaxLines - 1)
                    {
                        AddLine(first, x + _styles[piece.Style].Font.Measure("…") <= _width ? next + 1 : next);
                        TruncateWithEllipsis();
                        _units.Clear();
                        return;
                    }
                    next = chance > first ? chance : next;
                    break;
                }
                x += piece.Width + piece.TrailingSpace;
            }
            AddLine(first, next);
            first = next;
        }
        while (first < _units.Count);
        _units.Clear();
    }

    private void AddLine(int first, int last)
    {
        if (MaxLines > 0 && LineCount == MaxLines)
        {
            TruncateWithEllipsis();
            return;
        }
        LineCount++;
        var runs = _runs.Count;
        var x = 0f;
        var ink = 0f;
        var high = first == last ? _styles[_style].Font.LineSpacing : 0;
        var side = _styles[first < last ? _units[first].Style : _style].Align;
        for (var i = first; i < last;)
        {
            var piece = _units[i];
            var end = i + 1;
            high = Math.Max(high, piece.Height);
            if (piece.Image != null)
                _runs.Add(new Run(piece.Style, "", piece.Image, Place(x, piece)));
            else
            {
                while (side != TextAlignment.Justify && end < last && _units[end] is { Image: null } more && more.Style == piece.Style &&
                    ReferenceEquals(more.Text, piece.Text) && more.First == piece.End)
                    (piece.End, piece.TrailingSpace, end) = (more.End, more.TrailingSpace, end + 1);
                var text = piece.Text[piece.First..piece.End].TrimEnd(' ', '\t', '\u3000');
                if (end > i + 1)
                    piece.Width = _styles[piece.Style].Font.Measure(text);
                if (text.Length > 0)
                    _runs.Add(new Run(piece.Style, text, null, Place(x, piece)));
            }
            ink = x + piece.Width;
            x = ink + piece.TrailingSpace;
            i = end;
        }
        Align(runs, side, Math.Max(0, _width - (int)MathF.Ceiling(ink)), high, isLast: last == _units.Count);
        Height += high;
    }

    /// <summary>Ends the text with "…" in place of its last characters or its last image.</summary>
    private void TruncateWithEllipsis()
    {
        if (_runs is not [.., { Text: var text, Place: var place } run])
            return;
        var font = _styles[run.Style].Font;
        float width;
        do
        {
            text = text[..^(text.Length == 0 ? 0 : char.IsLowSurrogate(text[^1]) ? 2 : 1)].TrimEnd();
            width = font.Measure(text + "…");
        }
        while (text.Length > 0 && _width > 0 && place.X + width > _width);
        _runs[^1] = run with { Image = null, Text = text + "…", Place = place with { Width = (int)MathF.Ceiling(width) } };
    }

    private static MarkupRect Place(float x, BreakUnit piece) => new((int)MathF.Round(x), 0, (int)MathF.Ceiling(piece.Width), piece.Height);

    /// <summary>Aligns the text and images of a line, horizontally and vertically. Images higher than the text are centred on it.</summary>
    private void Align(int first, TextAlignment side, int free, int high, bool isLast)
    {
        var written = 0;
        for (var i = first; i < _runs.Count; i++)
            written = _runs[i].Image == null ? Math.Max(written, _runs[i].Place.Height) : written;
        for (var i = first; i < _runs.Count; i++)
        {
            var shift = side switch
            {
                TextAlignment.Center => free / 2,
                TextAlignment.Right => free,
                TextAlignment.Justify when !isLast && _runs.Count > first + 1 => free * (i - first) / (_runs.Count - first - 1),
                _ => 0,
            };
            var place = _runs[i].Place;
            var over = high - _runs[i].Place.Height;
            var under = _runs[i].Image == null ? (high - written) / 2 : 0;
            var down = _styles[_runs[i].Style].Valign switch
            {
                VerticalAlignment.Top => 0,
                VerticalAlignment.Middle => over / 2,
                _ => over - under,
            };
            _runs[i] = _runs[i] with { Place = place with { X = place.X + shift, Y = Height + down } };
        }
    }
}
