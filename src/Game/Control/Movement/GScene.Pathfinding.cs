namespace ZaVidaRideva.GameEngine.Scene;

// Pathfinding on one map.
public partial class GScene
{
    private const int ShortDistance = 3;

    /// <summary>In cells: how much closer each step must bring the leader to an unreachable place. Detours for a click on the overview map
    /// may be longer, because the player sees them there.</summary>
    private const double MinGainPerStep = 0.5, MinGainPerStepOnMap = 0.1;

    // Shared by all searches on a map.
    private static byte[,]? _tempObstruction;

    private static readonly Queue<(Point Cell, int Steps)> _searchQueue = [];

    /// <summary>Created by the first search on a map.</summary>
    public PathFinderFast? pathFinderFast { get; private set; }

    /// <summary>Returns a path for a sprite, or null if there is none. The path avoids cells that other sprites occupy. A blocked end is
    /// replaced by the nearest free cell.</summary>
    public List<ANode>? FindPath(GSprite sprite, Point startCell, Point endCell)
    {
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return null;
        var grid = getZhangAi(sprite, ground);
        if (sprite == Leader && IsRiding) BlockNpcCells(grid, startCell, endCell);
        return TryMoveToFreeCell(ref startCell, grid, map) && TryMoveToFreeCell(ref endCell, grid, map)
            ? SearchPath(startCell, endCell, grid) : null;
    }

    /// <summary>Whether a cell is free ground.</summary>
    public static bool CanWalk(GSpriteTypes type, ANode node) => CanWalk(type, new Point(node.x, node.y));

    public static bool CanWalk(GSpriteTypes type, Point p) => CanWalk(type, p, Global.CurrentMapData!);

    public static bool CanWalk(GSpriteTypes type, Point p, GMapData mapData) =>
        mapData.fixedObstruction is { } ground && CanWalk(type, p, ground);

    /// <summary>Whether a cell is free ground. The last column and row of the grid do not belong to the map.</summary>
    public static bool CanWalk(GSpriteTypes type, Point p, byte[,] grid) =>
        p.X >= 0 && p.Y >= 0 && p.X < grid.GetLength(0) - 1 && p.Y < grid.GetLength(1) - 1 && grid[p.X, p.Y] != 0;

    /// <summary>Returns a straight path for a monster, or null. The server sends only the destination, and assumes a straight line from the
    /// end of the monster's last path. A monster that is still on that path finishes it first. Otherwise it could pass a wall on another
    /// side than on the server.</summary>
    private static List<ANode>? FindStraightPath(GSprite monster, Point start, Point goal)
    {
        var path = new List<ANode> { new(start.X, start.Y) };
        if (!IsStraightPathFree(start, goal))
        {
            if (StoryBoard.FindStoryBoard(monster.RoleID) is not { IsOver: false } last)
                return null;
            path.AddRange(last.Path.Skip(last.GetCurPathIndex()));
            if (!IsStraightPathFree(new Point(path[^1].x, path[^1].y), goal))
                return null;
        }
        path.Add(new ANode(goal.X, goal.Y));
        return path;
    }

