namespace Dawnmere.Realms.World;

/// <summary>The ground of a map: where one can stand, and what belongs there.</summary>
/// <param name="rows">A square of letters with the north on top; '#' is blocked.</param>
internal sealed class Land(int code, string[] rows)
{
    public const int CellSize = 100;

    public int Code => code;

    /// <summary>Cells from one side to the other.</summary>
    public int Size => rows.Length;

    public List<Villager> Villagers { get; init; } = [];

    public List<Spawn> Spawns { get; init; } = [];

    public Dictionary<int, Gate> Gates { get; init; } = [];

    public bool CanRide { get; init; }

    /// <summary>From which level on one may come.</summary>
    public int Level { get; init; }

    /// <summary>Where those wake who have fallen here.</summary>
    public Place Awakening { get; set; }

    public bool IsFree(int x, int y) => y >= 0 && y < rows.Length && rows[rows.Length - 1 - y] is var row && x >= 0 && x < row.Length && row[x] != '#';

    public bool IsFree(Place place) => IsFree(place.Cell.X, place.Cell.Y);

    /// <summary>Whether one can go straight from the middle of one cell to that of another.</summary>
    public bool IsWay((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var i = 0; i <= steps; i++)
        {
            var part = steps == 0 ? 0 : (double)i / steps;
            if (!IsFree((int)Math.Round(from.X + (to.X - from.X) * part), (int)Math.Round(from.Y + (to.Y - from.Y) * part)))
                return false;
        }
        return true;
    }

    /// <summary>Whether one gets from cell to cell in so few steps: round a corner, but through no wall.</summary>
    public bool IsNear((int X, int Y) from, (int X, int Y) to, int steps)
    {
        if (IsWay(from, to))
            return true;
        var reached = new HashSet<(int X, int Y)> { from };
        for (; steps > 0 && !reached.Contains(to); steps--)
            foreach (var (x, y) in reached.ToList())
                for (var i = 0; i < 9; i++)
                    if (IsFree(x + i % 3 - 1, y + i / 3 - 1)) reached.Add((x + i % 3 - 1, y + i / 3 - 1));
        return reached.Contains(to);
    }

    /// <summary>The middle of a free cell, the nearest one to a place.</summary>
    public Place NearestFree(Place place)
    {
        var (x, y) = place.Cell;
        for (var ring = 0; ring < rows.Length; ring++)
            for (var dx = -ring; dx <= ring; dx++)
                for (var dy = -ring; dy <= ring; dy++)
                    if (Math.Max(Math.Abs(dx), Math.Abs(dy)) == ring && IsFree(x + dx, y + dy))
                        return Place.Middle(x + dx, y + dy);
        return place;
    }
}
