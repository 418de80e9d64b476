namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Pool of root objects.</remarks>
public partial class GSprite
{
    private const int PoolCapacity = 128;

    public static readonly List<RoleRoot> DisactiveRoleRoots = new(PoolCapacity), ActiveRoleRoots = new(PoolCapacity);

    /// <summary>Returns an unused root object from the pool, or a new one.</summary>
    public static RoleRoot GetRoleRoot()
    {
        RoleRoot? root = null;
        while (root == null && DisactiveRoleRoots.Count > 0)
        {
            var last = DisactiveRoleRoots[^1];
            DisactiveRoleRoots.RemoveAt(DisactiveRoleRoots.Count - 1);
            if (last.rootObj.Exists()) root = last;
        }
        root ??= new RoleRoot();
        ActiveRoleRoots.Add(root);
        return root;
    }

    public static void ReleaseRoot(RoleRoot root)
    {
        ActiveRoleRoots.RemoveAll(one => one == root || !one.rootObj.Exists());
        if (!root.rootObj.Exists() || DisactiveRoleRoots.Contains(root))
            return;
        root.Reset();
        DisactiveRoleRoots.Add(root);
    }
}
