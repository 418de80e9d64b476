using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>Dictionaries with a list for each key, such as the rows of a map.</summary>
public static class MultiMapExtensions
{
    /// <summary>Returns the list of a key; adds an empty one if there is none.</summary>
    public static List<T> ListOf<TKey, T>(this Dictionary<TKey, List<T>> lists, TKey key) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(lists, key, out _) ??= [];
}
