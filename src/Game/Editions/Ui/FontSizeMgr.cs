using System.Reflection;

namespace Dawnmere.Game;

/// <summary>Fonts and font sizes of older screens. Each language may override them.</summary>
public static class FontSizeMgr
{
    private const string File = "FontSet.Xml";

    public static string LxTextFieldFontName = "SimSun", GBulletinFontName = "SimSun", GNoticeFontName = "SimSun",
        GToolTipFontName = "SimSun", WindowTitleFontName = "SimSun";

    public static int LxTextFieldFontSize = 12, CDCollDownFontSize = 14, NormalInputFontSize = 13, LineItemTextFontSize = 14,
        FacePlateValueFontSize = 10, QuickKeyBarNumFontSize = 10, NPCNameFontSize = 12, NPCTalkFontSize = 12, NPCOperationFontSize = 14,
        LingDiUsedSecsFontSize = 14, FirstWorldTitleFontSize = 16, BattleBarNameFontSize = 16, RadarTitleFontSize = 14,
        UserLoginWarningFontSize = 14, GBulletinFontSize = 12, TipServiceTitleFontSize = 12, SystemHintTextSmallFontSize = 14,
        SystemHintTextBigFontSize = 16, WindowTitleFontSize = 16;

    /// <summary>Equal in all languages.</summary>
    public static readonly int MapNameFontSize = 36;

    /// <summary>The values from the declarations above, by field name.</summary>
    private static readonly Dictionary<string, object> Defaults = Fields
        .ToDictionary(static field => field.Name, static field => field.GetValue(null)!);

    private static IEnumerable<FieldInfo> Fields =>
        typeof(FontSizeMgr).GetFields(BindingFlags.Static | BindingFlags.Public).Where(static one => !one.IsInitOnly);

    static FontSizeMgr()
    {
        Global.LanguageChanged += LoadFontSize;
        LoadFontSize();
    }

    /// <summary>Loads the settings of the player's language. The source language uses the defaults.</summary>
    public static void LoadFontSize() => Apply(Global.GameLang >= 1 && Global.LangDict != null ? Global.GetLangResXml(File) : null);

    /// <summary>Returns the setting of one field, or the default if it is missing or empty.</summary>
    public static string GetXmlFontName(XElement? settings, string key, string def) =>
        Global.GetXElement(settings, "Font", "Name", key)?.Attribute("Value")?.Value is { Length: > 0 } value ? value : def;

    /// <summary>Returns the size setting of one field, or the default if it is missing or not a number.</summary>
    public static int GetXmlFontSize(XElement? settings, string key, int def) =>
        int.TryParse(GetXmlFontName(settings, key, ""), out var size) ? size : def;

    internal static void Apply(XElement? settings)
    {
        foreach (var field in Fields)
            field.SetValue(null, Defaults[field.Name] is int size
                ? GetXmlFontSize(settings, field.Name, size) : GetXmlFontName(settings, field.Name, (string)Defaults[field.Name]));
        LxTextField.fontName = LxTextFieldFontName;
        LxTextField.defaultFontSize = LxTextFieldFontSize;
    }
}
