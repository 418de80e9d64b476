namespace Dawnmere.Game;

/// <summary>The second occupation that a role may take on.</summary>
[Pending]
public static class ViceOccUtils
{
    public static int GetRoleOcc() => Global.Data.roleData?.Occupation ?? 0;
}
