namespace Dawnmere.Game;

/// <summary>What the platform knows about this installation.</summary>
[Pending]
public static partial class ZPWXJava
{
    public static int TestServerId() => 1;

    /// <summary>The device as servers want it described.</summary>
    public static CSSystemInfo GetSystermInfo() => new();
}
