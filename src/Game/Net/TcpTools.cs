using System.Globalization;
using System.Text;

namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Text format of most requests.</summary>
public static class TcpTools
{
    /// <summary>Joins the values with colons. Numbers do not depend on the language of the system.</summary>
    public static string Append(params ReadOnlySpan<object?> values)
    {
        var text = new StringBuilder();
        for (var i = 0; i < values.Length; i++)
            text.Append(i > 0 ? ":" : "").Append(Convert.ToString(values[i], CultureInfo.InvariantCulture));
        return text.ToString();
    }
}
