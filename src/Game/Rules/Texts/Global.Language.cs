namespace ZaVidaRideva.GameEngine.Logic;

// Texts in the player's language. Code and tables write the source language.
public static partial class Global
{
    private const string SourceLanguage = "zh";

    /// <summary>Source text to text; null while the source language is shown.</summary>
    public static Dictionary<string, string>? LangDict;

    /// <summary>What players read in the source language for texts that scripts and servers know by other words.</summary>
    private static Dictionary<string, string>? _sourceTextOverrides;

    /// <summary>"en", or "zh" for the texts as they were written.</summary>
    public static string Language
    {
        get;
        set
        {
            field = value;
            LoadLangDict(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME) != null);
            LanguageChanged?.Invoke();
        }
    } = "";

    /// <summary>What is shown already has to be shown in the other language.</summary>
    public static event Action? LanguageChanged;

    /// <summary>Reads the dictionary: the one built in, and over it that of the game's resources when they are there.</summary>
    public static void LoadLangDict(bool IsGameResOK)
    {
        IsCBT();
        var isSource = Language is "" or SourceLanguage;
        if (isSource) LangDict = _sourceTextOverrides = null;
        if (Language.Length == 0)
            return;
        try
        {
            // A friend's realm may know older or newer texts than this program, which keeps its own beneath them.
            var files = new[] { GetXmlFromResource("Language.xml"), IsGameResOK ? GetGameResXml("Config/Language.xml") : null };
            if (files is [null, null])
                return;
            var dictionary = new Dictionary<string, string>();
            var words = isSource ? "BetterChinese" : "OtherLangText";
            foreach (var entry in files.SelectMany(static file => file?.Elements() ?? []))
                if (entry.Attribute("ChineseText")?.Value is { Length: > 0 } source && entry.Attribute(words)?.Value is { Length: > 0 } text)
                    dictionary[Unescape(source)] = text;
            if (isSource) _sourceTextOverrides = dictionary;
            else LangDict = dictionary;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>The text in the player's language, with "\n", "\t" and "\r" as the signs they stand for.</summary>
    public static string GetLang(string? chineseText)
    {
        var key = Unescape(chineseText ?? "");
        return (LangDict ?? _sourceTextOverrides)?.TryGetValue(key, out var text) == true && text.Length > 0 ? Unescape(text) : key;
    }

    /// <summary>The same within colour tags.</summary>
    public static string GetLang(string? chineseText, string color) => "[" + color + "]" + GetLang(chineseText) + "[-]";

    /// <summary>Fills in the values; a form that they do not fit comes back as it is.</summary>
    public static string substitute(string format, params object?[] args) => StringUtil.substitute(format, args);

    /// <summary>Reads whether this is the invited test, in which some shops are closed.</summary>
    public static bool IsCBT()
    {
        var value = ConfigSystemParam.GetSystemParamByName("IsCBT");
        OBDebug.Log("IsCBT", value);
        if (string.IsNullOrEmpty(value) || value == "0")
            (g_bIsYaoQingCeShi, g_IsVipOpen) = (false, true);
        else if (value == "1")
            (g_bIsYaoQingCeShi, g_IsVipOpen) = (true, false);
        return value == "1";
    }

    private static string Unescape(string text) =>
        text.Contains('\\') ? text.Replace("\\n", "\n").Replace("\\t", "\t").Replace("\\r", "\r") : text;
}
