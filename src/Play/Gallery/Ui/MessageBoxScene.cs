namespace Dawnmere.Play.Gallery;

/// <summary>A message box over a blurred scene. Each answer opens the next type of box.</summary>
public sealed class MessageBoxScene : TerrainScene
{
    public override string Name => "message box";

    protected override string Terrain => "town";

    protected override void BuildContent()
    {
        base.BuildContent();
        Ask();
    }

    private static void Ask(int type = 2) => UIMessageBoxMgr.ShowMessageBox(type, "Leave the dungeon?",
        "Your group fights on without you. What you have found so far stays yours.", "", "Stay", "Leave", "coin", "250",
        (_, _) => Ask((type + 1) % 13));
}