    /// <summary>Whether the straight line between two cells is free. The server uses the same check.</summary>
    private static bool IsStraightPathFree(Point from, Point to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = 1; i <= steps; i++)
            if (!CanWalk(GSpriteTypes.Monster, new Point((int)Math.Round(from.X + (to.X - from.X) * (double)i / steps),
                (int)Math.Round(from.Y + (to.Y - from.Y) * (double)i / steps))))
                return false;
        return true;
    }

    /// <summary>Whether there is a path between two places of this map.</summary>
    public bool IsCanGo(Point start, Point end) =>
        Global.CurrentMapData?.fixedObstruction is { } ground && CellOf(end) is var goal
            && SearchPath(CellOf(start), goal, ground) is [.., var last]
            && last.x == goal.X && last.y == goal.Y;

    /// <summary>Whether water or a wall makes the path between two places much longer than the straight line, or blocks it.</summary>
    internal bool IsLongDetour(Point start, Point end)
    {
        var from = CellOf(start);
        var to = CellOf(end);
        if (Global.CurrentMapData?.fixedObstruction is not { } ground || IsStraightPathFree(from, to))
            return false;
        var length = 0.0;
        var at = from;
        foreach (var corner in SearchPath(from, to, ground) ?? [])
        {
            var next = new Point(corner.x, corner.y);
            length += Global.GetTwoPointDistance(at, next);
            at = next;
        }
        return at != to || length > 2 * Global.GetTwoPointDistance(from, to) + ShortDistance;
    }

    public bool LeaderIsCanGo(Point pos) => Leader is { } leader && IsCanGo(leader.Coordinate, pos);

    /// <summary>Returns the last corner that the leader can reach in a straight line on his path to this place, or a later one if that is
    /// only a few cells away. At the end of the path this is the place itself.</summary>
    public Point FindFirstTurn(Point goal)
    {
        if (Leader is not { } leader || CurrentMapData is not { fixedObstruction: { } ground } map)
            return goal;
        var start = CellOf(leader.Coordinate);
        var end = CellOf(goal);
        if (!TryMoveToFreeCell(ref start, ground, map) || !TryMoveToFreeCell(ref end, ground, map)
            || SearchPath(start, end, ground) is not { } path)
            return goal;
        var turn = path.FindIndex(corner => !IsStraightPathFree(start, corner, map)) is > 0 and var hidden ? hidden - 1 : path.Count - 1;
        while (turn < path.Count - 1 && Math.Max(Math.Abs(path[turn].x - start.X), Math.Abs(path[turn].y - start.Y)) < ShortDistance)
            turn++;
        return turn == path.Count - 1 ? goal : CenterOf(path[turn]);
    }

    /// <summary>Returns the place itself, or for a wall or water the nearest ground on the leader's side, so that he does not run around a
    /// lake.</summary>
    private static Point FindReachablePlace(GSprite leader, Point place, double stepWorth = MinGainPerStep) =>
        Global.CurrentMapData is { fixedObstruction: { } ground } map && Global.OnObstruction(place, map)
            ? FindNearestReachable(place, leader, ground, stepWorth) : place;

    /// <summary>Returns where a held mouse button leads the leader. Behind an obstacle this is the nearest ground on his side. Otherwise he
    /// would start to walk around it, and turn back as soon as the pointer has moved.</summary>
    private static Point FindSteeringTarget(GSprite leader, Point place) => Global.CurrentMapData is { fixedObstruction: { } ground }
        && !(FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place))
        ? FindNearestReachable(place, leader, ground, MinGainPerStep) : place;

    private static Point FindNearestReachable(Point place, GSprite leader, byte[,] ground, double stepWorth)
    {
        var grid = getZhangAi(leader, ground);
        var start = CellOf(leader.Coordinate);
        var goal = CellOf(place);
        var best = start;
        var minDistance = Global.GetTwoPointDistance(start, goal);
        _searchQueue.Clear();
        _searchQueue.Enqueue((start, 0));
        while (_searchQueue.TryDequeue(out var at) && at.Steps * stepWorth < minDistance)
        {
            if (Global.GetTwoPointDistance(at.Cell, goal) + at.Steps * stepWorth is var cost && cost < minDistance)
            {
                best = at.Cell;
                minDistance = cost;
            }
            for (var direction = 0; direction < 8; direction++)
            {
                SaverinUtils.WalkNextPos1(at.Cell.X, at.Cell.Y, direction, out var x, out var y);
                if (!IsFree(new Point(x, y), grid)) continue;
                grid[x, y] = 0;
                _searchQueue.Enqueue((new Point(x, y), at.Steps + 1));
            }
        }
        return CenterOf(best);
    }

    /// <summary>Returns the destination for a click on the overview map. For blocked ground this is the nearest reachable ground, unless
    /// the way around is very long.</summary>
    public Point FindMapClickTarget(Point place) => Leader is { } leader ? FindReachablePlace(leader, place, MinGainPerStepOnMap) : place;

    private static bool IsStraightPathFree(Point from, ANode to, GMapData map) =>
        from.X == to.x && from.Y == to.y
            || FindLinearNoObsMaxPoint(from, new Point(to.x, to.y), out var last, map) && last.X == to.x && last.Y == to.y;

    /// <summary>Finds the last free cell on the straight line to a place. Returns false if the first step is blocked, or if the sprite
    /// already stands on that cell.</summary>
    public static bool FindLinearNoObsMaxPoint(GSprite sprite, Point p, out Point maxPoint)
    {
        maxPoint = new Point(0, 0);
        return Global.CurrentMapData is { } map && FindLinearNoObsMaxPoint(FindStartCell(sprite), CellOf(p), out maxPoint, map);
    }

    /// <summary>Finds the last free cell on the straight line between two cells of any map. Returns false if the first step is blocked, or
    /// if both cells are the same.</summary>
    public static bool FindLinearNoObsMaxPoint(Point start, Point p, out Point maxPoint, GMapData mapData)
    {
        maxPoint = new Point(0, 0);
        if (mapData.fixedObstruction is not { } ground)
            return false;
        var line = new List<ANode>();
        Global.Bresenham(line, start.X, start.Y, p.X, p.Y, ground);
        if (line.Count < 2)
            return false;
        maxPoint = new Point(line[^1].x, line[^1].y);
        return true;
    }

    private List<ANode>? SearchPath(Point start, Point end, byte[,] grid)
    {
        if (pathFinderFast == null) pathFinderFast = CreatePathFinder(grid);
        else pathFinderFast.UpdatemGrid = grid;
        return ToNodes(pathFinderFast.FindPath(start, end));
    }

    private static PathFinderFast CreatePathFinder(byte[,] grid) =>
        new(grid) { HeuristicEstimate = 2, ReopenCloseNodes = true, SearchLimit = int.MaxValue };

    private static List<ANode>? ToNodes(List<PathFinderNode>? path) =>
        path is { Count: > 0 } ? path.ConvertAll(static cell => new ANode(cell.X, cell.Y)) : null;

    /// <summary>Returns a copy of the grid in which all cells that others occupy are blocked. The next search overwrites it.</summary>
    public static byte[,] getZhangAi(GSprite sprite, byte[,] ground)
    {
        if (_tempObstruction?.GetLength(0) != ground.GetLength(0) || _tempObstruction.GetLength(1) != ground.GetLength(1))
            _tempObstruction = new byte[ground.GetLength(0), ground.GetLength(1)];
        Buffer.BlockCopy(ground, 0, _tempObstruction, 0, ground.Length);
        foreach (var (key, there) in Global.CurrentMapData!._MapGrid!.MapSpriteNum)
            if (there.TotalNum > 0 && MapGrid.CellOf(key) is var cell && IsInside(cell.X, cell.Y, ground)
                && !SaverinUtils.CanMove(sprite, cell.X, cell.Y))
                _tempObstruction[cell.X, cell.Y] = 0;
        return _tempObstruction;
    }

    /// <summary>Replaces a blocked cell by the nearest free one. Returns false if there is none.</summary>
    private static bool TryMoveToFreeCell(ref Point cell, byte[,] grid, GMapData map)
    {
        if (!IsFree(cell, grid)) cell = Global.GetAGridPointIn4Direction(cell, grid, map);
        return IsFree(cell, grid);
    }

    /// <summary>Returns the free cell with which a path of the sprite begins. Between two cells a sprite may cross the corner of a blocked
    /// one, from which no path leads out.</summary>
    private static Point FindStartCell(GSprite sprite)
    {
        var cell = CellOf(sprite.Coordinate);
        var minDistance = double.MaxValue;
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } || IsFree(cell, ground))
            return cell;
        var best = cell;
        for (var x = cell.X - 1; x <= cell.X + 1; x++)
            for (var y = cell.Y - 1; y <= cell.Y + 1; y++)
                if (new Point(x, y) is var there && IsFree(there, ground)
                    && Global.GetTwoPointDistance(CenterOf(there), sprite.Coordinate) is var distance && distance < minDistance)
                {
                    best = there;
                    minDistance = distance;
                }
        return best;
    }

    private static bool IsFree(Point cell, byte[,] grid) => IsInside(cell.X, cell.Y, grid) && grid[cell.X, cell.Y] != 0;

    private static bool IsInside(int x, int y, byte[,] grid) => x >= 0 && y >= 0 && x < grid.GetLength(0) && y < grid.GetLength(1);

    internal static Point CellOf(Point place) => new(Global.CentiMeter2Grid(place.X), Global.CentiMeter2Grid(place.Y));

    internal static Point CenterOf(Point cell) => new(Global.Grid2CentiMeter(cell.X), Global.Grid2CentiMeter(cell.Y));

    private static Point CenterOf(ANode cell) => CenterOf(new Point(cell.x, cell.y));
}
