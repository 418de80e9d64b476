using System.Net;
using System.Text;

namespace Dawnmere.Widgets;

/// <summary>Splits markup into texts and tags. Tolerates extra blanks. A '&lt;' that does not begin a tag is text.</summary>
public sealed class MarkupReader(string markup)
{
    private readonly List<(string Name, string Value)> _attributes = [];
    private int _position;

    /// <summary>Whether the current piece is text. Otherwise it is the tag <see cref="Tag"/>.</summary>
    public bool IsText { get; private set; }

    public string Text { get; private set; } = "";

    /// <summary>Name of the tag in lower case.</summary>
    public string Tag { get; private set; } = "";

    public bool IsEndTag { get; private set; }

    /// <summary>Escapes a text so that it contains no tags. Use it for everything that players have typed.</summary>
    public static string Escape(string text)
    {
        var safe = new StringBuilder(text.Length);
        foreach (var letter in text)
            _ = letter switch
            {
                '<' => safe.Append("&lt;"),
                '>' => safe.Append("&gt;"),
                '&' => safe.Append("&amp;"),
                '\'' => safe.Append("&#39;"),
                '"' => safe.Append("&quot;"),
                _ when char.IsControl(letter) => safe.Append(' '),
                _ => safe.Append(letter),
            };
        return safe.ToString();
    }

    /// <summary>Reads the next piece. Returns false at the end.</summary>
    public bool Read()
    {
        if (_position >= markup.Length)
            return false;
        if (ReadTag())
            return true;
        var end = _position;
        do
            end = markup.IndexOf('<', end + 1);
        while (end > 0 && !IsTag(end));
        end = end < 0 ? markup.Length : end;
        IsText = true;
        Text = WebUtility.HtmlDecode(markup[_position..end]);
        _position = end;
        return true;
    }

    /// <summary>Returns an attribute of the tag, or null if it is missing.</summary>
    public string? this[string name]
    {
        get
        {
            foreach (var (key, value) in _attributes)
                if (key.Equals(name, StringComparison.OrdinalIgnoreCase))
                    return value;
            return null;
        }
    }

    /// <summary>Whether a tag begins here: '&lt;', optionally '/', then a letter, and a '&gt;' somewhere after it.</summary>
    private bool IsTag(int index)
    {
        var next = SkipWhitespace(index + 1);
        if (next < markup.Length && markup[next] == '/')
            next = SkipWhitespace(next + 1);
        return next < markup.Length && char.IsAsciiLetter(markup[next]) && markup.IndexOf('>', next) > 0;
    }

    private bool ReadTag()
    {
        if (markup[_position] != '<' || !IsTag(_position))
            return false;
        var index = SkipWhitespace(_position + 1);
        IsEndTag = markup[index] == '/';
        index = IsEndTag ? SkipWhitespace(index + 1) : index;
        Tag = ReadWord(ref index).ToLowerInvariant();
        IsText = false;
        Text = "";
        _attributes.Clear();
        while ((index = SkipWhitespace(index)) < markup.Length && markup[index] != '>')
        {
            var name = ReadWord(ref index);
            var sign = SkipWhitespace(index);
            if (name.Length == 0)
                index++;
            else if (sign < markup.Length && markup[sign] == '=')
            {
                index = SkipWhitespace(sign + 1);
                _attributes.Add((name, ReadValue(ref index)));
            }
        }
        _position = index + 1;
        return true;
    }

    private string ReadWord(ref int index)
    {
        var first = index;
        while (index < markup.Length && (char.IsAsciiLetterOrDigit(markup[index]) || markup[index] == '-'))
            index++;
        return markup[first..index];
    }

    private string ReadValue(ref int index)
    {
        var mark = index < markup.Length && markup[index] is '\'' or '"' ? markup[index++] : ' ';
        var first = index;
        while (index < markup.Length && markup[index] != mark && !(mark == ' ' && markup[index] == '>'))
            index++;
        return WebUtility.HtmlDecode(markup[first..(mark == ' ' ? index : index++)]);
    }

    private int SkipWhitespace(int index)
    {
        while (index < markup.Length && char.IsWhiteSpace(markup[index]))
            index++;
        return index;
    }
}
