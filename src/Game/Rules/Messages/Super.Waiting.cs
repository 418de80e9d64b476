namespace ZaVidaRideva.GameFramework.Logic;

// Overlays that block the screen while the game waits: one for the server, one for a panel that is loading.
public static partial class Super
{
    private static WaitingOverlay? _networkOverlay, _panelOverlay;

    /// <summary>The overlay while the game waits for the server, else null. <see cref="UINetWaiting"/> is the one for a panel.</summary>
    public static SceneObject? NetWaiting => _networkOverlay.OrNull()?.Host;

    public static SceneObject? UINetWaiting => _panelOverlay.OrNull()?.Host;

    /// <summary>Whether an overlay blocks clicks and keys.</summary>
    public static bool IsWaiting => NetWaiting != null || UINetWaiting != null;

    /// <summary>Shows the overlay for the server. The hint is ignored, because the overlay has its own text.</summary>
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

    /// <summary>Called when the player stops waiting. Also cancels a map change that the server has not answered.</summary>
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
