/*
 * Builds a tree of XElement from text by moving one index, the reader's _position, forward from
 * '<' to '<'. Run decides by the characters after each '<' whether to skip a section, close an
 * element or read an opening tag. ReadOpeningTag reads the name, then the attributes, then the end
 * of the tag, and each step starts where the one before left _position. Attribute values are only
 * recorded as ranges in the source. Text that ends early stops the run and keeps the elements
 * added so far, while misplaced closing tags and malformed attributes throw a FormatException.
 */
using System.Runtime.InteropServices;

namespace Vrel.Xml;

/// <summary>Parses XML in a single pass, without text, comments, CDATA sections and declarations. It is lenient: names of closing tags are
/// not compared, and a truncated document gives what comes before the end.</summary>
public static partial class XmlParser
{
    /// <summary>Returns the top element. If there are several or none, they come inside an element named "root".</summary>
    public static XElement Parse(string text)
    {
        var root = new XElement("root");
        new TextReader(text).Run(root);
        // The pattern needs exactly one child, so empty text gives a "root" without children. A
        // single top element is returned with its Parent still set to the "root" made here.
        return root.Children is [XElement only] ? only : root;
    }

    /// <summary>State of one parser run. Short names are interned.</summary>
    private ref struct TextReader(string source)
    {
        private const int MaxInternedLength = 36;

        /// <summary>Limit for the search in the columns of the previous row. A row that skips more columns has its names read from the
        /// text.</summary>
        private const int MaxSkippedColumns = 100;

        private readonly ReadOnlySpan<char> _text = source;
        private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _interned =
            new HashSet<string>().GetAlternateLookup<ReadOnlySpan<char>>();
        private int _position;
        /// <summary>
        /// The two lists are scratch space, cleared for each tag. A value takes two entries in
        /// _valueRanges, its start and its length, so that list is twice as long as _names.
        /// </summary>
        private readonly List<string> _names = [];
        private readonly List<int> _valueRanges = [];
        /// <summary>
        /// Names handed to earlier elements too. Replace the array when the columns change, but do
        /// not write into it.
        /// </summary>
        private string[] _columns = [];

        public void Run(XElement root)
        {
            // Holds the ancestors of parent, not parent itself. An opening tag pushes the old
            // parent, and a closing tag pops it back.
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
                        // The search starts after the four characters of the opening, so the
                        // dashes in "<!-->" do not count as the end as well.
                        SkipPast("-->", 4);
                        break;
                    case ['!', '[', 'C', 'D', 'A', 'T', 'A', '[', ..]:
                        SkipPast("]]>", 9);
                        break;
                    case ['!', ..]:
                        // Other declarations such as DOCTYPE are not parsed. The loop just looks
                        // for the next '<' after these two characters.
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
                        // Added when it opens and not when it closes, so elements still open at
                        // the end of a truncated text stay in the tree.
                        parent.Add(element);
                        if (isEmpty)
                            break;
                        open.Push(parent);
                        parent = element;
                        break;
                }
            }
        }

        /// <summary>Returns null if the text ends within the tag.</summary>
        private XElement? ReadOpeningTag(out bool isEmpty)
        {
            _position++;
            // Arguments are evaluated from left to right, and this relies on it: ReadName must
            // move past the name before ReadAttributes starts.
            var element = new XElement(ReadName(), ReadAttributes());
            isEmpty = false;
            if (!MoveToTagEnd())
                return null;
            // MoveToTagEnd stops at a '/' only if '>' follows, so one character tells the two
            // endings apart.
            isEmpty = _text[_position] == '/';
            _position += isEmpty ? 2 : 1;
            return element;
        }

        private string ReadName()
        {
            var rest = _text[_position..];
            var length = 0;
            // A '/' ends the name only as part of "/>". Elsewhere it belongs to the name.
            while (length < rest.Length && rest[length] is not ('\t' or ' ' or '>') && !IsSelfClosingEnd(rest, length))
                length++;
            _position += length;
            return Intern(rest[..length]);
        }

        private LazyAttributes ReadAttributes()
        {
            _names.Clear();
            _valueRanges.Clear();
            // Rows of a table usually have the same columns in the same order, so try the names of the previous row first.
            var expected = 0;
            while (true)
            {
                SkipWhitespace();
                var name = ReadAttributeName(ref expected);
                // An empty name means the end of the tag, the end of the text, or a character that
                // cannot start a name. MoveToTagEnd then skips whatever is left of the tag.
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
            // A row whose names are the beginning of _columns shares the array. After "id, name,
            // hp", a row with "id, name" keeps the three names but has only two ranges, while "id,
            // hp" gets a new array.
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
                // Without the test for '=' right after the name, the column "id" would also match
                // "idx=". The length test keeps that index within the text.
                if (name.Length < rest.Length && rest[name.Length] == '=' && rest.StartsWith(name))
                {
                    // Later attributes are searched only behind this column. A name that is not
                    // found leaves expected unchanged, so the columns after it can still match.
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

        /// <summary>Finds the next quoted value, in either kind of quotes. Returns false if the closing quote is missing.</summary>
        private bool ReadValue(out int start, out int length)
        {
            // Skips to the opening quote. Reaching the end of the tag first means that the value
            // has no quotes, as in "id=5>", and throws.
            for (; _position < _text.Length && _text[_position] is not ('"' or '\''); _position++)
            {
                if (_text[_position] is '<' or '>' || IsSelfClosingEnd())
                    throw new FormatException($"parse error [>,/>], pos=>{_position}");
            }
            start = Math.Min(_position + 1, _text.Length);
            // Either quote ends the value, whichever opened it. For "id="7"" at index 0, start is
            // 4, length is 1 and _position becomes 6.
            length = _text[start..].IndexOfAny('"', '\'');
            _position = length < 0 ? _text.Length : start + length + 1;
            return length >= 0;
        }

        /// <summary>Moves to '>' or "/>". Returns false if the text ends before.</summary>
        private bool MoveToTagEnd()
        {
            while (_position < _text.Length && _text[_position] != '>' && !IsSelfClosingEnd())
                _position++;
            return _position < _text.Length;
        }

        private readonly bool IsSelfClosingEnd() => IsSelfClosingEnd(_text, _position);

        /// <summary>
        /// The index must lie within the text, so callers compare it with the length first.
        /// </summary>
        private static bool IsSelfClosingEnd(ReadOnlySpan<char> text, int index) =>
            text[index] == '/' && index + 1 < text.Length && text[index + 1] == '>';

        private void SkipWhitespace()
        {
            while (_position < _text.Length && _text[_position] is ' ' or '\t' or '\n' or '\r')
                _position++;
        }

        private bool MoveTo(char wanted)
        {
            var distance = _text[_position..].IndexOf(wanted);
            // Without a match the position goes to the end of the text, which also ends the loop
            // in Run.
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
            // Adding through the span creates the string inside the set, so a second lookup is
            // needed to get that instance.
            _interned.TryGetValue(text, out known);
            return known!;
        }
    }
}
