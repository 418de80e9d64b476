namespace Dawnmere.Base;

/// <summary>A queue that forgets its oldest items. It holds one more than the maximum it was made with.</summary>
public sealed class KyQueue<T>(int maximum)
{
    private readonly Queue<T> mQueue = [];

    public int Count => mQueue.Count;

    public void Enqueue(T item)
    {
        if (mQueue.Count > maximum)
            mQueue.Dequeue();
        mQueue.Enqueue(item);
    }

    public T Dequeue() => mQueue.Dequeue();

    public void Clear() => mQueue.Clear();
}
