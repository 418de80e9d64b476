namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Goes on after somebody who has moved, if he is still followed.</summary>
    public void ReStartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if (Global.Data.Journey is { Legs: not null, Errand.Follows: true }) StartFollowTarget(roleID, mapCode, x, y);
    }
}
