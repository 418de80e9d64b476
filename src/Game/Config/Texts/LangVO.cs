namespace Dawnmere.Game;

/// <summary>Texts for the player that code and tables call by number.</summary>
public static class LangVO
{
    public const string GAME_COFIG_LANG = "Config/Lang.xml";
    public static int SERVER_STARTID = 10_000_000;

    private static readonly Dictionary<int, string> m_Contents = [];

    /// <summary>The text in the player's language, or "" for an id that is not there.</summary>
    public static string GetContent(int id)
    {
        if (m_Contents.Count == 0)
            PreLoad();
        if (m_Contents.TryGetValue(id, out var text))
            return Global.GetLang(text).Replace("/n", "\r\n");
        if (id != 0)
            OBDebug.Log("文字表:ID" + id + "不存在");
        return "";
    }

    public static string GetContent(int id, params object?[] values) => StringUtil.substitute(GetContent(id), values);

    /// <summary>Shows the text among the hints in the middle of the screen.</summary>
    public static void ShowHintMainText(int id, params object?[] values)
    {
        var text = values.Length == 0 ? GetContent(id) : GetContent(id, values);
        if (text.Length > 0)
            Super.HintMainText(text, 10, 3);
    }

    public static void PreLoad() => XmlTable.Load(GAME_COFIG_LANG, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string text, string assetName, string bundleName)
    {
        foreach (var row in XmlTable.Rows(text, "Lang", assetName, bundleName))
            m_Contents[row.GetAttributeInt("ID", -1)] = row.GetAttributeStr("Content");
    }

    internal static void Reset() => m_Contents.Clear();
}
