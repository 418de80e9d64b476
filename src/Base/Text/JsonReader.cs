using System.Globalization;
using System.Text;

namespace Dawnmere.Base;

/// <summary>Lenient JSON parser for the platform's services: commas may be missing or doubled, and text after the first value is ignored.
/// "\u00e9" becomes the HTML reference "&amp;#x00e9;", because the text is shown as HTML.</summary>
internal ref struct JsonReader(string text)
{
    // No real answer is nested deeper. Without a limit a hostile one could overflow the stack.
    private const int MaxDepth = 200;

    private readonly ReadOnlySpan<char> _text = text;
    private int _position;
    private int _depth;

    /// <summary>Reads one value. Returns false if there is none at this position.</summary>
    public bool TryRead(out object? value)
    {
        value = null;
        SkipWhitespace();
        if (_position == _text.Length)
            return false;
        switch (_text[_position])
        {
            case '{':
                value = TryEnterLevel() ? ReadObject() : null;
                _depth--;
                return true;
            case '[':
                value = TryEnterLevel() ? ReadArray() : null;
                _depth--;
                return true;
            case '"':
                value = ReadString();
                return true;
            case '-' or (>= '0' and <= '9'):
                value = ReadNumber();
                return true;
        }
        if (TrySkip("true"))
            value = true;
        else if (TrySkip("false"))
            value = false;
        else
            return TrySkip("null");
        return true;
    }

    private bool TryEnterLevel()
    {
        if (++_depth <= MaxDepth)
            return true;
        _position = _text.Length;
        return false;
    }

    private Dictionary<string, object?>? ReadObject()
    {
        var table = new Dictionary<string, object?>();
        _position++;
        while (SkipToNext())
        {
            if (TrySkip("}"))
                return table;
            if (!IsAtToken() || ReadString() is not { } key)
                return null;
            SkipWhitespace();
            if (!TrySkip(":"))
            {
                SkipToken();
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
        _position++;
        while (SkipToNext())
        {
            if (TrySkip("]"))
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
        for (_position++; _position < _text.Length; _position++)
        {
            var c = _text[_position];
            if (c == '"')
            {
                _position++;
                return value.ToString();
            }
            if (c != '\\')
            {
                value.Append(c);
                continue;
            }
            if (++_position == _text.Length)
                return null;
            switch (_text[_position])
            {
                case '"' or '\\' or '/': value.Append(_text[_position]); break;
                case 'b': value.Append('\b'); break;
                case 'f': value.Append('\f'); break;
                case 'n': value.Append('\n'); break;
                case 'r': value.Append('\r'); break;
                case 't': value.Append('\t'); break;
                case 'u':
                    if (_position + 4 >= _text.Length)
                    {
                        _position = _text.Length;
                        return null;
                    }
                    value.Append("&#x").Append(_text.Slice(_position + 1, 4)).Append(';');
                    _position += 4;
                    break;
            }
        }
        return null;
    }

    private double ReadNumber()
    {
        var length = _text[_position..].IndexOfAnyExcept("0123456789+-.eE");
        var number = length < 0 ? _text[_position..] : _text.Slice(_position, length);
        _position += number.Length;
        return double.Parse(number, NumberStyles.Float, CultureInfo.InvariantCulture);
    }

    private readonly bool IsAtToken() =>
        _text[_position] is '{' or '}' or '[' or ']' or ':' or '"' or '-' or (>= '0' and <= '9') ||
        _text[_position..].StartsWith("true") || _text[_position..].StartsWith("false") || _text[_position..].StartsWith("null");

    /// <summary>Skips a bracket, comma or word, or the first character of a text or number. Any other character is not skipped.</summary>
    private void SkipToken()
    {
        if (_position == _text.Length || TrySkip("true") || TrySkip("false") || TrySkip("null"))
            return;
        if (IsAtToken() || _text[_position] == ',')
            _position++;
    }

    private bool TrySkip(string word)
    {
        if (!_text[_position..].StartsWith(word))
            return false;
        _position += word.Length;
        return true;
    }

    private void SkipWhitespace()
    {
        while (_position < _text.Length && _text[_position] is ' ' or '\t' or '\n' or '\r')
            _position++;
    }

    /// <summary>Skips white space and commas. Returns false at the end of the text.</summary>
    private bool SkipToNext()
    {
        while (_position < _text.Length && _text[_position] is ' ' or '\t' or '\n' or '\r' or ',')
            _position++;
        return _position < _text.Length;
    }
}
