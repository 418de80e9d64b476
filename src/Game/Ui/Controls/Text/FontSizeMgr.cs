using System.Reflection;

namespace Dawnmere.Game;

/// <summary>Fonts and sizes of older screens. A language may have others.</summary>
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

    /// <summary>The same in all languages.</summary>
    public static readonly int MapNameFontSize = 36;

    /// <summary>As they are written above.</summary>
    private static readonly Dictionary<string, object> Defaults = Fields
        .ToDictionary(static field => field.Name, static field => field.GetValue(null)!);

    private static IEnumerable<FieldInfo> Fields =>
        typeof(FontSizeMgr).GetFields(BindingFlags.Static | BindingFlags.Public).Where(static one => !one.IsInitOnly);

    static FontSizeMgr() => Global.LanguageChanged += LoadFontSize;

    /// <summary>Takes over what the file of the player's language says; the source language has none.</summary>
    public static void LoadFontSize() => Apply(Global.GameLang >= 1 && Global.LangDict != null ? Global.GetLangResXml(File) : null);

    /// <summary>What the settings say of a field above; the default when they say nothing.</summary>
    public static string GetXmlFontName(XElement? settings, string key, string def) =>
        Global.GetXElement(settings, "Font", "Name", key)?.Attribute("Value")?.Value is { Length: > 0 } value ? value : def;

    /// <summary>The same for a size; what is no number counts as nothing.</summary>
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
