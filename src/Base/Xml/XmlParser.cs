using System.Runtime.InteropServices;

namespace Vrel.Xml;

/// <summary>
/// Reads a tree of elements and attributes in one pass. Texts, comments, CDATA sections and declarations are passed over.
/// It forgives what it can: the names of closing tags are not compared, and a text that breaks off gives what stood before.
/// </summary>
public static partial class XmlParser
{
    /// <summary>The top element; several of them, or none, come inside an element named "root".</summary>
    public static XElement Parse(string text)
    {
        var root = new XElement("root");
        new Scan(text).Run(root);
        return root.Children is [XElement only] ? only : root;
    }

    /// <summary>One reading of one text. Names and short values are kept once each.</summary>
    private ref struct Scan(string source)
    {
        private const int LongestShared = 36;

        /// <summary>A row that leaves out more columns than this has names of its own.</summary>
        private const int MostLeftOut = 100;

        private readonly ReadOnlySpan<char> _text = source;
        private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _shared =
            new HashSet<string>().GetAlternateLookup<ReadOnlySpan<char>>();
        private int _at;
        private readonly List<string> _names = [];
        private readonly List<int> _places = [];
        private string[] _columns = [];

        public void Run(XElement root)
        {
            var open = new Stack<XElement>();
            var parent = root;
            while (Next('<'))
            {
                switch (_text[(_at + 1)..])
                {
                    case ['?', ..]:
                        PassOver("?>", 2);
                        break;
                    case ['!', '-', '-', ..]:
                        PassOver("-->", 4);
                        break;
                    case ['!', '[', 'C', 'D', 'A', 'T', 'A', '[', ..]:
                        PassOver("]]>", 9);
                        break;
                    case ['!', ..]:
                        _at += 2;
                        break;
                    case ['/', ..]:
                        if (!Next('>'))
                            return;
                        _at++;
                        if (!open.TryPop(out parent!))
                            throw new FormatException($"a closing tag ends before index {_at}, but no element is open");
                        break;
                    default:
                        if (OpeningTag(out var isEmpty) is not { } element)
                            return;
                        parent.Add(element);
                        if (isEmpty)
                            break;
                        open.Push(parent);
                        parent = element;
                        break;
                }
            }
        }

        /// <summary>Null when the text breaks off.</summary>
        private XElement? OpeningTag(out bool isEmpty)
        {
            _at++;
            var element = new XElement(Name(), Attributes());
            isEmpty = false;
            if (!EndOfTag())
                return null;
            isEmpty = _text[_at] == '/';
            _at += isEmpty ? 2 : 1;
            return element;
        }

        private string Name()
        {
            var rest = _text[_at..];
            var length = 0;
            while (length < rest.Length && rest[length] is not ('\t' or ' ' or '>') && !IsEmptyEnd(rest, length))
                length++;
            _at += length;
            return Share(rest[..length]);
        }

        private LazyAttributes Attributes()
        {
            _names.Clear();
            _places.Clear();
            // The rows of a table have the same columns in the same order, so the last one foretells the names.
            var expected = 0;
            while (true)
            {
                SkipBlanks();
                var name = AttributeName(ref expected);
                if (name.Length == 0)
                    break;
                SkipBlanks();
                if (_at == _text.Length)
                    break;
                if (_text[_at] != '=')
                    throw new FormatException($"need =, but is {_text[_at]}, pos=>{_at}");
                _at++;
                if (!Value(out var start, out var length))
                    break;
                _names.Add(name);
                _places.Add(start);
                _places.Add(length);
            }
            if (_names.Count == 0)
                return default;
            if (!_columns.AsSpan().StartsWith(CollectionsMarshal.AsSpan(_names)))
                _columns = [.. _names];
            return new LazyAttributes(source, _columns, [.. _places]);
        }

        private string AttributeName(ref int expected)
        {
            var rest = _text[_at..];
            for (var column = expected; column < Math.Min(_columns.Length, expected + MostLeftOut); column++)
            {
                var name = _columns[column];
                if (name.Length < rest.Length && rest[name.Length] == '=' && rest.StartsWith(name))
                {
                    expected = column + 1;
                    _at += name.Length;
                    return name;
                }
            }
            var length = 0;
            while (length < rest.Length && rest[length] is not ('\t' or ' ' or '=' or '>') && !IsEmptyEnd(rest, length) &&
                !(length == 0 && rest[0] == '/'))
                length++;
            _at += length;
            return Share(rest[..length]);
        }

        /// <summary>What stands between two quotes of either kind; false when the text breaks off before the second.</summary>
        private bool Value(out int start, out int length)
        {
            for (; _at < _text.Length && _text[_at] is not ('"' or '\''); _at++)
            {
                if (_text[_at] is '<' or '>' || IsEmptyEnd())
                    throw new FormatException($"parse error [>,/>], pos=>{_at}");
            }
            start = Math.Min(_at + 1, _text.Length);
            length = _text[start..].IndexOfAny('"', '\'');
            _at = length < 0 ? _text.Length : start + length + 1;
            return length >= 0;
        }

        /// <summary>Moves to '>' or "/>"; false when the text ends first.</summary>
        private bool EndOfTag()
        {
            while (_at < _text.Length && _text[_at] != '>' && !IsEmptyEnd())
                _at++;
            return _at < _text.Length;
        }

        private readonly bool IsEmptyEnd() => IsEmptyEnd(_text, _at);

        private static bool IsEmptyEnd(ReadOnlySpan<char> text, int at) =>
            text[at] == '/' && at + 1 < text.Length && text[at + 1] == '>';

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
