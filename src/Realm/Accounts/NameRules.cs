using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>Decides which names characters may have.</summary>
/// <param name="forbidden">Words that no name may contain. Clients check the same list.</param>
/// <param name="npcNames">Names of NPCs, in all languages.</param>
internal sealed class NameRules(AccountStore accounts, IReadOnlyList<string> forbidden, IReadOnlyCollection<string> npcNames)
{
    /// <summary>Reasons against a name, as clients number them.</summary>
    public const int TooLong = -5, Taken = -4, Malformed = -3;

    /// <summary>Signs that no name may contain, because they separate fields or start colors in the texts around it.</summary>
    private const string Reserved = ":,;|$#[]{}<>";

    /// <summary>Allowed signs besides those of ASCII.</summary>
    private const string Signs = "〇·・—…★☆♥♡♪";

    /// <summary>Words of names that seem to speak for the game.</summary>
    private static readonly string[] OfficialWords =
        [.. new[] { "system", "admin", "server", "realm", "master", "staff", "系统", "官方", "管理", "客服", "公告" }.Select(Homoglyphs.Normalize)];

    private readonly HashSet<string> _npcNames = [.. npcNames.Select(LettersOf)];

    /// <summary>Returns 0 if the name is allowed and free, else the reason against it.</summary>
    /// <param name="owner">The character to rename; null for a new one. It may keep its own name.</param>
    public int Check(string name, Role? owner = null)
    {
        if (CheckFormat(name) is var reason and not 0)
            return reason;
        return IsOfficial(name) || _npcNames.Contains(LettersOf(name)) || accounts.IsRoleNameTaken(name, owner) ? Taken : 0;
    }

    /// <summary>Checks only length, letters and forbidden words, so that the result does not reveal which names are taken.</summary>
    public int CheckFormat(string name)
    {
        if (name.Length > RoleNames.MaxLength)
            return TooLong;
        var isAllowed = name.Length >= RoleNames.MinLength && name.All(IsAllowed)
            && !forbidden.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
        return isAllowed ? 0 : Malformed;
    }

    private static bool IsOfficial(string name)
    {
        var letters = LettersOf(name);
        return letters.StartsWith("gm", StringComparison.Ordinal) || letters.EndsWith("gm", StringComparison.Ordinal)
            || Array.Exists(OfficialWords, letters.Contains);
    }

    /// <summary>The normalized name without digits and signs, because "G.M." reads like "GM".</summary>
    private static string LettersOf(string name) => string.Concat(Homoglyphs.Normalize(name).Where(char.IsLetter));

    /// <summary>Allows letters and digits of all living languages and some signs, but no characters for phonetics, lists or mathematics and
    /// none for compatibility with old files: they look like letters, or are as wide as three.</summary>
    private static bool IsAllowed(char letter) =>
        !Reserved.Contains(Homoglyphs.ToNarrow(letter)) && !Homoglyphs.IsInvisible(letter) && char.GetUnicodeCategory(letter) switch
        {
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter => !IsSpecial(letter),
            UnicodeCategory.OtherLetter or UnicodeCategory.ModifierLetter => !IsSpecial(letter),
            UnicodeCategory.DecimalDigitNumber or UnicodeCategory.SpacingCombiningMark => true,
            _ => Homoglyphs.ToNarrow(letter) is > ' ' and <= '~' || Signs.Contains(letter),
        };

    private static bool IsSpecial(char letter) => letter is 'Ĳ' or 'ĳ' or >= 'Ǆ' and <= 'ǌ' or >= 'Ǳ' and <= 'ǳ' // two letters in one
        or >= '\u0250' and <= '\u02FF' or >= '\u1D00' and <= '\u1DBF' or >= '\u2C60' and <= '\u2C7F' // phonetic
        or >= '\uA720' and <= '\uA7FF' or >= '\uAB30' and <= '\uAB6F' // phonetic
        or >= '\u2070' and <= '\u2BFF' // superscript, subscript, mathematical
        or >= '\uF900' and <= '\uFEFF' or >= '\uFF61' and <= '\uFFDC'; // for compatibility with old files
}
