using System.Globalization;

namespace Dawnmere.Game;

// Converts between numbers and texts.
public static partial class UIHelper
{
    private const int TenThousand = 10000;
    private const int TenThousandUnitText = 2300010;
    private const int HundredMillionUnitText = 2300045;

    public static string GetStringDecimal(decimal d) =>
        d < TenThousand ? Text(d)
        : d < TenThousand * TenThousand ? Shorten(d, TenThousand, TenThousandUnitText)
        : Shorten(d, TenThousand * TenThousand, HundredMillionUnitText);

    /// <summary>Formats a number. From <paramref name="def"/> on it is divided by that number and followed by the unit for ten
    /// thousand.</summary>
    public static string GetStringDecimalWan(decimal d, int def) => d < def || def == 0 ? Text(d) : Shorten(d, def, TenThousandUnitText);

    /// <summary>Parses "3|4" as (3, 4). A single number is returned twice. Returns (-1, -1) without a text.</summary>
    public static (int X, int Y) StringParseToVector2Int(string? str, char parse)
    {
        if (string.IsNullOrEmpty(str))
            return (-1, -1);
        return str.Split(parse) is [var first, var second]
            ? (LibExt.SafeToInt32(first, 0), LibExt.SafeToInt32(second, 0))
            : (LibExt.SafeToInt32(str, 0), LibExt.SafeToInt32(str, 0));
    }

    /// <summary>Shortens a large number to one decimal and a unit. Translated languages use thousands instead.</summary>
    private static string Shorten(decimal d, int count, int unit) => Global.LangDict != null
        ? Global.ShortenByThousands(d)
        : Text(decimal.Round(d / count, 1)) + LangVO.GetContent(unit);

    private static string Text(decimal d) => d.ToString(CultureInfo.InvariantCulture);
}
