namespace Dawnmere.Game;

/// <summary>What hangs over the heads of roles.</summary>
[Pending]
public partial class RoleInfoManager
{
    public static RoleInfoManager? Instance { get; }

    /// <summary>Shows to whom a boss belongs; -1 for no effect.</summary>
    public void DisplyBossDiaoLuo(int roleID, int effect)
    {
    }
}
