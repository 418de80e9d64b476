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
