using System.Net;
using System.Text;

namespace Dawnmere.Widgets;

/// <summary>Takes a text with tags apart: stretches of text and tags, one after another. It forgives blanks where none belong;
/// a bracket that begins no tag is text.</summary>
public sealed class MarkupReader(string markup)
{
    private readonly List<(string Name, string Value)> _attributes = [];
    private int _position;

    /// <summary>What stands here: a text, or else the tag <see cref="Tag"/>.</summary>
    public bool IsText { get; private set; }

    public string Text { get; private set; } = "";

    /// <summary>The tag's name in small letters.</summary>
    public string Tag { get; private set; } = "";

    public bool IsEndTag { get; private set; }

    /// <summary>A text that says of itself what it says here, whatever somebody typed. What players write goes through this.</summary>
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

    /// <summary>Goes on to the next piece; false at the end.</summary>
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

    /// <summary>A value of the tag; null when it does not say.</summary>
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

    /// <summary>A bracket, then perhaps a stroke, then a letter, and a closing bracket somewhere.</summary>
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
