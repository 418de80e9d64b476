namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>The map the player is on.</summary>
[Pending]
public partial class GScene
{
    public GSprite? Leader => null;

    public GSprite? FindSprite(string name) => null;

    public AutoAttack LeaderAutoAttack { get; set; }

    public bool AutoFindRoad(int mapCode, int x, int y, int offset, ExtActionTypes action, int taskID) => false;
}
