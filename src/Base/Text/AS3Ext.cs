namespace Dawnmere.Base;

/// <summary>String and collection helpers.</summary>
public static class AS3Ext
{
    public static string toString(this DateTime time, string format) => string.Format("{0:" + format + "}", time);

    public static string toChineseLang(this string text) => text;

    public static string toLowerCase(this string text) => text.ToLower();

    /// <summary>Returns '\0' past the end.</summary>
    public static char charAt(this string text, int index) => index < text.Length ? text[index] : '\0';

    public static int IndexOf<T>(this T[] array, T key) => Array.IndexOf(array, key);

    public static TValue? GetValue<TKey, TValue>(this IDictionary<TKey, TValue>? dictionary, TKey key) =>
        dictionary != null && dictionary.TryGetValue(key, out var value) ? value : default;

    /// <summary>Removes and returns the first element, or returns the default if there is none. Locks the list.</summary>
    public static T? shift<T>(this List<T> list)
    {
        lock (list)
        {
            if (list.Count == 0)
                return default;
            var first = list[0];
            list.RemoveAt(0);
            return first;
        }
    }

    /// <summary>Removes and returns `count` elements from `index` on (0: all of them), and appends `items` at the end. Returns null if the
    /// index is outside the list. Locks the list.</summary>
    public static T[]? splice<T>(this List<T> list, int index, int count, params T[] items)
    {
        lock (list)
        {
            if (index < 0 || index >= list.Count)
                return null;
            var maximum = list.Count - index;
            var taken = list.GetRange(index, count == 0 ? maximum : Math.Min(count, maximum));
            list.RemoveRange(index, taken.Count);
            list.AddRange(items);
            return [.. taken];
        }
    }
}
