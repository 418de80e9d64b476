using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What a role may be called.</summary>
/// <param name="forbidden">Words that no name may hold. Clients refuse them too, by the same list.</param>
/// <param name="villagers">What those are called to whom quests send players, in each language.</param>
internal sealed class NameRules(AccountStore registry, IReadOnlyList<string> forbidden, IReadOnlyCollection<string> villagers)
{
    public const int TooLong = -5;
    public const int Taken = -4;
    public const int Malformed = -3;

    /// <summary>They part fields or start colours in the texts that names are put into.</summary>
    private const string Reserved = ":,;|$#[]{}<>";

    /// <summary>Beside those of the oldest keyboards.</summary>
    private const string Signs = "〇·・—…★☆♥♡♪";

    /// <summary>Whoever is called so seems to speak for the game.</summary>
    private static readonly string[] Official = [.. new[] { "system", "admin", "server", "realm", "master", "staff", "系统", "官方", "管理", "客服", "公告" }.Select(Homoglyphs.Of)];

    private readonly HashSet<string> _villagers = [.. villagers.Select(LettersOf)];

    /// <param name="owner">The role that is to be called so, if it is there already: its own name is not taken.</param>
    /// <returns>0 when the name is free and well-formed, otherwise the reason against it.</returns>
    public int Check(string name, Role? owner = null) => Judge(name) is var reason and not 0 ? reason
        : IsOfficial(name) || _villagers.Contains(LettersOf(name)) || registry.IsRoleNameTaken(name, owner) ? Taken : 0;

    /// <summary>The same without telling who is there.</summary>
    public int Judge(string name)
    {
        if (name.Length > RoleNames.MaxLength) return TooLong;
        return name.Length < RoleNames.MinLength || !name.All(IsAllowed) || forbidden.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)) ? Malformed : 0;
    }

    /// <summary>"GM" also with a name of his own before or behind it.</summary>
    private static bool IsOfficial(string name)
    {
        var letters = LettersOf(name);
        return letters.StartsWith("gm", StringComparison.Ordinal) || letters.EndsWith("gm", StringComparison.Ordinal) || Array.Exists(Official, word => letters.Contains(word));
    }

    /// <summary>Nobody takes a dot or a dash for another name.</summary>
    private static string LettersOf(string name) => string.Concat(Homoglyphs.Of(name).Where(char.IsLetter));

    /// <summary>A name is written as people write their language: in its letters and digits, with such signs as are on many keyboards. What else there is was made for phonetics,
    /// lists, mathematics and old files. It looks like letters and is none, or is as wide as three.</summary>
    private static bool IsAllowed(char letter) => !Reserved.Contains(Homoglyphs.Narrow(letter)) && !Homoglyphs.IsUnseen(letter) && char.GetUnicodeCategory(letter) switch
    {
        UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.OtherLetter or UnicodeCategory.ModifierLetter => !IsSpecial(letter),
        UnicodeCategory.DecimalDigitNumber or UnicodeCategory.SpacingCombiningMark => true,
        _ => Homoglyphs.Narrow(letter) is > ' ' and <= '~' || Signs.Contains(letter),
    };

    private static bool IsSpecial(char letter) => letter is 'Ĳ' or 'ĳ' or >= 'Ǆ' and <= 'ǌ' or >= 'Ǳ' and <= 'ǳ' // two in one
        or >= '\u0250' and <= '\u02FF' or >= '\u1D00' and <= '\u1DBF' or >= '\u2C60' and <= '\u2C7F' or >= '\uA720' and <= '\uA7FF' or >= '\uAB30' and <= '\uAB6F' // sounds
        or >= '\u2070' and <= '\u2BFF' // raised, lowered, mathematical
        or >= '\uF900' and <= '\uFEFF' or >= '\uFF61' and <= '\uFFDC'; // what old files need
}
