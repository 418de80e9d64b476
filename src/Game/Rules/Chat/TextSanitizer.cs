using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>What players write is shown and never obeyed: here it loses what would act on the text around it.</summary>
public static class TextSanitizer
{
    private const int MaxCombiningMarks = 2; // accents on one letter; towers of them cover the lines above

    /// <summary>Ready to stand in a text with tags.</summary>
    public static string ForMarkup(string? text) => EscapeCleanText(Clean(text));

    /// <summary>The same for a piece of a line that is clean: the blanks at its ends belong to the line.</summary>
    public static string EscapeCleanText(string clean) => MarkupReader.Escape(ReplaceBraces(clean));

    /// <summary>Ready to stand in a label.</summary>
    public static string ForLabel(string? text) => ReplaceBraces(Clean(text)).Replace('[', '(').Replace(']', ')');

    /// <summary>The same where there is little room: what has more letters ends in dots.</summary>
    public static string ForShortLabel(string? text, int maxLength) => ForLabel(text) is var plain && plain.Length > maxLength ? plain[..maxLength] + "…" : plain;

    /// <summary>Puts words into the places "{0}", "{1}" and so on of a line. Other braces stand around colours and stay; what the words hold fills no place.</summary>
    public static string FillPlaceholders(string line, params ReadOnlySpan<string?> words)
    {
        var filled = new StringBuilder(line.Length);
        for (var i = 0; i < line.Length; i++)
            if (i + 2 < line.Length && line[i] == '{' && line[i + 2] == '}' && char.IsAsciiDigit(line[i + 1]))
            {
                if (line[i + 1] - '0' is var place && place < words.Length) filled.Append(words[place]);
                i += 2;
            }
            else filled.Append(line[i]);
        return filled.ToString();
    }

    /// <summary>Without signs that nobody sees, that turn the direction of what follows, or that pile up.</summary>
    public static string Clean(string? text)
    {
        var clean = new StringBuilder(text?.Length ?? 0);
        var marks = 0;
        foreach (var rune in (text ?? "").EnumerateRunes())
        {
            var kind = Rune.GetUnicodeCategory(rune);
            marks = kind is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            if (marks > MaxCombiningMarks || kind is UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned || rune == Rune.ReplacementChar)
                continue;
            var isBlank = Rune.IsControl(rune) || Rune.IsWhiteSpace(rune);
            if (!isBlank) clean.Append(rune);
            else if (clean.Length > 0 && clean[^1] != ' ') clean.Append(' ');
        }
        return clean.ToString();
    }

    /// <summary>Braces stand around links and colours.</summary>
    private static string ReplaceBraces(string text) => text.Replace('{', '(').Replace('}', ')').Replace('｛', '(').Replace('｝', ')');
}
