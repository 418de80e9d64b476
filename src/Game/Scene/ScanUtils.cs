namespace Dawnmere.Game;

/// <summary>Cells that a skill covers, as offsets from the caster. The lists are shared and must not be changed.</summary>
public static class ScanUtils
{
    /// <summary>In cells: the greatest distance that is scanned, whatever the table of a skill says.</summary>
    public const int MaxDistance = 100;

    private static readonly Dictionary<(int Scan, int Dir, int Count, bool Self), List<Point>> Cache = [];

    /// <summary>Returns eight rays outward.</summary>
    public static List<Point> ScanEightX(int nDir, int gridCount, int self) => Get(5, nDir, gridCount, self, static (dir, count) =>
        from ring in Enumerable.Range(1, IsDirection(dir) ? Math.Max(count, 0) : 0)
        from turn in TurnsFromAhead
        select Step(dir + turn, ring));

    /// <summary>Returns the neighbouring cells: ahead first, then alternating to both sides, behind last.</summary>
    public static List<Point> ScanAroundX(int nDir, int gridCount, int self) => !IsDirection(nDir) || gridCount > TurnsFromAhead.Length
        ? []
        : Get(6, nDir, gridCount, self, static (dir, count) => TurnsFromAhead.Take(count).Select(turn => Step(dir + turn, 1)));

    /// <summary>Returns a ray outward.</summary>
    public static List<Point> ScanSignleX(int nDir, int gridCount, int self) => Get(7, nDir, gridCount, self, static (dir, count) =>
        IsDirection(dir) ? Enumerable.Range(1, Math.Max(count, 0)).Select(distance => Step(dir, distance)) : []);

    /// <summary>Returns a ray inward. If self is above 0, the caster's own cell comes last.</summary>
    public static List<Point> ScanSignleX2(int nDir, int gridCount, int self)
    {
        if (!IsDirection(nDir)) return [];
        return Get(8, nDir, gridCount, 0, (dir, count) =>
            Enumerable.Range(self > 0 ? 0 : 1, Math.Max(count + (self > 0 ? 1 : 0), 0)).Reverse()
                .Select(distance => Step(dir, distance)), self > 0);
    }

    /// <summary>Returns square rings, each clockwise from the cell ahead.</summary>
    public static List<Point> ScanRectX(int nDir, int gridCount, int self) => Get(9, nDir, gridCount, self, static (dir, count) =>
        IsDirection(dir) ? Enumerable.Range(1, Math.Max(count, 0)).SelectMany(ring => Ring(dir, ring)) : []);

    /// <summary>Returns the direction from one cell to another, or -1 if they are the same.</summary>
    public static int CalcDircetion(int nFromX, int nFromY, int nToX, int nToY) =>
        (Math.Sign(nToX - nFromX), Math.Sign(nToY - nFromY)) switch
        {
            (0, 1) => 0,
            (1, 1) => 1,
            (1, 0) => 2,
            (1, -1) => 3,
            (0, -1) => 4,
            (-1, -1) => 5,
            (-1, 0) => 6,
            (-1, 1) => 7,
            _ => -1,
        };

    public static int CalcNewDircetion(int nDir, int offset) => (nDir + offset) % 8;

    public static Point CalcNextPoint(int nDir) => Global.GetDirectionSubPoint(nDir);

    // Turns from the cell ahead, alternating to both sides.
    private static readonly int[] TurnsFromAhead = [0, -1, 1, -2, 2, -3, 3, 4];

    private static bool IsDirection(int dir) => (uint)dir < 8;

    private static Point Step(int dir, int distance)
    {
        var step = Global.GetDirectionSubPoint(dir & 7);
        return new Point(step.X * distance, step.Y * distance);
    }

    private static IEnumerable<Point> Ring(int dir, int ring)
    {
        var at = Step(dir, ring);
        yield return at;
        var heading = (dir + 1) & 7;
        for (var left = 8 * ring - 1; left > 0;)
        {
            var step = Step(heading, 1);
            var next = new Point(at.X + step.X, at.Y + step.Y);
            if (Math.Max(Math.Abs(next.X), Math.Abs(next.Y)) != ring)
            {
                heading = (heading + 1) & 7;
                continue;
            }
            yield return at = next;
            left--;
        }
    }

    private static List<Point> Get(int scan, int dir, int count, int self, Func<int, int, IEnumerable<Point>> cells, bool? key = null)
    {
        count = Math.Min(count, MaxDistance);
        var known = (scan, dir, count, key ?? self > 0);
        if (!Cache.TryGetValue(known, out var list))
            Cache[known] = list = [.. self > 0 ? [new Point(0, 0)] : Array.Empty<Point>(), .. cells(dir, count)];
        return list;
    }
}
