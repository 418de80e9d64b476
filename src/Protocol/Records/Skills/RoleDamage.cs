/*
 * Creates damage entries and defines their sort order.
 */
namespace Server.Data;

public partial class RoleDamage : IComparable<RoleDamage>
{
    public RoleDamage()
    {
    }

    public RoleDamage(int roleId, long damage, string? roleName, int[]? flags)
    {
        RoleID = roleId;
        Damage = damage;
        RoleName = roleName;
        if (flags is { Length: > 0 }) FlagList = [.. flags];
    }

    /// <summary>
    /// Compares in reverse: 500 against 300 gives a negative result, so 500 comes first.
    /// </summary>
    public int CompareTo(RoleDamage? other) => other == null ? 1 : other.Damage.CompareTo(Damage);
}
