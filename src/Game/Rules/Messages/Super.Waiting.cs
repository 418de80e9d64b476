namespace ZaVidaRideva.GameFramework.Logic;

// The overlays that lie over everything while the game waits: one for the server, one for a panel that is on its way.
public static partial class Super
{
    private static WaitingOverlay? _forServer, _forPanel;

    /// <summary>What lies over the screen while the game waits for the server, or for a panel; null while it does not.</summary>
    public static SceneObject? NetWaiting => _forServer.OrNull()?.Host;

    public static SceneObject? UINetWaiting => _forPanel.OrNull()?.Host;

    /// <summary>Keys do nothing then, as clicks do.</summary>
    public static bool IsWaiting => NetWaiting != null || UINetWaiting != null;

    /// <summary>The overlay has its own words.</summary>
    public static void ShowNetWaiting(string? hint = null) => Show(ref _forServer);

    public static void HideNetWaiting() => Hide(ref _forServer);

    public static void ShowUINetWaiting(string? hint = null) => Show(ref _forPanel);

    public static void HideUINetWaiting() => Hide(ref _forPanel);

    private static void Show(ref WaitingOverlay? overlay) => overlay = overlay.OrNull() ?? WaitingOverlay.Open();

    private static void Hide(ref WaitingOverlay? overlay)
    {
        overlay.OrNull()?.Close();
        overlay = null;
    }
}
