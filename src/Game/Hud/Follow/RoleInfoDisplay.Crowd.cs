namespace Dawnmere.Game;

// In a great siege only so many displays are there at a time: those near the leader.
public sealed partial class RoleInfoDisplay
{
    public static int MaxInfoCount { get; set; } = 20;

    /// <summary>In metres, along both sides of the map.</summary>
    public static float MaxInfoDist { get; set; } = 5;

    public static List<RoleInfoDisplay> ActiveRoleInfos { get; } = [];

    public static List<RoleInfoDisplay> DisactiveRoleInfos { get; } = [];

    private static long _lastLook;

    /// <summary>Once a second at most: switches one far display off and one near one on.</summary>
    public static void UpdateRoleInfoVisibility()
    {
        var now = Global.GetCorrectLocalTime();
        if (Global.Data.GameScene is not { } scene || _lastLook != 0 && now - _lastLook < 1000)
            return;
        _lastLook = now;
        ActiveRoleInfos.RemoveAll(static display => !display.Exists());
        DisactiveRoleInfos.RemoveAll(static display => !display.Exists());
        if (CanShowHeadTitle())
        {
            while (DisactiveRoleInfos is [var display, ..]) Switch(display, true);
            return;
        }
        if (scene.GetLeader()?.CurrTrans is not { Position: var middle })
            return;
        if (ActiveRoleInfos.Count > MaxInfoCount && ActiveRoleInfos.Find(display => DistanceOf(display) > MaxInfoDist) is { } far)
            Switch(far, false);
        if (ActiveRoleInfos.Count <= MaxInfoCount && DisactiveRoleInfos.Find(display => DistanceOf(display) < MaxInfoDist) is { } near)
            Switch(near, true);

        float DistanceOf(RoleInfoDisplay display) =>
            Math.Abs(display.Transform.Position.X - middle.X) + Math.Abs(display.Transform.Position.Z - middle.Z);
    }

    private static void Switch(RoleInfoDisplay display, bool on)
    {
        (on ? DisactiveRoleInfos : ActiveRoleInfos).Remove(display);
        (on ? ActiveRoleInfos : DisactiveRoleInfos).Add(display);
        display.Active = on;
    }
}
