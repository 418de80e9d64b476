namespace Dawnmere.Game;

/// <summary>The grades of finished dungeons, by rating and name.</summary>
public static class ConfigFuBenPingFen
{
    public const string GAME_CONFIG_FUBENPINGFEN_FILE = "Config/FuBenPingFen.Xml";

    public static readonly Dictionary<int, FuBenPingFenVoData> FuBenPingFenVODict = [];

    public static void PreCacheFuBemPingFenXmlNodesOld() => XmlTable.Load(GAME_CONFIG_FUBENPINGFEN_FILE, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<FuBenPingFenVO>(textContent, "Copy", xmlName, resName, static row =>
        {
            if (!FuBenPingFenVODict.TryGetValue(row.ID, out var rating))
                FuBenPingFenVODict[row.ID] = rating = new FuBenPingFenVoData();
            rating.FuBenPingFenVODict[row.PingFenName] = row;
        });

    public static void InitOrCheckSettingsMapVODict()
    {
        if (FuBenPingFenVODict.Count == 0)
            PreCacheFuBemPingFenXmlNodesOld();
    }

    public static FuBenPingFenVoData? GetFuBenPingFenByIdInF(int id)
    {
        InitOrCheckSettingsMapVODict();
        return FuBenPingFenVODict.GetValueOrDefault(id);
    }

    public static List<FuBenPingFenVO> GetFuBenPingFenByInFList()
    {
        InitOrCheckSettingsMapVODict();
        return [.. FuBenPingFenVODict.Values.SelectMany(static rating => rating.FuBenPingFenVODict.Values)];
    }
}
