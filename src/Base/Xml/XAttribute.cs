using System.Buffers;
using System.Text;

namespace Vrel.Xml;

/// <summary>A name and a value of an element, linked with its neighbours.</summary>
public sealed class XAttribute
{
    public static readonly XAttribute[] EmptySequence = [];

    // The reader ends a value at either quote, so both are written as references.
    private static readonly SearchValues<char> Escaped = SearchValues.Create("<>&\"'\r\n\t");

    public XAttribute(string name = "", string? value = "") => (Name, Value) = (name, value ?? "");

    /// <summary>A copy without neighbours.</summary>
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

    /// <summary>"1", "true", "0" or "false", with blanks around it; anything else is an error.</summary>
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

    /// <summary>Appends the attribute as it stands in a tag, with the blank before it.</summary>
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
