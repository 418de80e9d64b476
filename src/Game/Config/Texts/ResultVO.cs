namespace Dawnmere.Game;

/// <summary>Texts for outcomes, by group and kind.</summary>
public static class ResultVO
{
    public const string GAME_COFIG_RESULT = "Config/Result.xml";

    private const int AnyKind = -1;

    private static readonly Dictionary<int, Dictionary<int, int>> m_Contents = [];

    /// <summary>Whether the group is there, whatever its kinds.</summary>
    public static bool IsContainsKey(int group, int type) => Contents().ContainsKey(group);

    public static string GetResultLang(int group, int type) =>
        Contents().TryGetValue(group, out var kinds) && kinds.TryGetValue(type, out var text) ? LangVO.GetContent(text) : "";

    /// <summary>Shows the text of the kind, else that for any kind of the group.</summary>
    public static void ShowResult(int group, int type, params object?[] values)
    {
        if (Contents().TryGetValue(group, out var kinds) && (kinds.TryGetValue(type, out var text) || kinds.TryGetValue(AnyKind, out text)))
            LangVO.ShowHintMainText(text, values);
    }

    public static void PreLoad() => XmlTable.Load(GAME_COFIG_RESULT, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string text, string assetName, string bundleName)
    {
        foreach (var row in XmlTable.Rows(text, "Result", assetName, bundleName))
        {
            var group = row.GetAttributeInt("Win", -1);
            if (!m_Contents.TryGetValue(group, out var kinds))
                m_Contents[group] = kinds = [];
            kinds[row.GetAttributeInt("Type", -1)] = row.GetAttributeInt("LangID", -1);
        }
    }

    private static Dictionary<int, Dictionary<int, int>> Contents()
    {
        if (m_Contents.Count == 0)
            PreLoad();
        return m_Contents;
    }
}
