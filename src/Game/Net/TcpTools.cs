using System.Globalization;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>The text form in which most requests travel.</summary>
public static class TcpTools
{
    /// <summary>The values with a colon between them; numbers are written the same in every country.</summary>
    public static string Append(params ReadOnlySpan<object?> values)
    {
        var text = new StringBuilder();
        for (var i = 0; i < values.Length; i++)
            text.Append(i > 0 ? ":" : "").Append(Convert.ToString(values[i], CultureInfo.InvariantCulture));
        return text.ToString();
    }
}
