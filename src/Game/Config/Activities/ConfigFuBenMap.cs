namespace Dawnmere.Game;

/// <summary>The maps of dungeons, loaded when the player enters the game.</summary>
public static class ConfigFuBenMap
{
    private static readonly Table<FuBenMapVO> Maps = new();

    public static Dictionary<int, FuBenMapVO> FuBenMapVODict => Maps.ByKey;

    public static void PreCacheFuBenMapXmlNodes() => Maps.Load();

    public static FuBenMapVO? GetFuBenMapVOByMapCode(int mapCode) => FuBenMapVODict.GetValueOrDefault(mapCode);

    public static FuBenMapVO? GetFuBenMapVOByCopyID(int copyID) => FuBenMapVODict.Values.FirstOrDefault(row => row.CopyID == copyID);

    public static Dictionary<int, FuBenMapVO>.Enumerator GetEnumerator() => FuBenMapVODict.GetEnumerator();

    /// <summary>Time limit of the current map in minutes, or 0 if it has none.</summary>
    public static int GetCurrentFuBenMapLimitTimeMinutes() => GetFuBenMapVOByMapCode(Global.Data.roleData?.MapCode ?? 0)?.MaxTime ?? 0;

    public static int GetFuBenMapMinSaoDangTime(int mapCode) => GetFuBenMapVOByMapCode(mapCode)?.MinSaoDangTime ?? 0;
}
