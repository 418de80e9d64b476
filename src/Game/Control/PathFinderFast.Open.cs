namespace Dawnmere.Game;

/// <remarks>The cells still to be looked at, in a stack for each cost: costs are small whole numbers, and a stack needs no
/// sorting.</remarks>
public sealed partial class PathFinderFast
{
    private (int Place, int Below)[] _waiting = new (int, int)[1024];

    // The top of each stack, counted from 1.
    private int[] _tops = new int[1024];
    private int _waitingCount, _least, _most = -1;

    private void Empty()
    {
        Array.Clear(_tops, 0, _most + 1);
        (_waitingCount, _least, _most) = (0, int.MaxValue, -1);
    }

    private void Push(int place, int cost)
    {
        if (cost >= _tops.Length) Array.Resize(ref _tops, Math.Max(cost + 1, _tops.Length * 2));
        if (_waitingCount == _waiting.Length) Array.Resize(ref _waiting, _waiting.Length * 2);
        _waiting[_waitingCount++] = (place, _tops[cost]);
        _tops[cost] = _waitingCount;
        (_least, _most) = (Math.Min(_least, cost), Math.Max(_most, cost));
    }

    /// <summary>The place that promises the shortest way, -1 when none is left.</summary>
    private int Pop()
    {
        for (; _least <= _most; _least++)
            if (_tops[_least] is > 0 and var top)
            {
                var (place, below) = _waiting[top - 1];
                _tops[_least] = below;
                return place;
            }
        return -1;
    }
}
