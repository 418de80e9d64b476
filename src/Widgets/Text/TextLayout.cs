using System.Text;

namespace Dawnmere.Widgets;

/// <summary>A laid out character: x from the start of its line in units, and its index in the text.</summary>
internal struct PlacedLetter
{
    public FontGlyph Letter;
    public int Character, SourceIndex;
    public float X;
    public uint Tint;
    public bool HasTint;
}

/// <summary>A line: its characters from First to Last (exclusive), and its part of the text.</summary>
internal readonly record struct TextLine(int First, int Last, float Width, int Start, int End);

/// <summary>Breaks text into lines and positions the characters. Uses only the metrics of the font, so that lines break at the same places
/// at every window size.</summary>
internal sealed class TextLayout
{
    /// <summary>Distance between lines relative to the font size.</summary>
    private const float LineHeightFactor = 1.2f;

    /// <summary>The rest of a longer text is not laid out. A server could otherwise freeze the game.</summary>
    private const int MaxLength = 10_000;

    private readonly List<uint> _tints = [];
    private bool _isBold;

    /// <summary>State of the current line: its first character, the last position where it can be broken (-1 if none), the pen, and the
    /// end of the last character that is not blank.</summary>
    private int _lineStart, _lastBreak;
    private float _x, _inkEnd;

    public readonly List<PlacedLetter> Letters = [];
    public readonly List<TextLine> Lines = [];

    public UIFont Font = UIFont.Default;
    public float Size = 16;
    public UIFontStyle Style;
    public Vector2 Spacing;

    /// <summary>Whether to read tags: [RRGGBB] or [RRGGBBAA] up to [-] for colours, and [b] up to [/b] for bold text.</summary>
    public bool ReadsTags = true;

    /// <summary>0 for no limit. Lines are then only broken where the text says so.</summary>
    public float MaxWidth;
    public int MaxLines;

    public float Width { get; private set; }

    public float LineHeight => MathF.Round(Size * LineHeightFactor);

    /// <summary>Distance from one line to the next.</summary>
    public float LinePitch => LineHeight + Spacing.Y;

    public float Height => Lines.Count == 0 ? 0 : Lines.Count * LinePitch - Spacing.Y;

    /// <summary>Whether text is missing because of <see cref="MaxLines"/>.</summary>
    public bool IsTruncated { get; private set; }

    public void LayOut(string text)
    {
        text = UITextInput.Shorten(text, MaxLength);
        ReadLetters(text);
        BreakLines(text.Length);
    }

    private void ReadLetters(string text)
    {
        Letters.Clear();
        _tints.Clear();
        _isBold = Style is UIFontStyle.Bold or UIFontStyle.BoldAndItalic;
        for (var i = 0; i < text.Length;)
        {
            if (ReadsTags && text[i] == '[' && ReadTag(text, i) is > 0 and var length)
            {
                i += length;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var used);
            var narrow = IsNarrow(text, i);
            if (rune.Value == '…' && narrow)
                // Chinese fonts draw "…" at half height, so use three full stops.
                for (var dot = 0; dot < 3; dot++)
                    Add('.', i, false);
            else if (rune.Value != '\r')
                Add(rune.Value, i, narrow);
            i += used;
        }
    }

    private void Add(int character, int source, bool narrow) => Letters.Add(new PlacedLetter
    {
        Letter = character == '\n' ? default : Font.Find(character, _isBold, narrow),
        Character = character,
        SourceIndex = source,
        HasTint = _tints.Count > 0,
        Tint = _tints.Count > 0 ? _tints[^1] : 0,
    });

    /// <summary>Whether to draw a punctuation mark in its narrow form: when it is not next to a Chinese character, and for the apostrophe
    /// after a Chinese name in English text.</summary>
    private bool IsNarrow(string text, int index)
    {
        var next = index + 1 < text.Length ? text[index + 1] : ' ';
        return LineBreaking.IsShared(text[index]) && !LineBreaking.IsWide(next) &&
            (Letters.Count == 0 || !LineBreaking.IsWide(Letters[^1].Character) || text[index] == '’' && char.IsAsciiLetter(next));
    }

