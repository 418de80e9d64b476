namespace Dawnmere.Game;

public sealed partial class RoleResLoader
{
    /// <summary>Releases the cached part that a destroyed character has shared.</summary>
    public static void OnRoleDestroy(string id)
    {
        if (GeneralCacheManager.TryGetPartInstance(id, out var part)) part!.RefCount--;
    }

    public static void OnRoleDestroy(ManagedRole role) => OnRoleDestroy(role.ID);
}
