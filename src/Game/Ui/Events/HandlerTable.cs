namespace UI;

/// <summary>The listeners of many events, by event number.</summary>
internal sealed class HandlerTable<T>
{
    private readonly Dictionary<int, HandlerList<T>> _lists = [];

    /// <summary>Returns the listeners of an event, or null if none was added since the last <see cref="Clear"/>.</summary>
    public HandlerList<T>? this[int id] => _lists.GetValueOrDefault(id);

    public void Add(int id, Action<T> handler)
    {
        if (!_lists.TryGetValue(id, out var list))
            _lists[id] = list = new HandlerList<T>();
        list.Add(handler);
    }

    public void Clear() => _lists.Clear();
}
