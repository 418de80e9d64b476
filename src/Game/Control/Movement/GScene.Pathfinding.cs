namespace ZaVidaRideva.GameEngine.Scene;

// Finds ways over the map.
public partial class GScene
{
    private const int FewSteps = 3;

    /// <summary>So much nearer, in cells, each step has to bring him to what he cannot reach. On a map the player sees the whole way around.</summary>
    private const double StepWorth = 0.5, StepWorthOnMap = 0.1;

    // One grid and one finder for all searches on a map.
    private static byte[,]? _tempObstruction;

    private static readonly Queue<(Point Cell, int Steps)> _reached = [];

    /// <summary>Comes with the first search on a map.</summary>
    public PathFinderFast? pathFinderFast { get; private set; }

    /// <summary>Returns the path; null if there is none. It avoids cells on which others stand. A blocked end is replaced by the nearest
    /// free cell.</summary>
    public List<ANode>? FindPath(GSprite sprite, Point startCell, Point endCell)
    {
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return null;
        var grid = getZhangAi(sprite, ground);
        if (sprite == Leader && IsRiding) LeaveRoomForVillagers(grid, startCell, endCell);
        return MakeFree(ref startCell, grid, map) && MakeFree(ref endCell, grid, map) ? Search(startCell, endCell, grid) : null;
    }

    /// <summary>The same on any map, as if nobody stood there. A blocked end gives way to the last free cell before it.</summary>
    public static List<ANode>? FindPath(GSpriteTypes type, Point start, Point end, GMapData mapData)
    {
        if (mapData.fixedObstruction is not { } ground || !MakeFree(ref start, ground, mapData))
            return null;
        if (!IsFree(end, ground) && FindLinearNoObsMaxPoint(start, end, out var last, mapData)) end = last;
        return Nodes(NewFinder(ground).FindPath(start, end));
    }

    /// <summary>The way that a finder of one's own finds; empty when there is none.</summary>
    public static List<ANode> FindPathFast(Point start, Point end, PathFinderFast finder)
    {
        finder.EnablePunish = false;
        return Nodes(finder.FindPath(start, end)) ?? [];
    }

    /// <summary>Every cell of a way without diagonal steps, from its end back to its start.</summary>
    public static List<ANode> FindPathFast(Point start, Point end, GMapData mapData)
    {
        if (mapData.fixedObstruction is not { } ground)
            return [];
        var finder = NewFinder(ground);
        finder.Diagonals = false;
        finder.IsDoFloyd = false;
        return FindPathFast(start, end, finder);
    }

    /// <summary>Whether a cell of the map is free ground.</summary>
    public static bool CanWalk(GSpriteTypes type, ANode node) => CanWalk(type, new Point(node.x, node.y));

    public static bool CanWalk(GSpriteTypes type, Point p) => CanWalk(type, p, Global.CurrentMapData!);

    public static bool CanWalk(GSpriteTypes type, Point p, GMapData mapData) => mapData.fixedObstruction is { } ground && CanWalk(type, p, ground);

    /// <summary>The last column and row of a grid lie beyond the map.</summary>
    public static bool CanWalk(GSpriteTypes type, Point p, byte[,] grid) =>
        p.X >= 0 && p.Y >= 0 && p.X < grid.GetLength(0) - 1 && p.Y < grid.GetLength(1) - 1 && grid[p.X, p.Y] != 0;

    /// <summary>Of a monster the server tells only the goal, and reckons that it makes straight for it from where its last way ended. Whoever sees it still on that
    /// way lets it go to its end first, where a wall would lead it round another side. Null when no straight way goes on from there.</summary>
    private static List<ANode>? StraightOn(GSprite monster, Point start, Point goal)
    {
        var way = new List<ANode> { new(start.X, start.Y) };
        if (!IsStraightWay(start, goal))
        {
            if (StoryBoard.FindStoryBoard(monster.RoleID) is not { IsOver: false } last)
                return null;
            way.AddRange(last.Path.Skip(last.GetCurPathIndex()));
            if (!IsStraightWay(new Point(way[^1].x, way[^1].y), goal))
                return null;
        }
        way.Add(new ANode(goal.X, goal.Y));
        return way;
    }

