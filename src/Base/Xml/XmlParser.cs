using System.Globalization;
using System.Text;

namespace Vrel.Xml;

/// <summary>
/// Reads a tree of elements and attributes in one pass. Texts, comments, CDATA sections and declarations are passed over.
/// It forgives what it can: the names of closing tags are not compared, and a text that breaks off gives what stood before.
/// </summary>
public static class XmlParser
{
    /// <summary>The top element; several of them, or none, come inside an element named "root".</summary>
    public static XElement Parse(string text)
    {
        var root = new XElement("root");
        new Scan(text).Run(root);
        return root.Children is [XElement only] ? only : root;
    }

    /// <summary>Puts the characters in place of their references ("&amp;lt;", "&amp;#65;").</summary>
    public static string? ReplaceSpecMark(string? text)
    {
        var start = text?.IndexOf('&') ?? -1;
        if (start < 0)
            return text;
        var decoded = new StringBuilder(text!.Length).Append(text, 0, start);
        var rest = text.AsSpan(start);
        while (rest.IndexOf('&') is >= 0 and var mark && rest[mark..].IndexOf(';') is >= 0 and var length)
        {
            var entity = rest.Slice(mark, length + 1);
            decoded.Append(rest[..mark]);
            if (!AppendCharacter(decoded, entity))
                decoded.Append(entity);
            rest = rest[(mark + entity.Length)..];
        }
        return decoded.Append(rest).ToString();
    }

    private static bool AppendCharacter(StringBuilder decoded, ReadOnlySpan<char> entity)
    {
        var known = entity switch
        {
            "&amp;" => '&',
            "&lt;" => '<',
            "&gt;" => '>',
            "&quot;" => '"',
            _ => '\0',
        };
        if (known != 0)
        {
            decoded.Append(known);
            return true;
        }
        var hexadecimal = entity.StartsWith("&#x");
        if (!entity.StartsWith("&#") ||
            !int.TryParse(entity[(hexadecimal ? 3 : 2)..^1], hexadecimal ? NumberStyles.AllowHexSpecifier : NumberStyles.None,
                CultureInfo.InvariantCulture, out var code))
            return false;
        if (Rune.IsValid(code))
            decoded.Append(new Rune(code).ToString());
        else if (code is >= 0 and <= char.MaxValue)
            decoded.Append((char)code);
        else
            return false;
        return true;
    }

    /// <summary>One reading of one text. Names and short values are kept once each.</summary>
    private ref struct Scan(string source)
    {
        private const int LongestShared = 36;

        private readonly ReadOnlySpan<char> _text = source;
        private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _shared =
            new HashSet<string>().GetAlternateLookup<ReadOnlySpan<char>>();
        private int _at;

        public void Run(XElement root)
        {
            var open = new Stack<XElement>();
            var parent = root;
            while (Next('<'))
            {
                switch (_at + 1 < _text.Length ? _text[_at + 1] : '\0')
                {
                    case '?':
                        PassOver("?>", 2);
                        break;
                    case '!' when _text[(_at + 2)..].StartsWith("--"):
                        PassOver("-->", 4);
                        break;
                    case '!' when _text[(_at + 2)..].StartsWith("[CDATA["):
                        PassOver("]]>", 9);
                        break;
                    case '!':
                        _at += 2;
                        break;
                    case '/':
                        if (!Next('>'))
                            return;
                        _at++;
                        if (!open.TryPop(out parent!))
                            throw new FormatException($"a closing tag ends before index {_at}, but no element is open");
                        break;
                    default:
                        _at++;
                        var element = new XElement(Name());
                        Attributes(element);
                        if (!EndOfTag())
                            return;
                        parent.Add(element);
                        if (_text[_at] == '/')
                        {
                            _at += 2;
                            break;
                        }
                        _at++;
                        open.Push(parent);
                        parent = element;
                        break;
                }
            }
        }

        private string Name()
        {
            var start = _at;
            while (_at < _text.Length && _text[_at] is not ('\t' or ' ' or '>') && !IsEmptyEnd())
                _at++;
            return Share(_text[start.._at]);
        }

        private void Attributes(XElement element)
        {
            while (true)
            {
                SkipBlanks();
                var start = _at;
                while (_at < _text.Length && _text[_at] is not ('\t' or ' ' or '=' or '>') && !IsEmptyEnd() &&
                    !(_at == start && _text[_at] == '/'))
                    _at++;
                if (_at == start)
                    return;
                var name = Share(_text[start.._at]);
                SkipBlanks();
                if (_at == _text.Length)
                    return;
                if (_text[_at] != '=')
                    throw new FormatException($"need =, but is {_text[_at]}, pos=>{_at}");
                _at++;
                if (Value() is not { } value)
                    return;
                element.AppendAttribute(name, value);
            }
        }

        /// <summary>What stands between two quotes of either kind; null when the text breaks off before the second.</summary>
        private string? Value()
        {
            for (; _at < _text.Length && _text[_at] is not ('"' or '\''); _at++)
            {
                if (_text[_at] is '<' or '>' || IsEmptyEnd())
                    throw new FormatException($"parse error [>,/>], pos=>{_at}");
            }
            var start = Math.Min(_at + 1, _text.Length);
            var length = _text[start..].IndexOfAny('"', '\'');
            if (length < 0)
            {
                _at = _text.Length;
                return null;
            }
            _at = start + length + 1;
            var value = _text.Slice(start, length);
            if (length <= 2)
                return Share(value);
            return value.Contains('&') && HoldsReference(start, length) ? ReplaceSpecMark(value.ToString()) : value.ToString();
        }

        /// <summary>Whether some '&amp;' has its ';' among the next eight characters; a lone one is text.</summary>
        private readonly bool HoldsReference(int start, int length)
        {
            for (var i = start; i < start + length; i++)
            {
                if (_text[i] == '&' && _text.Slice(i + 1, Math.Min(8, _text.Length - i - 1)).Contains(';'))
                    return true;
            }
            return false;
        }

        /// <summary>Moves to '>' or "/>"; false when the text ends first.</summary>
        private bool EndOfTag()
        {
            while (_at < _text.Length && _text[_at] != '>' && !IsEmptyEnd())
                _at++;
            return _at < _text.Length;
        }

        private readonly bool IsEmptyEnd() => _text[_at] == '/' && _at + 1 < _text.Length && _text[_at + 1] == '>';

        private void SkipBlanks()
        {
            while (_at < _text.Length && _text[_at] is ' ' or '\t' or '\n' or '\r')
                _at++;
        }

        private bool Next(char wanted)
        {
            var distance = _text[_at..].IndexOf(wanted);
            _at = distance < 0 ? _text.Length : _at + distance;
            return distance >= 0;
        }

        private void PassOver(string end, int opening)
        {
            var start = Math.Min(_at + opening, _text.Length);
            var distance = _text[start..].IndexOf(end);
            _at = distance < 0 ? _text.Length : start + distance + end.Length;
        }

        private readonly string Share(ReadOnlySpan<char> text)
        {
            if (text.Length > LongestShared)
                return text.ToString();
            if (_shared.TryGetValue(text, out var known))
                return known;
            _shared.Add(text);
            _shared.TryGetValue(text, out known);
            return known!;
        }
    }
}
