namespace Dawnmere.Game;

/// <summary>The maps of dungeons, read when the game is entered.</summary>
public static class ConfigFuBenMap
{
    public const string GAME_CONFIG_FUBENMAP_FILE = "Config/FuBenMap.Xml";

    public static readonly Dictionary<int, FuBenMapVO> FuBenMapVODict = [];

    public static void PreCacheFuBenMapXmlNodes() => XmlTable.Load(GAME_CONFIG_FUBENMAP_FILE, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<FuBenMapVO>(textContent, "Copy", xmlName, resName, static row => FuBenMapVODict[row.MapCode] = row);

    public static void InitOrCheckFuBenMapVO()
    {
        if (FuBenMapVODict.Count == 0)
            PreCacheFuBenMapXmlNodes();
    }

    public static FuBenMapVO? GetFuBenMapVOByMapCode(int mapCode) => FuBenMapVODict.GetValueOrDefault(mapCode);

    public static FuBenMapVO? GetFuBenMapVOByCopyID(int copyID) => FuBenMapVODict.Values.FirstOrDefault(row => row.CopyID == copyID);

    public static Dictionary<int, FuBenMapVO>.Enumerator GetEnumerator() => FuBenMapVODict.GetEnumerator();

    /// <summary>Time limit of the map the leader is on, 0 without one.</summary>
    public static int GetCurrentFuBenMapLimitTimeMinutes() => GetFuBenMapVOByMapCode(Global.Data.roleData?.MapCode ?? 0)?.MaxTime ?? 0;

    public static int GetFuBenMapMinSaoDangTime(int mapCode) => GetFuBenMapVOByMapCode(mapCode)?.MinSaoDangTime ?? 0;
}
