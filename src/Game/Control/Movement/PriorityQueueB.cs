namespace Dawnmere.Game;

/// <summary>Priority queue, the cheapest item first. Costs are small whole numbers, so each cost has a stack and nothing is
/// sorted.</summary>
public sealed class PriorityQueueB<T>
{
    private (T Item, int Below)[] _items = new (T, int)[1024];

    // Index of the top item of each stack plus 1; 0 for an empty stack.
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

    /// <summary>Takes the cheapest item. Returns false if the queue is empty.</summary>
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
