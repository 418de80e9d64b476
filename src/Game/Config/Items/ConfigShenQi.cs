namespace Dawnmere.Game;

/// <summary>Artifacts by occupation, and the transformations they bring.</summary>
public static class ConfigShenQi
{
    public const string GAME_CONFIG_SHENQI_FILE = "Config/ShenQi/ShenQi_";
    public const string GAME_CONFIG_BIANSHEN_FILE = "Config/ShenQi/BianShen.xml";

    public static readonly Dictionary<int, ShenQiVO> mShenQiDic = [], mShenQiDic_1 = [], mShenQiDic_2 = [], mShenQiDic_3 = [];
    public static readonly Dictionary<int, BianShenVO> mBianShenDic = [];

    public static void InitShenQiVO(int occupation)
    {
        if (Of(occupation) is { Count: 0 })
            PreCacheShenQiNodes(occupation);
    }

    public static void PreCacheShenQiNodes(int occupation) => XmlTable.Load(GAME_CONFIG_SHENQI_FILE + occupation + ".xml",
        Consts.GAME_RES_NAME, (text, xmlName, resName) => ParseXMLToVO(text, xmlName, resName, occupation));

    public static void ParseXMLToVO(string textContent, string xmlName, string resName, int occupation)
    {
        var artifacts = Of(occupation) ?? [];
        XmlTable.Fill<ShenQiVO>(textContent, "ShenQi", xmlName, resName, row => artifacts[row.ID] = row);
    }

    public static ShenQiVO? GetShenQiVOByID(int id, int occupation) => GetGuardList(occupation).GetValueOrDefault(id);

    public static Dictionary<int, ShenQiVO> GetGuardList(int occupation)
    {
        InitShenQiVO(occupation);
        return Of(occupation) ?? [];
    }

    public static void InitBianShenVO()
    {
        if (mBianShenDic.Count == 0)
            PreCacheBianShenNodes();
    }

    public static void PreCacheBianShenNodes() => XmlTable.Load(GAME_CONFIG_BIANSHEN_FILE, Consts.GAME_RES_NAME, ParseBianShenXMLToVO);

    public static void ParseBianShenXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<BianShenVO>(textContent, "BianShen", xmlName, resName, static row => mBianShenDic[row.ID] = row);

    public static BianShenVO? GetBianShenVOByID(int id)
    {
        InitBianShenVO();
        return mBianShenDic.GetValueOrDefault(id);
    }

    private static Dictionary<int, ShenQiVO>? Of(int occupation) => occupation switch
    {
        0 => mShenQiDic,
        1 => mShenQiDic_1,
        2 => mShenQiDic_2,
        3 => mShenQiDic_3,
        _ => null,
    };
}
