namespace Dawnmere.Scripts.Home;

/// <summary>Places windows on the left, the right or both sides of the screen. A new window closes the one in its place.</summary>
internal static class WindowDock
{
    [Flags]
    public enum Side { Left = 1, Right = 2, Both = Left | Right }

    private static readonly Dictionary<UIDefine, Side> SideOf = [];
    private static (UIDefine Window, bool Opens, double At) _lastClick;

    /// <summary>The sides where a window is open.</summary>
    public static Side OccupiedSides { get; private set; }

    /// <summary>The home screen hides some elements while this is true.</summary>
    public static bool AnyOpen => OccupiedSides != 0;

    /// <summary>Whether no other window is open.</summary>
    public static bool IsOnlyWindow(UIDefine window) =>
        !UIManager.Instance.AllPanels.Exists(panel => panel.GetPanelId() != window && SideOf.ContainsKey(panel.GetPanelId()));

    public static void Register(UIDefine window, Side side) => SideOf[window] = side;

    /// <summary>Opens a window, or closes it if it is open. The second click of a double click is ignored, unless a key has toggled the
    /// window in between.</summary>
    public static void Toggle(UIDefine window)
    {
        var opens = !UIManager.Instance.UIIsOpen(window);
        if (UIPointer.isDispatching)
        {
            if (_lastClick.Window == window && _lastClick.Opens != opens && GameTime.RealTime < _lastClick.At + UIPointer.DoubleClickTime)
                return;
            _lastClick = (window, opens, GameTime.RealTime);
        }
        if (opens) Functions.OpenWindow(window);
        else UIManager.Close(window);
    }

    /// <summary>Called when the language changes, because open windows still show texts in the old one.</summary>
    public static void CloseAll()
    {
        foreach (var window in SideOf.Keys) UIManager.Close(window);
    }

    /// <summary>Called once per frame. Closes windows that are covered by a newer one. Muffles the game's sound while a window fills the
    /// screen, except in the options, where the player sets the volume.</summary>
    public static void CloseCoveredWindows()
    {
        var occupied = default(Side);
        var isScreenFilled = false;
        var panels = UIManager.Instance.AllPanels;
        for (var i = panels.Count - 1; i >= 0; i--)
        {
            isScreenFilled |= i < panels.Count && panels[i].IsBlurBak();
            if (i >= panels.Count || !SideOf.TryGetValue(panels[i].GetPanelId(), out var side))
                continue;
            if ((occupied & side) != 0) UIManager.Close(panels[i].GetPanelId());
            else occupied |= side;
            isScreenFilled |= side == Side.Both;
        }
        OccupiedSides = occupied;
        var suppression = UIManager.Instance.Suppression;
        suppression.Set(SideOf, SuppressedParts.Sound, isScreenFilled && !UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        suppression.Set(SideOf, SuppressedParts.Viewpoints, AnyOpen);
    }

    /// <summary>Called when the home screen is hidden. Its windows are hidden with it, so they no longer count as open.</summary>
    public static void OnHomeScreenHidden()
    {
        OccupiedSides = 0;
        UIManager.Instance.Suppression.Release(SideOf);
    }
}
