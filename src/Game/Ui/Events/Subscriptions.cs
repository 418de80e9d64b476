namespace UI;

/// <summary>The subscriptions of one listener: one handler per event number. <see cref="Clear"/> ends all of them.</summary>
internal sealed class Subscriptions<T>(Action<int, T> begin, Action<int, T> end) where T : Delegate
{
    private readonly Dictionary<int, T> _handlers = [];

    public int Count => _handlers.Count;

    /// <summary>Returns false if the event already has a handler. That handler is kept.</summary>
    public bool Add(int id, T handler)
    {
        if (!_handlers.TryAdd(id, handler))
            return false;
        begin(id, handler);
        return true;
    }

    /// <summary>Returns false if the event has no handler.</summary>
    public bool Remove(int id)
    {
        if (!_handlers.Remove(id, out var handler))
            return false;
        end(id, handler);
        return true;
    }

    public void Clear()
    {
        foreach (var id in _handlers.Keys.ToArray())
            Remove(id);
    }
}
