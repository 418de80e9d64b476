using System.Text;

namespace ZaVidaRideva.GameEngine.Logic;

// Attributes as tool tips and panels write them. Colours are whole tags, such as "[ECF7F9]"; an unknown attribute gives no text.
public static partial class ExtPropIndexes
{
    private const string ValueColour = "[ECF7F9]";
    private const string TitleColour = "[93ADB3]";

    public static string GetPropName(int id, string color) => GetPropName(id, color, ":");

    public static string GetPropName(int id, string color, string separator) => IsKnown(id) ? color + ExtPropIndexChineseNames[id] + separator : "";

    public static string GetPropText(int id, double value) => GetPropText(id, value, ValueColour);

    public static string GetPropText(int id, double value, string color) =>
        IsKnown(id) ? $"{color}{ExtPropIndexChineseNames[id]}: {(IsPercent(id) ? Percent(value) + "%" : Plain(value))}[-]" : "";

    public static string GetPropValue(int id, double value, string color) =>
        IsKnown(id) ? $" {color}{(IsPercent(id) ? Percent(value) + "%" : Plain(value))}[-]" : "";

    public static string GetPropText(int id, double value, string valueColor, bool isBold) => GetPropText(id, value, valueColor, TitleColour, isBold);

    public static string GetPropText(int id, double value, string valueColor, string titleColor, bool isBold) =>
        IsKnown(id) ? Titled(id, IsPercent(id) ? Percent(value) + "%" : Truncated(value), valueColor, titleColor, isBold) : "";

    /// <summary>Two values under one name.</summary>
    public static string GetBasePropText(int id, double value, double value2, string valueColor, string titleColor, bool isBold) => IsKnown(id)
        ? Titled(id, IsPercent(id) ? $"{Percent(value)}%-{Percent(value2)}" : $"{Truncated(value)}-{Truncated(value2)}", valueColor, titleColor, isBold)
        : "";

    /// <summary>In the colour of so many stars.</summary>
    public static string GetPropText(int id, double value, int star) => IsKnown(id)
        ? LangVO.GetContent(168 + Math.Clamp(star, 1, 5), ExtPropIndexChineseNames[id], IsPercent(id) ? Percent(value) + "%" : Truncated(value))
        : "";

    /// <summary>The value alone. Scaling a plain value changes the record.</summary>
    public static string GetPropValue(PropValue value, double scale, string color, string prefix)
    {
        if (!IsKnown(value.ID))
            return "";
        var (least, most, sign) = Scaled(value, scale);
        return IsRangeType(value.ID) ? $"{color}{prefix}{least}-{prefix}{most}{sign}[-]" : $"{color}{prefix}{most}{sign}[-]";
    }

    public static string GetPropText(PropValue value, double scale, bool withTitle, string titleColor, string valueColor)
    {
        if (!IsKnown(value.ID))
            return "";
        var (least, most, sign) = Scaled(value, scale);
        var text = IsRangeType(value.ID) ? $"{valueColor}{least}-{most}{sign}[-]" : $"{valueColor}{most}{sign}[-]";
        return withTitle ? $"{titleColor}{ExtPropIndexChineseNames[value.ID]}:[-]  {text}" : text;
    }

    public static List<string> GetPropTexts(double[] values, double scale, int occupation) =>
        GetPropTexts(GetPropValues(values, occupation), scale, true, "[C5A688]", "[EDEAC0]");

    public static List<string> GetPropTexts(List<PropValue>? values, double scale, bool withTitle, string titleColor, string valueColor) =>
        values?.ConvertAll(value => GetPropText(value, scale, withTitle, titleColor, valueColor)) ?? [];

    public static List<string> GetPropTexts(string text, int occupation, double scale, bool withTitle, string titleColor, string valueColor) =>
        GetPropTexts(GetPropValues(text, occupation), scale, withTitle, titleColor, valueColor);

    /// <summary>The two columns of a tool tip, a line for each attribute.</summary>
    public static string GetPropNameOutValueByPropList(List<PropValue>? values, out string valueText)
    {
        var names = new StringBuilder();
        var texts = new StringBuilder();
        foreach (var value in values ?? [])
        {
            if (!IsKnown(value.ID))
                continue;
            var percent = IsPercent(value.ID);
            var most = percent ? Percent(value.Max) + "%" : Truncated(value.Max);
            names.Append(ExtPropIndexChineseNames[value.ID]).Append(":\n");
            texts.Append(IsRangeType(value.ID) ? (percent ? Percent(value.Min) : Truncated(value.Min)) + "-" + most : most).Append('\n');
        }
        valueText = texts.ToString().TrimEnd();
        return names.ToString().TrimEnd();
    }

    public static string GetPropNameOutValueByStr(string text, int occupation, out string valueText) =>
        GetPropNameOutValueByPropList(GetPropValues(text, occupation), out valueText);

    public static string GetPropNameOutValueByGoodID(int goodsID, int occupation, out string valueText) =>
        GetPropNameOutValueByPropList(ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.EquipProps is { } props ? GetPropValues(props, occupation) : null, out valueText);

    private static string Titled(int id, string value, string valueColor, string titleColor, bool isBold) =>
        $"{titleColor}{ExtPropIndexChineseNames[id]}:[-] {valueColor}{(isBold ? $"[b]{value}[/b]" : value)}[-]";

    private static (string Least, string Most, string Sign) Scaled(PropValue value, double scale)
    {
        if (IsPercent(value.ID))
            return (Percent(value.Min), Percent(value.Max), "%");
        value.Max *= scale;
        value.Min *= scale;
        return (RoundedUp(value.Min), RoundedUp(value.Max), "");
    }
}
