namespace Dawnmere.Base;

/// <summary>A queue that drops its oldest item when it is full. It holds one more item than `maximum`.</summary>
public sealed class KyQueue<T>(int maximum)
{
    private readonly Queue<T> _queue = [];

    public int Count => _queue.Count;

    public void Enqueue(T item)
    {
        if (_queue.Count > maximum)
            _queue.Dequeue();
        _queue.Enqueue(item);
    }

    public T Dequeue() => _queue.Dequeue();

    public void Clear() => _queue.Clear();
}
