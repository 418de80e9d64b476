namespace Dawnmere.Play.Gallery;

/// <summary>How the game waits for the server. After fifteen seconds the player may go on.</summary>
public sealed class WaitingScene : LandScene
{
    public override string Name => "waiting";

    protected override string Land => "meadow";

    protected override void Fill()
    {
        base.Fill();
        Super.ShowNetWaiting();
    }
}

/// <summary>What whoever comes too late for the queue of a full server is told.</summary>
public sealed class ServerBusyScene : LandScene
{
    public override string Name => "server busy";

    protected override string Land => "meadow";

    protected override void Fill()
    {
        base.Fill();
        ServerBusy? window = null;
        window = ServerBusy.Open((_, _) => GameLoader.Instance.UnLoad(window?.Host));
    }
}
