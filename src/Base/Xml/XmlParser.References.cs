/*
 * Decodes references in one pass from left to right. ReplaceSpecMark cuts out each stretch from an
 * '&' to the next ';' and hands it to AppendCharacter, which appends the character, or appends
 * nothing and returns false so that the caller copies the stretch unchanged. ContainsReference
 * tests a range without allocating anything.
 */
using System.Globalization;
using System.Text;

namespace Vrel.Xml;

// Entity and character references such as "&amp;" and "&#65;".
public static partial class XmlParser
{
    /// <summary>Replaces entity and character references ("&amp;lt;", "&amp;#65;") by their characters. Unknown ones stay.</summary>
    public static string? ReplaceSpecMark(string? text)
    {
        var start = text?.IndexOf('&') ?? -1;
        // Null and text without an '&' come back as they are, without a copy.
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
            // Decoded characters are not scanned again, so "&amp;lt;" becomes "&lt;" and not "<".
            rest = rest[(mark + entity.Length)..];
        }
        return decoded.Append(rest).ToString();
    }

    /// <summary>Whether the text has an '&amp;' with a ';' in the next eight characters. A lone '&amp;' is plain text.</summary>
    internal static bool ContainsReference(ReadOnlySpan<char> text, int start, int length)
    {
        for (var i = start; i < start + length; i++)
        {
            // The window is cut at the end of the text, so an '&' in last place gets an empty one.
            if (text[i] == '&' && text.Slice(i + 1, Math.Min(8, text.Length - i - 1)).Contains(';'))
                return true;
        }
        return false;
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
        // The slice drops the prefix and the ';': "&#65;" gives 65 and "&#x41;" gives hexadecimal
        // 41, both 'A'. "&#;" leaves no digits and is refused.
        var hexadecimal = entity.StartsWith("&#x");
        if (!entity.StartsWith("&#") ||
            !int.TryParse(entity[(hexadecimal ? 3 : 2)..^1], hexadecimal ? NumberStyles.AllowHexSpecifier : NumberStyles.None,
                CultureInfo.InvariantCulture, out var code))
            return false;
        // Up to char.MaxValue only surrogates are invalid runes. They are appended singly, so two
        // references can form a pair. "&#xFFFFFFFF;" parses as -1 and is refused.
        if (Rune.IsValid(code))
            decoded.Append(new Rune(code).ToString());
        else if (code is >= 0 and <= char.MaxValue)
            decoded.Append((char)code);
        else
            return false;
        return true;
    }
}
