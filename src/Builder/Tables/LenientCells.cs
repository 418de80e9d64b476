using System.Globalization;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Reads numbers from sources that may contain errors. <see cref="TableCheck"/> reports those.</summary>
internal static class LenientCells
{
    /// <summary>Returns null if the cell is missing or not a whole number.</summary>
    public static int? FindInt(this XElement row, string column) =>
        int.TryParse((string?)row.Attribute(column), CultureInfo.InvariantCulture, out var number) ? number : null;
}
