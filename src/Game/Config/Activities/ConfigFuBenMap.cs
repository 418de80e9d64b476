namespace Dawnmere.Game;

/// <summary>The maps of dungeons, read when the game is entered.</summary>
public static class ConfigFuBenMap
{
    private static readonly Table<FuBenMapVO> Maps = new();

    public static Dictionary<int, FuBenMapVO> FuBenMapVODict => Maps.ByKey;

    public static void PreCacheFuBenMapXmlNodes() => Maps.Load();

    public static FuBenMapVO? GetFuBenMapVOByMapCode(int mapCode) => FuBenMapVODict.GetValueOrDefault(mapCode);

    public static FuBenMapVO? GetFuBenMapVOByCopyID(int copyID) => FuBenMapVODict.Values.FirstOrDefault(row => row.CopyID == copyID);

    public static Dictionary<int, FuBenMapVO>.Enumerator GetEnumerator() => FuBenMapVODict.GetEnumerator();

    /// <summary>Time limit of the map the leader is on, 0 without one.</summary>
    public static int GetCurrentFuBenMapLimitTimeMinutes() => GetFuBenMapVOByMapCode(Global.Data.roleData?.MapCode ?? 0)?.MaxTime ?? 0;

    public static int GetFuBenMapMinSaoDangTime(int mapCode) => GetFuBenMapVOByMapCode(mapCode)?.MinSaoDangTime ?? 0;
}
