namespace Dawnmere.Game;

/// <summary>The cells that a skill covers, as steps from the one who casts it. Lists are made once and shared: nobody changes
/// them.</summary>
public static class ScanUtils
{
    /// <summary>No skill reaches beyond what one sees, whatever a table says.</summary>
    public const int MaxDistance = 100;

    private static readonly Dictionary<(int Scan, int Dir, int Count, bool Self), List<Point>> Known = [];

    /// <summary>Eight rays outward.</summary>
    public static List<Point> ScanEightX(int nDir, int gridCount, int self) => Get(5, nDir, gridCount, self, static (dir, count) =>
        from ring in Enumerable.Range(1, IsDirection(dir) ? Math.Max(count, 0) : 0)
        from turn in Around
        select Step(dir + turn, ring));

    /// <summary>The neighbours in turn: ahead, then to both sides, behind last.</summary>
    public static List<Point> ScanAroundX(int nDir, int gridCount, int self) => !IsDirection(nDir) || gridCount > Around.Length
        ? []
        : Get(6, nDir, gridCount, self, static (dir, count) => Around.Take(count).Select(turn => Step(dir + turn, 1)));

    /// <summary>A ray outward.</summary>
    public static List<Point> ScanSignleX(int nDir, int gridCount, int self) => Get(7, nDir, gridCount, self, static (dir, count) =>
        IsDirection(dir) ? Enumerable.Range(1, Math.Max(count, 0)).Select(far => Step(dir, far)) : []);

    /// <summary>A ray inward; the middle comes last.</summary>
    public static List<Point> ScanSignleX2(int nDir, int gridCount, int self)
    {
        if (!IsDirection(nDir)) return [];
        return Get(8, nDir, gridCount, 0, (dir, count) =>
            Enumerable.Range(self > 0 ? 0 : 1, Math.Max(count + (self > 0 ? 1 : 0), 0)).Reverse().Select(far => Step(dir, far)), self > 0);
    }

    /// <summary>Square rings, each walked clockwise from the cell ahead.</summary>
    public static List<Point> ScanRectX(int nDir, int gridCount, int self) => Get(9, nDir, gridCount, self, static (dir, count) =>
        IsDirection(dir) ? Enumerable.Range(1, Math.Max(count, 0)).SelectMany(ring => Ring(dir, ring)) : []);

    /// <summary>The direction from one cell to another, -1 when they are the same.</summary>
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

    // From ahead alternately to the left and right.
    private static readonly int[] Around = [0, -1, 1, -2, 2, -3, 3, 4];

    private static bool IsDirection(int dir) => (uint)dir < 8;

    private static Point Step(int dir, int far)
    {
        var step = Global.GetDirectionSubPoint(dir & 7);
        return new Point(step.X * far, step.Y * far);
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
        if (!Known.TryGetValue(known, out var list))
            Known[known] = list = [.. self > 0 ? [new Point(0, 0)] : Array.Empty<Point>(), .. cells(dir, count)];
        return list;
    }
}
