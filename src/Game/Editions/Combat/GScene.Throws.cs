namespace ZaVidaRideva.GameEngine.Scene;

// Attacks that throw characters through the air, whatever they are doing.
public partial class GScene
{
    public static List<ANode> GetHitFlyPath(Point start, Point end) => [new(start.X, start.Y), new(end.X, end.Y)];

    /// <summary>Throws a character onto a cell. Returns false if it already stands there.</summary>
    public bool HitFlySprite(GSprite sprite, Point grid)
    {
        var start = CellOf(sprite.Coordinate);
        if (start == grid)
            return false;
        var path = GetHitFlyPath(start, grid);
        var standsUp = sprite.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero;
        StartSimpleStoryboard(sprite, path, CenterOf(grid), 0, 2 * path.Count, standsUp ? HitFlyComplete : null, IsHitFly: true);
        return true;
    }

    /// <summary>Moves a character along a path without changing its action or direction.</summary>
    public void StartSimpleStoryboard(GSprite sprite, List<ANode> path, Point toPos, long elapsedTicks, double simpleMoveSpeedRate,
        StoryBoardCompleteEventHandler? Completed, bool IsHitFly)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        sprite.Destination = toPos;
        if (sprite == Leader) Global.TransPathToList(path, GameInstance.Game.CurrentSession.RolePathString);
        path.RemoveAt(0);
        var storyboard = new StoryBoard(sprite.RoleID) { IsHitFly = IsHitFly, SimpleMoveSpeedRate = simpleMoveSpeedRate };
        storyboard.Completed += Completed;
        storyboard.OnMoved += Move_Changed;
        StartMovement(storyboard, sprite, path, toPos, noAction: true, elapsedTicks);
    }

    private static void HitFlyComplete(object? sender, EventArgs? e)
    {
        var storyboard = (StoryBoard)sender!;
        if (storyboard.MovingObj is { } sprite) sprite.Action = GActions.Stand;
        storyboard.Clear();
    }
}
