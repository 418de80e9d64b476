namespace Dawnmere.Game;

// Whoever has waited too long, for the server or for a panel, may go on without.
public partial class MainGame
{
    private const float LongWait = 15;

    /// <summary>They end the waiting; null while nobody waits.</summary>
    public GButton? btnSkip => Super.NetWaiting?.GetComponent<WaitingOverlay>()?.Skip;

    public GButton? btnSkip2 => Super.UINetWaiting?.GetComponent<WaitingOverlay>()?.Skip;

    public void BeginHideNetWorking() => Begin(ForceHideNetWorking);

    public void ForceHideNetWorking() => btnSkip?.Host.SetActive(true);

    public void OverHideNetWorking() => End(ForceHideNetWorking, btnSkip);

    public void BeginHideUINetWorking() => Begin(ForceHideUINetWorking);

    public void ForceHideUINetWorking() => btnSkip2?.Host.SetActive(true);

    public void OverHideUINetWorking() => End(ForceHideUINetWorking, btnSkip2);

    private void Begin(Action show)
    {
        if (!IsCallPending(show)) CallLater(show, LongWait);
    }

    private void End(Action show, GButton? button)
    {
        CancelCall(show);
        button?.Host.SetActive(false);
    }
}