    /// <summary>Applies the tag that begins at `index` to the characters after it, and returns its length. Returns 0 if the bracket is
    /// plain text.</summary>
    private int ReadTag(string text, int index)
    {
        if (string.CompareOrdinal(text, index, "[-]", 0, 3) == 0)
        {
            if (_tints.Count > 0)
                _tints.RemoveAt(_tints.Count - 1);
            return 3;
        }
        if (string.CompareOrdinal(text, index, "[b]", 0, 3) == 0 || string.CompareOrdinal(text, index, "[/b]", 0, 4) == 0)
        {
            _isBold = text[index + 1] == 'b' || Style is UIFontStyle.Bold or UIFontStyle.BoldAndItalic;
            return text[index + 1] == 'b' ? 3 : 4;
        }
        foreach (var digits in (ReadOnlySpan<int>)[6, 8])
            if (index + digits + 1 < text.Length && text[index + digits + 1] == ']' &&
                char.IsAsciiHexDigit(text[index + 1]) && Color.TryParse(text.AsSpan(index + 1, digits), out var color))
            {
                _tints.Add(color.ToRgba32());
                return digits + 2;
            }
        return 0;
    }

    private void BreakLines(int length)
    {
        Lines.Clear();
        Width = 0;
        IsTruncated = false;
        StartLine(0);
        var letters = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Letters);
        for (var i = 0; i < letters.Length; i++)
        {
            if (letters[i].Character == '\n')
            {
                if (!End(letters, _lineStart, i, _inkEnd, letters[i].SourceIndex))
                    return;
                StartLine(i + 1);
                continue;
            }
            Place(letters, i);
            if (!LineBreaking.IsBlank(letters[i].Character))
            {
                if (MaxWidth > 0 && _x > MaxWidth + 0.01f && i > _lineStart)
                {
                    var next = _lastBreak > _lineStart ? _lastBreak : i;
                    if (!End(letters, _lineStart, next, InkWidth(letters, _lineStart, next), letters[next].SourceIndex))
                        return;
                    // Position the rest of the word again, on the new line.
                    StartLine(next);
                    i = next - 1;
                    continue;
                }
                _inkEnd = _x;
            }
            _x += Spacing.X;
        }
        if (letters.Length > 0)
            End(letters, _lineStart, letters.Length, _inkEnd, length);
    }

    private void StartLine(int first)
    {
        _lineStart = first;
        _lastBreak = -1;
        _x = 0;
        _inkEnd = 0;
    }

    /// <summary>Positions a character, with kerning, and notes whether the line may be broken before it.</summary>
    private void Place(Span<PlacedLetter> letters, int index)
    {
        ref var letter = ref letters[index];
        if (index > _lineStart)
        {
            ref readonly var before = ref letters[index - 1];
            if (before.Letter.Face is { } face && face == letter.Letter.Face && !LineBreaking.IsWide(letter.Character))
                _x += face.Kern(before.Letter.Glyph, letter.Letter.Glyph) * Size;
            if (LineBreaking.CanBreak(before.Character, letter.Character))
                _lastBreak = index;
        }
        letter.X = _x;
        _x += letter.Letter.Advance * Size;
    }

    private float InkWidth(Span<PlacedLetter> letters, int first, int last)
    {
        while (last > first && LineBreaking.IsBlank(letters[last - 1].Character))
            last--;
        return last == first ? 0 : letters[last - 1].X + letters[last - 1].Letter.Advance * Size;
    }

    private bool End(Span<PlacedLetter> letters, int first, int last, float width, int end)
    {
        if (MaxLines > 0 && Lines.Count == MaxLines)
        {
            IsTruncated = true;
            return false;
        }
        Lines.Add(new TextLine(first, last, width, first < letters.Length ? letters[first].SourceIndex : end, end));
        Width = Math.Max(Width, width);
        return true;
    }
}
