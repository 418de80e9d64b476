namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Checks which cells a sprite may enter, and starts single steps.</summary>
public static class SaverinUtils
{
    private const byte SafeCell = 255;

    /// <summary>Whether a sprite may enter a cell. In safe zones sprites do not block each other, and a few monsters pass
    /// everything.</summary>
    public static bool CanMove(GSprite? sprite, int nX, int nY) => (int?)sprite?.MonsterType is 1888 or 1889 or 1314 ||
        !Global.OnObstructionByGrid(new Point(nX, nY), Global.CurrentMapData) &&
        (InSafeRegion(nX, nY) || Global.CurrentMapData?._MapGrid?.CanMove(0, nX, nY, 0, 0) != false);

    public static bool InSafeRegion(int x, int y) => Global.CurrentMapData is { TerrainWithTeleports: { } terrain } map &&
        x >= 0 && y >= 0 && x * map.GridSizeX < map.MapWidth && y * map.GridSizeY < map.MapHeight && terrain[x, y] == SafeCell;

    /// <summary>Returns the neighbour of a cell in a direction; the cell itself if the direction is invalid.</summary>
    public static void WalkNextPos1(int x, int y, int nDir, out int nX, out int nY)
    {
        var step = Global.GetDirectionSubPoint(nDir);
        nX = x + step.X;
        nY = y + step.Y;
    }

    /// <summary>Returns up to <paramref name="nWalk"/> cells in a direction, as far as they are free for the sprite.</summary>
    public static List<Point> GetGridList(Point p, int nDir, int nWalk, bool ignoreObs, GSprite? sprite)
    {
        var cells = new List<Point>();
        var x = Global.CentiMeter2Grid(p.X);
        var y = Global.CentiMeter2Grid(p.Y);
        for (var i = 0; i < nWalk; i++)
        {
            WalkNextPos1(x, y, nDir, out x, out y);
            if (sprite != null && !ignoreObs && !CanMove(sprite, x, y))
                break;
            cells.Add(new Point(x, y));
        }
        return cells;
    }

    /// <summary>Returns the neighbour of the sprite's cell in a direction.</summary>
    public static void WalkNextPos(GSprite sprite, int nDir, out int nX, out int nY) =>
        WalkNextPos1(Global.CentiMeter2Grid(sprite.cx), Global.CentiMeter2Grid(sprite.cy), nDir, out nX, out nY);

    /// <summary>Returns the place one cell farther in a direction, in cm.</summary>
    public static void WalkNextPosReal(int x, int y, int nDir, out int nX, out int nY)
    {
        WalkNextPos1(0, 0, nDir, out nX, out nY);
        nX = x + nX * 100;
        nY = y + nY * 100;
    }

    /// <summary>Moves a sprite to a cell of the map grid, if it may enter the cell.</summary>
    public static bool WalkXY(GSprite sprite, int nX, int nY) => CanMove(sprite, nX, nY) && RunXY(sprite, nX, nY);

    /// <summary>Moves a sprite to a cell of the map grid, even if the cell is occupied.</summary>
    public static bool RunXY(GSprite sprite, int nX, int nY)
    {
        if (Global.CurrentMapData?._MapGrid?.MoveObjectEx(nX, nY, sprite) != true)
            return false;
        sprite.OldGridX = nX;
        sprite.OldGridY = nY;
        return true;
    }

    /// <summary>Walks one cell in a direction. Returns false if the cell is not free, the sprite is rooted, or the leader's mount would
    /// come too close to an NPC.</summary>
    public static bool WalkTo(GScene scene, GSprite sprite, int nDir, int extAction, Point toPos)
    {
        WalkNextPos(sprite, nDir, out var x, out var y);
        if (sprite.IsRooted || scene.IsTooCloseToNpc(sprite, new Point(x, y)) || !WalkXY(sprite, x, y))
            return false;
        StartStoryboard(scene, sprite, PathOf(sprite, [new Point(x, y)]), nDir, GActions.Walk, extAction, toPos);
        return true;
    }

    /// <summary>Runs in a direction. Returns false if the way is blocked, the sprite is rooted, or the leader's mount would come too close
    /// to an NPC.</summary>
    public static bool RunTo(GScene scene, GSprite sprite, int nDir, int extAction, Point toPos, bool ignoreObs, int steps = 2)
    {
        var cells = GetGridList(sprite.Coordinate, nDir, steps, ignoreObs, sprite);
        if (sprite.IsRooted || cells.Count < steps || cells.Exists(cell => scene.IsTooCloseToNpc(sprite, cell))
            || !RunXY(sprite, cells[^1].X, cells[^1].Y))
            return false;
        StartStoryboard(scene, sprite, PathOf(sprite, cells), nDir, GActions.Run, extAction, toPos);
        return true;
    }

    /// <summary>Starts a step over these cells and tells the server. The first cell is the sprite's own.</summary>
    public static void StartStoryboard(GScene scene, GSprite sprite, List<ANode> path, int direction, GActions action, int extAction,
        Point toPos)
    {
        scene.StartStoryboard(sprite, path, direction, action, extAction, toPos);
        GameInstance.Game.SpriteMoveTo(sprite.Coordinate, toPos, action, extAction);
    }

    private static List<ANode> PathOf(GSprite sprite, List<Point> cells) =>
        [new ANode(Global.CentiMeter2Grid(sprite.cx), Global.CentiMeter2Grid(sprite.cy)), .. cells
            .Select(static cell => new ANode(cell.X, cell.Y))];
}
