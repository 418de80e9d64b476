namespace Dawnmere.Game;

/// <summary>The shop the game came from.</summary>
[Pending]
public static partial class PlatSDKMgr
{
    /// <summary>Channel code of this edition.</summary>
    public static string PlatName => "";

    public static bool IsOwnChannel => true;
}
