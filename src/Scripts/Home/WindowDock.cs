namespace Dawnmere.Scripts.Home;

/// <summary>Work windows stand left or right of the middle, and a wide one over both. Who comes closes who stands there.</summary>
internal static class WindowDock
{
    [Flags]
    public enum Side { Left = 1, Right = 2, Both = Left | Right }

    private static readonly Dictionary<UIDefine, Side> Sides = [];
    private static (UIDefine Window, bool Opens, double At) _clicked;

    /// <summary>Where windows stand now.</summary>
    public static Side Taken { get; private set; }

    /// <summary>Whether one is open: the pieces of the home screen that are not needed then make room.</summary>
    public static bool AnyOpen => Taken != 0;

    /// <summary>Whether no other one stands beside it.</summary>
    public static bool IsAlone(UIDefine window) => !UIManager.Instance.AllPanels.Exists(panel => panel.GetPanelId() != window && Sides.ContainsKey(panel.GetPanelId()));

    public static void Add(UIDefine window, Side side) => Sides[window] = side;

    /// <summary>Opens a window, or closes it when it is there. A double click does so once, unless a key has undone it meanwhile.</summary>
    public static void Switch(UIDefine window)
    {
        var opens = !UIManager.Instance.UIIsOpen(window);
        if (UIPointer.isDispatching)
        {
            if (_clicked.Window == window && _clicked.Opens != opens && GameTime.RealTime < _clicked.At + UIPointer.DoubleClickTime) return;
            _clicked = (window, opens, GameTime.RealTime);
        }
        if (opens) Functions.Open(window);
        else UIManager.Close(window);
    }

    /// <summary>What they tell was written in the language of that moment.</summary>
    public static void CloseAll()
    {
        foreach (var window in Sides.Keys) UIManager.Close(window);
    }

    /// <summary>Once a frame: the newest keeps its place. The world sounds from far away behind a window, but not while the player sets how loud it is.</summary>
    public static void KeepPlaces()
    {
        var taken = default(Side);
        var isFar = false;
        var open = UIManager.Instance.AllPanels;
        for (var i = open.Count - 1; i >= 0; i--)
        {
            isFar |= i < open.Count && open[i].IsBlurBak();
            if (i >= open.Count || !Sides.TryGetValue(open[i].GetPanelId(), out var side))
                continue;
            if ((taken & side) != 0) UIManager.Close(open[i].GetPanelId());
            else taken |= side;
        }
        Taken = taken;
        UIManager.Instance.Suppression.Set(Sides, SuppressedParts.Sound, (isFar || AnyOpen) && !UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
    }

    /// <summary>Nobody sees them.</summary>
    public static void Rest()
    {
        Taken = 0;
        UIManager.Instance.Suppression.Release(Sides);
    }
}
