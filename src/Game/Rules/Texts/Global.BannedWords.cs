using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

// Words that players may not use, in names and in what they say.
public static partial class Global
{
    private const string Mask = "***";
    private const int LongestSplitWord = 8;

    /// <summary>In the order of the file; null until it is read.</summary>
    public static string[]? FilterFields { get; private set; }

    public static HashSet<string> FilterFields_HasSet { get; private set; } = [];

    /// <summary>Signs that players put between the letters of a word.</summary>
    public static HashSet<string> PB_Cha_Set => field ??= ReadPB_Cha();

    public static void InitFilterFields()
    {
        if (TextManager.GetGameResTxt("filterwords") is not { } text)
            return;
        var words = text.Trim().Split('；', StringSplitOptions.TrimEntries);
        // An empty word would be found everywhere.
        var first = Array.Find(words, static word => word.Length > 0) ?? "";
        FilterFields = Array.ConvertAll(words, word => word.Length > 0 ? word : first);
        FilterFields_HasSet = new(FilterFields, StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>Masks the words where they stand in one piece.</summary>
    public static string ReplaceFilterFileds(string text)
    {
        foreach (var word in FilterFields ?? [])
            if (word.Length > 0) text = text.Replace(word, Mask, StringComparison.OrdinalIgnoreCase);
        return text;
    }

    /// <summary>Whether one of them occurs; reads the list when that has not been done.</summary>
    public static bool IncludeReplaceFilterFileds(string text)
    {
        if (FilterFields == null)
            InitFilterFields();
        return IsFilterFiled(text);
    }

    /// <summary>The same for whoever knows that the list is there; without it every text is clean.</summary>
    public static bool IsFilterFiled(string text) =>
        FilterFields is { } words && Array.Exists(words, word => word.Length > 0 && text.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Masks the words also where signs stand between their letters.</summary>
    public static string ProcessFWord(string str)
    {
        var clean = new StringBuilder(str.Length);
        var at = 0;
        while (at < str.Length)
        {
            var length = LengthOfWordAt(str, at);
            clean.Append(length > 0 ? Mask : str[at]);
            at += Math.Max(1, length);
        }
        return clean.ToString();
    }

    /// <summary>Tells the player why a name will not do. The panel for another name has words of its own.</summary>
    public static bool IsRoleNameValid(string? name, int type)
    {
        var (fault, other) = name switch
        {
            not null when name.Contains('｛') || name.Contains('｝') || IsFilterFiled(name.Trim()) => (210033, 5002088),
            _ when string.IsNullOrWhiteSpace(name) => (205, 5002087),
            { Length: < RoleNames.MinLength } => (210035, 5002089),
            { Length: > RoleNames.MaxLength } => (210036, 5002090),
            _ when name.Contains(' ') => (210037, 5002091),
            _ when IncludeReplaceFilterFileds(name) => (210038, 5002092),
            _ => (0, 0),
        };
        if (fault == 0)
            return true;
        UIMessageBoxMgr.ShowMessageBox(0, LangVO.GetContent(230), LangVO.GetContent(type == 0 ? fault : other), null);
        return false;
    }

    /// <summary>From a letter to the end of the shortest word that begins with it; 0 when none does.</summary>
    private static int LengthOfWordAt(string text, int at)
    {
        if (PB_Cha_Set.Contains(text[at].ToString()))
            return 0;
        var word = "";
        for (var i = at; i < text.Length && word.Length < LongestSplitWord; i++)
        {
            if (PB_Cha_Set.Contains(text[i].ToString()))
                continue;
            word += text[i];
            if (FilterFields_HasSet.Contains(word) && !IsOfNeighbours(text, at, i + 1))
                return i + 1 - at;
        }
        return 0;
    }

    /// <summary>"armor on" holds no banned word: a blank parts words as well as letters, and here it stands between two that go on.</summary>
    private static bool IsOfNeighbours(string text, int from, int to) => text.AsSpan(from, to - from).Contains(' ')
        && (GoesOn(text, from - 1, -1) || GoesOn(text, to, 1));

    /// <summary>A word may have signs of its own: "he's", "re-enter".</summary>
    private static bool GoesOn(string text, int at, int way)
    {
        if ((uint)at < (uint)text.Length && text[at] is '\'' or '’' or '-') at += way;
        return (uint)at < (uint)text.Length && char.IsAsciiLetter(text[at]);
    }

    /// <summary>Three signs that the table cannot hold stand there as words.</summary>
    private static HashSet<string> ReadPB_Cha() =>
        [.. (ConfigSystemParam.GetSystemParamByName("PB_Cha") ?? "").Split('|').Select(static sign => sign switch { "and" => "&", "empty" => " ", "split" => "|", _ => sign })];
}
