using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    private const int TenThousand = 10000;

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

    /// <summary>Shortens a number by thousands: 12345 is "12.3K". The source language counts in steps of ten thousand instead.</summary>
    internal static string ShortenByThousands(decimal value)
    {
        var (count, unit) = value switch
        {
            >= 1_000_000_000 => (1_000_000_000, "B"),
            >= 1_000_000 => (1_000_000, "M"),
            _ => (1000, "K"),
        };
        return (decimal.Truncate(value / count * 10) / 10).ToString("0.#", CultureInfo.InvariantCulture) + unit;
    }
}
