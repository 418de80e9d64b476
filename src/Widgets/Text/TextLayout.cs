using System.Text;

namespace Dawnmere.Widgets;

/// <summary>A character in its place: x from the start of its line in units, and where it stands in the text.</summary>
internal struct PlacedLetter
{
    public FontGlyph Letter;
    public int Character, SourceIndex;
    public float X;
    public uint Tint;
    public bool HasTint;
}

/// <summary>Letters from first to last (not included), and the text they come from.</summary>
internal readonly record struct TextLine(int First, int Last, float Width, int Start, int End);

/// <summary>Breaks a text into lines and places its letters. Widths come from the typeface alone, so the lines are the
/// same at every size of the window.</summary>
internal sealed class TextLayout
{
    /// <summary>Lines stand this far apart, in parts of the size.</summary>
    private const float LineHeightFactor = 1.2f;

    private readonly List<uint> _tints = [];
    private bool _isBold;

    public readonly List<PlacedLetter> Letters = [];
    public readonly List<TextLine> Lines = [];

    public UIFont Font = UIFont.Default;
    public float Size = 16;
    public UIFontStyle Style;
    public Vector2 Spacing;

    /// <summary>Reads [RRGGBB] and [RRGGBBAA] up to [-], and [b] up to [/b].</summary>
    public bool ReadsTags = true;

    /// <summary>0 for lines that end only where the text says so.</summary>
    public float MaxWidth;
    public int MaxLines;

    public float Width { get; private set; }

    public float LineHeight => MathF.Round(Size * LineHeightFactor);

    /// <summary>From one line to the next.</summary>
    public float LinePitch => LineHeight + Spacing.Y;

    public float Height => Lines.Count == 0 ? 0 : Lines.Count * LinePitch - Spacing.Y;

    /// <summary>Whether <see cref="MaxLines"/> cut something off.</summary>
    public bool IsTruncated { get; private set; }

    public void LayOut(string text)
    {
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
                // Chinese typefaces put these dots at half the height.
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

    /// <summary>Whether a mark that languages share stands beside no Chinese character, or is the apostrophe behind a Chinese name.</summary>
    private bool IsNarrow(string text, int at)
    {
        var next = at + 1 < text.Length ? text[at + 1] : ' ';
        return LineBreaking.IsShared(text[at]) && !LineBreaking.IsWide(next) &&
            (Letters.Count == 0 || !LineBreaking.IsWide(Letters[^1].Character) || text[at] == '’' && char.IsAsciiLetter(next));
    }

    /// <summary>The length of the tag that begins here, or 0 when the bracket is plain text.</summary>
    private int ReadTag(string text, int at)
    {
        if (string.CompareOrdinal(text, at, "[-]", 0, 3) == 0)
        {
            if (_tints.Count > 0)
                _tints.RemoveAt(_tints.Count - 1);
            return 3;
        }
        if (string.CompareOrdinal(text, at, "[b]", 0, 3) == 0 || string.CompareOrdinal(text, at, "[/b]", 0, 4) == 0)
        {
            _isBold = text[at + 1] == 'b' || Style is UIFontStyle.Bold or UIFontStyle.BoldAndItalic;
            return text[at + 1] == 'b' ? 3 : 4;
        }
        foreach (var digits in (ReadOnlySpan<int>)[6, 8])
            if (at + digits + 1 < text.Length && text[at + digits + 1] == ']' &&
                char.IsAsciiHexDigit(text[at + 1]) && Color.TryParse(text.AsSpan(at + 1, digits), out var color))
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
        var letters = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Letters);
        var first = 0;
        var chance = -1;
        var x = 0f;
        var ink = 0f;
        for (var i = 0; i < letters.Length; i++)
        {
            ref var letter = ref letters[i];
            if (letter.Character == '\n')
            {
                if (!End(letters, first, i, ink, letter.SourceIndex))
                    return;
                first = i + 1;
                chance = -1;
                x = 0;
                ink = 0;
                continue;
            }
            if (i > first)
            {
                ref readonly var before = ref letters[i - 1];
                if (before.Letter.Face is { } face && face == letter.Letter.Face && !LineBreaking.IsWide(letter.Character))
                    x += face.Kern(before.Letter.Glyph, letter.Letter.Glyph) * Size;
                if (LineBreaking.CanBreak(before.Character, letter.Character))
                    chance = i;
            }
            letter.X = x;
            x += letter.Letter.Advance * Size;
            if (!LineBreaking.IsBlank(letter.Character))
            {
                if (MaxWidth > 0 && x > MaxWidth + 0.01f && i > first)
                {
                    var next = chance > first ? chance : i;
                    if (!End(letters, first, next, InkWidth(letters, first, next), letters[next].SourceIndex))
                        return;
                    // The rest of the broken word is placed again, on the new line.
                    first = next;
                    chance = -1;
                    x = 0;
                    ink = 0;
                    i = next - 1;
                    continue;
                }
                ink = x;
            }
            x += Spacing.X;
        }
        if (letters.Length > 0)
            End(letters, first, letters.Length, ink, length);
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
