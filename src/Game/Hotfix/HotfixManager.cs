namespace Framework.Hotfix;

/// <summary>Owns the module of scripts that the game loads, and passes calls on to it.</summary>
[Pending]
public partial class HotfixManager
{
    public static HotfixManager Instance { get; } = new();

    /// <summary>The scripts forget what belonged to a role.</summary>
    public void ClearStaticData()
    {
    }
}
