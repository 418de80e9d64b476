namespace ZaVidaRideva.GameFramework.Logic;

// The overlays that lie over everything while the game waits: one for the server, one for a panel that is on its way.
public static partial class Super
{
    private static WaitingOverlay? _networkOverlay, _panelOverlay;

    /// <summary>What lies over the screen while the game waits for the server, or for a panel; null while it does not.</summary>
    public static SceneObject? NetWaiting => _networkOverlay.OrNull()?.Host;

    public static SceneObject? UINetWaiting => _panelOverlay.OrNull()?.Host;

    /// <summary>Keys do nothing then, as clicks do.</summary>
    public static bool IsWaiting => NetWaiting != null || UINetWaiting != null;

    /// <summary>The overlay has its own words.</summary>
    public static void ShowNetWaiting(string? hint = null)
    {
        if (NetWaiting != null || (_networkOverlay = WaitingOverlay.Open(CancelNetWaiting)) == null)
            return;
        MainGame._current.OrNull()?.BeginHideNetWorking();
    }

    public static void HideNetWaiting()
    {
        if (NetWaiting == null)
            return;
        MainGame._current.OrNull()?.OverHideNetWorking();
        _networkOverlay!.Close();
        _networkOverlay = null;
    }

    /// <summary>The player does not want to wait any longer. Whoever waits for a gate goes on where he is.</summary>
    private static void CancelNetWaiting()
    {
        PlayZone.MapTransition.CancelRequest();
        HideNetWaiting();
    }

    public static void ShowUINetWaiting(string? hint = null)
    {
        if (UINetWaiting != null || (_panelOverlay = WaitingOverlay.Open(HideUINetWaiting)) == null)
            return;
        MainGame._current.OrNull()?.BeginHideUINetWorking();
    }

    public static void HideUINetWaiting()
    {
        if (UINetWaiting == null)
            return;
        MainGame._current.OrNull()?.OverHideUINetWorking();
        _panelOverlay!.Close();
        _panelOverlay = null;
    }
}
