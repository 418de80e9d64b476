namespace Dawnmere.Scripts.Home;

/// <summary>Work windows stand left or right of the middle, and a wide one over both. Who comes closes who stands there.</summary>
internal static class WindowDock
{
    [Flags]
    public enum Side { Left = 1, Right = 2, Both = Left | Right }

    private static readonly Dictionary<UIDefine, Side> SideOf = [];
    private static (UIDefine Window, bool Opens, double At) _lastClick;

    /// <summary>Where windows stand now.</summary>
    public static Side OccupiedSides { get; private set; }

    /// <summary>Whether one is open: the pieces of the home screen that are not needed then make room.</summary>
    public static bool AnyOpen => OccupiedSides != 0;

    /// <summary>Whether no other one stands beside it.</summary>
    public static bool IsOnlyWindow(UIDefine window) => !UIManager.Instance.AllPanels.Exists(panel => panel.GetPanelId() != window && SideOf.ContainsKey(panel.GetPanelId()));

    public static void Register(UIDefine window, Side side) => SideOf[window] = side;

    /// <summary>Opens a window, or closes it when it is there. A double click does so once, unless a key has undone it meanwhile.</summary>
    public static void Toggle(UIDefine window)
    {
        var opens = !UIManager.Instance.UIIsOpen(window);
        if (UIPointer.isDispatching)
        {
            if (_lastClick.Window == window && _lastClick.Opens != opens && GameTime.RealTime < _lastClick.At + UIPointer.DoubleClickTime) return;
            _lastClick = (window, opens, GameTime.RealTime);
        }
        if (opens) Functions.OpenWindow(window);
        else UIManager.Close(window);
    }

    /// <summary>What they tell was written in the language of that moment.</summary>
    public static void CloseAll()
    {
        foreach (var window in SideOf.Keys) UIManager.Close(window);
    }

    /// <summary>Once a frame: the newest keeps its place. The world sounds from far away behind a window, but not while the player sets how loud it is.</summary>
    public static void CloseCoveredWindows()
    {
        var taken = default(Side);
        var isFar = false;
        var open = UIManager.Instance.AllPanels;
        for (var i = open.Count - 1; i >= 0; i--)
        {
            isFar |= i < open.Count && open[i].IsBlurBak();
            if (i >= open.Count || !SideOf.TryGetValue(open[i].GetPanelId(), out var side))
                continue;
            if ((taken & side) != 0) UIManager.Close(open[i].GetPanelId());
            else taken |= side;
        }
        OccupiedSides = taken;
        UIManager.Instance.Suppression.Set(SideOf, SuppressedParts.Sound, (isFar || AnyOpen) && !UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
    }

    /// <summary>Nobody sees them.</summary>
    public static void OnHomeScreenHidden()
    {
        OccupiedSides = 0;
        UIManager.Instance.Suppression.Release(SideOf);
    }
}
