using System.Buffers;
using System.Text;

namespace Vrel.Xml;

/// <summary>An attribute of an element, linked to its neighbours.</summary>
public sealed class XAttribute
{
    public static readonly XAttribute[] EmptySequence = [];

    // Both quotes are escaped, because the parser ends a value at either of them.
    private static readonly SearchValues<char> Escaped = SearchValues.Create("<>&\"'\r\n\t");

    public XAttribute(string name = "", string? value = "") => (Name, Value) = (name, value ?? "");

    /// <summary>Copies name and value, but not the neighbours.</summary>
    public XAttribute(XAttribute other)
    {
        ArgumentNullException.ThrowIfNull(other);
        Name = other.Name;
        Value = other.Value;
    }

    public string Name { get; set; }
    public string Value { get; set; }
    public XAttribute? NextAttribute { get; internal set; }
    public XAttribute? PreviousAttribute { get; internal set; }

    public static explicit operator string?(XAttribute? attribute) => attribute?.Value;

    /// <summary>Accepts "1", "true", "0" and "false", also with blanks around them. Anything else throws.</summary>
    public static explicit operator bool(XAttribute? attribute)
    {
        if (attribute?.Value == null)
            throw new ArgumentNullException(nameof(attribute));
        return TryParseBool(attribute.Value, out var value)
            ? value
            : throw new FormatException(attribute.Value + " is not a valid boolean value");
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        GetString(text);
        return text.ToString();
    }

    /// <summary>Appends the attribute as it is written in a tag, with a leading blank.</summary>
    public void GetString(StringBuilder builder)
    {
        builder.Append(' ').Append(Name).Append("=\"");
        var rest = Value.AsSpan();
        for (int i; (i = rest.IndexOfAny(Escaped)) >= 0; rest = rest[(i + 1)..])
        {
            builder.Append(rest[..i]).Append(rest[i] switch
            {
                '<' => "&lt;",
                '>' => "&gt;",
                '&' => "&amp;",
                '"' => "&quot;",
                '\'' => "&#39;",
                '\r' => "&#xD;",
                '\n' => "&#xA;",
                _ => "&#x9;",
            });
        }
        builder.Append(rest).Append('"');
    }

    internal static bool TryParseBool(string? text, out bool value)
    {
        var word = text.AsSpan().Trim(" \r\n\t");
        value = word is "1" or "true";
        return value || word is "0" or "false";
    }
}
