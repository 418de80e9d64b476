namespace Dawnmere.Engine;

/// <summary>Behaviours called in the order they came; they may come and go while it runs.</summary>
internal sealed class UpdateList
{
    private readonly List<Behaviour?> _items = [];
    private readonly Dictionary<Behaviour, int> _indices = [];
    private int _emptyCount;
    private bool _isRunning;

    /// <summary>Puts a behaviour on the list or takes it off.</summary>
    public void SetListed(Behaviour behaviour, bool on)
    {
        if (on && _indices.TryAdd(behaviour, _items.Count))
            _items.Add(behaviour);
        else if (!on && _indices.Remove(behaviour, out var place))
        {
            _items[place] = null;
            _emptyCount++;
        }
    }

    /// <summary>Calls each one that was there at the start; with <paramref name="once"/> also those that come meanwhile, and empties the list.</summary>
    public void Run(Action<Behaviour> call, bool once = false)
    {
        if (_isRunning)
            return;
        _isRunning = true;
        var count = _items.Count;
        for (var i = 0; i < (once ? _items.Count : count); i++)
            if (_items[i] is { IsDestroyed: false } behaviour)
                LifeCycle.CallSafely(behaviour, call);
        _isRunning = false;
        if (once)
        {
            _items.Clear();
            _indices.Clear();
            _emptyCount = 0;
        }
        else
            Compact();
    }

    /// <summary>The same from the last one that came to the first.</summary>
    public void RunBackwards(Action<Behaviour> call)
    {
        if (_isRunning)
            return;
        _isRunning = true;
        for (var i = _items.Count - 1; i >= 0; i--)
            if (_items[i] is { IsDestroyed: false } behaviour)
                LifeCycle.CallSafely(behaviour, call);
        _isRunning = false;
        Compact();
    }

    /// <summary>Once many have gone.</summary>
    private void Compact()
    {
        if (_emptyCount <= 16 || _emptyCount <= _items.Count / 4)
            return;
        _items.RemoveAll(static item => item == null);
        _emptyCount = 0;
        for (var i = 0; i < _items.Count; i++)
            _indices[_items[i]!] = i;
    }
}
