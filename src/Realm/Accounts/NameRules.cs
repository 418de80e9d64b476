using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What a role may be called.</summary>
/// <param name="forbidden">Words that no name may hold. Clients refuse them too, by the same list.</param>
/// <param name="villagers">What those are called to whom quests send players, in each language.</param>
internal sealed class NameRules(Registry registry, IReadOnlyList<string> forbidden, IReadOnlyCollection<string> villagers)
{
    public const int TooLong = -5;
    public const int Taken = -4;
    public const int Malformed = -3;

    /// <summary>They part fields or start colours in the texts that names are put into.</summary>
    private const string Reserved = ":,;|$#[]{}<>";

    /// <summary>Whoever is called so seems to speak for the game.</summary>
    private static readonly string[] Official = [.. new[] { "system", "admin", "server", "realm", "master", "staff", "系统", "官方", "管理", "客服", "公告" }.Select(Looks.Of)];

    private readonly HashSet<string> villagers = [.. villagers.Select(LettersOf)];

    /// <param name="owner">The role that is to be called so, if it is there already: its own name is not taken.</param>
    /// <returns>0 when the name is free and well-formed, otherwise the reason against it.</returns>
    public int Check(string name, Role? owner = null) => Judge(name) is var reason and not 0 ? reason : IsOfficial(name) || villagers.Contains(LettersOf(name)) || registry.IsRoleNameTaken(name, owner) ? Taken : 0;

    /// <summary>The same without telling who is there.</summary>
    public int Judge(string name)
    {
        if (name.Length > RoleNames.Longest) return TooLong;
        return name.Length < RoleNames.Shortest || !name.All(IsAllowed) || forbidden.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)) ? Malformed : 0;
    }

    /// <summary>"GM" also with a name of his own before or behind it.</summary>
    private static bool IsOfficial(string name)
    {
        var letters = LettersOf(name);
        return letters.StartsWith("gm", StringComparison.Ordinal) || letters.EndsWith("gm", StringComparison.Ordinal) || Array.Exists(Official, word => letters.Contains(word));
    }

    /// <summary>Nobody takes a dot or a dash for another name.</summary>
    private static string LettersOf(string name) => string.Concat(Looks.Of(name).Where(char.IsLetter));

    private static bool IsAllowed(char letter) =>
        !Reserved.Contains(Looks.Narrow(letter)) && !Looks.IsUnseen(letter) && !IsSecondForm(letter) && char.GetUnicodeCategory(letter) is not (
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned);

    /// <summary>Parts of Chinese letters, two letters in one, and what old files need: keyboards write the same in one letter that looks no different.</summary>
    private static bool IsSecondForm(char letter) => letter is >= '\u2E80' and <= '\u2FDF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF61' and <= '\uFFDC'
        or 'Ĳ' or 'ĳ' or >= 'Ǆ' and <= 'ǌ' or >= 'Ǳ' and <= 'ǳ' or >= 'ﬀ' and <= 'ﬆ';
}
