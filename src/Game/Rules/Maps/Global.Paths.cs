namespace ZaVidaRideva.GameEngine.Logic;

// Paths as they are sent: x, y, x, y.
public static partial class Global
{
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
