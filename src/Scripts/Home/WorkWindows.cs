namespace Dawnmere.Scripts.Home;

/// <summary>Work windows stand left or right of the middle, and a wide one over both. Who comes closes who stands there.</summary>
internal static class WorkWindows
{
    [Flags]
    public enum Side { Left = 1, Right = 2, Both = Left | Right }

    private static readonly Dictionary<UIDefine, Side> Sides = [];

    /// <summary>Where windows stand now.</summary>
    public static Side Taken { get; private set; }

    /// <summary>Whether one is open: the pieces of the home screen that are not needed then make room.</summary>
    public static bool AnyOpen => Taken != 0;

    public static void Add(UIDefine window, Side side) => Sides[window] = side;

    /// <summary>From which level on a window is for the hero.</summary>
    public static int LevelOf(UIDefine window) => ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)?.TimeParameters2 ?? 0;

    /// <summary>Opens a window, or closes it when it is there.</summary>
    public static void Switch(UIDefine window)
    {
        if (UIManager.Instance.UIIsOpen(window)) UIManager.Close(window);
        else if (LevelOf(window) is var level && Global.Data.roleData!.Level < level) Super.HintMainText(string.Format(Global.GetLang("{0}级起"), level));
        else UIManager.Instance.OpenUI(window);
    }

    /// <summary>Once a frame: the newest keeps its place.</summary>
    public static void KeepPlaces()
    {
        var (taken, open) = (default(Side), UIManager.Instance.AllPanels);
        for (var i = open.Count - 1; i >= 0; i--)
        {
            if (i >= open.Count || !Sides.TryGetValue(open[i].GetPanelId(), out var side))
                continue;
            if ((taken & side) != 0) UIManager.Close(open[i].GetPanelId());
            else taken |= side;
        }
        Taken = taken;
    }
}
