namespace Dawnmere.Game;

/// <summary>What waits for its turn, the cheapest first: a stack for each cost. Costs are small whole numbers, and stacks need
/// no sorting.</summary>
public sealed class PriorityQueueB<T>
{
    private (T Item, int Below)[] _items = new (T, int)[1024];

    // The top of each stack, counted from 1.
    private int[] _tops = new int[1024];
    private int _count, _least = int.MaxValue, _most = -1;

    public void Clear()
    {
        Array.Clear(_tops, 0, _most + 1);
        _count = 0;
        _least = int.MaxValue;
        _most = -1;
    }

    public void Push(T item, int cost)
    {
        if (cost >= _tops.Length) Array.Resize(ref _tops, Math.Max(cost + 1, _tops.Length * 2));
        if (_count == _items.Length) Array.Resize(ref _items, _items.Length * 2);
        _items[_count++] = (item, _tops[cost]);
        _tops[cost] = _count;
        _least = Math.Min(_least, cost);
        _most = Math.Max(_most, cost);
    }

    /// <summary>False when nothing is left.</summary>
    public bool TryPop(out T item)
    {
        for (; _least <= _most; _least++)
            if (_tops[_least] is > 0 and var top)
            {
                (item, _tops[_least]) = _items[top - 1];
                return true;
            }
        item = default!;
        return false;
    }
}
