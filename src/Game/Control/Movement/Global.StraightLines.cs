namespace ZaVidaRideva.GameEngine.Logic;

// Free cells, straight lines over cells, and distances. All places that are not cells are in cm.
public static partial class Global
{
    /// <summary>Whether a cell is blocked. Without a map no cell is.</summary>
    public static bool OnObstructionByGrid(Point cell, GMapData? mapData)
    {
        if (mapData?.fixedObstruction is not { } ground)
            return false;
        var x = Math.Clamp(cell.X, 0, mapData.MapWidth / mapData.GridSizeX);
        var y = Math.Clamp(cell.Y, 0, mapData.MapHeight / mapData.GridSizeY);
        return x >= ground.GetLength(0) || y >= ground.GetLength(1) || ground[x, y] == 0;
    }

    public static bool OnObstruction(Point place, GMapData? map) => map != null && OnObstructionByGrid(
        new Point(Math.Clamp(place.X, 0, map.MapWidth) / map.GridSizeX, Math.Clamp(place.Y, 0, map.MapHeight) / map.GridSizeY), map);

    public static double GetTwoPointDistance(Point a, Point b)
    {
        var x = (double)a.X - b.X;
        var y = (double)a.Y - b.Y;
        return Math.Sqrt(x * x + y * y);
    }

    public static bool CompareTowPointByGridXY(Point p1, Point p2) =>
        CentiMeter2Grid(p1.X) == CentiMeter2Grid(p2.X) && CentiMeter2Grid(p1.Y) == CentiMeter2Grid(p2.Y);

    /// <summary>Returns the place at this distance from the start towards the end, or the start if the end is closer.</summary>
    public static Point GetExtensionPoint(Point start, Point end, double length)
    {
        var times = GetTwoPointDistance(start, end) / length;
        if (!(times >= 1))
            return start;
        var point = new Point(start.X + (int)((end.X - start.X) / times), start.Y + (int)((end.Y - start.Y) / times));
        return start == end || point.X < 0 || point.Y < 0 ? start : point;
    }

    /// <summary>Returns the place at this distance and angle.</summary>
    public static Point GetExtensionPoint(Point op, double angle, double length)
    {
        if (angle is not (>= 0 and < 360))
            return op;
        var (x, y) = Math.SinCos(angle * Math.PI / 180);
        return new Point(op.X + (int)Math.Round(x * length, 6), op.Y + (int)Math.Round(y * length, 6));
    }

    /// <summary>Fills <paramref name="cells"/> with the cells of a straight line up to the first blocked one. Returns whether the whole
    /// line is free.</summary>
    public static bool Bresenham(List<ANode> cells, int x1, int y1, int x2, int y2, byte[,] grid)
    {
        var isSteep = Math.Abs((long)x2 - x1) < Math.Abs((long)y2 - y1);
        var (from, to) = isSteep ? ((U: y1, V: x1), (U: y2, V: x2)) : ((U: x1, V: y1), (U: x2, V: y2));
        var isBackwards = from.U > to.U;
        if (isBackwards) (from, to) = (to, from);
        var length = (long)to.U - from.U;
        var width = Math.Abs((long)to.V - from.V);
        // The server may put a sprite far outside the map. Of the millions of cells on the way there only those on the map are checked.
        for (var u = Math.Max(0, from.U); u <= Math.Min(to.U, grid.GetLength(isSteep ? 1 : 0)); u++)
        {
            var offset = length == 0 ? 0 : (((long)u - from.U) * width + (length - 1) / 2) / length;
            var v = from.V + Math.Sign((long)to.V - from.V) * offset;
            var (x, y) = isSteep ? ((int)v, u) : (u, (int)v);
            if (v <= int.MaxValue && IsInside(x, y, grid)) cells.Add(new ANode(x, y));
        }
        if (isBackwards) cells.Reverse();
        var free = GetLinearPath(cells, grid);
        cells.Clear();
        cells.AddRange(free);
        return cells.Count == length + 1;
    }

    /// <summary>Returns the given cells up to the first blocked one, without those outside the grid.</summary>
    public static List<ANode> GetLinearPath(List<ANode> cells, byte[,] grid)
    {
        var free = new List<ANode>(cells.Count);
        foreach (var cell in cells)
        {
            if (!IsInside(cell.x, cell.y, grid)) continue;
            if (grid[cell.x, cell.y] == 0) break;
            free.Add(cell);
        }
        return free;
    }

    /// <summary>Returns the place itself if it is free, else a free place at this distance on one of its four sides. If there is none,
    /// returns the place itself.</summary>
    public static Point GetAPointIn4Direction(Point p, int offset, byte[,]? grid, int mapWidth, int mapHeight, int gridWidth,
        int gridHeight)
    {
        if (grid == null)
            return p;
        foreach (var (x, y) in new[] { (0, 0), (-offset, 0), (offset, 0), (0, -offset), (0, offset) })
        {
            var there = new Point(Math.Clamp(p.X + x, 0, mapWidth - 1), Math.Clamp(p.Y + y, 0, mapHeight - 1));
            if (grid[there.X / gridWidth, there.Y / gridHeight] != 0)
                return there;
        }
        return p;
    }

    /// <summary>Returns the cell itself if it is free, else the nearest free cell in one of the eight directions. If there is none, returns
    /// the cell itself.</summary>
    public static Point GetAGridPointIn4Direction(Point cell, byte[,] grid, GMapData mapData)
    {
        if (!IsInside(cell.X, cell.Y, grid) || grid[cell.X, cell.Y] == 1)
            return cell;
        var right = (mapData.MapWidth - 1) / mapData.GridSizeX;
        var top = (mapData.MapHeight - 1) / mapData.GridSizeY;
        for (var ring = 1; ; ring++)
        {
            var isOnMap = false;
            foreach (var (dx, dy) in RingDirections)
            {
                var x = cell.X + dx * ring;
                var y = cell.Y + dy * ring;
                if (x < 0 || y < 0 || x > right || y > top) continue;
                isOnMap = true;
                if (grid[x, y] == 1) return new Point(x, y);
            }
            if (!isOnMap) return cell;
        }
    }

    // The diagonal directions come first.
    private static readonly (int X, int Y)[] RingDirections = [(1, 1), (1, -1), (-1, 1), (-1, -1), (1, 0), (0, 1), (-1, 0), (0, -1)];

    private static bool IsInside(int x, int y, byte[,] grid) => x >= 0 && y >= 0 && x < grid.GetLength(0) - 1 && y < grid.GetLength(1) - 1;
}
