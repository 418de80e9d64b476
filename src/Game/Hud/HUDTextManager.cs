namespace Dawnmere.Game;

/// <summary>The names over villagers and gates.</summary>
public partial class HUDTextManager
{
    public static HUDTextManager? Instance { get; }

    [Pending]
    public void ShowTeleportInfo(GTeleport gate)
    {
    }

    [Pending]
    public void HideTeleportInfo(GTeleport gate)
    {
    }
}
