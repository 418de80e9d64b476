namespace Dawnmere.Base;

/// <summary>Look-ups in texts and collections that answer a neutral value when there is nothing to find.</summary>
public static class AS3Ext
{
    public static string toString(this DateTime time, string format) => string.Format("{0:" + format + "}", time);

    public static string toChineseLang(this string text) => text;

    public static string toLowerCase(this string text) => text.ToLower();

    /// <summary>The character 0 past the end.</summary>
    public static char charAt(this string text, int index) => index < text.Length ? text[index] : '\0';

    public static int IndexOf<T>(this T[] array, T key) => Array.IndexOf(array, key);

    public static TValue? GetValue<TKey, TValue>(this IDictionary<TKey, TValue>? dictionary, TKey key) =>
        dictionary != null && dictionary.TryGetValue(key, out var value) ? value : default;

    /// <summary>Takes out the first element, under the list's lock.</summary>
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

    /// <summary>
    /// Takes out elements from an index on (0: all of them) and appends others at the end, under the list's lock.
    /// Null when nothing stands at the index.
    /// </summary>
    public static T[]? splice<T>(this List<T> list, int index, int count, params T[] items)
    {
        lock (list)
        {
            if (index < 0 || index >= list.Count)
                return null;
            var most = list.Count - index;
            var taken = list.GetRange(index, count == 0 ? most : Math.Min(count, most));
            list.RemoveRange(index, taken.Count);
            list.AddRange(items);
            return [.. taken];
        }
    }
}
