using System.Collections;

namespace Dawnmere.Base;

/// <summary>A list for scripts whose item type is not known when the game is compiled.</summary>
public abstract class ListViewBase
{
    protected ListViewBase(int capacity = 0) => Context = new List<object?>(capacity);

    protected List<object?> Context { get; }

    public int Count => Context.Count;

    public void Clear() => Context.Clear();
    public void RemoveAt(int index) => Context.RemoveAt(index);
    public void RemoveRange(int index, int count) => Context.RemoveRange(index, count);
    public void Reverse() => Context.Reverse();
    public void Sort() => Context.Sort();
}

/// <summary>A <see cref="ListViewBase"/> whose items are cast to one type when read. An item of another type throws.</summary>
public class ListView<T> : ListViewBase, IEnumerable<T>
{
    public ListView() { }

    public ListView(int capacity) : base(capacity) { }

    public ListView(IEnumerable<T> items) => AddRange(items);

    public T this[int index]
    {
        get => (T)Context[index]!;
        set => Context[index] = value;
    }

    public void Add(T item) => Context.Add(item);

    public void AddRange(IEnumerable<T>? items)
    {
        foreach (var item in items ?? [])
            Context.Add(item);
    }

    public bool Contains(T item) => Context.Contains(item);
    public int IndexOf(T item) => Context.IndexOf(item);
    public int LastIndexOf(T item) => Context.LastIndexOf(item);
    public void Insert(int index, T item) => Context.Insert(index, item);
    public bool Remove(T item) => Context.Remove(item);

    public int BinarySearch(T item, IComparer<T> comparer) =>
        Context.BinarySearch(item, Comparer<object?>.Create((a, b) => comparer.Compare((T)a!, (T)b!)));

    public void Sort(IComparer<T> comparer) => Sort(comparer.Compare);

    public void Sort(Comparison<T> comparison) => Context.Sort((a, b) => comparison((T)a!, (T)b!));

    public IEnumerator<T> GetEnumerator() => new Enumerator(Context);

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private sealed class Enumerator(IEnumerable context) : IEnumerator<T>
    {
        private readonly IEnumerator _items = context.GetEnumerator();

        public T Current => (T)_items.Current!;

        object? IEnumerator.Current => Current;

        public bool MoveNext() => _items.MoveNext();
        public void Reset() => _items.Reset();

        public void Dispose()
        {
        }
    }
}

public class ListLinqView<T> : ListView<T>
{
    public T[] ToArray() => [.. this];
}
