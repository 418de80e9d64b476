namespace Dawnmere.Game;

/// <summary>Player texts that code and tables refer to by number.</summary>
public static class LangVO
{
    public static int SERVER_STARTID = 10_000_000;

    private static readonly Table<Row> Texts = new();

    /// <summary>Returns the text in the player's language, or "" for an unknown ID.</summary>
    public static string GetContent(int id)
    {
        if (Texts.IndexByLast(static row => row.ID).TryGetValue(id, out var row))
            return Global.GetLang(row.Content).Replace("/n", "\r\n");
        if (id != 0)
            OBDebug.Log("文字表:ID" + id + "不存在");
        return "";
    }

    public static string GetContent(int id, params object?[] values) => StringUtil.substitute(GetContent(id), values);

    /// <summary>Shows the text as a hint.</summary>
    public static void ShowHintMainText(int id, params object?[] values)
    {
        var text = values.Length == 0 ? GetContent(id) : GetContent(id, values);
        if (text.Length > 0)
            Super.HintMainText(text);
    }

    public static void PreLoad() => Texts.Load();

    public static void ParseXMLToVO(string text, string assetName, string bundleName) => Texts.Fill(text);

    [Table("Lang", "Lang")]
    private sealed class Row : XmlRow
    {
        [Column] public int ID;
        [Column] public string Content = "";
    }
}
