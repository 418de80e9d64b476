namespace Dawnmere.Game;

/// <summary>Texts for server errors, by command and result code.</summary>
public static class ServerErrorCodeVO
{
    private static readonly Table<Row> ErrorTexts = new();

    public static bool TryGetResult(int cmdid, int result, out string text)
    {
        var row = ErrorTexts.IndexByLast(static row => (row.cmdid, row.result)).GetValueOrDefault((cmdid, result));
        text = Global.GetLang(row?.Desc);
        return row != null;
    }

    public static string GetResultLang(int cmdid, int result) =>
        TryGetResult(cmdid, result, out var text) ? text : " Not Found GetResultLang |" + cmdid + "|" + result;

    public static void ShowResult(int cmdid, int result, params object?[] values)
    {
        var text = GetResultLang(cmdid, result);
        if (values.Length > 0)
            text = StringUtil.substitute(text, values);
        if (text.Length > 0)
            Super.HintMainText(text);
    }

    public static void ParseXMLToVO(string text, string assetName, string bundleName) => ErrorTexts.Fill(text);

    [Table("ServerErrorCode", "Result", Key = "cmdid result")]
    private sealed class Row : XmlRow
    {
        [Column] public int cmdid;
        [Column, Range(int.MinValue)] public int result;
        [Column] public string Desc = "";
    }
}
