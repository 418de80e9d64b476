using System.Globalization;
using System.Text;

namespace Dawnmere.Base;

/// <summary>
/// The JSON of the platform's services. It is read leniently: commas may be missing or doubled, and what follows the
/// first value is ignored. An escaped character code stays a reference for the HTML that shows it.
/// </summary>
internal ref struct JsonReader(string text)
{
    // Deeper nesting is nobody's answer; it would only exhaust the stack.
    private const int MostDepth = 200;

    private readonly ReadOnlySpan<char> _text = text;
    private int _at;
    private int _depth;

    /// <summary>Reads one value; false when none begins here.</summary>
    public bool TryRead(out object? value)
    {
        value = null;
        SkipBlanks();
        if (_at == _text.Length)
            return false;
        switch (_text[_at])
        {
            case '{':
                value = Nested() ? ReadObject() : null;
                _depth--;
                return true;
            case '[':
                value = Nested() ? ReadArray() : null;
                _depth--;
                return true;
            case '"':
                value = ReadString();
                return true;
            case '-' or (>= '0' and <= '9'):
                value = ReadNumber();
                return true;
        }
        if (Take("true"))
            value = true;
        else if (Take("false"))
            value = false;
        else
            return Take("null");
        return true;
    }

    private bool Nested()
    {
        if (++_depth <= MostDepth)
            return true;
        _at = _text.Length;
        return false;
    }

    private Dictionary<string, object?>? ReadObject()
    {
        var table = new Dictionary<string, object?>();
        _at++;
        while (SkipCommas())
        {
            if (Take("}"))
                return table;
            if (!StartsToken() || ReadString() is not { } key)
                return null;
            SkipBlanks();
            if (!Take(":"))
            {
                // Whatever stands in its place is used up.
                _at = Math.Min(_at + 1, _text.Length);
                return null;
            }
            if (!TryRead(out var value))
                return null;
            table[key] = value;
        }
        return null;
    }

    private List<object?>? ReadArray()
    {
        var list = new List<object?>();
        _at++;
        while (SkipCommas())
        {
            if (Take("]"))
                return list;
            if (!TryRead(out var value))
                return null;
            list.Add(value);
        }
        return null;
    }

    private string? ReadString()
    {
        var value = new StringBuilder();
        for (_at++; _at < _text.Length; _at++)
        {
            var c = _text[_at];
            if (c == '"')
            {
                _at++;
                return value.ToString();
            }
            if (c != '\\')
            {
                value.Append(c);
                continue;
            }
            if (++_at == _text.Length)
                return null;
            switch (_text[_at])
            {
                case '"' or '\\' or '/': value.Append(_text[_at]); break;
                case 'b': value.Append('\b'); break;
                case 'f': value.Append('\f'); break;
                case 'n': value.Append('\n'); break;
                case 'r': value.Append('\r'); break;
                case 't': value.Append('\t'); break;
                case 'u':
                    if (_at + 4 >= _text.Length)
                    {
                        _at = _text.Length;
                        return null;
                    }
                    value.Append("&#x").Append(_text.Slice(_at + 1, 4)).Append(';');
                    _at += 4;
                    break;
            }
        }
        return null;
    }

    private double ReadNumber()
    {
        var length = _text[_at..].IndexOfAnyExcept("0123456789+-.eE");
        var number = length < 0 ? _text[_at..] : _text.Slice(_at, length);
        _at += number.Length;
        return double.Parse(number, NumberStyles.Float, CultureInfo.InvariantCulture);
    }

    private readonly bool StartsToken() =>
        _text[_at] is '{' or '}' or '[' or ']' or ':' or '"' or '-' or (>= '0' and <= '9') ||
        _text[_at..].StartsWith("true") || _text[_at..].StartsWith("false") || _text[_at..].StartsWith("null");

    private bool Take(string word)
    {
        if (!_text[_at..].StartsWith(word))
            return false;
        _at += word.Length;
        return true;
    }

    private void SkipBlanks()
    {
        while (_at < _text.Length && _text[_at] is ' ' or '\t' or '\n' or '\r')
            _at++;
    }

    /// <summary>False when the text ends.</summary>
    private bool SkipCommas()
    {
        while (_at < _text.Length && _text[_at] is ' ' or '\t' or '\n' or '\r' or ',')
            _at++;
        return _at < _text.Length;
    }
}
