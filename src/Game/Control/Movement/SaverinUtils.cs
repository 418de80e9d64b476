namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Whether somebody may enter a cell, and which cells lie in a direction.</summary>
public static class SaverinUtils
{
    private const byte SafeCell = 255;

    /// <summary>In safe regions nobody is in the way of anybody; a few monsters pass everything.</summary>
    public static bool CanMove(GSprite? sprite, int nX, int nY) => (int?)sprite?.MonsterType is 1888 or 1889 or 1314 ||
        !Global.OnObstructionByGrid(new Point(nX, nY), Global.CurrentMapData) &&
        (InSafeRegion(nX, nY) || Global.CurrentMapData?._MapGrid?.CanMove(0, nX, nY, 0, 0) != false);

    public static bool InSafeRegion(int x, int y) => Global.CurrentMapData is { TerrainWithTeleports: { } terrain } map &&
        x >= 0 && y >= 0 && x * map.GridSizeX < map.MapWidth && y * map.GridSizeY < map.MapHeight && terrain[x, y] == SafeCell;

    /// <summary>The neighbour of a cell; the cell itself for no direction.</summary>
    public static void WalkNextPos1(int x, int y, int nDir, out int nX, out int nY)
    {
        var step = Global.GetDirectionSubPoint(nDir);
        nX = x + step.X;
        nY = y + step.Y;
    }

    /// <summary>The cells of so many steps, as far as they are free for somebody.</summary>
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

    /// <summary>The neighbour of the cell that somebody stands on.</summary>
    public static void WalkNextPos(GSprite sprite, int nDir, out int nX, out int nY) =>
        WalkNextPos1(Global.CentiMeter2Grid(sprite.cx), Global.CentiMeter2Grid(sprite.cy), nDir, out nX, out nY);

    /// <summary>The same from a place in centimetres to the next one.</summary>
    public static void WalkNextPosReal(int x, int y, int nDir, out int nX, out int nY)
    {
        WalkNextPos1(0, 0, nDir, out nX, out nY);
        nX = x + nX * 100;
        nY = y + nY * 100;
    }

    /// <summary>Takes a cell for somebody, if he may enter it.</summary>
    public static bool WalkXY(GSprite sprite, int nX, int nY) => CanMove(sprite, nX, nY) && RunXY(sprite, nX, nY);

    /// <summary>Takes a cell for somebody, whoever stands there.</summary>
    public static bool RunXY(GSprite sprite, int nX, int nY)
    {
        if (Global.CurrentMapData?._MapGrid?.MoveObjectEx(nX, nY, sprite) != true)
            return false;
        sprite.OldGridX = nX;
        sprite.OldGridY = nY;
        return true;
    }

    /// <summary>One step into a direction. False when the cell is not free, or the sprite is held.</summary>
    public static bool WalkTo(GScene scene, GSprite sprite, int nDir, int extAction, Point toPos)
    {
        WalkNextPos(sprite, nDir, out var x, out var y);
        if (sprite.IsRooted || scene.IsTooNear(sprite, new Point(x, y)) || !WalkXY(sprite, x, y))
            return false;
        StartStoryboard(scene, sprite, PathOf(sprite, [new Point(x, y)]), nDir, GActions.Walk, extAction, toPos);
        return true;
    }

    /// <summary>Two cells at once, or as many as are told; false when one of them is not free, or the sprite is held.</summary>
    public static bool RunTo(GScene scene, GSprite sprite, int nDir, int extAction, Point toPos, bool ignoreObs, int steps = 2)
    {
        var cells = GetGridList(sprite.Coordinate, nDir, steps, ignoreObs, sprite);
        if (sprite.IsRooted || cells.Count < steps || cells.Exists(cell => scene.IsTooNear(sprite, cell)) || !RunXY(sprite, cells[^1].X, cells[^1].Y))
            return false;
        StartStoryboard(scene, sprite, PathOf(sprite, cells), nDir, GActions.Run, extAction, toPos);
        return true;
    }

    /// <summary>A step over these cells, the first of which is the sprite's own; the server hears of it.</summary>
    public static void StartStoryboard(GScene scene, GSprite sprite, List<ANode> path, int direction, GActions action, int extAction, Point toPos)
    {
        scene.StartStoryboard(sprite, path, direction, action, extAction, toPos);
        GameInstance.Game.SpriteMoveTo(sprite.Coordinate, toPos, action, extAction);
    }

    private static List<ANode> PathOf(GSprite sprite, List<Point> cells) =>
        [new ANode(Global.CentiMeter2Grid(sprite.cx), Global.CentiMeter2Grid(sprite.cy)), .. cells.Select(static cell => new ANode(cell.X, cell.Y))];
}
