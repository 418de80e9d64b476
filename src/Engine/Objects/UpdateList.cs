namespace Dawnmere.Engine;

/// <summary>Behaviours in the order in which they were added. They may be added and removed during an update.</summary>
internal sealed class UpdateList
{
    private readonly List<Behaviour?> _items = [];
    private readonly Dictionary<Behaviour, int> _indices = [];
    private int _emptyCount;
    private bool _isRunning;

    /// <summary>Adds or removes a behaviour.</summary>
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

    /// <summary>Calls each behaviour that was in the list at the start. With <paramref name="once"/>, also calls those added meanwhile, and
    /// then clears the list.</summary>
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

    /// <summary>Like <see cref="Run"/>, from the last to the first.</summary>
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

    /// <summary>Removes the empty entries once there are many.</summary>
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
