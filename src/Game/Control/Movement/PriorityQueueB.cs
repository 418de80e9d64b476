namespace Dawnmere.Game;

/// <summary>What waits for its turn, the cheapest first: a stack for each cost. Costs are small whole numbers, and stacks need
/// no sorting.</summary>
public sealed class PriorityQueueB<T>
{
    private (T Item, int Below)[] _items = new (T, int)[1024];

    // The top of each stack, counted from 1.
    private int[] _stackTops = new int[1024];
    private int _count, _minCost = int.MaxValue, _maxCost = -1;

    public void Clear()
    {
        Array.Clear(_stackTops, 0, _maxCost + 1);
        _count = 0;
        _minCost = int.MaxValue;
        _maxCost = -1;
    }

    public void Push(T item, int cost)
    {
        if (cost >= _stackTops.Length) Array.Resize(ref _stackTops, Math.Max(cost + 1, _stackTops.Length * 2));
        if (_count == _items.Length) Array.Resize(ref _items, _items.Length * 2);
        _items[_count++] = (item, _stackTops[cost]);
        _stackTops[cost] = _count;
        _minCost = Math.Min(_minCost, cost);
        _maxCost = Math.Max(_maxCost, cost);
    }

    /// <summary>False when nothing is left.</summary>
    public bool TryPop(out T item)
    {
        for (; _minCost <= _maxCost; _minCost++)
            if (_stackTops[_minCost] is > 0 and var top)
            {
                (item, _stackTops[_minCost]) = _items[top - 1];
                return true;
            }
        item = default!;
        return false;
    }
}
