using System.Collections;

namespace Matrix;

/// <summary>A list in which every item stands once and is found at once. Removing one moves the last into its place.</summary>
public sealed class FastSet<T> : ICollection<T> where T : notnull
{
    private readonly List<T> m_List = [];
    private readonly Dictionary<T, int> m_Dictionary = [];

    public int Count => m_List.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => m_List[index];
        set
        {
            m_Dictionary.Remove(m_List[index]);
            m_List[index] = value;
            m_Dictionary[value] = index;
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
        if (!m_Dictionary.TryAdd(item, m_List.Count))
            return false;
        m_List.Add(item);
        return true;
    }

    public bool Remove(T item)
    {
        if (!m_Dictionary.TryGetValue(item, out var index))
            return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        m_Dictionary.Remove(m_List[index]);
        var last = m_List.Count - 1;
        if (index != last)
        {
            m_List[index] = m_List[last];
            m_Dictionary[m_List[index]] = index;
        }
        m_List.RemoveAt(last);
    }

    public void RemoveAll(Predicate<T> match)
    {
        for (var i = 0; i < m_List.Count;)
        {
            if (match(m_List[i]))
                RemoveAt(i);
            else
                i++;
        }
    }

    public int IndexOf(T item) => m_Dictionary.GetValueOrDefault(item, -1);

    public bool Contains(T item) => m_Dictionary.ContainsKey(item);

    public void Clear()
    {
        m_List.Clear();
        m_Dictionary.Clear();
    }

    public void CopyTo(T[] array, int arrayIndex) => m_List.CopyTo(array, arrayIndex);

    public T[] ToArray() => [.. m_List];

    public void Sort(Comparison<T> comparison)
    {
        m_List.Sort(comparison);
        for (var i = 0; i < m_List.Count; i++)
            m_Dictionary[m_List[i]] = i;
    }

    public void Insert(int index, T item) => throw new NotSupportedException(
        "Random Insertion is semantically invalid, since this structure does not guarantee ordering.");

    /// <summary>Not offered: a walk would miss items that move. Take <see cref="ToArray"/>.</summary>
    public IEnumerator<T> GetEnumerator() => throw new NotImplementedException();

    IEnumerator IEnumerable.GetEnumerator() => throw new NotImplementedException();
}
