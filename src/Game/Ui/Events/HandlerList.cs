namespace UI;

/// <summary>The listeners of one event, in the order in which they were added. Listeners may be added and removed while the event is being
/// raised: each one is called once, also if it was just added.</summary>
internal sealed class HandlerList<T>
{
    private readonly List<(Action<T> Handler, bool IsGone)> _handlers = [];
    private int _invokeDepth;

    public int Count => _handlers.Count;

    /// <summary>Adds a listener, unless the list contains an equal one.</summary>
    public void Add(Action<T> handler)
    {
        var index = Find(handler);
        if (index < 0)
            _handlers.Add((handler, false));
        else
            _handlers[index] = (handler, false);
    }

    public void Remove(Action<T> handler)
    {
        var index = Find(handler);
        if (index < 0)
            return;
        if (_invokeDepth > 0)
            _handlers[index] = (handler, true);
        else
            _handlers.RemoveAt(index);
    }

    /// <summary>Calls each listener. If one throws, <paramref name="onFailure"/> gets the exception and the next listener is called.
    /// Without <paramref name="onFailure"/> the exception ends the call.</summary>
    public void Invoke(T args, Action<Action<T>, Exception>? onFailure = null)
    {
        _invokeDepth++;
        try
        {
            for (var i = 0; i < _handlers.Count; i++)
            {
                var (handler, isGone) = _handlers[i];
                if (isGone)
                    continue;
                try
                {
                    handler(args);
                }
                catch (Exception error) when (onFailure != null)
                {
                    onFailure(handler, error);
                }
            }
        }
        finally
        {
            if (--_invokeDepth == 0)
                _handlers.RemoveAll(static entry => entry.IsGone);
        }
    }

    private int Find(Action<T> handler)
    {
        for (var i = 0; i < _handlers.Count; i++)
            if (_handlers[i].Handler == handler)
                return i;
        return -1;
    }
}
