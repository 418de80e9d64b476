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
        new TextReader(text).Run(root);
        return root.Children is [XElement only] ? only : root;
    }

    /// <summary>One reading of one text. Names and short values are kept once each.</summary>
    private ref struct TextReader(string source)
    {
        private const int MaxInternedLength = 36;

        /// <summary>A row that leaves out more columns than this has names of its own.</summary>
        private const int MaxSkippedColumns = 100;

        private readonly ReadOnlySpan<char> _text = source;
        private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _interned =
            new HashSet<string>().GetAlternateLookup<ReadOnlySpan<char>>();
        private int _position;
        private readonly List<string> _names = [];
        private readonly List<int> _valueRanges = [];
        private string[] _columns = [];

        public void Run(XElement root)
        {
            var open = new Stack<XElement>();
            var parent = root;
            while (MoveTo('<'))
            {
                switch (_text[(_position + 1)..])
                {
                    case ['?', ..]:
                        SkipPast("?>", 2);
                        break;
                    case ['!', '-', '-', ..]:
                        SkipPast("-->", 4);
                        break;
                    case ['!', '[', 'C', 'D', 'A', 'T', 'A', '[', ..]:
                        SkipPast("]]>", 9);
                        break;
                    case ['!', ..]:
                        _position += 2;
                        break;
                    case ['/', ..]:
                        if (!MoveTo('>'))
                            return;
                        _position++;
                        if (!open.TryPop(out parent!))
                            throw new FormatException($"a closing tag ends before index {_position}, but no element is open");
                        break;
                    default:
                        if (ReadOpeningTag(out var isEmpty) is not { } element)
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
        private XElement? ReadOpeningTag(out bool isEmpty)
        {
            _position++;
            var element = new XElement(ReadName(), ReadAttributes());
            isEmpty = false;
            if (!MoveToTagEnd())
                return null;
            isEmpty = _text[_position] == '/';
            _position += isEmpty ? 2 : 1;
            return element;
        }

        private string ReadName()
        {
            var rest = _text[_position..];
            var length = 0;
            while (length < rest.Length && rest[length] is not ('\t' or ' ' or '>') && !IsSelfClosingEnd(rest, length))
                length++;
            _position += length;
            return Intern(rest[..length]);
        }

        private LazyAttributes ReadAttributes()
        {
            _names.Clear();
            _valueRanges.Clear();
            // The rows of a table have the same columns in the same order, so the last one foretells the names.
            var expected = 0;
            while (true)
            {
                SkipWhitespace();
                var name = ReadAttributeName(ref expected);
                if (name.Length == 0)
                    break;
                SkipWhitespace();
                if (_position == _text.Length)
                    break;
                if (_text[_position] != '=')
                    throw new FormatException($"need =, but is {_text[_position]}, pos=>{_position}");
                _position++;
                if (!ReadValue(out var start, out var length))
                    break;
                _names.Add(name);
                _valueRanges.Add(start);
                _valueRanges.Add(length);
            }
            if (_names.Count == 0)
                return default;
            if (!_columns.AsSpan().StartsWith(CollectionsMarshal.AsSpan(_names)))
                _columns = [.. _names];
            return new LazyAttributes(source, _columns, [.. _valueRanges]);
        }

        private string ReadAttributeName(ref int expected)
        {
            var rest = _text[_position..];
            for (var column = expected; column < Math.Min(_columns.Length, expected + MaxSkippedColumns); column++)
            {
                var name = _columns[column];
                if (name.Length < rest.Length && rest[name.Length] == '=' && rest.StartsWith(name))
                {
                    expected = column + 1;
                    _position += name.Length;
                    return name;
                }
            }
            var length = 0;
            while (length < rest.Length && rest[length] is not ('\t' or ' ' or '=' or '>') && !IsSelfClosingEnd(rest, length) &&
                !(length == 0 && rest[0] == '/'))
                length++;
            _position += length;
            return Intern(rest[..length]);
        }

        /// <summary>What stands between two quotes of either kind; false when the text breaks off before the second.</summary>
        private bool ReadValue(out int start, out int length)
        {
            for (; _position < _text.Length && _text[_position] is not ('"' or '\''); _position++)
            {
                if (_text[_position] is '<' or '>' || IsSelfClosingEnd())
                    throw new FormatException($"parse error [>,/>], pos=>{_position}");
            }
            start = Math.Min(_position + 1, _text.Length);
            length = _text[start..].IndexOfAny('"', '\'');
            _position = length < 0 ? _text.Length : start + length + 1;
            return length >= 0;
        }

        /// <summary>Moves to '>' or "/>"; false when the text ends first.</summary>
        private bool MoveToTagEnd()
        {
            while (_position < _text.Length && _text[_position] != '>' && !IsSelfClosingEnd())
                _position++;
            return _position < _text.Length;
        }

        private readonly bool IsSelfClosingEnd() => IsSelfClosingEnd(_text, _position);

        private static bool IsSelfClosingEnd(ReadOnlySpan<char> text, int at) =>
            text[at] == '/' && at + 1 < text.Length && text[at + 1] == '>';

        private void SkipWhitespace()
        {
            while (_position < _text.Length && _text[_position] is ' ' or '\t' or '\n' or '\r')
                _position++;
        }

        private bool MoveTo(char wanted)
        {
            var distance = _text[_position..].IndexOf(wanted);
            _position = distance < 0 ? _text.Length : _position + distance;
            return distance >= 0;
        }

        private void SkipPast(string end, int opening)
        {
            var start = Math.Min(_position + opening, _text.Length);
            var distance = _text[start..].IndexOf(end);
            _position = distance < 0 ? _text.Length : start + distance + end.Length;
        }

        private readonly string Intern(ReadOnlySpan<char> text)
        {
            if (text.Length > MaxInternedLength)
                return text.ToString();
            if (_interned.TryGetValue(text, out var known))
                return known;
            _interned.Add(text);
            _interned.TryGetValue(text, out known);
            return known!;
        }
    }
}
