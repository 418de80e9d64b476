using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Makes texts of players safe to display, so that they neither act as markup nor disturb the text around them.</summary>
public static class TextSanitizer
{
    private const int MaxCombiningMarks = 2; // on one letter; more would cover the lines above

    /// <summary>Longer than any message that a player can write. A server could otherwise freeze the game with a name.</summary>
    private const int MaxLength = 500;

    /// <summary>Cleans and escapes a text for markup.</summary>
    public static string ForMarkup(string? text) => EscapeCleanText(Clean(text));

    /// <summary>Escapes part of a text that is already clean. Keeps the blanks at its ends, because they separate it from the text around
    /// it.</summary>
    public static string EscapeCleanText(string clean) => MarkupReader.Escape(ReplaceBraces(clean));

    /// <summary>Cleans a text for a label. Brackets and braces become parentheses.</summary>
    public static string ForLabel(string? text) => ReplaceBraces(Clean(text)).Replace('[', '(').Replace(']', ')');

    /// <summary>Cleans a text for a short label. A longer text is cut off and ends in "…".</summary>
    public static string ForShortLabel(string? text, int maxLength) =>
        ForLabel(text) is var plain && plain.Length > maxLength ? plain[..maxLength] + "…" : plain;

    /// <summary>Fills the placeholders "{0}" to "{9}" of a text. Other braces stay, because they mark colours. Placeholders in the inserted
    /// words are not filled.</summary>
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

    /// <summary>Removes invisible characters, characters that change the writing direction, and piles of accents. White space becomes
    /// single blanks. Cuts off very long texts.</summary>
    public static string Clean(string? text)
    {
        // If this splits a surrogate pair, the rest of it is removed like other invalid characters.
        if (text?.Length > MaxLength) text = text[..MaxLength];
        var clean = new StringBuilder(text?.Length ?? 0);
        var marks = 0;
        foreach (var rune in (text ?? "").EnumerateRunes())
        {
            var kind = Rune.GetUnicodeCategory(rune);
            marks = kind is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            if (marks > MaxCombiningMarks
                || kind is UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
                || rune == Rune.ReplacementChar)
                continue;
            var isBlank = Rune.IsControl(rune) || Rune.IsWhiteSpace(rune);
            if (!isBlank) clean.Append(rune);
            else if (clean.Length > 0 && clean[^1] != ' ') clean.Append(' ');
        }
        return clean.ToString();
    }

    /// <summary>Braces would act as links or colours.</summary>
    private static string ReplaceBraces(string text) => text.Replace('{', '(').Replace('}', ')').Replace('｛', '(').Replace('｝', ')');
}