    /// <summary>Whether nothing stands between two cells. The realm asks its land the same.</summary>
    private static bool IsStraightWay(Point from, Point to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = 1; i <= steps; i++)
            if (!CanWalk(GSpriteTypes.Monster, new Point((int)Math.Round(from.X + (to.X - from.X) * (double)i / steps),
                (int)Math.Round(from.Y + (to.Y - from.Y) * (double)i / steps))))
                return false;
        return true;
    }

    /// <summary>Whether one can walk from one place of this map to another.</summary>
    public bool IsCanGo(Point start, Point end) =>
        Global.CurrentMapData?.fixedObstruction is { } ground && CellOf(end) is var goal && Search(CellOf(start), goal, ground) is [.., var last]
            && last.x == goal.X && last.y == goal.Y;

    /// <summary>Whether water or a wall makes the way between two places much longer than it looks.</summary>
    internal bool IsLongDetour(Point start, Point end)
    {
        var from = CellOf(start);
        var to = CellOf(end);
        if (Global.CurrentMapData?.fixedObstruction is not { } ground || IsStraightWay(from, to))
            return false;
        var length = 0.0;
        var at = from;
        foreach (var corner in Search(from, to, ground) ?? [])
        {
            var next = new Point(corner.x, corner.y);
            length = length + Global.GetTwoPointDistance(at, next);
            at = next;
        }
        return at != to || length > 2 * Global.GetTwoPointDistance(from, to) + FewSteps;
    }

    public bool LeaderIsCanGo(Point pos) => Leader is { } leader && IsCanGo(leader.Coordinate, pos);

    /// <summary>How far the leader can go straight on when he wants to get to a place of this map: to the first corner of his way that is a few steps away.</summary>
    public Point FirstTurn(Point goal)
    {
        if (Leader is not { } leader || CurrentMapData is not { fixedObstruction: { } ground } map)
            return goal;
        var start = CellOf(leader.Coordinate);
        var end = CellOf(goal);
        if (!MakeFree(ref start, ground, map) || !MakeFree(ref end, ground, map) || Search(start, end, ground) is not { } way)
            return goal;
        var turn = way.FindIndex(corner => !IsStraightWay(start, corner, map)) is > 0 and var hidden ? hidden - 1 : way.Count - 1;
        while (turn < way.Count - 1 && Math.Max(Math.Abs(way[turn].x - start.X), Math.Abs(way[turn].y - start.Y)) < FewSteps) turn++;
        return turn == way.Count - 1 ? goal : CenterOf(way[turn]);
    }

    /// <summary>What the player means who points at a wall or at the lake: ground near to it on this side. To the far shore he would have to run all around.
    /// On his way there nothing else becomes better, so he does not run to and fro while the button is held.</summary>
    private static Point ThisSide(GSprite leader, Point place, double stepWorth = StepWorth) =>
        Global.CurrentMapData is { fixedObstruction: { } ground } map && Global.OnObstruction(place, map) ? NearestTo(place, leader, ground, stepWorth) : place;

    /// <summary>Where a held button leads: what the pointer shows goes on with him. Behind a fence he would set out for its end, and turn back as soon as
    /// the place had moved.</summary>
    private static Point FollowedPlace(GSprite leader, Point place) => Global.CurrentMapData is { fixedObstruction: { } ground }
        && !(FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place)) ? NearestTo(place, leader, ground, StepWorth) : place;

    private static Point NearestTo(Point place, GSprite leader, byte[,] ground, double stepWorth)
    {
        var grid = getZhangAi(leader, ground);
        var start = CellOf(leader.Coordinate);
        var goal = CellOf(place);
        var best = start;
        var least = Global.GetTwoPointDistance(start, goal);
        _reached.Clear();
        _reached.Enqueue((start, 0));
        while (_reached.TryDequeue(out var at) && at.Steps * stepWorth < least)
        {
            if (Global.GetTwoPointDistance(at.Cell, goal) + at.Steps * stepWorth is var cost && cost < least) (best, least) = (at.Cell, cost);
            for (var way = 0; way < 8; way++)
            {
                SaverinUtils.WalkNextPos1(at.Cell.X, at.Cell.Y, way, out var x, out var y);
                if (!IsFree(new Point(x, y), grid)) continue;
                grid[x, y] = 0;
                _reached.Enqueue((new Point(x, y), at.Steps + 1));
            }
        }
        return CenterOf(best);
    }

    /// <summary>The same for who points at them on a map: the ground nearest to them, unless the way around is very long.</summary>
    public Point MeantOnMap(Point place) => Leader is { } leader ? ThisSide(leader, place, StepWorthOnMap) : place;

    private static bool IsStraightWay(Point from, ANode to, GMapData map) =>
        from.X == to.x && from.Y == to.y || FindLinearNoObsMaxPoint(from, new Point(to.x, to.y), out var last, map) && last.X == to.x && last.Y == to.y;

    /// <summary>Finds the last free cell on the straight line to a place. Returns false if not even the first step is free.</summary>
    public static bool FindLinearNoObsMaxPoint(GSprite sprite, Point p, out Point maxPoint)
    {
        maxPoint = new Point(0, 0);
        return Global.CurrentMapData is { } map && FindLinearNoObsMaxPoint(Footing(sprite), CellOf(p), out maxPoint, map);
    }

    /// <summary>The same between two cells of any map.</summary>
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

    private List<ANode>? Search(Point start, Point end, byte[,] grid)
    {
        if (pathFinderFast == null) pathFinderFast = NewFinder(grid);
        else pathFinderFast.UpdatemGrid = grid;
        return Nodes(pathFinderFast.FindPath(start, end));
    }

    private static PathFinderFast NewFinder(byte[,] grid) => new(grid) { HeuristicEstimate = 2, ReopenCloseNodes = true, SearchLimit = int.MaxValue };

    private static List<ANode>? Nodes(List<PathFinderNode>? way) => way is { Count: > 0 } ? way.ConvertAll(static cell => new ANode(cell.X, cell.Y)) : null;

    /// <summary>The ground with all cells blocked that others stand on. The next search fills it anew.</summary>
    public static byte[,] getZhangAi(GSprite sprite, byte[,] ground)
    {
        if (_tempObstruction?.GetLength(0) != ground.GetLength(0) || _tempObstruction.GetLength(1) != ground.GetLength(1))
            _tempObstruction = new byte[ground.GetLength(0), ground.GetLength(1)];
        Buffer.BlockCopy(ground, 0, _tempObstruction, 0, ground.Length);
        foreach (var (key, there) in Global.CurrentMapData!._MapGrid!.MapSpriteNum)
            if (there.TotalNum > 0 && MapGrid.CellOf(key) is var cell && IsInside(cell.X, cell.Y, ground) && !SaverinUtils.CanMove(sprite, cell.X, cell.Y))
                _tempObstruction[cell.X, cell.Y] = 0;
        return _tempObstruction;
    }

    /// <summary>Takes the nearest free cell in place of a blocked one.</summary>
    private static bool MakeFree(ref Point cell, byte[,] grid, GMapData map)
    {
        if (!IsFree(cell, grid)) cell = Global.GetAGridPointIn4Direction(cell, grid, map);
        return IsFree(cell, grid);
    }

    /// <summary>The cell that a way of somebody begins with. Between two others he crosses the corner of a stone: no way leads out of there, and the
    /// server would have him back where he was.</summary>
    private static Point Footing(GSprite sprite)
    {
        var cell = CellOf(sprite.Coordinate);
        var least = double.MaxValue;
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } || IsFree(cell, ground))
            return cell;
        var best = cell;
        for (var x = cell.X - 1; x <= cell.X + 1; x++)
            for (var y = cell.Y - 1; y <= cell.Y + 1; y++)
                if (new Point(x, y) is var there && IsFree(there, ground) && Global.GetTwoPointDistance(CenterOf(there), sprite.Coordinate) is var far && far < least)
                    (best, least) = (there, far);
        return best;
    }

    private static bool IsFree(Point cell, byte[,] grid) => IsInside(cell.X, cell.Y, grid) && grid[cell.X, cell.Y] != 0;

    private static bool IsInside(int x, int y, byte[,] grid) => x >= 0 && y >= 0 && x < grid.GetLength(0) && y < grid.GetLength(1);

    internal static Point CellOf(Point place) => new(Global.CentiMeter2Grid(place.X), Global.CentiMeter2Grid(place.Y));

    internal static Point CenterOf(Point cell) => new(Global.Grid2CentiMeter(cell.X), Global.Grid2CentiMeter(cell.Y));

    private static Point CenterOf(ANode cell) => CenterOf(new Point(cell.x, cell.y));
}
