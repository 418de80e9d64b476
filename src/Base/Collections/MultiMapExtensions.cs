using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>Lists that stand under a key each: the rows of a map, the quests of a kind.</summary>
public static class MultiMapExtensions
{
    /// <summary>The list of a key, begun when there is none yet.</summary>
    public static List<T> ListOf<TKey, T>(this Dictionary<TKey, List<T>> lists, TKey key) where TKey : notnull =>
        CollectionsMarshal.GetValueRefOrAddDefault(lists, key, out _) ??= [];
}
