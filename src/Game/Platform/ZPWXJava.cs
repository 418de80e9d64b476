namespace Dawnmere.Game;

/// <summary>What the platform knows about this installation.</summary>
[Pending]
public static partial class ZPWXJava
{
    public static int TestServerId() => 1;

    /// <summary>Whether there is a place for downloads.</summary>
    public static bool CheckSDCard() => true;

    /// <summary>The device as servers want it described.</summary>
    public static CSSystemInfo GetSystermInfo() => new();
}
