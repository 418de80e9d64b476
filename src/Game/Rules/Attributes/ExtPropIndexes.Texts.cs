namespace ZaVidaRideva.GameEngine.Logic;

// Texts for attributes in tooltips and panels. Colours are whole tags, such as "[ECF7F9]". An unknown attribute gives "".
public static partial class ExtPropIndexes
{
    public static string GetPropText(PropValue value, double scale, bool withTitle, string titleColor, string valueColor)
    {
        if (!IsValidIndex(value.ID))
            return "";
        var (min, max, sign) = FormatScaled(value, scale);
        var text = IsRangeType(value.ID) ? $"{valueColor}{min}-{max}{sign}[-]" : $"{valueColor}{max}{sign}[-]";
        return withTitle ? $"{titleColor}{ExtPropIndexChineseNames[value.ID]}:[-]  {text}" : text;
    }

    private static (string Least, string Most, string Sign) FormatScaled(PropValue value, double scale)
    {
        if (IsPercent(value.ID))
            return (FormatPercent(value.Min), FormatPercent(value.Max), "%");
        value.Max *= scale;
        value.Min *= scale;
        return (FormatRoundedUp(value.Min), FormatRoundedUp(value.Max), "");
    }
}
