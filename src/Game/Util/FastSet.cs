using System.Collections;

namespace Matrix;

/// <summary>A list in which every item stands once and is found at once. Removing one moves the last into its place.</summary>
public sealed class FastSet<T> : ICollection<T> where T : notnull
{
    private readonly List<T> _m_List = [];
    private readonly Dictionary<T, int> _m_Dictionary = [];

    public int Count => _m_List.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _m_List[index];
        set
        {
            _m_Dictionary.Remove(_m_List[index]);
            _m_List[index] = value;
            _m_Dictionary[value] = index;
        }
    }

    public void Add(T item)
    {
        if (!AddUnique(item))
            OBDebug.LogError("ArgumentException: An element with the same key already exists in the dictionary.");
    }

    /// <summary>False when the item is there already.</summary>
    public bool AddUnique(T item)
    {
        if (!_m_Dictionary.TryAdd(item, _m_List.Count))
            return false;
        _m_List.Add(item);
        return true;
    }

    public bool Remove(T item)
    {
        if (!_m_Dictionary.TryGetValue(item, out var index))
            return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        _m_Dictionary.Remove(_m_List[index]);
        var last = _m_List.Count - 1;
        if (index != last)
        {
            _m_List[index] = _m_List[last];
            _m_Dictionary[_m_List[index]] = index;
        }
        _m_List.RemoveAt(last);
    }

    public void RemoveAll(Predicate<T> match)
    {
        for (var i = 0; i < _m_List.Count;)
        {
            if (match(_m_List[i]))
                RemoveAt(i);
            else
                i++;
        }
    }

    public int IndexOf(T item) => _m_Dictionary.GetValueOrDefault(item, -1);

    public bool Contains(T item) => _m_Dictionary.ContainsKey(item);

    public void Clear()
    {
        _m_List.Clear();
        _m_Dictionary.Clear();
    }

    public void CopyTo(T[] array, int arrayIndex) => _m_List.CopyTo(array, arrayIndex);

    public T[] ToArray() => [.. _m_List];

    public void Sort(Comparison<T> comparison)
    {
        _m_List.Sort(comparison);
        for (var i = 0; i < _m_List.Count; i++)
            _m_Dictionary[_m_List[i]] = i;
    }

    public void Insert(int index, T item) => throw new NotSupportedException(
        "Random Insertion is semantically invalid, since this structure does not guarantee ordering.");

    /// <summary>Not offered: a walk would miss items that move. Take <see cref="ToArray"/>.</summary>
    public IEnumerator<T> GetEnumerator() => throw new NotImplementedException();

    IEnumerator IEnumerable.GetEnumerator() => throw new NotImplementedException();
}
