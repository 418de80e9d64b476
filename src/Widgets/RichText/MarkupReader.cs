using System.Net;
using System.Text;

namespace Dawnmere.Widgets;

/// <summary>Takes a text with tags apart: stretches of text and tags, one after another. It forgives blanks where none belong;
/// a bracket that begins no tag is text.</summary>
public sealed class MarkupReader(string markup)
{
    private readonly List<(string Name, string Value)> _attributes = [];
    private int _at;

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
        if (_at >= markup.Length)
            return false;
        if (ReadTag())
            return true;
        var end = _at;
        do
            end = markup.IndexOf('<', end + 1);
        while (end > 0 && !IsTag(end));
        end = end < 0 ? markup.Length : end;
        IsText = true;
        Text = WebUtility.HtmlDecode(markup[_at..end]);
        _at = end;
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
        var next = Skip(at + 1);
        if (next < markup.Length && markup[next] == '/')
            next = Skip(next + 1);
        return next < markup.Length && char.IsAsciiLetter(markup[next]) && markup.IndexOf('>', next) > 0;
    }

    private bool ReadTag()
    {
        if (markup[_at] != '<' || !IsTag(_at))
            return false;
        var at = Skip(_at + 1);
        IsEndTag = markup[at] == '/';
        at = IsEndTag ? Skip(at + 1) : at;
        Tag = Word(ref at).ToLowerInvariant();
        IsText = false;
        Text = "";
        _attributes.Clear();
        while ((at = Skip(at)) < markup.Length && markup[at] != '>')
        {
            var name = Word(ref at);
            var sign = Skip(at);
            if (name.Length == 0)
                at++;
            else if (sign < markup.Length && markup[sign] == '=')
            {
                at = Skip(sign + 1);
                _attributes.Add((name, Value(ref at)));
            }
        }
        _at = at + 1;
        return true;
    }

    private string Word(ref int at)
    {
        var first = at;
        while (at < markup.Length && (char.IsAsciiLetterOrDigit(markup[at]) || markup[at] == '-'))
            at++;
        return markup[first..at];
    }

    private string Value(ref int at)
    {
        var mark = at < markup.Length && markup[at] is '\'' or '"' ? markup[at++] : ' ';
        var first = at;
        while (at < markup.Length && markup[at] != mark && !(mark == ' ' && markup[at] == '>'))
            at++;
        return WebUtility.HtmlDecode(markup[first..(mark == ' ' ? at : at++)]);
    }

    private int Skip(int at)
    {
        while (at < markup.Length && char.IsWhiteSpace(markup[at]))
            at++;
        return at;
    }
}
