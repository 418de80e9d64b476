namespace Dawnmere.Play.Gallery;

/// <summary>How the game waits for the server. After fifteen seconds the player may go on.</summary>
public sealed class WaitingScene : TerrainScene
{
    public override string Name => "waiting";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        base.BuildContent();
        Super.ShowNetWaiting();
    }
}

/// <summary>What whoever comes too late for the queue of a full server is told.</summary>
public sealed class ServerBusyScene : TerrainScene
{
    public override string Name => "server busy";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        base.BuildContent();
        ServerBusy? window = null;
        window = ServerBusy.Open((_, _) => GameLoader.Instance.UnLoad(window?.Host));
    }
}
