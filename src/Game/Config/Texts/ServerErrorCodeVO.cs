namespace Dawnmere.Game;

/// <summary>Texts for the refusals of the server, by command and result.</summary>
public static class ServerErrorCodeVO
{
    public const string GAME_COFIG_RESULT = "Config/ServerErrorCode.xml";

    private static readonly Dictionary<(int CmdId, int Result), string> m_Contents = [];

    public static bool TryGetResult(int cmdid, int result, out string text)
    {
        if (m_Contents.Count == 0)
            PreLoad();
        var isThere = m_Contents.TryGetValue((cmdid, result), out text!);
        text = Global.GetLang(text);
        return isThere;
    }

    public static string GetResultLang(int cmdid, int result) =>
        TryGetResult(cmdid, result, out var text) ? text : " Not Found GetResultLang |" + cmdid + "|" + result;

    public static void ShowResult(int cmdid, int result, params object?[] values)
    {
        var text = GetResultLang(cmdid, result);
        if (values.Length > 0)
            text = StringUtil.substitute(text, values);
        if (text.Length > 0)
            Super.HintMainText(text, 10, 3);
    }

    public static void PreLoad() => XmlTable.Load(GAME_COFIG_RESULT, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string text, string assetName, string bundleName)
    {
        foreach (var row in XmlTable.Rows(text, "Result", assetName, bundleName))
            m_Contents[(row.GetAttributeInt("cmdid", -1), row.GetAttributeInt("result", -1))] = row.GetAttributeStr("Desc");
    }
}
