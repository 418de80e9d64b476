using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Reads single columns: one reader for each type and source. <see cref="RowColumns"/> picks them by their result.</summary>
internal static class RowValues
{
    public static int FromAttributeInt(XElement row, string name, int missing) => row.GetAttributeInt(name, missing);

    public static long FromAttributeLong(XElement row, string name, int missing) => row.GetAttributeLong(name, missing);

    public static float FromAttributeFloat(XElement row, string name, int missing) => row.GetAttributeFloat(name, missing);

    public static double FromAttributeDouble(XElement row, string name, int missing) => row.GetAttributeFloat(name, missing);

    public static string FromAttributeText(XElement row, string name) => row.GetAttributeStr(name);

    public static int[] FromAttributeInts(XElement row, string name) => row.GetAttributeIntArray(name, ',') ?? [];

    public static HashSet<int> FromAttributeSet(XElement row, string name) => [.. row.GetAttributeIntArray(name, ',') ?? []];

    public static string[] FromAttributeTexts(XElement row, string name) =>
        row.GetAttributeStr(name) is { Length: > 0 } text ? text.Split('|') : [];

    public static int FromSlotInt(TrdGoodVOPairs slots, int index) => slots.Numbers[index];

    public static string FromSlotText(TrdGoodVOPairs slots, int index) => slots.Texts[index];

    public static float FromSlotFloat(TrdGoodVOPairs slots, int index) =>
        float.TryParse(slots.Texts[index], NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
