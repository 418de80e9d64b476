namespace Dawnmere.Engine;

/// <summary>Behaviours called in the order they came; they may come and go while it runs.</summary>
internal sealed class UpdateList
{
    private readonly List<Behaviour?> _items = [];
    private readonly Dictionary<Behaviour, int> _places = [];
    private int _holes;
    private bool _running;

    /// <summary>Puts a behaviour on the list or takes it off.</summary>
    public void Switch(Behaviour behaviour, bool on)
    {
        if (on && _places.TryAdd(behaviour, _items.Count))
            _items.Add(behaviour);
        else if (!on && _places.Remove(behaviour, out var place))
        {
            _items[place] = null;
            _holes++;
        }
    }

    /// <summary>Calls each one that was there at the start; with <paramref name="once"/> also those that come meanwhile, and empties the list.</summary>
    public void Run(Action<Behaviour> call, bool once = false)
    {
        if (_running)
            return;
        _running = true;
        var count = _items.Count;
        for (var i = 0; i < (once ? _items.Count : count); i++)
            if (_items[i] is { IsDead: false } behaviour)
                LifeCycle.Guard(behaviour, call);
        _running = false;
        if (once)
        {
            _items.Clear();
            _places.Clear();
            _holes = 0;
        }
        else
            Compact();
    }

    /// <summary>The same from the last one that came to the first.</summary>
    public void RunBackwards(Action<Behaviour> call)
    {
        if (_running)
            return;
        _running = true;
        for (var i = _items.Count - 1; i >= 0; i--)
            if (_items[i] is { IsDead: false } behaviour)
                LifeCycle.Guard(behaviour, call);
        _running = false;
        Compact();
    }

    /// <summary>Once many have gone.</summary>
    private void Compact()
    {
        if (_holes <= 16 || _holes <= _items.Count / 4)
            return;
        _items.RemoveAll(static item => item == null);
        _holes = 0;
        for (var i = 0; i < _items.Count; i++)
            _places[_items[i]!] = i;
    }
}
