namespace Dawnmere.Protocol;

/// <summary>Limits for the names of characters.</summary>
public static class RoleNames
{
    public const int MinLength = 2;
    public const int MaxLength = 6;
}
