using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Shortens a large amount: 12345 becomes "1.2万".</summary>
    public static string ConvertToValue(long value)
    {
        if (value < TenThousand)
            return value.ToString(CultureInfo.InvariantCulture);
        if (LangDict != null)
            return ShortenByThousands(value);
        var rest = value % TenThousand / (double)TenThousand;
        var text = rest is > 0.01f and < 0.99f
            ? (value / 1000 * 1000 / (double)TenThousand).ToString("F1", CultureInfo.InvariantCulture)
            : Math.Round(value / (double)TenThousand, MidpointRounding.AwayFromZero).ToString("F0", CultureInfo.InvariantCulture);
        return text + GetLang("万");
    }
}
