namespace Dawnmere.Game;

/// <summary>Texts for results of actions, by group and type.</summary>
public static class ResultVO
{
    private const int AnyKind = -1;

    private static readonly Table<Row> ResultTexts = new();

    /// <summary>Whether the group exists. The type is ignored.</summary>
    public static bool IsContainsKey(int group, int type) => Contents().ContainsKey(group);

    /// <summary>Returns the text for exactly this type, or "" if it has none.</summary>
    public static string GetResultLang(int group, int type) =>
        Contents().TryGetValue(group, out var kinds) && kinds.TryGetValue(type, out var text) ? LangVO.GetContent(text) : "";

    /// <summary>Returns the text for this type, or the group's default text.</summary>
    public static string TextFor(int group, int type) =>
        GetResultLang(group, type) is { Length: > 0 } text ? text : GetResultLang(group, AnyKind);

    /// <summary>Shows the text for this type, or the group's default text.</summary>
    public static void ShowResult(int group, int type, params object?[] values)
    {
        if (Contents().TryGetValue(group, out var kinds) && (kinds.TryGetValue(type, out var text) || kinds.TryGetValue(AnyKind, out text)))
            LangVO.ShowHintMainText(text, values);
    }

    public static void ParseXMLToVO(string text, string assetName, string bundleName) => ResultTexts.Fill(text);

    private static Dictionary<int, Dictionary<int, int>> Contents() =>
        ResultTexts.GetDerived(static rows => rows.GroupBy(static row => row.Win)
        .ToDictionary(static group => group.Key, static group => group.GroupBy(static row => row.Type)
            .ToDictionary(static kind => kind.Key, static kind => kind.Last().LangID)));

    [Table("Result", "Result", Key = "Win Type")]
    private sealed class Row : XmlRow
    {
        [Column] public int Win;
        [Column, Range(int.MinValue)] public int Type;
        [Column, ForeignKey("Lang")] public int LangID;
    }
}
