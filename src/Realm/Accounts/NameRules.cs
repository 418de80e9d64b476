using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What a role may be called.</summary>
/// <param name="forbidden">Words that no name may hold. Clients refuse them too, by the same list.</param>
internal sealed class NameRules(Registry registry, IReadOnlyList<string> forbidden)
{
    public const int TooLong = -5;
    public const int Taken = -4;
    public const int Malformed = -3;

    /// <summary>They part fields or start colours in the texts that names are put into.</summary>
    private const string Reserved = ":,;|$#[]{}<>｛｝";

    /// <returns>0 when the name is free and well-formed, otherwise the reason against it.</returns>
    public int Check(string name) => Judge(name) is var reason and not 0 ? reason : registry.IsRoleNameTaken(name) ? Taken : 0;

    /// <summary>The same without telling who is there.</summary>
    public int Judge(string name)
    {
        if (name.Length > RoleNames.Longest) return TooLong;
        return name.Length < RoleNames.Shortest || !name.All(IsAllowed) || forbidden.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)) ? Malformed : 0;
    }

    private static bool IsAllowed(char letter) =>
        !Reserved.Contains(letter) && char.GetUnicodeCategory(letter) is not (
            UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate
            or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned);
}
