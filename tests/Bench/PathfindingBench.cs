using System.Diagnostics;
using Dawnmere.Game;
using ZaVidaRideva.Drawing;

namespace Dawnmere.Bench;

/// <summary>Measures finding a long path through a map of rooms, compared with a textbook A* search.</summary>
public static class PathfindingBench
{
    private const int Size = 255, Rounds = 30;

    public static void Run(BenchTable table)
    {
        var grid = CreateRooms();
        var finder = new PathFinderFast(grid) { ReopenCloseNodes = true, SearchLimit = int.MaxValue };
        var from = new Point(1, 1);
        var to = new Point(Size - 2, Size - 2);
        var ours = double.MaxValue;
        var theirs = double.MaxValue;
        var garbage = long.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            ours = Math.Min(ours, Measure(() => finder.FindPath(from, to) != null));
            garbage = Math.Min(garbage, GC.GetAllocatedBytesForCurrentThread() - before);
            theirs = Math.Min(theirs, Measure(() => Textbook(grid, from, to)));
        }
        table.Row("longest path across a map", $"{ours:F2} ms, {ours / theirs:P0} of a textbook A*'s {theirs:F1}", "at most 20%",
            ours <= theirs / 5);
        table.Row("garbage of a search", $"{garbage} bytes", "none except for the clock", garbage < 200);
    }

    private static double Measure(Func<bool> search)
    {
        var start = Stopwatch.GetTimestamp();
        if (!search()) throw new InvalidOperationException("the path was not found");
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Returns a grid of rooms of 16 x 16 cells with a door in each wall.</summary>
    private static byte[,] CreateRooms()
    {
        var grid = new byte[Size + 1, Size + 1];
        var random = new Random(3);
        for (var x = 0; x < Size; x++)
            for (var y = 0; y < Size; y++)
                grid[x, y] = (byte)(x % 16 == 0 || y % 16 == 0 ? 0 : 1);
        for (var x = 0; x < Size; x += 16)
            for (var y = 0; y < Size; y += 16)
            {
                if (x > 0) grid[x, Math.Min(Size - 2, y + 1 + random.Next(14))] = 1;
                if (y > 0) grid[Math.Min(Size - 2, x + 1 + random.Next(14)), y] = 1;
            }
        return grid;
    }

    private static bool Textbook(byte[,] grid, Point start, Point goal)
    {
        var open = new PriorityQueue<(int X, int Y), int>();
        var costs = new Dictionary<(int X, int Y), int> { [(start.X, start.Y)] = 0 };
        var from = new Dictionary<(int X, int Y), (int X, int Y)>();
        open.Enqueue((start.X, start.Y), 0);
        while (open.TryDequeue(out var cell, out _))
        {
            if (cell == (goal.X, goal.Y)) return true;
            for (var dx = -1; dx <= 1; dx++)
                for (var dy = -1; dy <= 1; dy++)
                {
                    var x = cell.X + dx;
                    var y = cell.Y + dy;
                    if (x < 0 || y < 0 || x > Size || y > Size || grid[x, y] == 0) continue;
                    var cost = costs[cell] + 1;
                    if (costs.TryGetValue((x, y), out var known) && known <= cost) continue;
                    (costs[(x, y)], from[(x, y)]) = (cost, cell);
                    open.Enqueue((x, y), cost + Math.Max(Math.Abs(x - goal.X), Math.Abs(y - goal.Y)));
                }
        }
        return false;
    }
}
