namespace Dawnmere.Game;

/// <summary>All effects by code.</summary>
public static class ConfigDecoration
{
    public const string GAME_CONFIG_DECOS_FILE = "Config/Decorations.Xml";

    public static readonly Dictionary<int, DecorationVO> DecorationVODict = [];

    public static DecorationVO? GetDecorationVOByCode(int code) => GetDecorationVODict().GetValueOrDefault(code);

    public static Dictionary<int, DecorationVO> GetDecorationVODict()
    {
        InitOrCheckDecorationVODict();
        return DecorationVODict;
    }

    public static void InitOrCheckDecorationVODict()
    {
        if (DecorationVODict.Count == 0)
            PreCacheDecorationXmlNodesOld();
    }

    public static void PreCacheDecorationXmlNodesOld() => XmlTable.Load(GAME_CONFIG_DECOS_FILE, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<DecorationVO>(textContent, "Deco", xmlName, resName, static row => DecorationVODict[row.Code] = row);
}
