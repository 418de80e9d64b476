using System.Globalization;
using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class ExtPropIndexes
{
    private const string ValueColour = "[ECF7F9]";
    private const string TitleColour = "[93ADB3]";
    private const int OneStarTextId = 169;

    public static string GetPropName(int id, string color) => GetPropName(id, color, ":");

    public static string GetPropName(int id, string color, string separator) =>
        IsValidIndex(id) ? color + ExtPropIndexChineseNames[id] + separator : "";

    public static string GetPropText(int id, double value) => GetPropText(id, value, ValueColour);

    public static string GetPropText(int id, double value, string color) =>
        IsValidIndex(id) ? $"{color}{ExtPropIndexChineseNames[id]}: {FormatValue(id, value)}[-]" : "";

    public static string GetPropValue(int id, double value, string color) =>
        IsValidIndex(id) ? $" {color}{FormatValue(id, value)}[-]" : "";

    public static string GetPropText(int id, double value, string valueColor, bool isBold) =>
        GetPropText(id, value, valueColor, TitleColour, isBold);

    public static string GetPropText(int id, double value, string valueColor, string titleColor, bool isBold) =>
        IsValidIndex(id) ? FormatWithTitle(id, FormatTruncatedValue(id, value), valueColor, titleColor, isBold) : "";

    /// <summary>Writes two values as a range.</summary>
    public static string GetBasePropText(int id, double value, double value2, string valueColor, string titleColor, bool isBold)
    {
        if (!IsValidIndex(id))
            return "";
        var range = IsPercent(id)
            ? $"{FormatPercent(value)}%-{FormatPercent(value2)}"
            : $"{FormatTruncated(value)}-{FormatTruncated(value2)}";
        return FormatWithTitle(id, range, valueColor, titleColor, isBold);
    }

    /// <summary>Writes the attribute in the colour for 1 to 5 stars.</summary>
    public static string GetPropText(int id, double value, int star) => IsValidIndex(id)
        ? LangVO.GetContent(OneStarTextId - 1 + Math.Clamp(star, 1, 5), ExtPropIndexChineseNames[id], FormatTruncatedValue(id, value))
        : "";

    /// <summary>Writes the value without the attribute's name. Side effect: a value that is no percentage is also scaled in the
    /// record.</summary>
    public static string GetPropValue(PropValue value, double scale, string color, string prefix)
    {
        if (!IsValidIndex(value.ID))
            return "";
        var (min, max, sign) = FormatScaled(value, scale);
        return IsRangeType(value.ID) ? $"{color}{prefix}{min}-{prefix}{max}{sign}[-]" : $"{color}{prefix}{max}{sign}[-]";
    }

    public static List<string> GetPropTexts(double[] values, double scale, int occupation) =>
        GetPropTexts(GetPropValues(values, occupation), scale, true, "[C5A688]", "[EDEAC0]");

    public static List<string> GetPropTexts(List<PropValue>? values, double scale, bool withTitle, string titleColor, string valueColor) =>
        values?.ConvertAll(value => GetPropText(value, scale, withTitle, titleColor, valueColor)) ?? [];

    public static List<string> GetPropTexts(string text, int occupation, double scale, bool withTitle, string titleColor,
        string valueColor) =>
        GetPropTexts(GetPropValues(text, occupation), scale, withTitle, titleColor, valueColor);

    /// <summary>Writes names and values as the two columns of a tooltip, one line per attribute.</summary>
    public static string GetPropNameOutValueByPropList(List<PropValue>? values, out string valueText)
    {
        var names = new StringBuilder();
        var texts = new StringBuilder();
        foreach (var value in values ?? [])
        {
            if (!IsValidIndex(value.ID))
                continue;
            var percent = IsPercent(value.ID);
            var max = percent ? FormatPercent(value.Max) + "%" : FormatTruncated(value.Max);
            names.Append(ExtPropIndexChineseNames[value.ID]).Append(":\n");
            if (IsRangeType(value.ID)) texts.Append(percent ? FormatPercent(value.Min) : FormatTruncated(value.Min)).Append('-');
            texts.Append(max).Append('\n');
        }
        valueText = texts.ToString().TrimEnd();
        return names.ToString().TrimEnd();
    }

    public static string GetPropNameOutValueByStr(string text, int occupation, out string valueText) =>
        GetPropNameOutValueByPropList(GetPropValues(text, occupation), out valueText);

    public static string GetPropNameOutValueByGoodID(int goodsID, int occupation, out string valueText)
    {
        var props = ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.EquipProps;
        return GetPropNameOutValueByPropList(props == null ? null : GetPropValues(props, occupation), out valueText);
    }

    private static string FormatValue(int id, double value) => IsPercent(id) ? FormatPercent(value) + "%" : FormatPlain(value);

    private static string FormatTruncatedValue(int id, double value) =>
        IsPercent(id) ? FormatPercent(value) + "%" : FormatTruncated(value);

    private static string FormatWithTitle(int id, string value, string valueColor, string titleColor, bool isBold) =>
        $"{titleColor}{ExtPropIndexChineseNames[id]}:[-] {valueColor}{(isBold ? $"[b]{value}[/b]" : value)}[-]";

    private static string FormatPlain(double value) => value.ToString("G15", CultureInfo.InvariantCulture);

    // The addition turns -0 into 0.
    private static string FormatTruncated(double value) => (Math.Truncate(value) + 0.0).ToString("F0", CultureInfo.InvariantCulture);
}
