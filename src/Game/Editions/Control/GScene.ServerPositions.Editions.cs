namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Moves a monster to a new position without interrupting its action.</summary>
    public static void ServerChangeMonsterPos(int roleID, int x, int y, int direction)
    {
        if (ObjectsManager.FindSprite(roleID) is not { } monster)
            return;
        StoryBoard.RemoveStoryBoard(roleID);
        monster.Direction = direction;
        monster.Coordinate = new Point(x, y);
    }
}
