using System.Collections;

namespace Dawnmere.Base;

/// <summary>A map whose values scripts store without the compiler knowing their kind; they are cast when read.</summary>
public class DictionaryView<TKey, TValue> : IEnumerable<KeyValuePair<TKey, TValue>> where TKey : notnull
{
    private readonly Dictionary<TKey, object?> Context;

    public DictionaryView() => Context = [];
    public DictionaryView(int capacity) => Context = new Dictionary<TKey, object?>(capacity);
    public DictionaryView(IEqualityComparer<TKey> comparer) => Context = new Dictionary<TKey, object?>(comparer);
    public DictionaryView(IDictionary<TKey, object?> other) => Context = new Dictionary<TKey, object?>(other);

    public int Count => Context.Count;
    public Dictionary<TKey, object?>.KeyCollection Keys => Context.Keys;
    public Dictionary<TKey, object?>.ValueCollection Values => Context.Values;

    public TValue this[TKey key]
    {
        get => (TValue)Context[key]!;
        set => Context[key] = value;
    }

    public void Add(TKey key, TValue value) => Context.Add(key, value);
    public void Clear() => Context.Clear();
    public bool ContainsKey(TKey key) => Context.ContainsKey(key);
    public bool Remove(TKey key) => Context.Remove(key);

    public bool TryGetValue(TKey key, out TValue? value)
    {
        var found = Context.TryGetValue(key, out var stored);
        value = found ? (TValue?)stored : default;
        return found;
    }

    public Dictionary<TKey, object?>.Enumerator GetContextEnumerator() => Context.GetEnumerator();

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() =>
        Context.Select(pair => KeyValuePair.Create(pair.Key, (TValue)pair.Value!)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>The form that scripts use when their keys are objects of their own.</summary>
public class DictionaryObjectView<TKey, TValue> : DictionaryView<TKey, TValue> where TKey : notnull;
