namespace Dawnmere.Game;

/// <summary>The shop the game came from.</summary>
[Pending]
public static partial class PlatSDKMgr
{
    /// <summary>Channel code of this edition.</summary>
    public static string PlatName => "";

    /// <summary>What the shop calls this edition; names folders and pictures.</summary>
    public static string GetServiceId() => "";

    /// <summary>Whether players log in with a name and password of ours.</summary>
    public static bool IsOwnChannel { get; set; } = true;

    /// <summary>1 once a role has entered the world.</summary>
    public static int _bReConnect;

    /// <summary>Whether the shop counts the player among its best customers.</summary>
    public static string isBvtkVip = "";
}
