using System.Globalization;
using System.Xml.Linq;

namespace Dawnmere.Builder;

/// <summary>Reads numbers of sources without falling over a slip: <see cref="TableCheck"/> tells of those.</summary>
internal static class LenientCells
{
    /// <summary>Null when it is left out, or none.</summary>
    public static int? Whole(this XElement row, string column) => int.TryParse((string?)row.Attribute(column), CultureInfo.InvariantCulture, out var number) ? number : null;
}
