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
}
