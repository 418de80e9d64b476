namespace Dawnmere.Game;

// After a while the player can skip waiting for the server or for a panel.
public partial class MainGame
{
    private const float SkipButtonDelay = 15;

    /// <summary>Button to stop waiting for the server, or null. <see cref="btnSkip2"/> is the one for a panel.</summary>
    public GButton? btnSkip => Super.NetWaiting?.GetComponent<WaitingOverlay>()?.Skip;

    public GButton? btnSkip2 => Super.UINetWaiting?.GetComponent<WaitingOverlay>()?.Skip;

    public void BeginHideNetWorking() => StartSkipTimer(ForceHideNetWorking);

    public void ForceHideNetWorking() => btnSkip?.Host.SetActive(true);

    public void OverHideNetWorking() => StopSkipTimer(ForceHideNetWorking, btnSkip);

    public void BeginHideUINetWorking() => StartSkipTimer(ForceHideUINetWorking);

    public void ForceHideUINetWorking() => btnSkip2?.Host.SetActive(true);

    public void OverHideUINetWorking() => StopSkipTimer(ForceHideUINetWorking, btnSkip2);

    private void StartSkipTimer(Action show)
    {
        if (!IsCallPending(show)) CallLater(show, SkipButtonDelay);
    }

    private void StopSkipTimer(Action show, GButton? button)
    {
        CancelCall(show);
        button?.Host.SetActive(false);
    }
}
