using System.Globalization;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Formats a number. From the threshold <paramref name="def"/> on it is shortened and shown in that unit.</summary>
    public static string GetStringDecimalWan(decimal d, int def) => d < def || def == 0 ? Text(d) : Shorten(d, def, TenThousandUnitText);
}
