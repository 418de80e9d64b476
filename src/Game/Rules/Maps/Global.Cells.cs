namespace ZaVidaRideva.GameEngine.Logic;

// Cells of a map, a metre wide, and paths over them as they are sent: x, y, x, y.
public static partial class Global
{
    private static readonly Point[] DirectionSteps = [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1)];

    /// <summary>One cell in a direction.</summary>
    public static Point GetDirectionSubPoint(int dir) => (uint)dir < 8 ? DirectionSteps[dir] : new Point(0, 0);

    public static int CentiMeter2Grid(int x) => x / 100;

    /// <summary>The centre of the cell.</summary>
    public static int Grid2CentiMeter(int x) => x * 100 + 50;

    public static bool InCircle(Point target, Point center, double radius)
    {
        var x = (double)target.X - center.X;
        var y = (double)target.Y - center.Y;
        return x * x + y * y <= radius * radius;
    }

    /// <summary>The cells of a path; numbers that do not pair up are no path.</summary>
    public static List<ANode> TransListToPathArr(List<int>? points)
    {
        var path = new List<ANode>();
        if (points != null && points.Count % 2 == 0)
            for (var i = 0; i < points.Count; i += 2)
                path.Add(new ANode(points[i], points[i + 1]));
        return path;
    }

    public static void TransPathToList(List<ANode>? path, List<int>? lst)
    {
        if (path == null || lst == null)
            return;
        lst.Clear();
        foreach (var node in path)
        {
            lst.Add(node.x);
            lst.Add(node.y);
        }
    }
}
