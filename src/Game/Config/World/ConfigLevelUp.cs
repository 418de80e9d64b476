namespace Dawnmere.Game;

/// <summary>The experience that each level takes.</summary>
public static class ConfigLevelUp
{
    public static readonly Dictionary<int, LevelUpVO> LevelUpVODict = [];

    public static void PreCacheLevelUpXmlNodesOld() => XmlTable.Load("Config/LevelUp.Xml", Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<LevelUpVO>(textContent, "Experience", xmlName, resName, static row => LevelUpVODict[row.Level] = row);

    public static void InitOrCheckLevelUpVODict()
    {
        if (LevelUpVODict.Count == 0)
            PreCacheLevelUpXmlNodesOld();
    }

    public static Dictionary<int, LevelUpVO> GetLevelUpVODict()
    {
        InitOrCheckLevelUpVODict();
        return LevelUpVODict;
    }

    /// <summary>Out of reach for a level that the table lacks.</summary>
    public static long GetExperienceByLevel(int level) => GetLevelUpVODict().GetValueOrDefault(level)?.Value ?? long.MaxValue;
}
