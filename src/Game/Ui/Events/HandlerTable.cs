namespace UI;

/// <summary>The listeners of many events, by the numbers of the events.</summary>
internal sealed class HandlerTable<T>
{
    private readonly Dictionary<int, HandlerList<T>> _lists = [];

    /// <summary>Null when nobody has ever listened to the event.</summary>
    public HandlerList<T>? this[int id] => _lists.GetValueOrDefault(id);

    public void Add(int id, Action<T> handler)
    {
        if (!_lists.TryGetValue(id, out var list))
            _lists[id] = list = new HandlerList<T>();
        list.Add(handler);
    }

    public void Clear() => _lists.Clear();
}
