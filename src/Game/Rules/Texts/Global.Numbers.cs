namespace ZaVidaRideva.GameEngine.Logic;

// Converts texts to numbers, and reads single bits.
public static partial class Global
{
    public static int SafeConvertToInt32(string? text) => ConvertExt.SafeConvertToInt32(text ?? "");

    public static long SafeConvertToInt64(string? text) => ConvertExt.SafeConvertToInt64(text ?? "");

    public static double SafeConvertToDouble(string? text) => ConvertExt.SafeConvertToDouble(text ?? "");

    public static float SafeConvertToFloat(string? text) => ConvertExt.SafeConvertToFloat(text ?? "", 0);

    public static bool SafeConvertToBoolean(string? text) => bool.TryParse(text, out var value) && value;

    public static long SafeConvertToTicks(string? strDateTime) => ConvertExt.SafeConvertToTicks(strDateTime);

    /// <summary>Reads numbers separated by commas. In the result each number is both key and value.</summary>
    public static Dictionary<int, int> SafeConvertToDic(string? value)
    {
        var found = new Dictionary<int, int>();
        foreach (var number in string.IsNullOrEmpty(value) ? [] : ConvertExt.String2IntArray(value, ',') ?? [])
            found[number] = number;
        return found;
    }

    public static int[]? String2IntArray(string str, char ch) => ConvertExt.String2IntArray(str, ch);

    public static double[]? String2DoubleArray(string str, char ch) => ConvertExt.String2DoubleArray(str, ch);

    public static int GMax(int l, int r) => Math.Max(l, r);

    public static int GetRandomNumber(int minVal, int maxVal) => GlobalRandom.Next(minVal, maxVal);

    public static long GetLongSomeBit(long resource, int mask) => resource >> mask & 1;

    public static int GetBitValue(int whichOne) => 1 << whichOne - 1;

    public static bool GetBitValue(List<int> values, int whichOne) =>
        whichOne / 32 < values.Count && (values[whichOne / 32] & 1 << whichOne % 32) != 0;

    /// <summary>Whether both lists contain the same numbers. Sorts both.</summary>
    public static bool CompareListInt(List<int>? l1, List<int>? l2)
    {
        l1?.Sort();
        l2?.Sort();
        return l1 == null || l2 == null ? l1 == l2 : l1.SequenceEqual(l2);
    }
}
