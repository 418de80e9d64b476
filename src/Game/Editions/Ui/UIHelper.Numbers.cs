using System.Globalization;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Shortened from a threshold on, which is also what a unit counts.</summary>
    public static string GetStringDecimalWan(decimal d, int def) => d < def || def == 0 ? Text(d) : Shorten(d, def, TenThousandUnitText);
}
