namespace Dawnmere.Game;

/// <summary>All dungeons by ID, map and tab.</summary>
public static partial class ConfigFuBen
{
    private static readonly Table<FuBenVO> Dungeons = new();

    public static Dictionary<int, FuBenVO> FuBenVODict => Dungeons.ByKey;

    public static void PreCacheFuBenXmlNodes() => Dungeons.Load();

    public static FuBenVO? GetFuBenVOByID(int fubenID) => Dungeons.Find(fubenID);

    public static int GetFuMapCodeByFBID(int fuBenId) => GetFuBenVOByID(fuBenId)?.MapCode ?? 0;

    public static FuBenVO? GetFuBenVOByMapCode(int mapCode) => Dungeons.ByKey.Values.FirstOrDefault(row => row.MapCode == mapCode);

    public static int GetFuBenIdByMapCode(int mapCode) => GetFuBenVOByMapCode(mapCode)?.ID ?? 0;

    public static List<FuBenVO> GetFuBenVOLstByTabID(int TabID) => [.. Dungeons.ByKey.Values.Where(row => row.TabID == TabID)];
}
