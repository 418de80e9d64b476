namespace Dawnmere.Game;

/// <summary>Achievements by id and by kind, and their tabs.</summary>
public static class ConfigChengJiu
{
    public const string GAME_CONFIG_CHENGJIU_FILE = "Config/ChengJiu.Xml";
    public const string GAME_CONFIG_CHENGJIU_FILE_BIN = "Config/ChengJiuBin.txt";
    public const string GAME_CONFIG_CHENGJIU_TAB_FILE = "Config/ChengJiuTab.Xml";

    public static readonly Dictionary<int, ChengJiuVO> AchievementVOMap = [];
    public static readonly Dictionary<int, List<ChengJiuVO>> AchievementVOTypeList = [];
    public static readonly List<ChengJiuTabVO> AchievementTabVOList = [];

    public static void PreCacheChengJiuXmlNodes() => DeltaTable.Load(GAME_CONFIG_CHENGJIU_FILE_BIN, typeof(ConfigChengJiu),
        static reader => reader.ParseBinToVOofChengJiuVO_ByTrdPairs());

    public static void PreCacheChengJiuTabXmlNodes()
    {
        if (AchievementTabVOList.Count == 0)
            XmlTable.Load(GAME_CONFIG_CHENGJIU_TAB_FILE, Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
                XmlTable.Fill<ChengJiuTabVO>(text, "ChengJiuTab", xmlName, resName, AchievementTabVOList.Add));
    }

    /// <summary>Reads the sources instead of the coded form.</summary>
    public static void PreCacheChengJiuXmlNodesOld()
    {
        XmlTable.Load(GAME_CONFIG_CHENGJIU_FILE, Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
            XmlTable.Fill<ChengJiuVO>(text, "Tab", xmlName, resName, Add));
        PreCacheChengJiuTabXmlNodes();
    }

    public static void InitOrCheckChengJiuVODict()
    {
        if (AchievementVOMap.Count > 0)
            return;
        PreCacheChengJiuXmlNodes();
        PreCacheChengJiuTabXmlNodes();
    }

    public static Dictionary<int, ChengJiuVO>.Enumerator GetChengjiuEnumerator()
    {
        InitOrCheckChengJiuVODict();
        return AchievementVOMap.GetEnumerator();
    }

    public static ChengJiuVO? GetChengJiuVOByChengJiuID(int chengJiuID)
    {
        InitOrCheckChengJiuVODict();
        return AchievementVOMap.GetValueOrDefault(chengJiuID);
    }

    public static List<ChengJiuVO>? GetChengJiuVOListByID(int ID)
    {
        InitOrCheckChengJiuVODict();
        return AchievementVOTypeList.GetValueOrDefault(ID);
    }

    public static List<ChengJiuTabVO> GetChengJiuTabVOList()
    {
        InitOrCheckChengJiuVODict();
        return AchievementTabVOList;
    }

    internal static void Add(ChengJiuVO row)
    {
        AchievementVOMap[row.chengJiuID] = row;
        AchievementVOTypeList.ListOf(row.id).Add(row);
    }
}
