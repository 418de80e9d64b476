namespace Dawnmere.Realms.World;

/// <summary>Static data of a map: where actors can stand, and what is placed there.</summary>
/// <param name="rows">A square of characters with north at the top; '#' is blocked.</param>
internal sealed class MapData(int code, string[] rows)
{
    public const int CellSize = 100;

    private string[] _rows = rows;

    public int Code => code;

    /// <summary>Width and height in cells.</summary>
    public int Size => _rows.Length;

    public List<Npc> Npcs { get; init; } = [];

    public List<Spawn> Spawns { get; init; } = [];

    public Dictionary<int, Gate> Gates { get; init; } = [];

    /// <summary>Barriers that close the boss room of a dungeon until all other monsters are defeated.</summary>
    public List<BossBarrier> BossBarriers { get; init; } = [];

    public bool CanRide { get; init; }

    /// <summary>The minimum level to enter.</summary>
    public int MinLevel { get; init; }

    public Position RespawnPosition { get; set; }

    /// <summary>Returns a copy of the map on which the barriers are closed.</summary>
    public MapData WithBossBarriers()
    {
        var mapData = (MapData)MemberwiseClone();
        mapData._rows = [.. _rows.Select((row, index) => string.Concat(row.Select((cell, x) => IsBlocked(x, index) ? '#' : cell)))];
        return mapData;

        bool IsBlocked(int x, int row) => BossBarriers.Exists(barrier => barrier.Blocks(x, _rows.Length - 1 - row));
    }

    public bool IsWalkable(int x, int y)
    {
        if (y < 0 || y >= _rows.Length)
            return false;
        var row = _rows[_rows.Length - 1 - y];
        return x >= 0 && x < row.Length && row[x] != '#';
    }

    public bool IsWalkable(Position position) => IsWalkable(position.Cell.X, position.Cell.Y);

    /// <summary>Whether a monster of this length, in cm, fits there in any direction.</summary>
    public bool HasRoomFor((int X, int Y) cell, int length)
    {
        var half = length / 2 / CellSize;
        for (var x = cell.X - half; x <= cell.X + half; x++)
            for (var y = cell.Y - half; y <= cell.Y + half; y++)
                if (!IsWalkable(x, y))
                    return false;
        return true;
    }

    public bool IsLineWalkable((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = 0; i <= steps; i++)
        {
            var (x, y) = CellOnLine(from, to, steps == 0 ? 0 : (double)i / steps);
            if (!IsWalkable(x, y))
                return false;
        }
        return true;
    }

    private static (int X, int Y) CellOnLine((int X, int Y) from, (int X, int Y) to, double part) =>
        ((int)Math.Round(from.X + (to.X - from.X) * part), (int)Math.Round(from.Y + (to.Y - from.Y) * part));

    /// <summary>Returns the farthest cell on a straight line that fulfils the condition and can be reached along it; null if there is
    /// none.</summary>
    public (int X, int Y)? LastCellOnLine((int X, int Y) from, (int X, int Y) to, Func<Position, bool> condition)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = steps; i > 0; i--)
        {
            var cell = CellOnLine(from, to, (double)i / steps);
            if (condition(Position.CellCenter(cell.X, cell.Y)) && IsLineWalkable(from, cell))
                return cell;
        }
        return null;
    }

    /// <summary>Whether an actor can walk there in a straight line, or in this number of steps.</summary>
    public bool IsReachable((int X, int Y) from, (int X, int Y) to, int steps) =>
        IsLineWalkable(from, to) || ReachableCells(from, steps).Contains(to);

    /// <summary>Returns all cells that an actor can reach in this number of steps.</summary>
    public HashSet<(int X, int Y)> ReachableCells((int X, int Y) from, int steps = int.MaxValue)
    {
        var reached = new HashSet<(int X, int Y)> { from };
        List<(int X, int Y)> edge = [from];
        List<(int X, int Y)> next = [];
        for (; steps > 0 && edge.Count > 0; steps--)
        {
            next.Clear();
            foreach (var cell in edge)
                for (var i = 0; i < 9; i++)
                {
                    var neighbour = NeighbourOf(cell, i);
                    if (IsWalkable(neighbour.X, neighbour.Y) && reached.Add(neighbour)) next.Add(neighbour);
                }
            // The old list is reused for the next step.
            (edge, next) = (next, edge);
        }
        return reached;
    }

    /// <param name="index">0 to 8; 4 is the cell itself.</param>
    private static (int X, int Y) NeighbourOf((int X, int Y) cell, int index) => (cell.X + index % 3 - 1, cell.Y + index / 3 - 1);

    /// <summary>Returns the shortest path without its start, by a breadth-first search. Empty if there is none of at most
    /// <paramref name="maxSteps"/> steps.</summary>
    public List<(int X, int Y)> FindPath((int X, int Y) from, (int X, int Y) to, int maxSteps)
    {
        var before = new Dictionary<(int X, int Y), (int X, int Y)> { [from] = from };
        List<(int X, int Y)> edge = [from];
        List<(int X, int Y)> next = [];
        for (; maxSteps > 0 && edge.Count > 0 && !before.ContainsKey(to); maxSteps--)
        {
            next.Clear();
            foreach (var cell in edge)
                for (var i = 0; i < 9; i++)
                {
                    var neighbour = NeighbourOf(cell, i);
                    var canReachGoal = Math.Max(Math.Abs(to.X - neighbour.X), Math.Abs(to.Y - neighbour.Y)) < maxSteps;
                    if (canReachGoal && IsWalkable(neighbour.X, neighbour.Y) && before.TryAdd(neighbour, cell)) next.Add(neighbour);
                }
            // The old list is reused for the next step.
            (edge, next) = (next, edge);
        }
        var path = new List<(int X, int Y)>();
        var current = to;
        while (current != from && before.TryGetValue(current, out var previous))
        {
            path.Insert(0, current);
            current = previous;
        }
        return path;
    }

    /// <summary>Returns the center of the nearest walkable cell.</summary>
    /// <param name="condition">An additional condition for the cell.</param>
    public Position NearestWalkable(Position position, Func<(int X, int Y), bool>? condition = null)
    {
        var (x, y) = position.Cell;
        for (var ring = 0; ring < _rows.Length; ring++)
        {
            (Position Position, double Distance)? best = null;
            for (var dx = -ring; dx <= ring; dx++)
                for (var dy = -ring; dy <= ring; dy++)
                {
                    var isOnRing = Math.Max(Math.Abs(dx), Math.Abs(dy)) == ring;
                    if (!isOnRing || !IsWalkable(x + dx, y + dy))
                        continue;
                    var center = Position.CellCenter(x + dx, y + dy);
                    var distance = center.DistanceTo(position);
                    var isNearest = best == null || distance < best.Value.Distance;
                    if (isNearest && condition?.Invoke((x + dx, y + dy)) != false) best = (center, distance);
                }
            if (best != null)
                return best.Value.Position;
        }
        return position;
    }
}

/// <summary>A wall of light across a passage. It blocks one more cell to the north.</summary>
internal sealed record BossBarrier(Position From, Position To)
{
    public bool Blocks(int x, int y) => x >= From.Cell.X && x <= To.Cell.X && y >= From.Cell.Y && y <= To.Cell.Y + 1;
}
