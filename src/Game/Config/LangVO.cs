namespace Dawnmere.Game;

/// <summary>Texts for the player that code and tables call by number.</summary>
public static class LangVO
{
    public const string GAME_COFIG_LANG = "Config/Lang.xml";
    public static int SERVER_STARTID = 10_000_000;

    private static readonly Dictionary<int, string> m_Contents = [];

    /// <summary>The text, or "" for an id that is not there.</summary>
    public static string GetContent(int id)
    {
        if (m_Contents.Count == 0)
            PreLoad();
        if (m_Contents.TryGetValue(id, out var text))
            return text;
        if (id != 0)
            OBDebug.Log("文字表:ID" + id + "不存在");
        return "";
    }

    public static string GetContent(int id, params object?[] values) => string.Format(GetContent(id), values);

    /// <summary>Shows the text among the hints in the middle of the screen.</summary>
    public static void ShowHintMainText(int id, params object?[] values)
    {
        var text = values.Length == 0 ? GetContent(id) : GetContent(id, values);
        if (text.Length > 0)
            Super.HintMainText(text, 10, 3);
    }

    public static void PreLoad()
    {
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME) is not { } bundle)
            OBDebug.LogError(string.Format("GetResVOXml异常, 缓存中没找到 {0}", Consts.GAME_RES_NAME));
        else if (bundle.Load<TextAsset>("Lang") is not { } asset)
            OBDebug.LogError(string.Format("GetResVOXml异常, 从缓存获取 {0}后，解析: {1} 失败", Consts.GAME_RES_NAME, "Lang"));
        else
            ParseXMLToVO(asset.Text, "Lang", Consts.GAME_RES_NAME);
    }

    public static void ParseXMLToVO(string text, string assetName, string bundleName)
    {
        try
        {
            var rows = XElement.Parse(text).ElementsList("Lang");
            if (rows.Count == 0)
                OBDebug.LogError(string.Format("GetResVOXml异常, 从缓存获取 {0}后，解析: {1} 失败", bundleName, assetName));
            lock (m_Contents)
                foreach (var row in rows)
                    m_Contents[row.GetAttributeInt("ID", -1)] = row.GetAttributeStr("Content").Replace("/n", "\r\n");
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    internal static void Reset() => m_Contents.Clear();
}
