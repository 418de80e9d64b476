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
    private bool IsTag(int at)
    {
        var next = SkipWhitespace(at + 1);
        if (next < markup.Length && markup[next] == '/')
            next = SkipWhitespace(next + 1);
        return next < markup.Length && char.IsAsciiLetter(markup[next]) && markup.IndexOf('>', next) > 0;
    }

    private bool ReadTag()
    {
        if (markup[_position] != '<' || !IsTag(_position))
            return false;
        var at = SkipWhitespace(_position + 1);
        IsEndTag = markup[at] == '/';
        at = IsEndTag ? SkipWhitespace(at + 1) : at;
        Tag = ReadWord(ref at).ToLowerInvariant();
        IsText = false;
        Text = "";
        _attributes.Clear();
        while ((at = SkipWhitespace(at)) < markup.Length && markup[at] != '>')
        {
            var name = ReadWord(ref at);
            var sign = SkipWhitespace(at);
            if (name.Length == 0)
                at++;
            else if (sign < markup.Length && markup[sign] == '=')
            {
                at = SkipWhitespace(sign + 1);
                _attributes.Add((name, ReadValue(ref at)));
            }
        }
        _position = at + 1;
        return true;
    }

    private string ReadWord(ref int at)
    {
        var first = at;
        while (at < markup.Length && (char.IsAsciiLetterOrDigit(markup[at]) || markup[at] == '-'))
            at++;
        return markup[first..at];
    }

    private string ReadValue(ref int at)
    {
        var mark = at < markup.Length && markup[at] is '\'' or '"' ? markup[at++] : ' ';
        var first = at;
        while (at < markup.Length && markup[at] != mark && !(mark == ' ' && markup[at] == '>'))
            at++;
        return WebUtility.HtmlDecode(markup[first..(mark == ' ' ? at : at++)]);
    }

    private int SkipWhitespace(int at)
    {
        while (at < markup.Length && char.IsWhiteSpace(markup[at]))
            at++;
        return at;
    }
}
