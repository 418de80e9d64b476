namespace Dawnmere.Game;

/// <summary>The dungeons, and who may enter them.</summary>
public static class ConfigFuBen
{
    public const string GAME_CONFIG_FUBEN_FILE = "Config/FuBen.Xml";
    public const string GAME_CONFIG_FUBEN_FILE_BIN = "Config/FuBenBin.txt";

    private const int NoUpperBound = 1000;

    public static readonly Dictionary<int, FuBenVO> FuBenVODict = [];
    public static readonly Dictionary<int, List<FuBenVO>> FuBenVOTabDict = [];

    public static void PreCacheFuBenXmlNodes() => DeltaTable.Load(GAME_CONFIG_FUBEN_FILE_BIN, typeof(ConfigFuBen),
        static reader => reader.ParseBinToVOofFuBenVO_ByTrdPairs());

    public static void PreCacheFuBemXmlNodesOld() => XmlTable.Load(GAME_CONFIG_FUBEN_FILE, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<FuBenVO>(textContent, "Copy", xmlName, resName, static row => FuBenVODict[row.ID] = row);

    public static void InitOrCheckSettingsMapVODict()
    {
        if (FuBenVODict.Count == 0)
            PreCacheFuBenXmlNodes();
    }

    public static FuBenVO? GetFuBenVOByID(int fubenID) => All().GetValueOrDefault(fubenID);

    public static FuBenVO? GetFuBenVODictVaule(int key) => GetFuBenVOByID(key);

    /// <summary>By dungeon id, whatever the name says.</summary>
    public static FuBenVO? GetFuBenVOByTabID(int fuBenID) => GetFuBenVOByID(fuBenID);

    /// <summary>Entries a day, and completions.</summary>
    public static int GetFuBenMaxNumOfDay(int fuBenID, out int maxFinishNum)
    {
        var row = GetFuBenVOByID(fuBenID);
        maxFinishNum = row?.FinishNumber ?? 0;
        return row?.EnterNumber ?? 0;
    }

    public static int GetFuMapCodeByFBID(int fuBenId) => GetFuBenVOByID(fuBenId)?.MapCode ?? 0;

    public static int GetFuBenTypeById(int fubenId) => GetFuBenVOByID(fubenId)?.TabID ?? 0;

    public static int GetFuBenLvByID(int fubenID) => GetFuBenVOByID(fubenID)?.FuBenLevel ?? 1;

    public static string GetFuBenNameByID(int fuBenID) => GetFuBenVOByID(fuBenID)?.CopyName ?? "";

    public static FuBenVO? GetFuBenVOByMapCode(int mapCode) => All().Values.FirstOrDefault(row => row.MapCode == mapCode);

    public static int GetFuBenIdByMapCode(int mapCode) => GetFuBenVOByMapCode(mapCode)?.ID ?? 0;

    public static FuBenVO? GetFuBenVoDictTabID(int tabid) => All().Values.FirstOrDefault(row => row.TabID == tabid);

    public static List<FuBenVO> GetFuBenVOLstByTabID(int TabID)
    {
        if (!FuBenVOTabDict.TryGetValue(TabID, out var tab))
            FuBenVOTabDict[TabID] = tab = [.. All().Values.Where(row => row.TabID == TabID)];
        return tab;
    }

    public static List<FuBenVO> GetFuBenVOLstByID(int startID, int endID) => [.. All().Values.Where(row => row.ID >= startID && row.ID <= endID)];

    public static int GetBossFuBenIDByLevel(int level) =>
        All().Values.FirstOrDefault(row => row.MinLevel <= level && level <= row.MaxLevel)?.ID ?? 0;

    public static int GetBossFuBenMinLevel() => (ConfigSystemParam.GetSystemParamIntArrayByName("BossFuBenIDs") ?? [])
        .Select(GetFuBenVOByID).OfType<FuBenVO>().Select(static row => row.MinLevel).Append(9999).Min();

    public static Dictionary<int, FuBenVO>.Enumerator GetFuBenInF() => All().GetEnumerator();

    /// <summary>Whether the leader's level fits, rebirths aside.</summary>
    public static bool CanTakFuBenByLevel(int fuBenID)
    {
        if (GetFuBenVOByID(fuBenID) is { } row)
            return Fits(Leader.Level, row.MinLevel, row.MaxLevel);
        OBDebug.Log(string.Format("副本ID = {0}未找到", fuBenID));
        return false;
    }

    /// <summary>Whether level and rebirths fit, each by itself; tells the least of both.</summary>
    public static bool CanEnterFBByFBID(int fuBenID, out int Lv, out int ZS)
    {
        var row = GetFuBenVOByID(fuBenID);
        (Lv, ZS) = (row?.MinLevel ?? 0, row?.MinZhuanSheng ?? 0);
        return row != null && Fits(Leader.Level, row.MinLevel, row.MaxLevel) && Fits(Leader.Rebirths, row.MinZhuanSheng, row.MaxZhuanSheng);
    }

    /// <summary>Whether it is worth downloading: a higher rebirth outranks any level.</summary>
    public static bool CanDwonloadFBByFBID(int fuBenID, out int Lv, out int ZS)
    {
        var row = GetFuBenVOByID(fuBenID);
        (Lv, ZS) = (row?.MinLevel ?? 0, row?.MinZhuanSheng ?? 0);
        return row != null && (Leader.Rebirths, Leader.Level).CompareTo((row.MinZhuanSheng, row.MinLevel)) >= 0;
    }

    /// <summary>Whether it is the experience dungeon for the leader's level.</summary>
    public static bool IsCurrExpFuben(int fubenId)
    {
        if (GetFuBenVOByID(fubenId) is not { TabID: (int)RiChangFuBenTypes.JingYanFuBen } row || Leader.Level < row.MinLevel || Leader.Level > row.MaxLevel)
            return false;
        return row.MinZhuanSheng < 0 || row.MaxZhuanSheng < row.MinZhuanSheng ||
            row.MinZhuanSheng <= Leader.Rebirths && Leader.Rebirths <= row.MaxZhuanSheng;
    }

    private static (int Level, int Rebirths) Leader => (Global.Data.roleData?.Level ?? 0, Global.Data.roleData?.ChangeLifeCount ?? 0);

    private static bool Fits(int value, int least, int most) => least <= value && value <= (most > 0 ? most : NoUpperBound);

    private static Dictionary<int, FuBenVO> All()
    {
        InitOrCheckSettingsMapVODict();
        return FuBenVODict;
    }
}
