namespace Dawnmere.Protocol;

/// <summary>How long a role's name is, for the client that takes it and the realm that allows it.</summary>
public static class RoleNames
{
    public const int MinLength = 2, MaxLength = 6;
}
