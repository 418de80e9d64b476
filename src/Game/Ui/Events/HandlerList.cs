namespace UI;

/// <summary>The listeners of one event, in the order they came. They may leave and join while it is told: nobody is
/// passed over, nobody hears it twice, and who joins still hears it.</summary>
internal sealed class HandlerList<T>
{
    private readonly List<(Action<T> Handler, bool IsGone)> _handlers = [];
    private int _invokeDepth;

    public int Count => _handlers.Count;

    /// <summary>An equal listener, of the same object and method, is not taken twice.</summary>
    public void Add(Action<T> handler)
    {
        var place = Find(handler);
        if (place < 0)
            _handlers.Add((handler, false));
        else
            _handlers[place] = (handler, false);
    }

    public void Remove(Action<T> handler)
    {
        var place = Find(handler);
        if (place < 0)
            return;
        if (_invokeDepth > 0)
            _handlers[place] = (handler, true);
        else
            _handlers.RemoveAt(place);
    }

    /// <summary>Calls each listener. What a listener throws goes to the judge; without one it ends the round.</summary>
    public void Invoke(T what, Action<Action<T>, Exception>? onFailure = null)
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
                    handler(what);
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
