using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dawnmere.Game;

/// <summary>Finds a short way between two cells of a map. What it needs for a search is kept for the next one, so searches
/// make no garbage.</summary>
/// <remarks>All finders search in the same table of cells: only one may search at a time.</remarks>
public sealed class PathFinderFast : IPathFinder
{
    private const int TurnCost = 2;

    // The straight neighbours first.
    private static readonly (int X, int Y)[] Neighbours = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];

    // Steps onto a cell by its number in the grid.
    private static readonly int[] Costs = [.. Enumerable.Range(0, 256)], HeavyCosts = [.. Costs.Select(static cost => (int)(cost * 2.41f))];

    private static PathFinderNodeFast[] _cells = [];

    private static readonly PriorityQueueB<int> Waiting = new();

    private readonly int _width, _height, _shift;
    private readonly List<PathFinderNode> _way = [];
    private byte[,] _grid;
    private Point _start, _end;
    private volatile bool _stop;

    /// <param name="grid">By column and row: 0 is blocked, anything else what a step onto the cell costs.</param>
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

    /// <summary>Scripts may watch a search.</summary>
    public event PathFinderDebugHandler? PathFinderDebug;

    /// <summary>False while a search runs.</summary>
    public bool Stopped { get; private set; } = true;

    public HeuristicFormula Formula { get; set; } = HeuristicFormula.Manhattan;

    /// <summary>Whether steps may go across corners too.</summary>
    public bool Diagonals { get; set; } = true;

    /// <summary>What a cell of the rest of the way is thought to cost.</summary>
    public int HeuristicEstimate { get; set; } = 2;

    /// <summary>Steps cost more than their cell says.</summary>
    public bool HeavyDiagonals { get; set; } = true;

    /// <summary>Prefers ways with few turns.</summary>
    public bool PunishChangeDirection { get; set; } = true;

    /// <summary>Looks at a cell again when a shorter way to it turns up.</summary>
    public bool ReopenCloseNodes { get; set; }

    /// <summary>Of equal ways takes the one closer to the straight line.</summary>
    public bool TieBreaker { get; set; }

    /// <summary>How many cells are looked at before the search is given up.</summary>
    public int SearchLimit { get; set; } = 2000;

    /// <summary>Extra cost by cell: the higher its number, up to 3, the less is added.</summary>
    public int[,]? Punish { get; set; }

    public int MaxNum { get; set; }

    public bool EnablePunish { get; set; }

    /// <summary>Gives the way from its start, corners only. Else it is every cell, from the end backwards.</summary>
    public bool IsDoFloyd = true;

    public bool DebugProgress { get; set; }

    public bool DebugFoundPath { get; set; }

    public double CompletedTime { get; private set; }

    /// <summary>Another grid of the same size.</summary>
    public byte[,] UpdatemGrid
    {
        set => _grid = value;
    }

    /// <summary>Ends a running search; it finds nothing.</summary>
    public void FindPathStop() => _stop = true;

    public List<PathFinderNode>? FindPath(Point2D start, Point2D end) => FindPath(new Point(start.X, start.Y), new Point(end.X, end.Y));

    /// <summary>The way, or null when there is none. The next search fills the same list again.</summary>
    public List<PathFinderNode>? FindPath(Point start, Point end)
    {
        _way.Clear();
        if (!IsInside(start) || !IsInside(end))
            return null;
        var begin = Stopwatch.GetTimestamp();
        Array.Clear(_cells, 0, _width * _height);
        _start = start;
        _end = end;
        _stop = false;
        Stopped = false;
        var found = Search();
        if (found) WalkBack();
        Stopped = true;
        CompletedTime = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        return found ? IsDoFloyd ? Floyd(_way) : _way : null;
    }

    /// <summary>Turns a way round, so that it begins at its start, and leaves out what lies between its corners.</summary>
    public static List<PathFinderNode>? Floyd(List<PathFinderNode> way)
    {
        if (way.Count == 0) return null;
        way.Reverse();
        var kept = 1;
        for (var i = 1; i < way.Count; i++)
        {
            var isCorner = i == way.Count - 1 || way[i + 1].X - way[i].X != way[i].X - way[i - 1].X || way[i + 1].Y - way[i].Y != way[i].Y - way[i - 1].Y;
            if (isCorner) way[kept++] = way[i];
        }
        way.RemoveRange(kept, way.Count - kept);
        return way;
    }

    private bool IsInside(Point cell) => (uint)cell.X < (uint)_width && (uint)cell.Y < (uint)_height;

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
        var reopen = ReopenCloseNodes;
        var punish = EnablePunish ? Punish : null;
        var last = (_end.X << shift) + _end.Y;
        var watcher = DebugProgress ? PathFinderDebug : null;
        watcher?.Invoke(_start.X, _start.Y, _start.X, _start.Y, PathFinderNodeType.Start, -1, -1);
        watcher?.Invoke(_end.X, _end.Y, _end.X, _end.Y, PathFinderNodeType.End, -1, -1);
        Waiting.Clear();
        var first = (_start.X << shift) + _start.Y;
        cells[first].From = first + 1;
        Waiting.Push(first, HeuristicEstimate);
        for (var looked = 0; !_stop && Waiting.TryPop(out var at);)
        {
            var total = cells[at].Cost;
            var from = cells[at].From;
            if (from < 0) continue;
            watcher?.Invoke(0, 0, at >> shift, at & (height - 1), PathFinderNodeType.Current, -1, -1);
            if (at == last) return true;
            if (looked++ > SearchLimit) return false;
            cells[at].From = -from;
            var x = at >> shift;
            var y = at & (height - 1);
            var cameStraight = x == (from - 1) >> shift;
            foreach (var (dx, dy) in neighbours)
            {
                var nx = x + dx;
                var ny = y + dy;
                if ((uint)nx >= (uint)width || (uint)ny >= (uint)height) continue;
                var place = (nx << shift) + ny;
                if (grid[place] == 0) continue;
                ref var next = ref cells[place];
                if (next.From < 0 && !reopen) continue;
                var cost = total + costs[grid[place]];
                if ((cameStraight ? dx : dy) != 0) cost += turn;
                if (punish != null) cost += MaxNum - Math.Min(punish[nx, ny], 3);
                if (next.From != 0 && next.Cost <= cost) continue;
                next = new PathFinderNodeFast { Cost = cost, From = at + 1 };
                var whole = cost + Rest(nx, ny, x, y);
                watcher?.Invoke(x, y, nx, ny, PathFinderNodeType.Open, whole, cost);
                Waiting.Push(place, whole);
            }
            watcher?.Invoke(0, 0, x, y, PathFinderNodeType.Close, total + Rest(x, y, x, y), total);
        }
        return false;
    }

    private void WalkBack()
    {
        for (var (x, y) = (_end.X, _end.Y); ;)
        {
            var cell = _cells[(x << _shift) + y];
            var from = Math.Abs(cell.From) - 1;
            var px = from >> _shift;
            var py = from & (_height - 1);
            var isStart = px == x && py == y;
            _way.Add(new PathFinderNode { F = isStart ? HeuristicEstimate : cell.Cost + Rest(x, y, px, py), G = cell.Cost, X = x, Y = y, PX = px, PY = py });
            if (DebugFoundPath) PathFinderDebug?.Invoke(px, py, x, y, PathFinderNodeType.Path, _way[^1].F, cell.Cost);
            if (isStart) return;
            x = px;
            y = py;
        }
    }

    /// <summary>What the way from a cell to the end may cost; the cell one comes from only decides between equals.</summary>
    private int Rest(int x, int y, int fromX, int fromY)
    {
        var dx = Math.Abs(x - _end.X);
        var dy = Math.Abs(y - _end.Y);
        var rest = Formula switch
        {
            HeuristicFormula.MaxDXDY => HeuristicEstimate * Math.Max(dx, dy),
            HeuristicFormula.Euclidean => (int)(HeuristicEstimate * Math.Sqrt(dx * dx + dy * dy)),
            HeuristicFormula.EuclideanNoSQR => HeuristicEstimate * (dx * dx + dy * dy),
            HeuristicFormula.Custom1 => HeuristicEstimate * (Math.Max(dx, dy) + dx + dy),
            // A diagonal step counts as its two straight ones.
            _ => HeuristicEstimate * (dx + dy),
        };
        return TieBreaker
            ? (int)(rest + Math.Abs((fromX - _end.X) * (_start.Y - _end.Y) - (fromY - _end.Y) * (_start.X - _end.X)) * 0.001)
            : rest;
    }

    private struct PathFinderNodeFast
    {
        public int Cost;

        /// <summary>The place of the cell before it, counted from 1: 0 until a way comes here, negative when this cell is done.</summary>
        public int From;
    }
}
