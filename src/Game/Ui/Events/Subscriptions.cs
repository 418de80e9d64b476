namespace UI;

/// <summary>What one listener has asked to hear: one handler for each number. All of them can end at once.</summary>
internal sealed class Subscriptions<T>(Action<int, T> begin, Action<int, T> end) where T : Delegate
{
    private readonly Dictionary<int, T> _handlers = [];

    public int Count => _handlers.Count;

    /// <summary>False when the number has a handler already, which stays.</summary>
    public bool Add(int id, T handler)
    {
        if (!_handlers.TryAdd(id, handler))
            return false;
        begin(id, handler);
        return true;
    }

    /// <summary>False when the number has no handler.</summary>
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
