namespace Dawnmere.Play.Gallery;

/// <summary>The waiting indicator during a request to the server. After 15 seconds the player can cancel.</summary>
public sealed class WaitingScene : TerrainScene
{
    public override string Name => "waiting for the server";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        base.BuildContent();
        Super.ShowNetWaiting();
    }
}

/// <summary>The message that the server and its queue are full.</summary>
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
