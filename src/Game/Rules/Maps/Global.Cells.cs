namespace ZaVidaRideva.GameEngine.Logic;

// Map cells of 1 m, and paths in the form in which they are sent: x, y, x, y.
public static partial class Global
{
    private static readonly Point[] DirectionSteps =
        [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1)];

    /// <summary>Returns the step of one cell in a direction from 0 to 7.</summary>
    public static Point GetDirectionSubPoint(int dir) => (uint)dir < 8 ? DirectionSteps[dir] : new Point(0, 0);

    public static int CentiMeter2Grid(int x) => x / 100;

    /// <summary>Returns the centre of a cell in cm.</summary>
    public static int Grid2CentiMeter(int x) => x * 100 + 50;

    public static bool InCircle(Point target, Point center, double radius)
    {
        var x = (double)target.X - center.X;
        var y = (double)target.Y - center.Y;
        return x * x + y * y <= radius * radius;
    }

    /// <summary>Converts x, y, x, y to cells. An odd count gives an empty path.</summary>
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
