namespace ZaVidaRideva.GameEngine.Logic;

// Texts in the player's language. Code and tables contain the source language.
public static partial class Global
{
    private const string SourceLanguage = "zh";

    /// <summary>Translations by source text; null while the source language is shown.</summary>
    public static Dictionary<string, string>? LangDict;

    /// <summary>Better texts in the source language, for texts that scripts and servers use in their old form.</summary>
    private static Dictionary<string, string>? _sourceTextOverrides;

    /// <summary>"en", or "zh" for the source texts.</summary>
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

    /// <summary>Raised after a change, so that visible texts can be updated.</summary>
    public static event Action? LanguageChanged;

    /// <summary>Reads the built-in dictionary, then that of the game's resources if they are loaded.</summary>
    public static void LoadLangDict(bool IsGameResOK)
    {
        IsCBT();
        var isSource = Language is "" or SourceLanguage;
        if (isSource) LangDict = _sourceTextOverrides = null;
        if (Language.Length == 0)
            return;
        try
        {
            // The resources of a friend's server may be older or newer than this program. The built-in texts fill the gaps.
            var files = new[] { GetXmlFromResource("Language.xml"), IsGameResOK ? GetGameResXml("Config/Language.xml") : null };
            if (files is [null, null])
                return;
            var dictionary = new Dictionary<string, string>();
            var words = isSource ? "BetterChinese" : "OtherLangText";
            foreach (var entry in files.SelectMany(static file => file?.Elements() ?? []))
                if (entry.Attribute("ChineseText")?.Value is { Length: > 0 } source
                    && entry.Attribute(words)?.Value is { Length: > 0 } text)
                    dictionary[Unescape(source)] = text;
            if (isSource) _sourceTextOverrides = dictionary;
            else LangDict = dictionary;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>Returns the text in the player's language. Unescapes "\n", "\t" and "\r".</summary>
    public static string GetLang(string? chineseText)
    {
        var key = Unescape(chineseText ?? "");
        return (LangDict ?? _sourceTextOverrides)?.TryGetValue(key, out var text) == true && text.Length > 0 ? Unescape(text) : key;
    }

    /// <summary>Returns the text in the player's language, within colour tags.</summary>
    public static string GetLang(string? chineseText, string color) => "[" + color + "]" + GetLang(chineseText) + "[-]";

    /// <summary>Fills placeholders. If the values do not fit, the format is returned unchanged.</summary>
    public static string substitute(string format, params object?[] args) => StringUtil.substitute(format, args);

    /// <summary>Returns whether this is the closed beta, and sets the flags that depend on it.</summary>
    public static bool IsCBT()
    {
        var value = ConfigSystemParam.GetSystemParamByName("IsCBT");
        OBDebug.Log("IsCBT", value);
        if (string.IsNullOrEmpty(value) || value == "0")
        {
            g_bIsYaoQingCeShi = false;
            g_IsVipOpen = true;
        }
        else if (value == "1")
        {
            g_bIsYaoQingCeShi = true;
            g_IsVipOpen = false;
        }
        return value == "1";
    }

    private static string Unescape(string text) =>
        text.Contains('\\') ? text.Replace("\\n", "\n").Replace("\\t", "\t").Replace("\\r", "\r") : text;
}
