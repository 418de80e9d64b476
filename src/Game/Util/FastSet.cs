using System.Collections;

namespace Matrix;

/// <summary>A list in which each item is unique and can be found fast. If an item is removed, the last one takes its place.</summary>
public sealed class FastSet<T> : ICollection<T> where T : notnull
{
    private readonly List<T> _list = [];
    private readonly Dictionary<T, int> _dictionary = [];

    public int Count => _list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _list[index];
        set
        {
            _dictionary.Remove(_list[index]);
            _list[index] = value;
            _dictionary[value] = index;
        }
    }

    public void Add(T item)
    {
        if (!AddUnique(item))
            OBDebug.LogError("ArgumentException: An element with the same key already exists in the dictionary.");
    }

    /// <summary>Returns false if the list already contains the item.</summary>
    public bool AddUnique(T item)
    {
        if (!_dictionary.TryAdd(item, _list.Count))
            return false;
        _list.Add(item);
        return true;
    }

    public bool Remove(T item)
    {
        if (!_dictionary.TryGetValue(item, out var index))
            return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        _dictionary.Remove(_list[index]);
        var last = _list.Count - 1;
        if (index != last)
        {
            _list[index] = _list[last];
            _dictionary[_list[index]] = index;
        }
        _list.RemoveAt(last);
    }

    public void RemoveAll(Predicate<T> match)
    {
        for (var i = 0; i < _list.Count;)
        {
            if (match(_list[i]))
                RemoveAt(i);
            else
                i++;
        }
    }

    public int IndexOf(T item) => _dictionary.GetValueOrDefault(item, -1);

    public bool Contains(T item) => _dictionary.ContainsKey(item);

    public void Clear()
    {
        _list.Clear();
        _dictionary.Clear();
    }

    public void CopyTo(T[] array, int arrayIndex) => _list.CopyTo(array, arrayIndex);

    public T[] ToArray() => [.. _list];

    public void Sort(Comparison<T> comparison)
    {
        _list.Sort(comparison);
        for (var i = 0; i < _list.Count; i++)
            _dictionary[_list[i]] = i;
    }

    public void Insert(int index, T item) => throw new NotSupportedException(
        "Random Insertion is semantically invalid, since this structure does not guarantee ordering.");

    /// <summary>Not supported, because items can move during an enumeration. Use <see cref="ToArray"/>.</summary>
    public IEnumerator<T> GetEnumerator() => throw new NotImplementedException();

    IEnumerator IEnumerable.GetEnumerator() => throw new NotImplementedException();
}
