namespace Dawnmere.Game;

// In large sieges only a limited number of displays near the player is visible.
public sealed partial class RoleInfoDisplay
{
    public static int MaxInfoCount { get; set; } = 20;

    /// <summary>In metres: displays within this distance of the player can appear, others can be hidden. Measured as the sum along both map
    /// axes.</summary>
    public static float MaxInfoDist { get; set; } = 5;

    public static List<RoleInfoDisplay> ActiveRoleInfos { get; } = [];

    public static List<RoleInfoDisplay> DisactiveRoleInfos { get; } = [];

    private static long _lastUpdate;

    /// <summary>Shows or hides displays, at most once per second. In a siege only one distant display is hidden and one near display shown
    /// each time.</summary>
    public static void UpdateRoleInfoVisibility()
    {
        var now = Global.GetCorrectLocalTime();
        if (Global.Data.GameScene is not { } scene || _lastUpdate != 0 && now - _lastUpdate < 1000)
            return;
        _lastUpdate = now;
        ActiveRoleInfos.RemoveAll(static display => !display.Exists());
        DisactiveRoleInfos.RemoveAll(static display => !display.Exists());
        if (CanShowHeadTitle())
        {
            while (DisactiveRoleInfos is [var display, ..]) SetActive(display, true);
            return;
        }
        if (scene.GetLeader()?.CurrTrans is not { Position: var middle })
            return;
        if (ActiveRoleInfos.Count > MaxInfoCount && ActiveRoleInfos.Find(display => DistanceOf(display) > MaxInfoDist) is { } far)
            SetActive(far, false);
        if (ActiveRoleInfos.Count <= MaxInfoCount && DisactiveRoleInfos.Find(display => DistanceOf(display) < MaxInfoDist) is { } near)
            SetActive(near, true);

        float DistanceOf(RoleInfoDisplay display) =>
            Math.Abs(display.Transform.Position.X - middle.X) + Math.Abs(display.Transform.Position.Z - middle.Z);
    }

    private static void SetActive(RoleInfoDisplay display, bool on)
    {
        (on ? DisactiveRoleInfos : ActiveRoleInfos).Remove(display);
        (on ? ActiveRoleInfos : DisactiveRoleInfos).Add(display);
        display.Active = on;
    }
}
