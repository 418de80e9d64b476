namespace Dawnmere.Game;

/// <summary>The game while a role is in the world.</summary>
[Pending]
public partial class BasePlayZone
{
    /// <summary>For how many ticks of the scene's ping timer the server has been silent.</summary>
    public static int InWaitPingCount;
}
