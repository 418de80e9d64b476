using System.Collections;

namespace Dawnmere.Base;

/// <summary>A dictionary for scripts whose value type is not known when the game is compiled. Values are stored as objects and cast when
/// read.</summary>
public class DictionaryView<TKey, TValue> : IEnumerable<KeyValuePair<TKey, TValue>> where TKey : notnull
{
    private readonly Dictionary<TKey, object?> _context;

    public DictionaryView() => _context = [];
    public DictionaryView(int capacity) => _context = new Dictionary<TKey, object?>(capacity);
    public DictionaryView(IEqualityComparer<TKey> comparer) => _context = new Dictionary<TKey, object?>(comparer);
    public DictionaryView(IDictionary<TKey, object?> other) => _context = new Dictionary<TKey, object?>(other);

    public int Count => _context.Count;
    public Dictionary<TKey, object?>.KeyCollection Keys => _context.Keys;
    public Dictionary<TKey, object?>.ValueCollection Values => _context.Values;

    public TValue this[TKey key]
    {
        get => (TValue)_context[key]!;
        set => _context[key] = value;
    }

    public void Add(TKey key, TValue value) => _context.Add(key, value);
    public void Clear() => _context.Clear();
    public bool ContainsKey(TKey key) => _context.ContainsKey(key);
    public bool Remove(TKey key) => _context.Remove(key);

    public bool TryGetValue(TKey key, out TValue? value)
    {
        var found = _context.TryGetValue(key, out var stored);
        value = found ? (TValue?)stored : default;
        return found;
    }

    public Dictionary<TKey, object?>.Enumerator GetContextEnumerator() => _context.GetEnumerator();

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() =>
        _context.Select(pair => KeyValuePair.Create(pair.Key, (TValue)pair.Value!)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A <see cref="DictionaryView{TKey,TValue}"/> for scripts whose keys are their own objects.</summary>
public class DictionaryObjectView<TKey, TValue> : DictionaryView<TKey, TValue> where TKey : notnull;
