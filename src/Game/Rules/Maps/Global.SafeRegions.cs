namespace ZaVidaRideva.GameEngine.Logic;

// Safe zones around NPCs, for as long as the NPCs are there.
public static partial class Global
{
    private const byte NpcSafeCell = 254, SafeCell = 255, NormalCell = 0, FirstPortalCell = 10, LastPortalCell = 99;

    /// <summary>Makes a square of cells safe.</summary>
    public static void SetPartialSafeRegion(Point center, int halfWidth) => MarkTerrain(center, halfWidth, NpcSafeCell);

    public static void DelPartialSafeRegion(Point center, int halfWidth) => MarkTerrain(center, halfWidth, NormalCell);

    /// <summary>Keeps permanently safe cells and portals of the map.</summary>
    private static void MarkTerrain(Point center, int halfWidth, byte value)
    {
        if (CurrentMapData is not { TerrainWithTeleports: { } terrain } map)
            return;
        for (var x = Math.Max(0, center.X - halfWidth); x <= Math.Min(map.GridSizeXNum - 1, center.X + halfWidth); x++)
            for (var y = Math.Max(0, center.Y - halfWidth); y <= Math.Min(map.GridSizeYNum - 1, center.Y + halfWidth); y++)
                if (terrain[x, y] is not (SafeCell or (>= FirstPortalCell and <= LastPortalCell))) terrain[x, y] = value;
    }
}
