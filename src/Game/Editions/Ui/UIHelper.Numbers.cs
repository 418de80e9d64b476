using System.Globalization;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Formats a number. From <paramref name="def"/> on it is divided by that number and followed by the unit for ten
    /// thousand.</summary>
    public static string GetStringDecimalWan(decimal d, int def) => d < def || def == 0 ? Text(d) : Shorten(d, def, TenThousandUnitText);
}
