namespace ZaVidaRideva.GameEngine.Scene;

// Finds ways over the map and sends beings along them.
public partial class GScene
{
    private static byte[,]? m_TempObstruction;
    private PathFinderFast? pathFinderFast;

    /// <summary>Null when there is no way. Cells that others stand on are passed by; a blocked end gives way to the nearest free one.</summary>
    public List<ANode>? FindPath(GSprite sprite, Point startCell, Point endCell)
    {
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return null;
        var grid = getZhangAi(sprite, ground);
        if (!Free(ref startCell) || !Free(ref endCell))
            return null;
        if (pathFinderFast == null)
            pathFinderFast = new PathFinderFast(grid) { HeuristicEstimate = 2, ReopenCloseNodes = true, SearchLimit = int.MaxValue };
        else
            pathFinderFast.UpdatemGrid = grid;
        return pathFinderFast.FindPath(startCell, endCell) is { Count: > 0 } way ? way.ConvertAll(static cell => new ANode(cell.X, cell.Y)) : null;

        bool Free(ref Point cell)
        {
            if (!IsFree(cell, grid)) cell = Global.GetAGridPointIn4Direction(cell, grid, map);
            return IsFree(cell, grid);
        }
    }

    /// <summary>Sends somebody to a place, or along a way that the server tells. False when it stays where it is.</summary>
    public bool AStarMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE, List<int>? pathString = null, bool noMouseHint = false)
    {
        var (start, end) = (CellOf(sprite.Coordinate), CellOf(p));
        var path = WayFrom(pathString);
        if (path != null) end = new Point(path[^1].x, path[^1].y);
        if (start == end)
        {
            Stop(sprite);
            return false;
        }
        path ??= FindPath(sprite, start, end);
        if (!EnableChangMap)
            return false;
        if (path == null)
        {
            Stop(sprite);
            return false;
        }
        if (path[0].x != start.X || path[0].y != start.Y) path.Insert(0, new ANode(start.X, start.Y));
        if (sprite == Leader)
        {
            if (!noMouseHint) ShowClick(p);
            GameInstance.Game.CurrentSession.RolePathString = [.. path.SelectMany(static cell => new[] { cell.x, cell.y })];
        }
        Go(sprite, path, action, extAction);
        return true;
    }

    /// <summary>Goes straight on as far as it is free. For steering by hand.</summary>
    public bool LinearMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE, bool noMouseHint = true)
    {
        if (!EnableChangMap || Global.CurrentMapData?.fixedObstruction is not { } ground)
            return false;
        var (start, end, cells) = (CellOf(sprite.Coordinate), CellOf(p), new List<ANode>());
        Global.Bresenham(cells, start.X, start.Y, end.X, end.Y, ground);
        if (cells.Count < 2)
            return false;
        var path = new List<ANode> { cells[0], cells[^1] };
        if (sprite == Leader) GameInstance.Game.CurrentSession.RolePathString = [path[0].x, path[0].y, path[1].x, path[1].y];
        Go(sprite, path, action, extAction);
        return true;
    }

    /// <summary>Brings the leader to a place of this map by itself.</summary>
    public bool AutoFindRoad(int mapCode, int x, int y, int offset, ExtActionTypes action, int taskID) =>
        mapCode == MapCode && Leader is { } leader && AStarMove(leader, new Point(x, y), GActions.Run, action);

    /// <summary>Puts somebody down elsewhere at once.</summary>
    public void AnimationMoveSprite(GSprite sprite, Point p)
    {
        if (Global.OnObstruction(p, Global.CurrentMapData))
        {
            OBDebug.LogError($"瞬移到阻挡点:{p.X} {p.Y}");
            return;
        }
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        sprite.Coordinate = p;
        sprite.MoveOnGrid();
    }

    public static int CalcDirection(Point from, Point to) => (int)Global.GetDirectionByTan(to.X, to.Y, from.X, from.Y);

    private void Go(GSprite sprite, List<ANode> path, GActions action, ExtActionTypes extAction)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        StoryBoard.RemoveFromAddList(sprite.RoleID);
        var destination = new Point(Global.Grid2CentiMeter(path[^1].x), Global.Grid2CentiMeter(path[^1].y));
        (sprite.Destination, sprite.ExtAction) = (destination, extAction);
        if (sprite == Leader) GameInstance.Game.SpriteMoveTo(sprite.Coordinate, destination, action, (int)extAction);
        if (path.Count > 1) path.RemoveAt(0);
        var board = new StoryBoard(sprite.RoleID);
        board.Completed += (_, _) => Move_Completed(board);
        board.OnMoved += (_, _, _) => sprite.MoveOnGrid();
        board.OnAgainAutoFindRoad = (_, x, y) => AStarMove(sprite, new Point(x, y), action, extAction, noMouseHint: true);
        sprite.Action = action;
        if (board.Start(sprite, path, 100, 100, destination.X, destination.Y, 0, false)) board.Binding();
    }

    private void Move_Completed(StoryBoard board)
    {
        if (ObjectsManager.FindSprite(board.RoleID) is not { } sprite)
            return;
        var isNew = StoryBoard.FindStoryBoard(board.RoleID) != board;
        board.Clear();
        if (isNew)
            return;
        sprite.Action = GActions.Stand;
        if (sprite != Leader)
            return;
        HideClick();
        if (board.Path.Count > 2) GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
        Arrive(sprite);
    }

    private static void Stop(GSprite sprite)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        StoryBoard.RemoveFromAddList(sprite.RoleID);
        sprite.Action = GActions.Stand;
    }

    private static List<ANode>? WayFrom(List<int>? pairs)
    {
        if (pairs is not { Count: >= 2 } || pairs.Count % 2 != 0)
            return null;
        var way = new List<ANode>();
        for (var i = 0; i < pairs.Count; i += 2) way.Add(new ANode(pairs[i], pairs[i + 1]));
        return way;
    }

    private static byte[,] getZhangAi(GSprite sprite, byte[,] ground)
    {
        if (m_TempObstruction?.GetLength(0) != ground.GetLength(0) || m_TempObstruction.GetLength(1) != ground.GetLength(1))
            m_TempObstruction = new byte[ground.GetLength(0), ground.GetLength(1)];
        Buffer.BlockCopy(ground, 0, m_TempObstruction, 0, ground.Length);
        foreach (var (key, there) in Global.CurrentMapData!._MapGrid!.MapSpriteNum)
            if (there.TotalNum > 0 && (X: key / 256, Y: key % 256) is var cell && IsInside(cell.X, cell.Y, ground) && !SaverinUtils.CanMove(sprite, cell.X, cell.Y))
                m_TempObstruction[cell.X, cell.Y] = 0;
        return m_TempObstruction;
    }

    private static bool IsFree(Point cell, byte[,] grid) => IsInside(cell.X, cell.Y, grid) && grid[cell.X, cell.Y] != 0;

    private static bool IsInside(int x, int y, byte[,] grid) => x >= 0 && y >= 0 && x < grid.GetLength(0) && y < grid.GetLength(1);

    private static Point CellOf(Point place) => new(Global.CentiMeter2Grid(place.X), Global.CentiMeter2Grid(place.Y));
}
