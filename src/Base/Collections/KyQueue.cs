namespace Dawnmere.Base;

/// <summary>A queue that forgets its oldest items. It holds one more than the maximum it was made with.</summary>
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
