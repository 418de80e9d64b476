using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

// Banned words in names and in the chat.
public static partial class Global
{
    private const string Mask = "***";
    private const int MaxSplitWordLength = 8;

    /// <summary>The banned words in the order of the file; null before it was read.</summary>
    public static string[]? FilterFields { get; private set; }

    public static HashSet<string> FilterFields_HasSet { get; private set; } = [];

    /// <summary>Characters that players put between the letters of a banned word.</summary>
    public static HashSet<string> PB_Cha_Set => field ??= ReadPB_Cha();

    public static void InitFilterFields()
    {
        if (TextManager.GetGameResTxt("filterwords") is not { } text)
            return;
        var words = text.Trim().Split('；', StringSplitOptions.TrimEntries);
        // An empty word would be found everywhere, so it is replaced by the first real one.
        var first = Array.Find(words, static word => word.Length > 0) ?? "";
        FilterFields = Array.ConvertAll(words, word => word.Length > 0 ? word : first);
        FilterFields_HasSet = new(FilterFields, StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>Masks banned words that are written without characters in between.</summary>
    public static string ReplaceFilterFileds(string text)
    {
        foreach (var word in FilterFields ?? [])
            if (word.Length > 0) text = text.Replace(word, Mask, StringComparison.OrdinalIgnoreCase);
        return text;
    }

    /// <summary>Whether the text contains a banned word. Reads the list first if necessary.</summary>
    public static bool IncludeReplaceFilterFileds(string text)
    {
        if (FilterFields == null)
            InitFilterFields();
        return IsFilterFiled(text);
    }

    /// <summary>Whether the text contains a banned word. False if the list was not read yet.</summary>
    public static bool IsFilterFiled(string text) =>
        FilterFields is { } words
            && Array.Exists(words, word => word.Length > 0 && text.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Masks banned words, also with other characters between their letters.</summary>
    public static string ProcessFWord(string str)
    {
        var clean = new StringBuilder(str.Length);
        var position = 0;
        while (position < str.Length)
        {
            var length = FindBannedWordLength(str, position);
            clean.Append(length > 0 ? Mask : str[position]);
            position += Math.Max(1, length);
        }
        return clean.ToString();
    }

    /// <summary>Returns whether a character name is valid, and otherwise tells the player why not.</summary>
    /// <param name="type">0 for a new character. The panel for renaming has its own texts.</param>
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

    /// <summary>Returns the length of the shortest banned word that begins here; 0 if there is none.</summary>
    private static int FindBannedWordLength(string text, int position)
    {
        if (PB_Cha_Set.Contains(text[position].ToString()))
            return 0;
        var word = "";
        for (var i = position; i < text.Length && word.Length < MaxSplitWordLength; i++)
        {
            if (PB_Cha_Set.Contains(text[i].ToString()))
                continue;
            word += text[i];
            if (FilterFields_HasSet.Contains(word) && !SpansTwoWords(text, position, i + 1))
                return i + 1 - position;
        }
        return 0;
    }

    /// <summary>Whether a match consists of parts of two neighbouring words, as in "armor on". Then it contains a blank, and one of the
    /// words continues outside of the match.</summary>
    private static bool SpansTwoWords(string text, int from, int to) => text.AsSpan(from, to - from).Contains(' ')
        && (IsWordContinued(text, from - 1, -1) || IsWordContinued(text, to, 1));

    /// <summary>Whether a word continues at this position. Apostrophes and hyphens belong to words: "he's", "re-enter".</summary>
    private static bool IsWordContinued(string text, int position, int direction)
    {
        if ((uint)position < (uint)text.Length && text[position] is '\'' or '’' or '-') position += direction;
        return (uint)position < (uint)text.Length && char.IsAsciiLetter(text[position]);
    }

    /// <summary>Reads the characters from the table. It writes three of them as words, because it cannot contain them.</summary>
    private static HashSet<string> ReadPB_Cha() =>
        [.. (ConfigSystemParam.GetSystemParamByName("PB_Cha") ?? "").Split('|')
            .Select(static sign => sign switch { "and" => "&", "empty" => " ", "split" => "|", _ => sign })];
}
