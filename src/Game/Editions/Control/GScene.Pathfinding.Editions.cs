namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Returns the number of cells of a path, or 0 if there is none.</summary>
    public static int FindPathFastCount(Point start, Point end, GMapData mapData) => FindPathFast(start, end, mapData).Count;

    /// <summary>Finds a path to the free cell that is nearest to a point.</summary>
    public bool FindAPointIn4Direction(GSprite sprite, Point p, int offset, out List<ANode>? path)
    {
        path = Global.CurrentMapData is { fixedObstruction: { } ground } map
            ? FindPath(sprite, CellOf(sprite.Coordinate), Global.GetAGridPointIn4Direction(CellOf(p), ground, map)) : null;
        return path != null;
    }

    /// <summary>Returns a path on any map, without regard to sprites; null if there is none. A blocked end is replaced by the last free
    /// cell on the straight line to it.</summary>
    public static List<ANode>? FindPath(GSpriteTypes type, Point start, Point end, GMapData mapData)
    {
        if (mapData.fixedObstruction is not { } ground || !TryMoveToFreeCell(ref start, ground, mapData))
            return null;
        if (!IsFree(end, ground) && FindLinearNoObsMaxPoint(start, end, out var last, mapData)) end = last;
        return ToNodes(CreatePathFinder(ground).FindPath(start, end));
    }

    /// <summary>Searches a path with the given path finder. Returns an empty list if there is none.</summary>
    public static List<ANode> FindPathFast(Point start, Point end, PathFinderFast finder)
    {
        finder.EnablePunish = false;
        return ToNodes(finder.FindPath(start, end)) ?? [];
    }

    /// <summary>Returns every cell of a path without diagonal steps, from its end back to its start.</summary>
    public static List<ANode> FindPathFast(Point start, Point end, GMapData mapData)
    {
        if (mapData.fixedObstruction is not { } ground)
            return [];
        var finder = CreatePathFinder(ground);
        finder.Diagonals = false;
        finder.IsDoFloyd = false;
        return FindPathFast(start, end, finder);
    }
}
