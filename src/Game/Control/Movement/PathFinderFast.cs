using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>A* search on a grid. It keeps its buffers for the next search to avoid garbage.</summary>
/// <remarks>All path finders share one table of cells, so only one may search at a time.</remarks>
public sealed class PathFinderFast : IPathFinder
{
    private const int TurnCost = 2;

    // Straight neighbours come before diagonal ones.
    private static readonly (int X, int Y)[] Neighbours = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];

    // Cost of a step by the value of the cell in the grid.
    private static readonly int[] Costs = [.. Enumerable.Range(0, 256)], HeavyCosts = [.. Costs.Select(static cost => (int)(cost * 2.41f))];

    private static PathFinderNodeFast[] _cells = [];

    private static readonly PriorityQueueB<int> OpenCells = new();

    private readonly int _width, _height, _shift;
    private readonly List<PathFinderNode> _path = [];
    private byte[,] _grid;
    private Point _start, _end;
    private volatile bool _stop;

    /// <param name="grid">By column and row: 0 is blocked, any other value is the cost of a step onto the cell. Both sizes must be powers
    /// of 2.</param>
    public PathFinderFast(byte[,] grid)
    {
        _grid = grid ?? throw new ArgumentException("Grid cannot be null");
        _width = grid.GetLength(0);
        _height = grid.GetLength(1);
        if (!int.IsPow2(_width) || !int.IsPow2(_height))
            throw new ArgumentException("Invalid Grid, size in X and Y must be power of 2");
        _shift = int.Log2(_height);
        if (_cells.Length < _width * _height) _cells = new PathFinderNodeFast[_width * _height];
    }

    /// <summary>Reports the progress of a search. Scripts may use it.</summary>
    public event PathFinderDebugHandler? PathFinderDebug;

    /// <summary>False while a search runs.</summary>
    public bool Stopped { get; private set; } = true;

    public HeuristicFormula Formula { get; set; } = HeuristicFormula.Manhattan;

    /// <summary>Whether diagonal steps are allowed.</summary>
    public bool Diagonals { get; set; } = true;

    /// <summary>Estimated cost for each cell of the remaining path.</summary>
    public int HeuristicEstimate { get; set; } = 2;

    /// <summary>Whether all steps cost more than the value of their cell.</summary>
    public bool HeavyDiagonals { get; set; } = true;

    /// <summary>Whether turns cost extra, so that the path has few of them.</summary>
    public bool PunishChangeDirection { get; set; } = true;

    /// <summary>Whether a visited cell is checked again if a cheaper path to it is found.</summary>
    public bool ReopenCloseNodes { get; set; }

    /// <summary>Whether the path closer to the straight line is preferred among equal ones.</summary>
    public bool TieBreaker { get; set; }

    /// <summary>Maximum number of visited cells, after which the search fails.</summary>
    public int SearchLimit { get; set; } = 2000;

    /// <summary>Extra cost by cell: the higher its value, up to 3, the lower the extra cost.</summary>
    public int[,]? Punish { get; set; }

    public int MaxNum { get; set; }

    public bool EnablePunish { get; set; }

    /// <summary>Whether the path begins at its start and contains only corners. Otherwise it contains every cell, from the end back to the
    /// start.</summary>
    public bool IsDoFloyd = true;

    public bool DebugProgress { get; set; }

    public bool DebugFoundPath { get; set; }

    public double CompletedTime { get; private set; }

    /// <summary>Sets another grid of the same size.</summary>
    public byte[,] UpdatemGrid
    {
        set => _grid = value;
    }

    /// <summary>Cancels a running search, which then finds nothing.</summary>
    public void FindPathStop() => _stop = true;

    public List<PathFinderNode>? FindPath(Point2D start, Point2D end) => FindPath(new Point(start.X, start.Y), new Point(end.X, end.Y));

    /// <summary>Returns the path, or null if there is none. The next search reuses the same list.</summary>
    public List<PathFinderNode>? FindPath(Point start, Point end)
    {
        _path.Clear();
        if (!IsInside(start) || !IsInside(end))
            return null;
        var begin = Stopwatch.GetTimestamp();
        Array.Clear(_cells, 0, _width * _height);
        _start = start;
        _end = end;
        _stop = false;
        Stopped = false;
        var found = Search();
        if (found) BuildPath();
        Stopped = true;
        CompletedTime = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        if (!found)
            return null;
        return IsDoFloyd ? Floyd(_path) : _path;
    }

    /// <summary>Reverses a path so that it begins at its start, and removes all cells between its corners.</summary>
    public static List<PathFinderNode>? Floyd(List<PathFinderNode> path)
    {
        if (path.Count == 0) return null;
        path.Reverse();
        var count = 1;
        for (var i = 1; i < path.Count; i++)
        {
            var isCorner = i == path.Count - 1 || path[i + 1].X - path[i].X != path[i].X - path[i - 1].X
                || path[i + 1].Y - path[i].Y != path[i].Y - path[i - 1].Y;
            if (isCorner) path[count++] = path[i];
        }
        path.RemoveRange(count, path.Count - count);
        return path;
    }

    private bool IsInside(Point cell) => (uint)cell.X < (uint)_width && (uint)cell.Y < (uint)_height;

    /// <summary>Searches from <see cref="_start"/> until a path to <see cref="_end"/> is found.</summary>
    private bool Search()
    {
        var cells = _cells.AsSpan(0, _width * _height);
        var grid = MemoryMarshal.CreateReadOnlySpan(ref _grid[0, 0], cells.Length);
        var neighbours = Neighbours.AsSpan(0, Diagonals ? 8 : 4);
        var costs = HeavyDiagonals ? HeavyCosts : Costs;
        var width = _width;
        var height = _height;
        var shift = _shift;
        var turn = PunishChangeDirection ? TurnCost : 0;
        var punish = EnablePunish ? Punish : null;
        var last = (_end.X << shift) + _end.Y;
        var onVisited = DebugProgress ? PathFinderDebug : null;
        PushStart(onVisited);
        for (var count = 0; !_stop && OpenCells.TryPop(out var at);)
        {
            var total = cells[at].Cost;
            var from = cells[at].Previous;
            if (from < 0) continue;
            onVisited?.Invoke(0, 0, at >> shift, at & (height - 1), PathFinderNodeType.Current, -1, -1);
            if (at == last) return true;
            if (count++ > SearchLimit) return false;
            cells[at].Previous = -from;
            var x = at >> shift;
            var y = at & (height - 1);
            var wasStraight = x == (from - 1) >> shift;
            foreach (var (dx, dy) in neighbours)
            {
                var nx = x + dx;
                var ny = y + dy;
                var place = (nx << shift) + ny;
                if ((uint)nx >= (uint)width || (uint)ny >= (uint)height || grid[place] == 0) continue;
                ref var next = ref cells[place];
                if (next.Previous < 0 && !ReopenCloseNodes) continue;
                var cost = total + costs[grid[place]];
                if ((wasStraight ? dx : dy) != 0) cost += turn;
                if (punish != null) cost += Math.Max(0, MaxNum - Math.Min(punish[nx, ny], 3));
                if (next.Previous != 0 && next.Cost <= cost) continue;
                next = new PathFinderNodeFast { Cost = cost, Previous = at + 1 };
                var estimate = cost + EstimateRest(nx, ny, x, y);
                onVisited?.Invoke(x, y, nx, ny, PathFinderNodeType.Open, estimate, cost);
                OpenCells.Push(place, estimate);
            }
            onVisited?.Invoke(0, 0, x, y, PathFinderNodeType.Close, total + EstimateRest(x, y, x, y), total);
        }
        return false;
    }

    private void PushStart(PathFinderDebugHandler? onVisited)
    {
        onVisited?.Invoke(_start.X, _start.Y, _start.X, _start.Y, PathFinderNodeType.Start, -1, -1);
        onVisited?.Invoke(_end.X, _end.Y, _end.X, _end.Y, PathFinderNodeType.End, -1, -1);
        OpenCells.Clear();
        var first = (_start.X << _shift) + _start.Y;
        _cells[first].Previous = first + 1;
        OpenCells.Push(first, HeuristicEstimate);
    }

    private void BuildPath()
    {
        for (var (x, y) = (_end.X, _end.Y); ;)
        {
            var cell = _cells[(x << _shift) + y];
            var from = Math.Abs(cell.Previous) - 1;
            var px = from >> _shift;
            var py = from & (_height - 1);
            var isStart = px == x && py == y;
            var total = isStart ? HeuristicEstimate : cell.Cost + EstimateRest(x, y, px, py);
            _path.Add(new PathFinderNode { F = total, G = cell.Cost, X = x, Y = y, PX = px, PY = py });
            if (DebugFoundPath) PathFinderDebug?.Invoke(px, py, x, y, PathFinderNodeType.Path, _path[^1].F, cell.Cost);
            if (isStart) return;
            x = px;
            y = py;
        }
    }

    /// <summary>Estimates the cost from a cell to the end. The previous cell matters only for <see cref="TieBreaker"/>.</summary>
    private int EstimateRest(int x, int y, int fromX, int fromY)
    {
        var dx = Math.Abs(x - _end.X);
        var dy = Math.Abs(y - _end.Y);
        var estimate = Formula switch
        {
            HeuristicFormula.MaxDXDY => HeuristicEstimate * Math.Max(dx, dy),
            HeuristicFormula.Euclidean => (int)(HeuristicEstimate * Math.Sqrt(dx * dx + dy * dy)),
            HeuristicFormula.EuclideanNoSQR => HeuristicEstimate * (dx * dx + dy * dy),
            HeuristicFormula.Custom1 => HeuristicEstimate * (Math.Max(dx, dy) + dx + dy),
            // A diagonal step counts as two straight ones.
            _ => HeuristicEstimate * (dx + dy),
        };
        return TieBreaker
            ? (int)(estimate + Math.Abs((fromX - _end.X) * (_start.Y - _end.Y) - (fromY - _end.Y) * (_start.X - _end.X)) * 0.001)
            : estimate;
    }

    private struct PathFinderNodeFast
    {
        public int Cost;

        /// <summary>Index of the previous cell plus 1: 0 if this cell was not reached yet, negative if it is finished.</summary>
        public int Previous;
    }
}
